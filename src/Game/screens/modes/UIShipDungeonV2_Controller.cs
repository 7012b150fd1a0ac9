#nullable disable
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The wrecks of the three elements, and how often one can still dive today.</summary>
public sealed class UIShipDungeonV2_Controller : PanelController
{
    private List<UIShipDungeonV2_ListItem> listItem = [];
    private Text txtToday;

    public override void PanelWillAppear()
    {
        base.PanelWillAppear();
        var data = ShipDungeonV2Storage.Instance.Data;
        data.CheckForRefreshDungeonOnNewDay();
        txtToday.Content = FBUtils.SafeStringFormat(Terms.Get("ShipDungeonV2/DivesLeft"), data.TodayAttempt);
        for (int i = 0; i < listItem.Count; i++)
            listItem[i].Show(i);
        // The next dive is offered where the last one was.
        data.ChooseNextDeck(data.lastDungeonPlayedIndex);
        data.hasOpened = true;
    }

    public void OnClickButtonClose() => MainMenuScreenController.instance.GoBack();
}

/// <summary>One wreck: how deep the player has come, and the way to the next deck.</summary>
public sealed class UIShipDungeonV2_ListItem : Component
{
    private Text txtName;
    private Text txtDeck;
    private Text txtStars;
    private UIRewardList_Controller rewardList;
    private Image imgArt;
    private Button btnGo;

    public int dungeonIndex { get; private set; }

    private static ShipDungeonV2Data Data => ShipDungeonV2Storage.Instance.Data;

    public void Show(int dungeon)
    {
        dungeonIndex = dungeon;
        btnGo.Click = OnClickButtonGo;
        Data.ChooseNextDeck(dungeon);
        var offer = BattleMode.Of(GamePlayMode.ShipDungeon).Offer;
        var decks = GameInformation.instance.ShipDungeonV2Info.ListDungeonTypeInfo[dungeon].ListStageDetail;
        txtName.Content = offer.Name;
        txtDeck.Content = FBUtils.SafeStringFormat(Terms.Get("ShipDungeonV2/DeckOf"), Data.CurrentDungeonStageIndex + 1, decks.Count);
        txtStars.Content = FBUtils.SafeStringFormat("<icon=ui/marks/star-full> {0}/{1}", Data.CurrentShipDungeonV2DungeonData.listStage.Sum(stage => stage.Star), decks.Sum(deck => deck.StarChallenge.Count));
        rewardList.Show(offer.Rewards, isCleared: false);
    }

    public void OnClickButtonGo()
    {
        Data.ChooseNextDeck(dungeonIndex);
        PopupManager.Instance.Open<UIPanelStoryMapDetail>("popups/stage", popup => popup.Init(GamePlayMode.ShipDungeon, imgArt.Picture));
    }
}
