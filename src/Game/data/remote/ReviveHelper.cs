namespace Cindertide.Game;

/// <summary>How often a lost battle can go on, for players who have paid something and for the others.</summary>
public static class ReviveHelper
{
    public static ReviveNumByAdsPerDay GetCurrentReviveNumByAdsPerDayConfig() => Row<ReviveNumByAdsPerDay>(FirebaseRemoteConfigKey.kNumReviveByAdPerDay);

    public static ReviveNumEachBattle GetCurrentReviveNumEachBattleConfig() => Row<ReviveNumEachBattle>(FirebaseRemoteConfigKey.kNumReviveEachBattle);

    public static ReviveDiamondCostEachBattle GetCurrentReviveDiamondCostEachBattleConfig() => Row<ReviveDiamondCostEachBattle>(FirebaseRemoteConfigKey.kReviveDiamondCostEachBattle);

    /// <summary>The usual row where the operators left out the player's kind.</summary>
    private static T Row<T>(string key) where T : ReviveRow, new() => RemoteTables.Get<List<T>>(key).Find(row => row.userType == DataManager.Instance.userType) ?? new();
}

public abstract class ReviveRow
{
    /// <inheritdoc cref="DataManager.userType"/>
    public string userType = "";
}

public class ReviveNumByAdsPerDay : ReviveRow
{
    public int maxReviveByAdsPerDay;
}

public class ReviveNumEachBattle : ReviveRow
{
    public int numReviveInStoryModeEachBattle = 2;

    /// <summary>And in all other modes that have no rule of their own.</summary>
    public int numReviveInEndlessModeEachBattle = 1;
}

public class ReviveDiamondCostEachBattle : ReviveRow
{
    /// <summary>Of the first, the second, and each further one; empty for those of the endless mode's rules.</summary>
    public List<int> reviveDiamondCost = [];
}
