/*
 * Lets the player pick a deck of the current wreck and dive to it. The choice is not kept here but
 * in the shared dungeon data: Choose writes the deck's index there, and Show reads it back and
 * fills the stones, foes, rules, prizes and dive button from it. The battle is started with its
 * mode only, so the index has to be set before the dive. Deck indices count from zero, while the
 * numbers shown count from one.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// The decks of one wreck. Every deck that was reached can be dived to, also for the stars that a victory has left there.
/// </summary>
public sealed class WreckScreen : PanelController
{
    /// <summary>Of the deck's level, when the ship has not reached it.</summary>
    private static readonly Color lack = Color.Parse("#FF9DB4"), gain = Color.Parse("#9BEE7C");

    private Text txtName;
    private Image imgArt;
    private DivesLeft dives;
    private UIMonserList_Controller foes;
    /// <summary>
    /// A fixed row of stones that serves as a window over the decks; Show decides which deck each
    /// stone stands for.
    /// </summary>
    private List<DeckStone> stones = [];
    private Text txtDeck, txtLevel, txtTime, txtBest, txtNothing;
    private SceneObject rules;
    private Template rulePrefab;
    /// <summary>
    /// The place in the list gives the number of stars, from one up, so there may be no more
    /// entries than the deck has star scores.
    /// </summary>
    private List<DeckPrize> prizes = [];
    private Button btnDive;
    private readonly List<UITrialListItem_Controller> ruleRows = [];

    private static ShipDungeonV2Data Data => ShipDungeonV2Storage.Instance.Data;

    /// <summary>
    /// Looked up at each use, so it follows the current dungeon index and must not be read before
    /// that is set.
    /// </summary>
    private static ShipDungeonV2TypeInfo Wreck => GameInformation.instance.ShipDungeonV2Info.ListDungeonTypeInfo[Data.CurrentDungeonIndex];

    public override void PanelWillAppear()
    {
        base.PanelWillAppear();
        // Comes before anything is read, so that the dives left and the decks are those of the new
        // day.
        Data.CheckForRefreshDungeonOnNewDay();
        txtName.Content = Terms.Get($"ShipDungeonV2/Wreck_{Wreck.Element}");
        imgArt.Picture = Assets.Load<Picture>($"ui/scenes/wreck-{Wreck.Element}");
        dives.Show();
        Soon(Show);
    }

    protected override void ShowChanges()
    {
        dives.Show();
        Show();
    }

    public void OnClickButtonDive()
    {
        // The scene that loads now is silent otherwise.
        if (BattleController.Start(() => BattleStart.Play(GamePlayMode.ShipDungeon)))
            AudioManager.PlaySound("ui/dive", forcePlay: true);
    }

    public void OnClickButtonClose() => MainMenuScreenController.Current.GoBack();

    private void Choose(int deck)
    {
        // The deck at CurrentClearedStageIndex itself is still open. For a closed one the toast
        // gets the bare index, which is the shown number of the deck before it: index 4 is shown
        // as 5, and the text gets 4.
        if (deck > Data.CurrentShipDungeonV2DungeonData.CurrentClearedStageIndex)
        {
            PopupManager.Instance.CreateToast(FBUtils.SafeStringFormat(Terms.Get("ShipDungeonV2/DeckClosed"), deck));
            return;
        }
        Data.CurrentDungeonStageIndex = deck;
        Show();
    }

    private void Show()
    {
        // Keeps the chosen deck in the middle of the stones, except near the ends. With 5 stones
        // and 20 decks, deck 7 gives first = 5, deck 0 gives 0 and deck 19 gives 15. With only 3
        // decks the inner Max holds the upper bound at 0, as Clamp throws when it lies below the
        // lower one.
        int chosen = Data.CurrentDungeonStageIndex, count = Wreck.ListStageDetail.Count, first = Math.Clamp(chosen - stones.Count / 2, 0, Math.Max(count - stones.Count, 0));
        var records = Data.CurrentShipDungeonV2DungeonData;
        for (int i = 0; i < stones.Count; i++)
        {
            int deck = first + i;
            stones[i].Object.Active = deck < count;
            // A deck without a record, or a hidden stone past the last deck, counts as 0 stars.
            stones[i].Show(deck, deck == chosen, isOpen: deck <= records.CurrentClearedStageIndex, records.listStage.ElementAtOrDefault(deck)?.Star ?? 0, Choose);
        }
        var stage = Wreck.ListStageDetail[chosen];
        var record = Data.CurrentShipDungeonV2DungeonStageData;
        stage.MeetKinds(record);
        foes.Show(stage.map.listEnemyInfo);
        txtDeck.Content = FBUtils.SafeStringFormat(Terms.Get("ShipDungeonV2/Deck"), chosen + 1);
        txtLevel.Content = FBUtils.SafeStringFormat(Terms.Get("ShipDungeonV2/Level"), stage.RecommendedShipLevel);
        txtLevel.Color = DataManager.Instance.mountData.currentMountDetail.level >= stage.RecommendedShipLevel ? gain : lack;
        // Minutes and seconds only, in the same form for every language: 90 seconds read 1:30.
        txtTime.Content = TimeSpan.FromSeconds(stage.timeLimit).ToString(@"m\:ss", System.Globalization.CultureInfo.InvariantCulture);
        ShowRules(stage);
        txtBest.Content = record.highScore > 0 ? FBUtils.SafeStringFormat(Terms.Get("ShipDungeonV2/Best"), Markup.Score(record.highScore)) : Terms.Get("ShipDungeonV2/NeverDived");
        for (int i = 0; i < prizes.Count; i++)
            prizes[i].Show(i + 1, stage, record);
        // Without dives left the button still works, and its stamina price stays; it only steps
        // back in colour and offers practice, while txtNothing appears.
        bool paysOff = Data.TodayAttempt > 0;
        txtNothing.Object.Active = !paysOff;
        btnDive.Role = paysOff ? "primary" : "secondary";
        btnDive.Caption = Markup.Priced(Terms.Get(paysOff ? "ShipDungeonV2/Dive" : "ShipDungeonV2/Practise"), $"{Markup.Icon("stamina")} {stage.map.staminaCost}");
    }

    /// <summary>What helps is green, what hinders rose.</summary>
    private void ShowRules(DOShipDungeonV2StageDetail stage)
    {
        var sprites = GameInformation.instance.commonSprites;
        // Favours of the elements come first, then the trials of the map. Both are brought into
        // one form, so that row i can simply take entry i.
        List<(Picture? Sign, string Words)> all =
        [
            .. stage.AttackModifier.Select(effect =>
                (sprites.IconOf(effect.Element), Markup.Coloured(FBUtils.SafeStringFormat(Terms.Get($"ShipDungeonV2/Favour_{effect.Element}"), effect.Percent), Markup.Gain))),
            .. GameInformation.instance.trialInfoData.Of(stage.map).Select(trial => (trial.spriteAvatar, Markup.Coloured(trial.description, Markup.Lack))),
        ];
        ruleRows.Show(all.Count, rulePrefab, rules, (row, i) => row.Show(all[i].Sign, all[i].Words));
    }
}

/// <summary>The way to a deck, with the stars that were won there.</summary>
public sealed class DeckStone : Component
{
    private Image imgStone;
    private Picture sprDone, sprChosen, sprLocked;
    private Text txtNumber;
    private SceneObject glow, padlock;
    private List<UIStarItem> stars = [];
    private Button button;

    /// <summary>Size of the chosen one, as a multiple of the others'.</summary>
    private float size = 1.24f;

    /// <summary>
    /// Called again whenever the window moves, so everything that depends on the deck is set anew,
    /// the click too. A closed stone can also be clicked: the refusal is left to the callback.
    /// </summary>
    public void Show(int deck, bool isChosen, bool isOpen, int starsWon, Action<int> choose)
    {
        button.Click = () => choose(deck);
        imgStone.Picture = isChosen ? sprChosen : isOpen ? sprDone : sprLocked;
        imgStone.Object.LocalScale = new(isChosen ? size : 1);
        txtNumber.Content = isOpen ? FBUtils.SafeStringFormat("{0}", deck + 1) : "";
        glow.Active = isChosen;
        padlock.Active = !isOpen;
        for (int i = 0; i < stars.Count; i++)
        {
            stars[i].Object.Active = isOpen;
            stars[i].SetActive(i < starsWon);
        }
    }
}

/// <summary>What one, two or three stars of a deck ask for and bring.</summary>
public sealed class DeckPrize : Component
{
    private static readonly Color reached = Color.Parse("#9BEE7C");

    private UIStarList stars;
    private Text txtScore;
    private UIRewardList_Controller rewards;

    /// <summary>
    /// Expects a count from 1 to the number of star scores, as the score is read at count - 1. The
    /// stars are lit all together or not at all: a record of 2 stars fills the prizes for 1 and 2
    /// and leaves the one for 3 dark.
    /// </summary>
    public void Show(int count, DOShipDungeonV2StageDetail stage, ShipDungeonV2DungeonStageData record)
    {
        bool isReached = record.Star >= count;
        stars.StartShow(count);
        // Set between the two calls, so that the refresh already draws the new amount.
        stars.amount = isReached ? count : 0;
        stars.StartRefreshNew();
        txtScore.Content = stage.StarChallenge[count - 1].ToString("N0", Terms.Culture);
        txtScore.Color = isReached ? reached : Color.White;
        rewards.Show(stage.RewardsOf(count, record), isCleared: false);
    }
}
