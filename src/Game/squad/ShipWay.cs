namespace Cindertide.Game;

public enum ShipWayKind
{
    /// <summary>Put together from its own soul stones.</summary>
    Stones,

    /// <summary>As <see cref="Stones"/>; the gift boxes of the league hold them.</summary>
    League,

    /// <summary>Joins whoever has won a map of the story.</summary>
    Story,

    /// <summary>Joins whoever has a VIP level.</summary>
    Vip,

    /// <summary>Built with two other ships, which stay.</summary>
    Build,

    /// <summary>Comes after it was called so many times, a few times a day.</summary>
    Calls,

    /// <summary>An event has it.</summary>
    Event,
}

/// <summary>How a ship is won that the player lacks, and how far he has come.</summary>
/// <param name="Have">Stones, maps, VIP levels, helpers that are ready, calls, tokens.</param>
/// <param name="Take">What makes it the player's, once it is ready.</param>
public sealed record ShipWay(ShipWayKind Kind, int Have, int Need, Deal Take)
{
    /// <summary>Enough of its own soul stones win it; any other ship comes without them, and they wait for its stars.</summary>
    public bool IsByStones => Kind is ShipWayKind.Stones or ShipWayKind.League or ShipWayKind.Event;

    public bool IsReady => Event == null && Take.IsOpen && Have >= Need;

    /// <summary>Where the ship can be won now.</summary>
    public IEventData? Event { get; private init; }

    /// <summary>The ships that build it, with the stars that each of them needs.</summary>
    public IReadOnlyList<BonusCollectionMountData> Helpers { get; private init; } = [];

    private static DataManager Save => DataManager.Instance;

    public static ShipWay Of(MountDetail ship)
    {
        var info = ship.myInfo;
        switch (ship.GetUnlockShipData())
        {
            case { IsStoryMode: true } record:
                return new(ShipWayKind.Story, Save.storyModeData.currentMap, record.storyStage, ship.ForItsCondition);
            case { IsVip: true } record:
                return new(ShipWayKind.Vip, Save.playerData.vipData.vipLevel, record.vipLevel, ship.ForItsCondition);
            case { IsCombineShip: true } record:
                return new(ShipWayKind.Build, record.sources.Count(IsMet), record.sources.Count, ship.FromOthers) { Helpers = record.sources };
            case { IsLeague: true } when GameInformation.instance.endlessModeInfo.dailyBattleGiftBoxInfo.CanHold(ItemInfo.ItemIdFromMountType(ship.mountType)):
                return new(ShipWayKind.League, ship.soulStone, ship.numSoulStonesNeedToSummon, ship.FromStones);
        }
        if (info.supportUnlockByAds)
            return new(ShipWayKind.Calls, DataHelper.GetTotalAdsWatched(ship), info.AdsRequirement, ship.NextCall);
        var (stones, need) = (ship.soulStone, ship.numSoulStonesNeedToSummon);
        if (info.supportTokenEvent && stones < need && Save.EventWith(ship.mountType) is { } running)
        {
            if (running.ShipPrice > 0)
                (stones, need) = (Save.playerData.GetStackableItemNum(running.Token), running.ShipPrice);
            return new(ShipWayKind.Event, stones, need, ship.FromStones) { Event = running };
        }
        return new(info.supportTokenEvent ? ShipWayKind.Event : ShipWayKind.Stones, stones, need, ship.FromStones);
    }

    /// <summary>Whether a helper has its stars.</summary>
    public static bool IsMet(BonusCollectionMountData helper) => Save.mountData.GetMountDetail(helper.mountType) is { hasSummoned: true } ship && ship.levelEvolution >= helper.star;
}
