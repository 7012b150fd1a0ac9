/*
 * Turns each way to win or improve a ship into a Deal. Every property builds a new one when read:
 * price, goods and target level are fixed at that moment, while Left looks at the ship again
 * whenever it is called and gives 0 if the way is closed. Mark carries out or records the step,
 * and where IsPaidByMark is set it calls the ship's own method, such as Summon, Feed or Evolve.
 * AllDeals gathers the deals of one ship and IDeals.All those of the whole list, while Prepare
 * changes the player's records so that rarer deals are open.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

// What the player pays for ships and for what makes them better.
public partial class MountDetail : IDeals
{
    /// <summary>For who does not want to wait until the story brings it.</summary>
    public Deal ForDiamonds => new("ship-for-diamonds", mountType)
    {
        Price = [new(ItemInfo.ItemID.diamond, myInfo.diamondUnlock)],
        Goods = [new() { rewardMount = mountType }],
        Left = () => !hasSummoned && myInfo is { supportUnlockByStage: true, diamondUnlock: > 0 } ? 1 : 0,
        Mark = ReportToMissions,
        Log = new("ship_detail", "null", "summon", "null"),
    };

    /// <summary>The player meets its condition: a map is won, a VIP level is reached.</summary>
    public Deal ForItsCondition => new("ship-joins", mountType)
    {
        Goods = [new() { rewardMount = mountType }],
        Left = () => CanUnlockFromUnlockShipData() && GetUnlockShipData() is { IsLeague: false, IsCombineShip: false } ? 1 : 0,
        Mark = ReportToMissions,
    };

    /// <summary>Built with other ships, which stay.</summary>
    public Deal FromOthers => new("ship-build", mountType)
    {
        Price = GetUnlockShipData()?.Price ?? [],
        Goods = [new() { rewardMount = mountType }],
        Left = () => CanUnlockFromUnlockShipData() && GetUnlockShipData() is { IsCombineShip: true } ? 1 : 0,
        Mark = ReportToMissions,
        Log = new("popup_unlock_ship", "null", "merge_ship", "null"),
    };

    /// <summary>One more of the calls that it follows in the end.</summary>
    public Deal NextCall => new("ship-call", mountType)
    {
        Changes = [new("MountPetDetail/Call", () => DataHelper.GetTotalAdsWatched(this), DataHelper.GetTotalAdsWatched(this) + 1)],
        Left = () => !hasSummoned && myInfo.supportUnlockByAds ? DataHelper.GetRemainAdsToday(this) : 0,
        Next = hasSummoned ? null : Tomorrow,
        Mark = () =>
        {
            // The count has to go up before hasSummoned is read. Left offers this deal only for a
            // ship that is not summoned, so a true value below means that this very call brought
            // it in, and only then do the missions hear of it.
            DataHelper.IncreaseAdsUnlockMount(this);
            if (hasSummoned)
                ReportToMissions();
        },
        Film = "unlock_ship",
    };

    /// <summary>A few soul stones a day, for nothing.</summary>
    public Deal FreeStones => new Deal("ship-stones", mountType)
    {
        Goods = [new(SoulStone, myInfo.ShardPerAds)],
        Stock = myInfo.AdsDailyLimitTimeForShards,
        Left = () => hasSummoned && myInfo is { supportUnlockShards: true, ShardPerAds: > 0 } ? DataHelper.GetRemainAdsGainShardToday(this) : 0,
        Next = hasSummoned ? Tomorrow : null,
        Mark = () => DataHelper.CountAdsGainShards(this),
        Film = "earn_ship_shard",
    }.AllIfFree;

    /// <summary>Built from its own soul stones.</summary>
    public Deal FromStones => new("ship-summon", mountType)
    {
        Price = [new(SoulStone, numSoulStonesNeedToSummon), new(ItemInfo.ItemID.gold, goldNeedToSummon)],
        Goods = [new() { rewardMount = mountType }],
        Left = () => !hasSummoned && numSoulStonesNeedToSummon > 0 ? 1 : 0,
        Mark = () => Summon(),
        IsPaidByMark = true,
    };

    /// <summary>The rest of the present one.</summary>
    public Deal NextLevel => new("ship-level", mountType)
    {
        Price = [new(ItemInfo.ItemID.gold, expLimit - exp), GetShardUpgrade()],
        Changes = [new("MountPetDetail/LevelUp", () => level, level + 1)],
        Left = () => hasSummoned && !IsMaxLevel && expLimit > 0 ? 1 : 0,
        Mark = () => Feed(expLimit - exp),
        IsPaidByMark = true,
    };

    /// <summary>Parts that fit every ship pay for what is missing of its own.</summary>
    public Deal NextStar
    {
        get
        {
            // With 100 stones needed and 70 in hand, own is 70 and generic parts cover 30; with
            // 130 in hand, own is 100 and no parts are used. A negative need, the sign for "no
            // such step", counts as 0 own stones. StandsOn works out the same split afresh, since
            // the price keeps the one from when the deal was built.
            int own = Math.Min(soulStone, Math.Max(numSoulStoneNeedToEvolve, 0));
            return new("ship-star", mountType)
            {
                Price = [new(SoulStone, own), new(ItemInfo.ItemID.GenericShipPart, numSoulStoneNeedToEvolve - own), new(ItemInfo.ItemID.gold, goldNeedToEvolve), GetShardEvolve()],
                Changes = [new("MountPetDetail/Evolve", () => levelEvolution, levelEvolution + 1)],
                StandsOn = () => Math.Min(soulStone, Math.Max(numSoulStoneNeedToEvolve, 0)),
                Left = () => hasSummoned && !IsMaxLevelEvolution && HasModelForNextStar ? 1 : 0,
                Mark = () => Evolve(),
                IsPaidByMark = true,
            };
        }
    }

    /// <summary>
    /// Midnight after the current game day: at 23:50 it is ten minutes away. Handed over as a
    /// method, so the day is taken when asked and not when the deal is built.
    /// </summary>
    private static DateTime Tomorrow() => DateTimeHelper.Instance.GetTimeNow().Date.AddDays(1);

    /// <summary>
    /// Depends on the ship's type, so stones of one ship do not pay for another.
    /// </summary>
    private ItemInfo.ItemID SoulStone => ItemInfo.ItemIdFromMountType(mountType);

    /// <summary>
    /// Ships not yet owned are included, as their records are in the list too. The sequence is
    /// lazy: adding a ship to the list during the walk makes it throw.
    /// </summary>
    static IEnumerable<Deal> IDeals.All() => DataManager.Instance.mountData.listMountDetail.SelectMany(ship => ship.AllDeals());

    /// <summary>Without the ways that it never goes.</summary>
    private IEnumerable<Deal> AllDeals()
    {
        // The design alone decides what is listed; a deal may still have nothing left, as this one
        // has once the ship is summoned.
        if (myInfo.supportUnlockByStage)
            yield return ForDiamonds;
        // A league condition also ends up in ForItsCondition, where Left then gives 0.
        if (GetUnlockShipData() is { } condition)
            yield return condition.IsCombineShip ? FromOthers : ForItsCondition;
        if (myInfo.supportUnlockByAds)
            yield return NextCall;
        if (myInfo.supportUnlockShards)
            yield return FreeStones;
        yield return FromStones;
        yield return NextLevel;
        yield return NextStar;
        // Only the first active skill is offered, and none if the list is empty; passive ones all
        // follow.
        foreach (var skill in activeSkills.Take(1))
            yield return BetterSkill(skill);
        foreach (var skill in passiveSkills)
            yield return BetterSkill(skill);
    }

    /// <summary>One ship waits for its helpers, one for calls, and one has soul stones to give away.</summary>
    static void IDeals.Prepare()
    {
        var ships = DataManager.Instance.mountData;
        // Only the first combined ship is served, and First throws if there is none.
        foreach (var helper in GameInformation.instance.unlockShipDataSO.datas.First(record => record.IsCombineShip).sources)
        {
            // Stars are only raised: a helper that needs 5 goes from 3 to 5, but stays at 7 if it
            // has 7.
            var ship = ships.ShipOf(helper.mountType);
            (ship.hasSummoned, ship.levelEvolution) = (true, Math.Max(ship.levelEvolution, helper.star));
        }
        // Flips before each use, so the first, third and fifth ship become owned and those between
        // do not. Owned ones can give stones, the others wait for calls.
        bool isOwn = false;
        foreach (var ship in ships.listMountDetail.Where(ship => ship.myInfo.supportUnlockByAds))
            ship.hasSummoned = isOwn = !isOwn;
    }

    /// <summary>The next level of its special skill, for its own soul stones and gold.</summary>
    public Deal BetterSkill(ActiveSkillDetail skill) =>
        NextLevelOf(skill, MountData.SoulStoneNeedToUpgradeActiveSkill(skill.level), MountData.GoldNeedToUpgradeActiveSkill(skill.level), () => UpgradeActiveSkill(skill));

    /// <inheritdoc cref="BetterSkill(ActiveSkillDetail)"/>
    public Deal BetterSkill(PassiveSkillDetail skill) =>
        NextLevelOf(skill, MountData.SoulStoneNeedToUpgradePassiveSkill(skill.level), MountData.GoldNeedToUpgradePassiveSkill(skill.level), () => UpgradePassiveSkill(skill));

    /// <summary>
    /// Both kinds of skill share this; the index in the key keeps skills of one ship apart. The
    /// costs come from the tables at the present level: level 1 asks 30 stones and 1000 gold, level
    /// 4 asks 810 and 27000. From level 5 on they are -1, which Left turns into 0 even if levelMax
    /// is higher.
    /// </summary>
    private Deal NextLevelOf<T>(HostSkill<T> skill, int stones, int gold, Action raise) where T : DataAsset => new("ship-skill", $"{mountType}-{skill.myIndex}")
    {
        Price = [new(SoulStone, stones), new(ItemInfo.ItemID.gold, gold)],
        Changes = [new("MountPetDetail/LevelUp", () => skill.level, skill.level + 1)],
        Left = () => hasSummoned && skill.CanLevelUp() && stones >= 0 && gold >= 0 ? 1 : 0,
        Mark = raise,
        IsPaidByMark = true,
    };
}
