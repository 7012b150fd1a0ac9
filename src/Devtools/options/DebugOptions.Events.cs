/*
 * Sets events and modes to states that are hard to reach by play: countdowns, stages, packs, keys
 * and wheel results. The console fills the stage, countdown and wheel properties, and the matching
 * method writes them into the event's record or the settings. Forge is the shared way to the
 * submarine event's record and may be null. Other modes are reached straight through Save or
 * Player.
 */
using System.ComponentModel;
using Cindertide.Engine;

namespace Cindertide.Devtools;

// Events and modes. Those that act on an event's record do nothing while the event has none.
public sealed partial class DebugOptions
{
    /// <summary>Ways that the forge can take through its table.</summary>
    private const int WaysOfForge = 5;

    [Category("Event Submarine")] public int CountdownInSeconds { get; set; } = 60;

    /// <summary>
    /// Which of the five ways to take, from 0 to 4; ForceResetMainStage writes the clamped number
    /// back here.
    /// </summary>
    [Category("Event Submarine")] public int iDMainStage { get; set; }

    [Category("Event Submarine")] public int iDExtraStage { get; set; }

    /// <summary>From 0, and -1 for chance.</summary>
    [Category("LuckyWheel")] public int forceRewardIndexLuckyWheel { get; set; }

    /// <summary>
    /// Reads and writes the loaded wheel configuration itself, so a change counts for whatever
    /// reads that configuration.
    /// </summary>
    [Category("GreatWheel")]
    public bool SpinsByLayers { get => GameInformation.instance.GachaWheelConfig.SpinsByLayers; set => GameInformation.instance.GachaWheelConfig.SpinsByLayers = value; }

    private static DungeonEvent_SubmarineVolcano_Data? Forge => Save.SubmarineVolcanoData;

    /// <summary>
    /// The tokens lie with the player and not in the event's record, so this works without a
    /// running event too.
    /// </summary>
    [Category("Event Submarine")] public void ResetToken() => Player.SetStackableItemNum(ItemInfo.ItemID.EVENT_TOKEN_01, 0);

    [Category("Event Submarine")] public void SetCountDownEventSubmarine() => Forge?.timeToInActive = Now.AddSeconds(CountdownInSeconds);

    [Category("Event Submarine")]
    public void OpenEventPack()
    {
        // Needs both the record and its pack; if either is missing, no popup opens.
        if (Forge is { PackData: not null } forge)
            PopupManager.Instance.Open<PopupEventGifts>("popups/event-gifts", popup => popup.Init(forge));
    }

    [Category("Event Submarine")] public void ResetEventPack() => Forge?.PackData.Reset();

    [Category("Event Submarine")] public void ResetTutorialEventSubmarine() => Forge?.playedTutorialEventSubmarine = false;

    [Category("Event Submarine")] public void ResetEventMission() => Forge?.ResetEventMissionData();

    [Category("Event Submarine")]
    public void ForceResetMainStage()
    {
        iDMainStage = Math.Clamp(iDMainStage, 0, WaysOfForge - 1);
        // Gives one map for each of five places, five ids apart: way 2 gives 2, 7, 12, 17 and 22.
        Forge?.listMapId = [.. Enumerable.Range(0, WaysOfForge).Select(place => iDMainStage + WaysOfForge * place)];
    }

    /// <summary>Only where there is one beside the road.</summary>
    [Category("Event Submarine")]
    public void ForceResetExtraStage()
    {
        iDExtraStage = Math.Clamp(iDExtraStage, 0, WaysOfForge - 1);
        // Negative ids mark places without an extra stage and are kept. Other places get the
        // chosen id, and the fifth gets it plus 5: with 2 chosen, -1, 3, -1, 0, 6 becomes -1, 2,
        // -1, 2, 7.
        Forge?.listExtraMapId = [.. Forge.listExtraMapId.Select((id, place) => id < 0 ? id : place == WaysOfForge - 1 ? iDExtraStage + WaysOfForge : iDExtraStage)];
    }

    [Category("Event Gifted Road")] public void ResetEventPack_GR() => Save.metaEvent_RoadGift?.PackData?.Reset();

    /// <summary>What the operators have set for each event, word by word.</summary>
    [Category("Remote Config")]
    public void GetInfoOfEvents()
    {
        foreach (var record in Save.EventRecords)
            World.Current.Log.Info($">>> Key: {record.myType} - Json: {record.jSonData}");
    }

    [Category("NewbieQuesr")]
    public void InitEventNewbieQuest()
    {
        // The new record is stored first and then initialised, so all earlier progress of this
        // quest is dropped.
        Save.metaEvent_NewbieQuest = new();
        Save.metaEvent_NewbieQuest.Init();
    }

    [Category("StarterPack")] public void ResetStarterPack() => Player.newStarterPackData = new();

    /// <summary>
    /// The right side is evaluated only when the record exists. It stops at 14 or at the number of
    /// maps, whichever is less: 20 maps give 14, 10 give 10.
    /// </summary>
    public void CheatStageExpedition() => Save.eventExpeditionaryData?.currentMap = Math.Min(14, Save.eventExpeditionaryData.listMapId.Count);

    public void ResetAdsWatchedRepair() => Save.eventExpeditionaryData?.adsWatchedRepair = 0;

    public void ResetExpeditionChestReward() => Save.eventExpeditionaryData?.claimedChestIndex.Clear();

    [Category("Utils")]
    public void ClearAllDugeonMap()
    {
        Save.dungeonTowerOfTrialsData.Prepare();
        // Takes the number of maps, not the last index, so that all of them count as passed.
        // Prepare comes first, as the list is read after it.
        Save.dungeonTowerOfTrialsData.currentMap = Save.dungeonTowerOfTrialsData.listMapId.Count;
    }

    [Category("Utils")]
    public void ForceResetTowerOfTrial()
    {
        var tower = Save.dungeonTowerOfTrialsData;
        // Prepare runs before the key limit is read. The time is then today's midnight plus the
        // seconds for a full set of keys.
        tower.Prepare();
        (tower.currentKey, tower.timeToInActive) = (tower.maxCurrentKey, Now.Date.AddSeconds(GameInformation.instance.mapTowerOfTrialsInfo.timeForMaxKey));
    }

    /// <summary>The wrecks are new at the next look.</summary>
    [Category("Fix Account Dungeon Reset")]
    public void FixAccountDungeonReset()
    {
        // Puts the last refresh a day back, so that the next check finds it due.
        ShipDungeonV2Storage.Instance.Data.ForceSetLastRefresh(Now.AddDays(-1));
        SaveAll();
    }

    public void ResetTrease() => Save.treasureHuntV2Data.ResetOnNewDay();

    /// <summary>Every spin stops there, until -1 is applied.</summary>
    [Category("LuckyWheel")] public void SetForceRewardIndex() => GameSetting.ForcedWheelPlace = forceRewardIndexLuckyWheel;

    /// <summary>
    /// Does nothing outside the main menu, where no controller exists.
    /// </summary>
    public void ShowPopupEggGetSlot() => MainMenuScreenController.instance?.GoToScreen(ScreenID.TimeBox);

    public void TestEvent01ShipShardChest() => PopupManager.Instance.CreatePopupRewardEvent01ShipShardChest(3);
}
