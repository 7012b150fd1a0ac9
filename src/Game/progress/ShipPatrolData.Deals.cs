namespace Cindertide.Game;

public partial class ShipPatrolData : IDeals
{
    private const int SecondsOfHour = 3600;

    private static readonly ResourceLogParams log = new("ship-patrol", "null", "claim-reward", "null");

    /// <summary>Hours that a quick patrol adds.</summary>
    public static int QuickHours => GameInformation.instance.videoAdInfo.MaxDurationSpeedUpPatrol / SecondsOfHour;

    /// <summary>Everything in the hold.</summary>
    public Deal Collect
    {
        get
        {
            List<WSRewardData> goods = [.. Table.items.Select(goods => new WSRewardData(goods.itemId, (int)AmountOf(goods))).Where(thing => thing.item.quantity > 0)];
            return new("patrol")
            {
                Goods = goods,
                Left = () => goods.Count > 0 && goods.TrueForAll(thing => AmountOf(Table.items.Find(item => item.itemId == thing.item.infoId)!) >= thing.item.quantity) ? 1 : 0,
                Mark = () =>
                {
                    Step(() =>
                    {
                        foreach (var thing in goods)
                            shipPatrolItem.Find(item => item.itemId == thing.item.infoId)!.quantity -= thing.item.quantity;
                        hours = 0;
                    });
                    Count(MissionInfomation.MissionValueType.ClaimPatrol);
                },
                Log = log,
            };
        }
    }

    /// <summary>Quick patrols that one press sends: as many as the hold has room for.</summary>
    public int QuickAtOnce => Math.Clamp((int)((Level.hours - HoursFilled) / QuickHours), 1, Math.Max(FreeOffers.QuickPatrol.AtOnce, 1));

    /// <summary>Some hours of patrol at once, some times a day.</summary>
    public Deal QuickPatrol
    {
        get
        {
            int times = QuickAtOnce;
            return new("patrol-quick")
            {
                Changes = [new("ShipPatrol/EveryHour", () => (float)HoursFilled, (float)Math.Min(HoursFilled + times * QuickHours, Level.hours)) { Flows = true }],
                Left = () => IsFull ? 0 : FreeOffers.QuickPatrol.LeftFor(times),
                Next = () => FreeOffers.QuickPatrol.Next,
                Mark = () =>
                {
                    FreeOffers.QuickPatrol.Use(times: times);
                    Step(() => Bring(times * QuickHours));
                    Count(MissionInfomation.MissionValueType.SpeedUpPatrol, times);
                },
                Log = log,
            };
        }
    }

    static IEnumerable<Deal> IDeals.All() => [ShipPatrolStorage.Instance.Data.Collect, ShipPatrolStorage.Instance.Data.QuickPatrol];

    static void IDeals.Prepare()
    {
        var patrol = ShipPatrolStorage.Instance.Data;
        patrol.GoOn();
        patrol.since = patrol.since.AddHours(-5);
    }

    private static void Count(MissionInfomation.MissionValueType deed, int times = 1) => DataManager.Instance.missionData.AddValueToOrderedMission(deed, times);
}
