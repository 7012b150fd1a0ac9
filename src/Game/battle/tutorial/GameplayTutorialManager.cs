using System.Collections;
using System.Globalization;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// The first battle of a new player. Its script says what happens; the battle does it. There is no result: the player gets a
/// name and comes home. Until then the battle begins again at the next login.
/// </summary>
public sealed class GameplayTutorialManager : GamePlayManager
{
    private const float TimeToDarken = 1;
    private const int HighestNumberOfGuest = 999_999;
    private static readonly ResourceLogParams log = new("tutorial", "first-battle", "claim-reward");

    public GamePlayTutorialController tutorialController;

    /// <summary>Hits cost the ship nothing.</summary>
    public bool keepCharactorAlive;

    public static new GameplayTutorialManager? instance => GamePlayManager.instance as GameplayTutorialManager;

    protected override bool HasWayBack => false;

    public override bool OpenChest(MagicChestController chest) => tutorialController.OpenChest(chest);

    /// <summary>The player takes the special skill along, pointed at until it is done. Null while that goes on.</summary>
    public Routine? ForceBuyConsumableItem(Action completed)
    {
        if (currentState == State.buyConsumableItem)
            return null;
        currentState = State.buyConsumableItem;
        return StartRoutine(TakeSkillAlong(completed));
    }

    /// <summary>The hand shows how to steer; the call comes with the first touch.</summary>
    public void SetUpStartMoveToMount(Action completed)
    {
        handGuide?.Show();
        StartRoutine(LetSteer());
        Mount!.myCallbackManager.onFirstTouch += () =>
        {
            handGuide?.Hide();
            collectObject?.Show();
            lootItemIndicatorController?.Show();
            mountHealthBar?.Show();
            currentState = State.play;
            completed();
        };
    }

    public override void SetUpEndGame(bool isWin)
    {
        if (IsEnding)
            return;
        this.isWin = isWin;
        IsEnding = true;
        currentState = State.endgame;
        callbackManager.callbackEndGame?.Invoke();
        PressBackKeyController.instance.RemoveCallback(backKey);
        timeScaleManager.Reset();
        StartRoutine(DoActionFinishTutorial());
    }

    /// <summary>Before its end there is nothing to keep: the battle begins again.</summary>
    protected override void CloseAtOnce()
    {
        if (!IsEnding)
            return;
        TakeHome();
        DataManager.Save(saveInBackground: false, forceSave: true);
    }

    protected override void OnCreated()
    {
        DataManager.BeginIfNobodyPlays();
        GameSetting.gamePlayMode = GamePlayMode.Tutorial;
        base.OnCreated();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        GameSetting.gamePlayMode = GamePlayMode.StoryMode;
    }

    protected override void SetUpUiBeforeStart()
    {
        btnSkill?.Install(0);
        btnPause?.SetDisableForever();
        fightBossProgressBar?.SetDisableForever();
        btnSuperSquadrone?.Install(null, null);
        panelVictory?.SetActive(false);
        foreach (var part in (HudPart?[])[btnSkill, collectObject, lootItemIndicatorController, mountHealthBar, panelPause, panelAskForRevive, bossHealthBar, handGuide, consumableItems])
            part?.Hide(true);
    }

    protected override IEnumerator ShowPlayerAndStartRoutine()
    {
        canShowScene = true;
        while (SceneLoader.Instance.isLoading || Mount == null)
            yield return null;
        tutorialController.StartPlay(0);
    }

    /// <summary>Of the account that the player has signed in to, else of a guest.</summary>
    private static string NewName() => ApplicationManager.LoginKind != LoginType.Guest && ApplicationManager.Account.SignedIn is { } player && PlayerData.MayBeCalled(player.Name)
        ? player.Name
        : string.Create(CultureInfo.InvariantCulture, $"Guest{World.Current.Random.Range(0, HighestNumberOfGuest + 1)}");

    /// <summary>The press that ended the words is not yet the first touch, unless it becomes a drag.</summary>
    private IEnumerator LetSteer()
    {
        const float shortestDrag = 0.2f;
        var way = Vector2.Zero;
        while (World.Get<Input>().Pointers is [var pointer, ..] && (way += pointer.Delta).Length() < shortestDrag)
            yield return null;
        Mount!.SetCanTouch(true);
    }

    private IEnumerator TakeSkillAlong(Action completed)
    {
        // It is a gift: a new player has none yet.
        var player = DataManager.Instance.playerData;
        player.specialSkillItem = Math.Max(player.specialSkillItem, 1);
        consumableItems.Show(true);
        var orb = consumableItems.items[0];
        yield return tutorialController.PointAt(orb.Object.Frame, orb.OnButtonBuyClicked, () => orb.quantitySelected > 0);
        yield return null;
        consumableItems.UseSelectedItems();
        consumableItems.Hide();
        yield return Wait.Seconds(0.3f);
        completed();
    }

    /// <summary>Whatever goes wrong in the show, the player gets home.</summary>
    private IEnumerator DoActionFinishTutorial()
    {
        yield return StartRoutine(SayGoodbye());
        TakeHome();
        SceneLoader.Instance.LoadLevelAfterFirstTutorial(SceneOfHome);
    }

    private IEnumerator SayGoodbye()
    {
        yield return HideDisplay();
        TakeHome();
        if (Mount is { } ship)
        {
            if (panelVictory != null)
            {
                panelVictory.Init([]);
                yield return panelVictory.Show();
                panelVictory.SetActive(false);
            }
            ship.MoveOverScreen();
            yield return Wait.Seconds(1);
        }
        yield return tutorialController.FadeShade(0, 1, TimeToDarken);
    }

    /// <summary>What was found comes with the end of the battle, in one save, so that nobody gets it twice.</summary>
    private void TakeHome()
    {
        if (collectionInfo.isTaken)
            return;
        collectionInfo.isTaken = true;
        var save = DataManager.Instance;
        var ship = save.mountData.currentMountDetail.mountType;
        if (save.inventoryData.eggStoreData.slot1 is { status: not EggStatus.Empty } egg)
            egg.mountType = ship;
        else if (collectionInfo.numberOfEgg > 0)
            save.inventoryData.eggStoreData.AddEgg(collectionInfo.eggType, ship);
        if (save.IsFirstBattleAhead)
        {
            save.inventoryData.AddStackableItem(ItemInfo.ItemID.goldCollected, collectionInfo.gold, log);
            // Who has left an old game behind has chosen one.
            if (!save.playerData.hasCreatedAccount)
                save.playerData.PlayerName = NewName();
            save.firstSteps = FirstSteps.Done;
        }
        DataManager.Save(saveInBackground: true, forceSave: true);
    }
}
