/*
 * Lets the player pick a ship for a land and send it off. Begin hands over the land and clears the
 * choice; PanelWillAppear draws what stays the same, and Refresh draws what depends on the chosen
 * ship. A tap on a ship in the list stores it in selectedMount and calls Refresh again.
 * OnStartClicked starts the hunt with that ship, reports and saves it, and goes back.
 */
using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Which ship digs on a land: what it may find, how much and how soon.</summary>
public sealed class TreasureHuntDetailController : PanelController
{
    private Text txtName, txtMiningPower, txtTimeMining;
    private Image isle, imgSelectedPombrel;
    private List<Picture> isles = [];
    private List<RewardCellController_v2> posibleRewardCells = [];
    private RecycledList idlePombrelCells;
    private Button btnStart;

    private TreasureLandData land;
    private MountDetail? selectedMount;

    private static TreasureHuntData Hunt => DataManager.Instance.treasureHuntData;

    /// <summary>
    /// Has to run before PanelWillAppear for the right land to show. The choice is cleared so that
    /// a ship picked for another land is not carried over.
    /// </summary>
    public void Begin(TreasureLandData newLand) => (land, selectedMount) = (newLand, null);

    public override void PanelWillAppear()
    {
        base.PanelWillAppear();
        // Who looks at it by itself sees the first land.
        land ??= Hunt.treasureLandDatas[0];
        txtName.Content = Terms.Get(land.myInfo.nameTerm);
        (isle.Picture, isle.Palette) = (isles[(int)land.type], land.element.ToString());
        // The number of cells is fixed: spare ones are hidden, and rewards beyond the last cell
        // are not shown. Quantity 0 goes in because only the kinds are listed here.
        for (int i = 0; i < posibleRewardCells.Count; i++)
        {
            posibleRewardCells[i].Object.Active = i < land.rewards.Count;
            if (i < land.rewards.Count)
                posibleRewardCells[i].SetData(new WSRewardData(land.rewards[i], 0));
        }
        Refresh();
        if (!DataManager.Instance.didShowTreasureHuntTutorial)
            OnceSeen(() => StartRoutine(Explain()));
    }

    protected override void ShowChanges() => Refresh();

    public void OnCloseClicked() => MainMenuScreenController.Current.GoBack();

    public void OnStartClicked()
    {
        // The status is checked as well as the ship, so a second press after the hunt has begun
        // does not start, count and log it again.
        if (selectedMount == null || land.status != TreasureLandData.Status.New)
            return;
        land.StartHunting(selectedMount, land.PowerOf(selectedMount));
        DataManager.Instance.missionData.AddValueToOrderedMission(MissionInfomation.MissionValueType.StartTreasureHunt, 1);
        ApplicationManager.LogEvent(
            "treasture_hunt_start", ("slot_id", Hunt.treasureLandDatas.IndexOf(land)), ("element", land.element.ToString()), ("soulstone", (int)land.rewards.Find(ItemInfo.IsShipShardItem)),
            ("player_lv", DataManager.Instance.playerData.level));
        DataManager.Save(saveInBackground: true, forceSave: false);
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.sfxEquipPetVsMount);
        OnCloseClicked();
    }

    private static IEnumerator Explain()
    {
        yield return Dialogue_Manager.StartShowDialogueList(Assets.Load<DataDialogueList>("DataObject/Dialogues/ShipHunt"));
        // Set only after the dialogue has ended, so an explanation that was broken off comes again
        // next time.
        DataManager.Instance.didShowTreasureHuntTutorial = true;
        ApplicationManager.enableSave = true;
    }

    private void Refresh()
    {
        // Without a ship the picture is hidden, power and time read as 0, and the start button is
        // locked.
        imgSelectedPombrel.Object.Active = selectedMount != null;
        if (selectedMount != null)
            imgSelectedPombrel.Picture = selectedMount.GetCurrentModelInfo().icon;
        txtMiningPower.Content = $"<icon=ui/icons/power> {(selectedMount == null ? 0 : land.PowerOf(selectedMount))}";
        txtTimeMining.Content = $"<icon=ui/marks/timer> {TimeLeft.Text(TimeSpan.FromSeconds(selectedMount == null ? 0 : land.TimeOf(selectedMount)))}";
        btnStart.Interactable = selectedMount != null;
        // Free ships are summoned, not digging anywhere, and not the one already chosen. Choosing
        // another therefore puts the former one back into the list.
        var free = DataManager.Instance.mountData.listMountDetail.FindAll(ship => ship.hasSummoned && ship != selectedMount && !Hunt.isPombrelHunting(ship.mountType));
        idlePombrelCells.Show(free.Count, (cell, i) => cell.Get<UIMountDetailShipListScrollviewRowItem_Controller>()!.StartShow(free[i], isShown: false, ship =>
        {
            // Refresh rebuilds the list this tap came from, since the chosen ship must leave it.
            selectedMount = ship;
            Refresh();
        }), fromTop: false);
    }
}
