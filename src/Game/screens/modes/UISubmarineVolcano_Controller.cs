using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The event under the sea: a region with its dives, until the event is over.</summary>
public sealed class UISubmarineVolcano_Controller : PanelController
{
    private Text txtTime;
    private UIMapList_Controller_WorldMap mapList;
    private Picture art;
    private Countdown countdown = new();

    private static DungeonEvent_SubmarineVolcano_Data Run => DataManager.Instance.SubmarineVolcanoData;

    public override void PanelWillAppear()
    {
        base.PanelWillAppear();
        GameSetting.ParentOfExtraSubmarineMapId = -1;
        mapList.Object.Active = Run is { isStillActive: true };
        if (!mapList.Object.Active)
        {
            txtTime.Content = Terms.Get("Modes/Over");
            return;
        }
        Run.Prepare();
        countdown.Start(this, Run.timeToInActive, left => txtTime.Content = TimeLeft.Text("UI/EndIn", left), PanelWillAppear);
        mapList.callbackOnClickButtonBattle = Play;
        mapList.OnButtonResetHandler = AskForNextRegion;
        mapList.StartShow(Run);
    }

    public void OnClickButtonClose() => MainMenuScreenController.instance.GoBack();

    private void Play(int map, bool isExtraStage)
    {
        GameSetting.ParentOfExtraSubmarineMapId = isExtraStage ? map : -1;
        PopupManager.Instance.Open<UIPanelStoryMapDetail>("popups/stage", popup => popup.Init(GamePlayMode.SubmarineVolcano, art));
    }

    private void AskForNextRegion() =>
        Purchase.Ask(Terms.Get("Events/DungeonEvent_SubmarineVolcano_Name"), Terms.Get("UI/ProceedToNextRegion"), Run.NextRegion, _ => PanelWillAppear());
}
