using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>How the fireworks are played: the ship of the great prize with its favourite drones, ready for a flight, and what the very next rocket can bring.</summary>
public sealed class Event_Firework_PopupInfo : EventDetailController
{
    /// <summary>The ship, its left and its right drone.</summary>
    private List<FormationPrefabHolder> squad = [];

    private Text txtMainName;

    /// <summary>What only the first page shows.</summary>
    private List<SceneObject> infoPanel = [];

    private Event_Firework_RewardViewShip mainReward;
    private Button btnDemo;

    /// <summary>Null where the great prize is something else.</summary>
    private MountDetail? ship;

    public override void InitData(IEventData? data)
    {
        var fireworks = (MetaEvent_FireworksData?)data;
        ship = DataManager.Instance.mountData.GetMountDetail(fireworks!.MainMount);
        var drones = ship == null ? [] : GameInformation.instance.bonusCollectionDataSO.FavouritesOf(ship.mountType);
        squad[0].Show(ship?.GetCurrentModelInfo());
        for (int i = 1; i < squad.Count; i++)
            squad[i].Show(drones.ElementAtOrDefault(i - 1)?.GetCurrentModelInfo());
        btnDemo.Object.Active = drones.Count > 1;
        base.InitData(data);
        txtMainName.Content = ship == null ? "" : FBUtils.SafeStringFormat(Terms.Get("Events/ShipAndFriends"), fireworks.MainName);
        mainReward.Show(fireworks.SlotDatas[0], fireworks.Shares[0]);
        Pages.Chosen = TabNavigation_OnChangeTab;
        TabNavigation_OnChangeTab(0);
    }

    public void OnButtonDemo() => ShipDemoController.Instance.Offer(ship!.mountType, ScreenID.Fireworks);

    /// <summary>The great prize has a place of its own.</summary>
    protected override IReadOnlyList<(WSRewardData Reward, float Chance)> Likely(IEventData data) => [.. data.Chances.Skip(1)];

    private void TabNavigation_OnChangeTab(int page)
    {
        Pages.Show(page);
        infoPanel.ForEach(part => part.Active = page == 0);
    }
}
