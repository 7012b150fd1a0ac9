using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>Whatever operators write into a remote value, the fetch is announced and nobody who reads it throws.</summary>
public sealed class OperatorValueTests
{
    private static readonly string[] texts = ["abc", "{", "[]", "{}", "null", "[null]", "[{}]", "-1", "1:2", "a:b", "0:999:x", "1.5", "\"x\"", "[1]", "{\"a\":1}", "[{\"type\":1}]", "::/,;"];

    private static readonly Dictionary<string, Action> readers = new()
    {
        ["revives"] = () => _ = ReviveHelper.GetCurrentReviveDiamondCostEachBattleConfig().reviveDiamondCost.Count,
        ["gold packs"] = () => _ = GameInformation.instance.cashShopInfo.BaseBalancedGoldInShop,
        ["gold video"] = () => _ = GameInformation.instance.videoAdInfo.goldEarnedPerVideoFinal,
        ["gift box"] = () => GameInformation.instance.endlessModeInfo.dailyBattleGiftBoxInfo.GenerateRewards(),
        ["chest after a battle"] = () => GameInformation.instance.gamePlayAdditionalRewardInfo.GenerateRewards(1000),
        ["letters"] = ApplicationManager.FetchCompesationMails,
        ["seasons"] = ApplicationManager.StartSeasons,
        ["news"] = () => _ = GameInformation.instance.appUpdateContentInfo.listUpdates.Count(update => update.ShouldRemove),
        ["daily shop"] = () => _ = GameInformation.instance.shopInfo.dailyShopInfo.RemoteRefreshByDiamond,
        ["time boxes"] = () => _ = DOTimeBoxConfig.Instance.GetConfig().IAPPacks.Count,
        ["wheel"] = () => GameInformation.instance.GachaWheelConfig.GetRequiredExp(0),
        ["VIP"] = () => _ = VipData.Bonus,
        ["adverts"] = () => _ = BannerAdHelper.IsAllowed || NewAdsRuleHelper.Interstitial.canShow == 1,
    };

    private sealed class SameEverywhere(string text) : IRemoteConfigSource
    {
        public Task<IReadOnlyDictionary<string, string>> Fetch(bool pastCache) => Task.FromResult<IReadOnlyDictionary<string, string>>(
            typeof(FirebaseRemoteConfigKey).GetFields().ToDictionary(field => (string)field.GetRawConstantValue(), _ => text));
    }

    public static TheoryData<string> Texts => [.. texts];

    [Theory]
    [MemberData(nameof(Texts))]
    public void NoValueStopsTheGame(string text)
    {
        using var world = new World(1);
        FirebaseInit.Instance.Source = new SameEverywhere(text);
        FirebaseInit.Instance.InitFirebaseManually();
        world.Frames(4);
        Assert.True(FirebaseInit.isRemoteConfigLoaded2, "the end of the fetch is never announced");
        DataManager.Instance = new();
        DataManager.Instance.mountData.GiveFirstShip();
        var faults = new List<string>();
        foreach (var (name, read) in readers)
        {
            try
            {
                read();
            }
            catch (Exception error)
            {
                faults.Add($"{name}: {error.GetType().Name} {error.StackTrace.Split('\n').FirstOrDefault(line => line.Contains("Cindertide"))}");
            }
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
        Assert.DoesNotContain(world.Log.Errors, error => error.StartsWith("Caught"));
    }
}
