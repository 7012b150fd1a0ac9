/*
 * Fills the tower's panel from the run's data whenever it appears: texts, countdown, the price of
 * starting over, and the floor list, which is shown a little later through Soon. Opening the panel
 * first makes the list forget its place, so it slides in. A countdown that ends and a purchased
 * reset both come to ShowNewTower, which takes the same path again.
 */
using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The tower, floor by floor, until the next one is built.</summary>
public sealed class UITowerOfTrials_Controller : PanelController
{
    private Text txtFloor;
    private Text txtKeys;
    private Text txtNext;
    private Button btnReset;
    private UIMapList_Controller mapList;
    private Picture art;
    private Countdown countdown = new();

    private static DungeonEvent_04_Data Run => DataManager.Instance.dungeonTowerOfTrialsData;

    public override IEnumerable<Action> Preparation => mapList.Making(Run.listMapId.Count);

    public override void PanelWillOpen()
    {
        base.PanelWillOpen();
        // Done on opening and not on each appearance: with the same floor open, a mere return
        // leaves the list where the player had scrolled it.
        mapList.BeginAnew();
    }

    public override void PanelWillAppear()
    {
        base.PanelWillAppear();
        DataManager.Instance.didOpenTowerOfTrials = true;
        var offer = BattleMode.Of(GamePlayMode.TowerOfTrials).Offer;
        var run = Run;
        txtFloor.Content = offer!.IsDone ? Terms.Get("Dungeons/TowerCleared") : offer.About;
        txtKeys.Content = FBUtils.SafeStringFormat("{0}/{1}", run.currentKey, run.maxCurrentKey);
        // A new tower stands, whoever looks.
        countdown.Start(this, run.timeToInActive, left => txtNext.Content = TimeLeft.Text("Dungeons/TowerNew", left), ShowNewTower);
        var other = run.OtherTower;
        btnReset.ShowPrice(Terms.Get("Dungeons/TowerStartOver"), other, offer.IsDone ? "primary" : "secondary");
        btnReset.Interactable = other.IsOpen;
        // The rows take over both callbacks inside StartShow, so they are set before it. The
        // floor's index is dropped, since the battle is started by its mode alone.
        mapList.callbackOnClickButtonBattle = _ => BattleController.Start(() => BattleStart.Play(GamePlayMode.TowerOfTrials));
        mapList.callbackOnClickDetail = _ => PopupManager.Instance.Open<UIPanelStoryMapDetail>("popups/stage", popup => popup.Init(GamePlayMode.TowerOfTrials, art));
        Soon(() => mapList.StartShow([.. run.listMapId.Select((_, floor) => run.MapAt(floor)!)], run.currentMap));
        var last = World.Get<LastLook>();
        if (run.currentMap > last.Floor)
            StartRoutine(RingWhenSeen());
        last.Floor = run.currentMap;
    }

    /// <summary>Whoever comes back from there hears nothing before the scene stands.</summary>
    private static IEnumerator RingWhenSeen()
    {
        while (SceneLoader.Instance.isLoading)
            yield return null;
        AudioManager.PlaySound("ui/tower-floor");
    }

    public void OnClickButtonReset() =>
        Purchase.AskToLeave(Run, Terms.Get("UI/Warning"), "Dungeons/TowerOfTrials_ResetDialog", "Dungeons/Floors", Run.OtherTower, _ => ShowNewTower());

    public void OnClickButtonClose() => MainMenuScreenController.Current.GoBack();

    private void ShowNewTower()
    {
        // Without this, a new tower with the same open floor would equal what the list remembers,
        // and nothing would slide in.
        mapList.BeginAnew();
        PanelWillAppear();
    }

    /// <summary>The open floor when the player last saw the tower; battles lie between.</summary>
    private sealed class LastLook
    {
        /// <summary>
        /// At this start value no floor is higher, so the first look is silent. After a look at 3,
        /// floor 4 rings; a fall to 0 is silent but stored, so 1 rings next.
        /// </summary>
        public int Floor = int.MaxValue;
    }
}
