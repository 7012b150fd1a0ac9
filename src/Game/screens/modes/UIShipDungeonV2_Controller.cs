using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The wrecks of the three elements, and how often one can still dive today.</summary>
public sealed class UIShipDungeonV2_Controller : PanelController
{
    private List<UIShipDungeonV2_ListItem> listItem = [];
    private DivesLeft dives;

    public override void PanelWillAppear()
    {
        base.PanelWillAppear();
        var data = ShipDungeonV2Storage.Instance.Data;
        data.CheckForRefreshDungeonOnNewDay();
        Show();
        data.hasOpened = true;
    }

    protected override void ShowChanges() => Show();

    public void OnClickButtonClose() => MainMenuScreenController.Current.GoBack();

    private void Show()
    {
        dives.Show();
        for (int i = 0; i < listItem.Count; i++)
            listItem[i].Show(i);
        // The next dive is offered where the last one was.
        var data = ShipDungeonV2Storage.Instance.Data;
        data.ChooseNextDeck(data.lastDungeonPlayedIndex);
    }
}

/// <summary>One wreck: how deep the player has come, and the way to its decks. Gold is the one that was dived to last.</summary>
public sealed class UIShipDungeonV2_ListItem : Component
{
    private Text txtName;
    private Text txtDeck;
    private Text txtStars;
    private UIRewardList_Controller rewardList;
    private Button btnGo;

    public int dungeonIndex { get; private set; }

    private static ShipDungeonV2Data Data => ShipDungeonV2Storage.Instance.Data;

    public void Show(int dungeon)
    {
        dungeonIndex = dungeon;
        btnGo.Click = OnClickButtonGo;
        bool isLast = dungeon == Data.lastDungeonPlayedIndex;
        (btnGo.Role, btnGo.IsMain) = (isLast ? "primary" : "secondary", isLast);
        Data.ChooseNextDeck(dungeon);
        var offer = BattleMode.Of(GamePlayMode.ShipDungeon).Offer;
        var decks = GameInformation.instance.ShipDungeonV2Info.ListDungeonTypeInfo[dungeon].ListStageDetail;
        int stars = Data.CurrentShipDungeonV2DungeonData.listStage.Sum(stage => stage.Star), all = decks.Sum(deck => deck.StarChallenge.Count);
        txtName.Content = offer!.Name;
        txtDeck.Content = FBUtils.SafeStringFormat(Terms.Get("ShipDungeonV2/DeckOf"), Data.CurrentDungeonStageIndex + 1, decks.Count);
        txtStars.Content = $"<icon=ui/marks/star-full> {stars}/{all}{(stars == all ? " <icon=ui/marks/check>" : "")}";
        rewardList.Show(offer.Rewards, isCleared: false);
    }

    public void OnClickButtonGo()
    {
        Data.ChooseNextDeck(dungeonIndex);
        MainMenuScreenController.Current.GoToScreen(ScreenID.Wreck);
    }
}

/// <summary>A helmet for each dive of the day; those that are left are lit.</summary>
public sealed class DivesLeft : Component
{
    private static readonly Color used = Color.Parse("#8088C0A0");

    private Template helmet;
    private SceneObject row;
    private Hint hint;
    private readonly List<Image> helmets = [];

    public void Show()
    {
        var data = ShipDungeonV2Storage.Instance.Data;
        hint.Text = FBUtils.SafeStringFormat(Terms.Get("ShipDungeonV2/DivesLeft"), data.TodayAttempt);
        helmets.Show(data.TotalAttempts, helmet, row, (image, i) => (image.Grey, image.Color) = i < data.TodayAttempt ? (0, Color.White) : (1, used));
    }
}
