using System.Collections;
using System.ComponentModel;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Devtools;

// What can be done to the battle in play. Outside of one these do nothing.
public sealed partial class DebugOptions
{
    private const int Crowd = 1000;

    /// <summary>Seconds until a chest that was called is there.</summary>
    private const float TimeOfChest = 0.5f;

    private float? cacheAttackSpeedMultiplier;
    private IMountController? untouchable;

    /// <summary>Level of the hit points of waves that are called.</summary>
    [Category("Test enemy")] public int hpScale { get; set; } = 10;

    /// <summary>Counted from 0, as the next one.</summary>
    [Category("Test enemy")] public int typeBoss { get; set; }

    [Category("Test enemy")] public int typeMiniBoss { get; set; }

    [Category("Test enemy")] public IEnemyController.TypeEnemy typeEnemy { get; set; }

    [Category("GameplayNe")] public float AttackSpeedMultiplier { get; set; } = 1;

    [Category("Show Debug Dmg"), Sort(9)] public bool ShowDebugDmg { get => GameSetting.ShowDebugDmg; set => GameSetting.ShowDebugDmg = value; }

    /// <summary>As in the Deep Forge, in every battle.</summary>
    [Category("Test enemy")] public bool TestDropToken { get => GameSetting.TestDropToken; set => GameSetting.TestDropToken = value; }

    /// <summary>From the next battle on, once for each player.</summary>
    [Category("Tutorial")] public bool ExplainsHits { get => GameSetting.ExplainsHits; set => GameSetting.ExplainsHits = value; }

    /// <summary>In the very first battle: hits cost nothing.</summary>
    [Category("Tutorial")]
    public bool KeepCharactorAlive
    {
        get => GameplayTutorialManager.instance?.keepCharactorAlive == true;
        set => GameplayTutorialManager.instance?.keepCharactorAlive = value;
    }

    private static GamePlayManager? Battle => GamePlayManager.instance;

    private static IMountController? Flown => Battle?.Mount;

    /// <summary>The air of a rush through gold, and the ship's glow.</summary>
    [Category("GameplayNe"), Sort(4)] public void TestAnimHighSpeed() => Battle?.waveManager?.TestAnimHighSpeed();

    [Category("GameplayNe"), Sort(4)]
    public void StopWind()
    {
        Battle?.waveManager?.PlayVFXWindSpeed(false);
        Flown?.RefreshMagnet(IMountController.Pull.Rush);
    }

    /// <summary>Any formation of that kind.</summary>
    [Category("Test enemy"), Sort(3)]
    public void SpawnEnemeyWave()
    {
        if (Assets.LoadFolder<MonsterTypeInfo>("battle/kinds").FirstOrDefault(kind => kind.typeEnemy == typeEnemy && kind.listWavePatternInfo.Count > 0) is { } kind)
            Spawn(World.Current.Random.Pick(kind.listWavePatternInfo).GetWaveController);
    }

    [Category("Test enemy"), Sort(3)] public void SpawnBossWave() => typeBoss = SpawnFighter(typeBoss, isMini: false);

    [Category("Test enemy"), Sort(3)] public void SpawnMiniBossWave() => typeMiniBoss = SpawnFighter(typeMiniBoss, isMini: true);

    /// <summary>The stage's waves come only when <see cref="NextWave"/> calls them: one can be looked at for as long as one likes.</summary>
    [Category("Test enemy"), Sort(3)]
    public bool WavesOnCall
    {
        get => Stage is { nextWave: LimitedStageInfo.NextWave.Script };
        set => Stage?.nextWave = value ? LimitedStageInfo.NextWave.Script : LimitedStageInfo.NextWave.Finished;
    }

    [Category("Test enemy"), Sort(3)]
    public void NextWave()
    {
        if (WavesOnCall)
            Battle!.waveManager.CallNextWave();
    }

    private static LimitedStageInfo? Stage => Battle is { currentGamePlayInfo: LimitedModeInfo mode } battle
        ? mode.myMapDetail?.listStagesInfo.ElementAtOrDefault(battle.waveManager.indexStage) : null;

    /// <summary>Nobody new comes, for the rest of the battle.</summary>
    [Category("Test enemy")] public void StopSpawnWave() => Battle?.waveManager?.StopForGood();

    [Category("Test enemy"), Sort(4)] public void QuitGame() => Battle?.Quit();

    [Category("Utils"), Sort(6)] public void WinBattle3Star() => Win(isHit: false, letsGo: false);

    [Category("Utils"), Sort(6)] public void WinBattle2Star() => Win(isHit: false, letsGo: true);

    [Category("Utils"), Sort(6)] public void WinBattle1Star() => Win(isHit: true, letsGo: true);

    [Category("Utils"), Sort(6)] public void AddAdditionalRewardBox() => Battle?.collectionInfo.numberOfAdditionalRewardChest += 1;

    public void AddRewardBoxAndWin()
    {
        AddAdditionalRewardBox();
        WinBattle3Star();
    }

    /// <summary>As if it had been caught: of the plainest kind where none has been yet.</summary>
    public void AddEgg()
    {
        if (Battle?.collectionInfo is not { } tally)
            return;
        if (tally.numberOfEgg++ == 0)
            tally.eggType = ItemInfo.ItemID.silverEgg;
    }

    public void AddTimeBoxAndWin()
    {
        AddEgg();
        Battle?.collectionInfo.eggType = ItemInfo.ItemID.SuperMagicalEgg;
        WinBattle3Star();
    }

    public void TestShake() => Battle?.shakeController?.SetUpShakeWorldPoint(0.5f, 0.2f);

    /// <summary>As by a hit: whoever can help does, and a return is offered.</summary>
    public void DieInBattle()
    {
        if (Flown is not { currentState: IMountController.State.fly } ship)
            return;
        ship.hp = 0;
        ship.SetUpDie();
    }

    [Category("GameplayNe")] public void SetUpGun1() => Flown?.GetItemGun(0);

    [Category("GameplayNe")] public void SwitchGun02() => Flown?.GetItemGun(1);

    [Category("GameplayNe")] public void SwitchGun03() => Flown?.GetItemGun(2);

    [Category("GameplayNe")] public void IncreaseGunLevel() => Flown?.GetItemGun(Flown.CurrentIndexGun);

    /// <summary>Below the level of the gun in use. Those behind it in the list follow where it has gone.</summary>
    [Category("GameplayNe")]
    public void DecreaseGunLevel()
    {
        foreach (var gun in Flown?.listGunController ?? [])
            gun.SetGunLevel(Math.Max(Flown!.CurrentLevelGun - 2, 0));
    }

    /// <summary>Of a ship with that skill, without the kills.</summary>
    [Category("GameplayNe")]
    public void ForceBerserk()
    {
        if (Flown?.parameterBonus is { situations: { } bonuses, berserkValueDetail.percentAtkSpeedBonus: > 0 })
            bonuses.ForceBerserk();
        else
            Tell("Don't have Berserk!");
    }

    [Category("GameplayNe")] public void SetUpUltimate() => Flown?.SetUpSkill();

    /// <summary>The ship fires only while a finger is down.</summary>
    [Category("GameplayNe")]
    public bool HoldToShoot
    {
        get => Flown?.Object.Get<HoldToShoot>() is { Enabled: true };
        set => Flown?.Object.GetOrAdd<HoldToShoot>().Enabled = value;
    }

    /// <summary>All that lies about flies to the ship by itself.</summary>
    [Category("GameplayNe")]
    public void CallPickups()
    {
        foreach (var container in (ItemContainerController?[])[Battle?.itemGoldContainer, Battle?.powerUpContainer, Battle?.itemContainer])
            container?.listItem.ForEach(static item => item.SetUpAutoFollowCurrentMount());
    }

    [Category("GameplayNe")] public void GetSuperShot() => Flown?.GetItemWeapon(TypePowerUp.SuperShot);

    /// <summary>Of the gun in use, until <see cref="StopAttackSpeedMultiplier"/>.</summary>
    [Category("GameplayNe")]
    public void CheatAttackSpeedMultiplier()
    {
        if (AttackSpeedMultiplier <= 0 || Flown?.currentActiveGun is not { } gun)
            return;
        cacheAttackSpeedMultiplier ??= gun.attackSpeedMultiplier;
        gun.attackSpeedMultiplier = AttackSpeedMultiplier;
    }

    [Category("GameplayNe")]
    public void StopAttackSpeedMultiplier()
    {
        if (cacheAttackSpeedMultiplier is { } former)
            Flown?.listGunController.ForEach(gun => gun.attackSpeedMultiplier = former);
        cacheAttackSpeedMultiplier = null;
    }

    [Category("GameplayNe")]
    public void SuperSquadrone()
    {
        if (Flown is { } ship && SquadronMove.Of(ship) is { } move)
            move.Call();
        else
            Tell("Don't have Super Squadrone!");
    }

    /// <summary>Nothing hits the ship any more, or all does again.</summary>
    [Category("GameplayBoss")]
    public void DisableCollider()
    {
        if (Flown is not { } ship)
            return;
        bool wasSafe = untouchable == ship;
        untouchable = wasSafe ? null : ship;
        if (wasSafe)
            ship.Unprotect(IMountController.Protection.Trial);
        else
            ship.Protect(IMountController.Protection.Trial);
        Tell($"Mount collision {(wasSafe ? "enabled" : "disabled")}!");
    }

    [Category("Test Booster Drone")] public void SetLayout1() => SetPlaces(new(-1.65f, -0.95f), new(1.65f, -0.95f));

    [Category("Test Booster Drone")] public void SetLayout2() => SetPlaces(new(-1.65f, 0.16f), new(1.65f, 0.16f));

    [Category("Test Booster Drone")] public void SetLayout3() => SetPlaces(new(0, -1), new(0, -2));

    [Category("New formation")] public void CreateMagicChestBullet1() => CallChest("gun-1");

    [Category("New formation")] public void CreateMagicChestBullet2() => CallChest("gun-2");

    [Category("New formation")] public void CreateMagicChestBullet3() => CallChest("gun-3");

    [Category("New formation")] public void CreateMagicChestSuperShot() => CallChest("super");

    [Category("New formation")] public void CreateMagicChestUltimate() => CallChest("skill");

    /// <summary>All battles, until <see cref="NormalTimeScale"/>.</summary>
    [Category("Time Scale")] public void CheatTimeScale() => TimeScaleManager.Haste = 10;

    [Category("Time Scale")] public void NormalTimeScale() => TimeScaleManager.Haste = 1;

    private int SpawnFighter(int number, bool isMini)
    {
        var fighters = Assets.LoadFolder<Template>("battle/bosses").Where(template => template.Get<IBossController>() is { } boss && IEnemyController.IsBigBoss(boss.kind) != isMini).ToList();
        number = Math.Clamp(number, 0, fighters.Count - 1);
        Spawn(GamePlayModeInfo.LoadWave("battle/waves/boss/" + fighters[number].Name));
        return number;
    }

    private void Spawn(WaveController? wave)
    {
        if (Battle != null && wave != null)
            Battle.Object.GetOrAdd<TestWaveController2>().Spawn(wave, hpScale);
    }

    private static void Win(bool isHit, bool letsGo)
    {
        if (Battle is not { } battle)
            return;
        battle.collectionInfo.mountLostHp = isHit;
        for (int i = 0; letsGo && i < Crowd; i++)
            battle.IEnemyControllerOnSpawned("");
        while (!letsGo && battle.CountEnemyDied < battle.CountEnemySpawned)
            battle.IEnemyControllerOnDied("");
        battle.SetUpEndGame(true);
    }

    private static void SetPlaces(params Vector2[] places) => Battle?.playerManager.SetPetSlotFormation(places);

    private static void CallChest(string item)
    {
        if (Battle is not { } battle)
            return;
        // An egg, or a chest for later, waits for the next one.
        var waves = battle.waveManager;
        int number = waves.indexMagicChest;
        waves.indexOfMagicChestContainEgg += waves.indexOfMagicChestContainEgg == number ? 1 : 0;
        waves.indexOfMagicChestContainAdditionalRewardChest = Math.Max(waves.indexOfMagicChestContainAdditionalRewardChest, number);
        waves.CreateWaveMagicChest();
        battle.StartRoutine(Fill());

        IEnumerator Fill()
        {
            yield return Wait.Seconds(TimeOfChest);
            foreach (var chest in battle.enemyContainer.listEnemies.OfType<MagicChestController>())
                chest.forceItem = Assets.Load<Template>("battle/items/" + item);
        }
    }
}
