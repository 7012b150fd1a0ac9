using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The tower, floor by floor, until the next one is built.</summary>
public sealed class UITowerOfTrials_Controller : PanelController
{
    private Text txtFloor;
    private Text txtNext;
    private UIMapList_Controller mapList;
    private Picture art;

    public override void PanelWillAppear()
    {
        base.PanelWillAppear();
        var offer = BattleMode.Of(GamePlayMode.TowerOfTrials).Offer;
        var run = DataManager.Instance.dungeonTowerOfTrialsData;
        txtFloor.Content = offer.About;
        string next = FBUtils.SafeStringFormat(Terms.Get("Dungeons/TowerNew"), CDTimeView.TextOf(offer.End.Value - DateTimeHelper.Instance.GetTimeNow()));
        txtNext.Content = offer.IsDone ? $"{Terms.Get("Dungeons/TowerCleared")}<br>{next}" : next;
        mapList.callbackOnClickButtonBattle = _ =>
            PopupManager.Instance.Open<UIPanelStoryMapDetail>("popups/stage", popup => popup.Init(GamePlayMode.TowerOfTrials, art));
        mapList.StartShow([.. run.listMapId.Select((_, floor) => run.MapAt(floor))], run.currentMap);
    }

    public void OnClickButtonClose() => MainMenuScreenController.instance.GoBack();
}
