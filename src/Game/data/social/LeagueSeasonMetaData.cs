using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What a season of the league changes in the endless battle. A season is a week.</summary>
public sealed class LeagueSeasonMetaData : DataAsset
{
    private LeagueSeasonMetaDataConstant constant = new();
    private LeagueSeasonMetaBoostDamage boost = new();

    private sealed class Override
    {
        public int Season = -1;
    }

    public static LeagueSeasonMetaData Instance => Assets.Load<LeagueSeasonMetaData>("DataObject/League/LeagueSeasonMetaData")!;

    /// <summary>For developers: counts as the season that runs, unless it is -1.</summary>
    public static int SeasonOverride { get => World.Current.Get<Override>().Season; set => World.Current.Get<Override>().Season = value; }

    public static long CurrentSeason => SeasonOverride >= 0 ? SeasonOverride : (LeaderboardDataV2.EndOfSeason() - LeaderboardDataV2.startEndTime) / LeaderboardDataV2.offsetEndTime;

    /// <summary>An event of the operators goes before the rules of all seasons.</summary>
    /// <param name="day">That is asked about; now if none is given.</param>
    public LeagueSeasonMetaDataConstant GetConstant(DateTime? day = null)
    {
        var always = RemoteTables.Get(FirebaseRemoteConfigKey.kLeagueSeasonMetaConstant, constant);
        var now = day ?? DateTimeHelper.Instance.GetTimeNow();
        // Each enemy asks as it comes.
        foreach (var special in RemoteTables.Get<List<LeagueSeasonMetaEvent>>(FirebaseRemoteConfigKey.kLeagueSeasonMetaEvent))
        {
            if (special.element != ICharacterController.Element.unknown && special.Holds(now))
                return new() { elementsOrder = always.elementsOrder, forcedElement = special.element, boostEnemyHpPercent = special.boostEnemyHpPercent };
        }
        return always;
    }

    public LeagueSeasonMetaBoostDamage GetBoostData() => RemoteTables.Get(FirebaseRemoteConfigKey.kLeagueSeasonMetaBoost, boost);
}

public class LeagueSeasonMetaDataConstant
{
    /// <summary>One season after the other.</summary>
    public List<ICharacterController.Element> elementsOrder = [];

    /// <summary>Instead of the season's.</summary>
    public ICharacterController.Element forcedElement;

    /// <summary>A share of the hit points of enemies of the season's element.</summary>
    public float boostEnemyHpPercent;

    public ICharacterController.Element GetCurrentElementBoost() => ElementOf(LeagueSeasonMetaData.CurrentSeason);

    public ICharacterController.Element ElementOf(long season) => forcedElement != ICharacterController.Element.unknown ? forcedElement :
        elementsOrder.Count == 0 ? ICharacterController.Element.unknown : elementsOrder[(int)(season % elementsOrder.Count)];
}

/// <summary>Weeks of the operators' own, each with an element.</summary>
public class LeagueSeasonMetaEvent : EventSeason
{
    public ICharacterController.Element element;
    public float boostEnemyHpPercent;
}

/// <summary>More damage for some, as a share of it.</summary>
public class LeagueSeasonMetaBoostDamage
{
    /// <summary>For all, whoever is listed, unless it is 0.</summary>
    public float boostForAll;

    /// <summary>For those who are listed with 0.</summary>
    public float usualBoost;

    public Dictionary<IMountInfo.MountType, float> ships = [];
    public Dictionary<IPetInfo.PetType, float> drones = [];

    public float GetBoostDmgShip(IMountInfo.MountType type) => Boost(ships, type);

    public float GetBoostDmgDrone(IPetInfo.PetType type) => Boost(drones, type);

    private float Boost<T>(Dictionary<T, float> listed, T type) where T : notnull =>
        boostForAll != 0 ? boostForAll : !listed.TryGetValue(type, out float own) ? 0 : own != 0 ? own : usualBoost;
}
