using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What holds for a part of the story, both ends included. Switches are 1 or 0.</summary>
public abstract class AdsRule
{
    public int fromStage, toStage;
    public int canShow;
}

/// <summary>Adverts that fill the screen after a battle.</summary>
public sealed class InterstitialRule : AdsRule
{
    /// <summary>Seconds between two of them.</summary>
    public int delayShowAds;

    /// <summary>Battles between two of them.</summary>
    public int enterBattleCanShow;

    /// <summary>Seconds from the start of the program.</summary>
    public int delayEnterGame;

    public int showIfBattleFailed;

    // Also after a video that the player has chosen.
    public int showAfterRvRevive, showAfterRvGoldBonus, showAfterRvBox;
}

/// <summary>The strip at the foot of the screen.</summary>
public sealed class BannerRule : AdsRule
{
    public int showInBattle;
}

public sealed class InterstitialRuleData
{
    public List<InterstitialRule> stageRules = [];
}

public sealed class BannerRuleData
{
    public List<BannerRule> stageRules = [];
}

public sealed class NewAdsRuleData
{
    public InterstitialRuleData interstitialRule = new();
    public BannerRuleData bannerRule = new();
}

/// <summary>When adverts may come. The operators can set it; what is written here holds otherwise.</summary>
public static class NewAdsRuleHelper
{
    private const int LastStage = 999;

    private static readonly NewAdsRuleData builtIn = new()
    {
        interstitialRule = { stageRules = [Interstitials(0, 3, 0), Interstitials(4, LastStage, 1)] },
        bannerRule = { stageRules = [new() { fromStage = 0, toStage = LastStage, canShow = 1 }] },
    };

    private sealed class Trial
    {
        public bool UsesBuiltIn;
    }

    /// <summary>For developers: what the operators have set does not count.</summary>
    public static bool ForceUseLocal { get => World.Current.Get<Trial>().UsesBuiltIn; set => World.Current.Get<Trial>().UsesBuiltIn = value; }

    public static NewAdsRuleData GetNewAdRuleData() => ForceUseLocal ? builtIn : RemoteTables.Get(FirebaseRemoteConfigKey.kFSBannerConfig, builtIn);

    public static InterstitialRule Interstitial => RuleOf(rules => rules.interstitialRule?.stageRules);

    public static BannerRule Banner => RuleOf(rules => rules.bannerRule?.stageRules);

    /// <summary>The first one that the player's map belongs to; the first of all for maps that were forgotten.</summary>
    private static T RuleOf<T>(Func<NewAdsRuleData, List<T>?> listOf) where T : AdsRule
    {
        var rules = listOf(GetNewAdRuleData()) is { Count: > 0 } set ? set : listOf(builtIn)!;
        int map = DataManager.Instance.storyModeData.currentMap;
        return rules.Find(rule => rule.fromStage <= map && map <= rule.toStage) ?? rules[0];
    }

    private static InterstitialRule Interstitials(int from, int to, int canShow) => new()
    {
        fromStage = from, toStage = to, canShow = canShow, delayShowAds = 120, enterBattleCanShow = 2, delayEnterGame = 30, showIfBattleFailed = 1, showAfterRvRevive = 1,
    };
}
