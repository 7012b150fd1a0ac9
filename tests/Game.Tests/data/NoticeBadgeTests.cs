/*
 * Checks the badge on the lucky wheel and the daily limits of rewarded videos. Both depend on
 * remote settings, which are faked before the call, and on the save, which each test fills with
 * the counts or progress it needs.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class NoticeBadgeTests : IDisposable
{
    private readonly World world = new(1);
    private readonly DataManager save = DataManager.Instance = new();

    public void Dispose() => world.Dispose();

    /// <summary>
    /// Anything free shows red even after a look. Videos alone show red until the player has
    /// looked, then green.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0, false, NoticeBadgeType.None)]
    [InlineData(1, 0, 0, true, NoticeBadgeType.Red)]
    [InlineData(0, 1, 0, true, NoticeBadgeType.Red)]
    [InlineData(0, 0, 1, false, NoticeBadgeType.Red)]
    [InlineData(0, 0, 1, true, NoticeBadgeType.Green_2)]
    public void TheWheelShowsWhatItOffers(int freeRolls, int freeToday, int videos, bool hasLooked, NoticeBadgeType badge)
    {
        FirebaseInit.FakeDefaultKey(FirebaseRemoteConfigKey.kFreeDailyData, $$"""{ "lists": [{ "type": "LuckyWheel", "num": {{freeToday}} }] }""");
        save.videoAdData.begun = default;
        // The save counts what was used today, so what is left has to be turned round: one free
        // roll left means 0 used.
        save.dayCounts[FreeOffers.WheelRoll.Name] = 1 - freeRolls;
        save.dayCounts[FreeOffers.WheelSpin.Name] = GameInformation.instance.videoAdInfo.MaxEarnLuckyWheelPerDay - videos;
        if (hasLooked)
            DotNotifyManager.AddWatched(RewardAd_Type.LuckyWheel);
        Assert.Equal(badge, DotNotifyManager.GetNoticeBadgeType(RewardAd_Type.LuckyWheel));
    }

    /// <summary>
    /// The first rule whose toStage is not below the map applies: 5 takes the first, 6 the second.
    /// Past the last rule that one stays in force, and paying players get nothing extra.
    /// </summary>
    [Theory]
    [InlineData(0, false, 1)]
    [InlineData(5, false, 1)]
    [InlineData(6, false, 2)]
    [InlineData(99, false, 2)]
    [InlineData(99, true, 0)]
    public void VideosBringMoreAtLaterStages(int map, bool isPaying, int more)
    {
        FirebaseInit.FakeDefaultKey(FirebaseRemoteConfigKey.kCustomRewardRuleByStage,
            """[{ "userType": "non-paid", "toStage": 5, "addGoldTurn": 1, "addGemTurn": 3 }, { "userType": "non-paid", "toStage": 9, "addGoldTurn": 2, "addGemTurn": 6 }]""");
        save.storyModeData.currentMap = map;
        save.isPayingUser = isPaying;
        var videos = GameInformation.instance.videoAdInfo;
        (videos.maxEarnGoldPerDay, videos.maxEarnDiamondPerDay) = (10, 20);
        // Each rule adds three times as many gem turns as gold turns: at map 6 the limits are 10 +
        // 2 = 12 and 20 + 6 = 26.
        Assert.Equal((10 + more, 20 + 3 * more), (videos.MaxEarnGoldPerDay, videos.MaxEarnDiamondPerDay));
    }
}
