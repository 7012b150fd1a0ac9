#nullable disable
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The tower, floor by floor, until the next one is built.</summary>
public sealed class UITowerOfTrials_Controller : PanelController
{
    private Text txtFloor;
    private Text txtNext;
    private Button btnReset;
    private UIMapList_Controller mapList;
    private Picture art;
    private Countdown countdown = new();

    private static DungeonEvent_04_Data Run => DataManager.Instance.dungeonTowerOfTrialsData;

    private static MapTowerOfTrialsInfo Info => GameInformation.instance.mapTowerOfTrialsInfo;

    public override void PanelWillAppear()
    {
        base.PanelWillAppear();
        DataManager.Instance.didOpenTowerOfTrials = true;
        var offer = BattleMode.Of(GamePlayMode.TowerOfTrials).Offer;
        var run = Run;
        txtFloor.Content = offer.About;
        string done = offer.IsDone ? $"{Terms.Get("Dungeons/TowerCleared")}<br>" : "";
        countdown.Start(this, offer.End.Value, left => txtNext.Content = done + TimeLeft.Text("Dungeons/TowerNew", left), PanelWillAppear);
        btnReset.Caption = $"{Terms.Get("Dungeons/TowerStartOver")}<br><size=80%>{FBUtils.SafeStringFormat(Terms.Get("UI/RefreshCount"), run.currentKey, Info.maxKey)}</size>";
        btnReset.Interactable = run.CanReset;
        mapList.callbackOnClickButtonBattle = _ =>
            PopupManager.Instance.Open<UIPanelStoryMapDetail>("popups/stage", popup => popup.Init(GamePlayMode.TowerOfTrials, art));
        mapList.StartShow([.. run.listMapId.Select((_, floor) => run.MapAt(floor))], run.currentMap);
    }

    public void OnClickButtonReset() =>
        Purchase.Ask(Terms.Get("UI/Warning"), Terms.Get("Dungeons/TowerOfTrials_ResetDialog"), Run.OtherTower, _ => PanelWillAppear());

    public void OnClickButtonClose() => MainMenuScreenController.instance.GoBack();
}
