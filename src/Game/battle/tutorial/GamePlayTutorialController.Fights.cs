using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

// Waves and their gifts, the two drones, the egg, and the boss that the special skill ends.
public sealed partial class GamePlayTutorialController
{
    private const float PauseAfterWave = 0.5f;

    /// <summary>The last monsters are still there when the chest with the egg comes.</summary>
    private const float TimeOfLastMonsters = 3.5f;

    private const int LevelOnWarning = 9999;
    private const float TimeOfSlowMotion = 10;
    private const float TimeToMove = 0.4f;

    /// <summary>Until those are in view who are too many for one ship.</summary>
    private const float TimeToCrowd = 3;

    /// <summary>Who has not taken by then what hangs there is shown again how to fly.</summary>
    private const float TimeToTake = 7;

    private static readonly Vector2 placeOfEgg = new(0, -0.8f), placeOfCrowd = new(0, 3), placeAfterSummon = new(0, -2);

    /// <summary>Played in their order, one after the other.</summary>
    public Dictionary<TutorialStep, List<Template>> waves = [];

    public Template waveBoss;
    public Template egg;
    public string bossNameTerm = "";

    /// <summary>The drones that join in this battle.</summary>
    public WSPetDetail petLeft, petRight;

    public List<IPassiveSkillInfo.Type> skillsOfPets = [];

    public DronesJoinPanel panelSummonPet;

    // Shown at the ship, at each new drone, and where the boss was.
    public Template transformFxSummonPet;
    public Template effectSummonPet;
    public Template transformEffectSkill;
    public Template transformBossExplosion;

    private ItemController? keptEgg;
    private IBossController boss;

    private IMountController Ship => manager.Mount!;

    /// <summary>What the pools must hold.</summary>
    public IEnumerable<Template> AllWaves => waves.Values.SelectMany(list => list).Append(waveBoss);

    /// <summary>Chests give what the lesson is about.</summary>
    public bool OpenChest(MagicChestController chest)
    {
        var gift = currentStep switch
        {
            TutorialStep.CreateWaveDropTeamLevelUp1 or TutorialStep.CreateWaveDropTeamLevelUp2 => chest.dataDropRateForNewGunSystem.ItemGunTutorial,
            TutorialStep.CreateWaveDropSuperShot => chest.itemSuperPower,
            _ => null,
        };
        if (gift != null)
            // It falls at once: the battle waits for it.
            manager.itemManager.CreateItem(gift, chest.Object.Position)!.AddForce(default);
        else if (currentStep == TutorialStep.CreateWaveMagicChest)
            DropEgg(chest.Object.Position);
        else
            return false;
        return true;
    }

    private static void StandStill()
    {
        TimeScaleManager.Instance.StopTweenTimeScale();
        TimeScaleManager.timeScale = 0;
    }

    /// <summary>It may have fallen and be on its way back, or the player is away: whoever ends a pause sets time going again.</summary>
    private IEnumerator WaitForShip()
    {
        while (manager.IsPauseGame || Ship is not { currentState: IMountController.State.fly })
            yield return null;
    }

    private IEnumerator PlayWaves(TutorialStep step)
    {
        if (step == TutorialStep.CreateSecondWaveMonster)
        {
            SendWaves(step);
            PlayNextScene(TimeOfLastMonsters);
            yield break;
        }
        var list = waves.GetValueOrDefault(step) ?? [];
        for (int i = 0; i < list.Count; i++)
        {
            yield return PlayWave(list[i]);
            if (step == TutorialStep.CreateWaveDropTeamLevelUp1)
            {
                if (i == 1)
                    Report("tutorial_step_chest", ("chest_count", 1));
                yield return WaitUntilTaken(() => manager.powerUpContainer.listItem.FirstOrDefault());
                if (i == 1)
                    Report("tutorial_step_powerup", ("powerup_count", 1));
            }
            else if (step == TutorialStep.CreateWaveDropTeamLevelUp2)
            {
                Report("tutorial_step_chest", ("chest_count", 2));
                StartRoutine(CheckCollectPowerUp2());
            }
            if (step != TutorialStep.CreateWaveMagicChest)
                yield return Wait.Seconds(PauseAfterWave);
        }
        PlayNextScene(0);
    }

    /// <summary>All at once, and nobody waits for their end.</summary>
    private void SendWaves(TutorialStep step)
    {
        foreach (var wave in waves[step])
            StartRoutine(PlayWave(wave));
    }

    private IEnumerator CheckCollectPowerUp2()
    {
        yield return Wait.While(() => manager.powerUpContainer.listItem.Count > 0);
        Report("tutorial_step_powerup", ("powerup_count", 2));
    }

    /// <param name="find">Null when nothing is left.</param>
    private IEnumerator WaitUntilTaken(Func<Component?> find)
    {
        for (float left = TimeToTake; find() is { } thing; left -= Time.Delta)
        {
            if (left <= 0 && !manager.handGuide.IsShown)
                manager.handGuide.ShowAround(thing.Object.Position);
            yield return null;
        }
        manager.handGuide.Hide();
    }

    private IEnumerator PlayWave(Template wave)
    {
        bool isOver = false;
        var spawned = Spawn(wave);
        while (!spawned.waitInstall)
            yield return null;
        spawned.Membership.OnFinished = _ => isOver = true;
        spawned.Run();
        while (!isOver)
            yield return null;
    }

    private WaveController Spawn(Template wave)
    {
        var spawned = Pools.Of(Constant.poolNameWave).Spawn<WaveController>(wave, default(Vector2));
        spawned.Install(manager.waveManager.waveHpLevel, manager.waveManager.waveAttackLevel, 0);
        return spawned;
    }

    /// <summary>It waits in front of the ship until the player has been told what it is.</summary>
    private void DropEgg(Vector2 from)
    {
        keptEgg = manager.itemManager.CreateItem(egg, from, placeOfEgg);
        keptEgg!.canBeCollected = false;
        keptEgg.SetGravityValue(0, 0);
        keptEgg.AddForce(default);
    }

    /// <summary>The chest may have got away. Ends when the egg is there.</summary>
    private Wait KeepEgg()
    {
        if (keptEgg == null)
            DropEgg(placeOfEgg with { Y = View.Height / 2 });
        return Wait.Until(() => Vector2.Distance(keptEgg!.Object.Position, placeOfEgg) < 0.01f);
    }

    private IEnumerator LetPlayerCollectEgg()
    {
        keptEgg!.canBeCollected = true;
        yield return WaitUntilTaken(() => manager.collectionInfo.numberOfEgg > 0 ? null : keptEgg);
        PlayNextScene(0);
    }

    private IEnumerator SummonPet()
    {
        yield return WaitForShip();
        var ship = Ship;
        ship.Protect(IMountController.Protection.Scripted);
        ship.EndPickups();
        ship.SetUpSilent(shouldNoti: false);
        SendWaves(TutorialStep.SummonPet);
        yield return Wait.Seconds(TimeToCrowd);
        ship.TakeHelm(IMountController.Helm.Script);
        yield return Dialogue_Manager.StartShowDialogueList(dialogues[TutorialStep.SummonPet], stopTime: true, about: placeOfCrowd);
        yield return Tween.Move(ship.Object, Vector2.Zero, TimeToMove);
        manager.playerManager.ShowEffect(transformFxSummonPet, ship);
        yield return Wait.Seconds(1);
        var (left, right) = (Lend(petLeft), Lend(petRight));
        yield return panelSummonPet.Show(left, right);
        manager.playerManager.AddPetInTutorial(left, right);
        foreach (var drone in manager.playerManager.petControllers)
        {
            manager.effectManager.CreateEffect(effectSummonPet, drone.Object.Position);
            AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.sfxEquipmentUpgradeSuccessfull);
        }
        yield return Wait.Seconds(1);
        yield return Tween.Move(ship.Object, placeAfterSummon, TimeToMove);
        yield return Wait.Seconds(TimeToMove);
        foreach (var drone in manager.playerManager.petControllers)
            drone.SetUpFly();
        ship.SetUpFinishSilent();
        ship.LeaveHelm(IMountController.Helm.Script);
        ship.Unprotect(IMountController.Protection.Scripted);
        Report("tutorial_step_free_pet");
        yield return Wait.Seconds(1);
        PlayNextScene(0);
    }

    private PetDetail Lend(WSPetDetail pet)
    {
        pet.passiveSkills = skillsOfPets.ConvertAll(static type => new WSPassiveSkillDetail { type = type, level = 1 });
        return new(pet, isNew: false);
    }

    private void SetSquadSilent(bool isSilent)
    {
        if (isSilent)
            Ship.SetUpSilent(shouldNoti: false);
        else
            Ship.SetUpFinishSilent();
        foreach (var drone in manager.playerManager.petControllers)
        {
            if (isSilent)
                drone.SetUpSilent();
            else
                drone.SetUpFinishSilent();
        }
    }

    private IEnumerator CreateWaveBoss()
    {
        var sounds = DataAudioList.Instance.listAudioInGamePlay;
        var wave = Spawn(waveBoss);
        while (!wave.waitInstall)
            yield return null;
        boss = (IBossController)wave.Boss!;
        SetSquadSilent(true);
        AudioManager.FadeMusic(1, 0);
        AudioManager.PlaySound(sounds.bossWarning);
        manager.bossWarning.Show(boss.element, Terms.Get(bossNameTerm), LevelOnWarning);
        yield return Wait.Seconds(0.5f);
        AudioManager.PlaySound(sounds.bossComing);
        yield return Wait.Seconds(2.5f);
        yield return manager.bossWarning.Hide();
        manager.btnSkill.Show();
        manager.btnSkill.SetUninteractable();
        manager.backgroundManager.DimBG();
        var cue = boss.Object.Get<BossCue>();
        cue!.onEndOfScript = () => PlayNextScene(0);
        wave.Run();
        yield return Wait.Seconds(2);
        AudioManager.PlayMusic(BattleMode.Current.BossMusic(sounds));
        AudioManager.FadeMusic(2, 1);
        yield return Wait.Seconds(0.5f);
        manager.backgroundManager.UnDimBG();
        yield return Wait.Seconds(1.5f);
        cue.Tutorial_ControlRoutine();
        Report("tutorial_step_boss", ("health_lost", manager.collectionInfo.healthLost));
        SetSquadSilent(false);
    }

    private IEnumerator ActiveButtonSkill()
    {
        yield return WaitForShip();
        Ship.Protect(IMountController.Protection.Scripted);
        Ship.SetCanTouch(true);
        manager.btnSkill.FillNow();
        manager.btnSkill.Show();
        manager.btnSkill.SetUninteractable();
        PlayNextScene(0.5f);
    }

    private IEnumerator LetPlayerPressButtonSkill()
    {
        StandStill();
        var tally = manager.collectionInfo;
        int usedBefore = tally.specialSkillUsedCount;
        if (hasPressedWhatWasMeant)
            manager.btnSkill.OnBtnSkillClicked();
        yield return PointAt(manager.btnSkill.Object.Frame, manager.btnSkill.OnBtnSkillClicked, () => tally.specialSkillUsedCount > usedBefore);
        PlayNextScene(0);
    }

    private IEnumerator DestroyBossAfterSkillPressed()
    {
        Report("tutorial_step_special_skill");
        manager.timeScaleManager.Awake(TimeOfSlowMotion);
        manager.playerManager.ShowEffect(transformEffectSkill, Ship);
        var place = boss.Object.Position;
        manager.bossHealthBar.SetCurrentHp(0, true);
        boss.SetUpDie();
        PlaySceneAfterBossDie(0);
        yield return Wait.SteadySeconds(TimeOfSlowMotion / 2);
        manager.effectManager.CreateEffect(transformBossExplosion, place);
        AudioManager.FadeMusic(0, 0);
        yield return Wait.SteadySeconds(TimeOfSlowMotion / 2 + 1);
        PlayNextScene(0);
    }
}
