using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The result of a map: stars or how far it was, what came home, and what would make the squad stronger.</summary>
public class ControlUIGameOver_StoryMode : IGameOverUIController
{
    /// <summary>The share by which levels make a ship stronger that are worth the way after a victory.</summary>
    private const float WorthTheWay = 0.01f;

    /// <summary>The share by which a ship in the hangar is so much stronger that its element does not matter.</summary>
    private const float FarAhead = 0.25f;

    /// <summary>The place where the ship stands after a victory, below the stars.</summary>
    public System.Numerics.Vector2 placeOfWinner;

    public SceneObject squad;
    public SceneObject smoke;

    /// <summary>Tells which stars are still to be won here, and how; or that the event was over before the battle.</summary>
    public Text txtMissing;

    public PanelGiftBox_StoryMode panelGiftBox;
    public CoinDropPanel coinDropPanel;

    public SceneObject facts;
    public Text txtKills;
    public Text txtTime;
    public Text txtLevel;
    public Text txtExp;
    public Slider barLevel;

    public SceneObject nextStep;
    public Image imgNextStep;
    public Text txtNextStep;

    /// <summary>With it the squad is stronger at once.</summary>
    public SceneObject growth;

    public Text txtNextGain;

    /// <summary>What each star asked for.</summary>
    private List<string> goals = [];

    /// <summary>Those that the player has here, from this battle or a former one.</summary>
    private bool[] starsWon = [];

    private int levelBefore;
    private int expBefore;

    /// <summary>As the screen tells it.</summary>
    private Step? step;

    /// <summary>After a defeat in the story. The home screen asks.</summary>
    public static bool justLose { get => World.Current.Get<Statics>().JustLose; private set => World.Current.Get<Statics>().JustLose = value; }

    public override void Remember()
    {
        base.Remember();
        var save = DataManager.Instance;
        (goals, starsWon) = (BattleMode.Current.Goals, BattleMode.Current.StarsWon ?? []);
        (levelBefore, expBefore) = (save.playerData.level, save.playerData.exp);
    }

    /// <summary>The hangar, where the next step can be made.</summary>
    public void OnClickButtonOpenShipManager() => Leave(OpenShipManager);

    protected override void Fill()
    {
        justLose = !Battle.isWin;
        // Who gave up was not beaten: no offer waits on the map.
        UIStoryMode_Controller.HasLost = justLose && UIStoryMode_Controller.battleStatus != UIStoryMode_Controller.BattleStatus.quit;
        if (justLose && StageUnlockFeatureController.Instance.IsUnlocked(UnlockFeatureType.Chapter_pack_popup))
            DataManager.Instance.shopData.loseBattleCountToShowChapterPack--;
        if (Battle.isWin)
            UIStoryMode_Controller.battleStatus = UIStoryMode_Controller.BattleStatus.win;
        bool hasTitle = Battle.panelVictory is { Object.ActiveInScene: true };
        txtTitle.Object.Active = txtPlace.Object.Active = !hasTitle;
        base.Fill();
        if (Battle.isWin)
            squad.Frame!.AnchoredPosition = placeOfWinner;
        smoke.Active = !Battle.isWin;
        bool[] stars = Battle.isWin ? BattleMode.Current.Stars(Battle) : [];
        txtMissing.Content = Battle.isWin && BattleMode.Current is EventMapBattle { Run: { isStillActive: false } late } ? FBUtils.SafeStringFormat(Terms.Get("Events/IsOver"), late.Name)
            : string.Join("    ", goals.Where((_, i) => i < stars.Length && !stars[i] && !starsWon.ElementAtOrDefault(i)).Select(goal => $"<icon=ui/marks/star-empty> {goal}"));
        panelGiftBox.Install(BattleMode.Current.Result(DataManager.Instance) as DataSubmitScoreOfMap, imgShip.Picture);
        coinDropPanel.Load(Tally, panelReward);
        FillFacts();
    }

    protected override void FillButtons()
    {
        var next = NextBattle();
        ShowNextStep();
        var again = Battle.isWin && BattleMode.Current.MovesOn ? null : Again;
        // A stronger ship where the purse allows it, else on after a victory, once more after a defeat.
        if (step != null)
            SetButtons(new(step.Term, OpenShipManager), next ?? again);
        else if (next != null || Battle.isWin)
            SetButtons(next ?? Home, again);
        else
            SetButtons(again ?? Home);
    }

    private void ShowNextStep()
    {
        step = NextStep();
        nextStep.Active = step != null;
        if (step != null)
        {
            imgNextStep.Picture = step.Icon;
            txtNextStep.Content = step.Words;
            txtNextGain.Content = step.Gain!;
            growth.Active = step.MakesStronger;
        }
        facts.Active = step == null || !panelPetResult.Object.Active;
    }

    /// <summary>Where a victory leads on; null where it does not.</summary>
    private Way? NextBattle()
    {
        var mode = BattleMode.Current;
        if (!Battle.isWin || GameSetting.IsDemoShip)
            return null;
        // Whoever asks lets a new tower stand where the old one's week is over. This victory does not lead on there.
        int stamina = mode.Offer?.Stamina ?? 0;
        if (mode.MovesOn)
            return mode.HasNext && !Battle.Promise.IsOver && mode.PlayAgain() is { } pay ? new("Battle/NextStage", () => Play(pay), stamina) : null;
        var story = DataManager.Instance.storyModeData;
        // Whoever has flown back for a star has won the stage behind it long ago. Behind the last map no gate waits for stars.
        int next = story.currentMap;
        if (!mode.IsStory || story.currentExtraMapSelected >= 0 || next >= StoryModeData.TotalMaps)
            return null;
        if (!story.HasClearedAllMapInStage())
            return new("Battle/NextStage", () => UIPanelTrialShip.Play(next, () => Play(() => BattleStart.PayStory(next))), story.MapInfoAt(next)?.staminaCost ?? 0);
        // The gate opens on the map, or says there what it wants: also to those who have flown back for its stars.
        return story.IsGateReady ? new("Battle/NextChapter", () => GoTo(ScreenID.StoryMode)) : new("Battle/FindStars", FindStars);
    }

    protected override IEnumerator ShowParts()
    {
        yield return panelGiftBox.Show();
        yield return base.ShowParts();
        yield return coinDropPanel.Show();
        var save = DataManager.Instance;
        if (Battle.isWin || Battle.didQuitByUser || !BattleMode.Current.IsStory || save.didShowDialogueFirstTimeFailedInStoryMode)
            yield break;
        yield return UntilNothingIsOpen();
        if (IsAsking)
            yield return Dialogue_Manager.StartShowDialogueList(Assets.Load<DataDialogueList>("DataObject/Dialogues/FirstTimeFailed"));
        // Whoever was on his way already hears it after the next defeat.
        save.didShowDialogueFirstTimeFailedInStoryMode = IsAsking;
        ApplicationManager.enableSave = true;
    }

    protected override bool LeadsToShips(Action? go) => go == OpenShipManager && step is not { Screen: ScreenID.StoryMode };

    protected override string? ReportOf(Action go) => go == OpenShipManager ? "click_upgrade_story_mode" : base.ReportOf(go);

    /// <summary>Something makes the squad stronger that can be had now: the golden button leads there.</summary>
    public bool OffersGrowth => step != null;

    private void FindStars()
    {
        UIStoryMode_Controller.NextErrand = UIStoryMode_Controller.Errand.stars;
        GoTo(ScreenID.StoryMode);
    }

    private void OpenShipManager()
    {
        MainMenuScreenController.OpensWithShip = step?.Ship;
        if (step?.Screen == ScreenID.StoryMode)
            UIStoryMode_Controller.NextErrand = UIStoryMode_Controller.Errand.chest;
        GoTo(step?.Screen ?? ScreenID.PombrelDetail);
    }

    /// <summary>
    /// What costs nothing comes first: a ship to win, a drone that waits beside an empty side, gear for an empty slot, a chest that the stars have opened.
    /// Then a star of the ship, or as many levels as are worth the way to the hangar. Who has lost needs each level, and before the chest;
    /// so does who has won for the first time, and learns now what gold is for. But no gold goes into a ship that lost while a much stronger one stayed at home.
    /// </summary>
    private Step? NextStep() => DataManager.Instance.isInGamePlayTutorial ? null
        : NewShip() ?? NewDrone() ?? NewGear() ?? (Battle.isWin && DataManager.Instance.storyModeData.currentMap > 1 ? ReadyChest() ?? Growth() : StrongerShip() ?? Growth() ?? ReadyChest());

    private static Step? NewShip() => DataManager.Instance.mountData.ShipToCall is { } won
        ? new("UI/NewShip", won.myInfo.AvatarIcon, won.myInfo.mountName, Markup.Power(won.GetShipPower(), won.PowerBeyondCurrent), Ship: won, MakesStronger: won.PowerBeyondCurrent > 0)
        : null;

    private static Step? StrongerShip() =>
        DataManager.Instance.mountData is { currentMountDetail: var own } ships && ships.listMountDetail.Where(static ship => ship.ShouldFly).MaxBy(static ship => ship.PowerBeyondCurrent) is { } best
            && best.PowerBeyondCurrent >= own.GetShipPower() * FarAhead
            ? new("UI/Hangar", best.myInfo.AvatarIcon, best.myInfo.mountName, Markup.Power(best.GetShipPower(), best.PowerBeyondCurrent), Ship: best)
            : null;

    private static Step? NewDrone() => DataManager.Instance.petData.DroneForEmptySide is { } drone
        ? new("UI/Hangar", drone.GetCurrentModelInfo()?.icon, Terms.Get("UI/TakeDrone"), drone.myInfo.petName, Screen: ScreenID.PetList)
        : null;

    private static Step? NewGear() => DataManager.Instance.mountData.currentMountDetail.GearForEmptySlot is { } piece
        ? new(
            "UI/Hangar", DOListItem.Instance.GetItemInfo(piece.infoId)?.icon, Terms.Get("UI/WearGear"), DOListItem.Instance.GetItemInfo(piece.infoId)?.myName,
            Screen: ScreenID.PombrelDetailEquipment)
        : null;

    private static Step? ReadyChest() => DataManager.Instance.storyModeData.ChapterOfChest >= 0
        ? new("Battle/ToChest", Assets.Load<Picture>("ui/icons/chest-gold"), Terms.Get("Battle/ChestWaits"), Terms.Get("Battle/StarsOpenedIt"), Screen: ScreenID.StoryMode, MakesStronger: false)
        : null;

    private Step? Growth()
    {
        var save = DataManager.Instance;
        var ship = save.mountData.currentMountDetail;
        float power = ship.GetShipPower(), promise = ship.PowerFor(save.playerData.gold);
        bool canLearn = ship.CanLevelUp && (!Battle.isWin || promise >= power * (1 + WorthTheWay));
        bool canGrow = ship.CanFeedToEvolve();
        if (!canLearn && !canGrow)
            return null;
        return new(canGrow ? "MountPetDetail/Evolve" : "MountPetDetail/LevelUp", ship.GetCurrentModelInfo().icon,
            FBUtils.SafeStringFormat(Terms.Get(canGrow ? "Battle/CanGrow" : "Battle/CanLearn"), ship.myInfo.mountName), Markup.Power(power, (canGrow ? ship.PowerOfNextStar : promise) - power));
    }

    private void FillFacts()
    {
        var save = DataManager.Instance;
        txtKills.Content = Markup.Number(Tally.numEnemiesKilled);
        txtTime.Content = TimeSpan.FromSeconds(Battle.SecondsPlayed).ToString(@"m\:ss");
        int exp = save.playerData.exp - expBefore;
        for (int level = levelBefore; level < save.playerData.level; level++)
            exp += GameInformation.instance.GetExpForLevel(level);
        txtLevel.Content = FBUtils.SafeStringFormat(Terms.Get("Battle/Level"), save.playerData.level);
        txtExp.Content = exp > 0 ? $"+{Markup.Number(exp)}" : "";
        barLevel.SetSilently(GameInformation.instance.ShareOfLevel(save.playerData.level, save.playerData.exp));
    }

    /// <param name="Term">Of the button that leads to <paramref name="Screen"/>.</param>
    /// <param name="Ship">Null for the one that has flown.</param>
    private sealed record Step(string Term, Picture? Icon, string Words, string? Gain, MountDetail? Ship = null, ScreenID Screen = ScreenID.PombrelDetail, bool MakesStronger = true);

    private sealed class Statics
    {
        public bool JustLose;
    }
}
