using Cindertide.Engine;
using Item = Cindertide.Game.ItemInfo.ItemID;

namespace Cindertide.Game.Tests;

public sealed class LockedWeekTests
{
    [Theory]
    [InlineData("2026-03-03 10:00", 3, "Opens in 11d 14h")]
    [InlineData("2026-03-10 10:00", 3, "Opens in 4d 14h")]
    [InlineData("2026-03-14 23:00", 3, "Opens in 1:00:00")]
    [InlineData("2026-03-15 00:00", 3, "00:00:00")]
    [InlineData("2026-03-15 00:00", 4, "Opens in 7d 0h")]
    [InlineData("2026-03-30 00:00", 1, "00:00:00")]
    [InlineData("2026-02-20 00:00", 5, "Opens in 9d 0h")]
    public void AWeekSaysWhenItOpensAndWhatItPays(string now, int week, string time)
    {
        using var world = new World(1);
        world.Clock.Trusted = () => DateTime.Parse(now).AddHours(4);
        DataManager.BeginIfNobodyPlays();
        var view = Assets.Load<Template>("ui/locked-week").Instantiate<LockedWeeklyMissionsController>(Canvas.Create("Screen").Object);
        view.SetData(new WeeklyMissionInformation
        {
            week = week, easyMissionList = [Paying((Item.SeasonPoint, 40), (Item.gold, 500))], mediumMissionList = [Paying((Item.SeasonPoint, 60))], hardMissionList = [Paying((Item.SeasonPoint, 100))],
        });
        world.Frame();
        Assert.Equal((time, "200"), (view.Object.Find("Head/Time/Time").Get<Text>().Content, view.Object.Find("Head/Points").Get<Text>().Content));
        Assert.Empty(world.Log.Errors);
    }

    private static MissionInfomation Paying(params (Item Item, int Count)[] goods) => new()
    {
        type = MissionInfomation.MissionValueType.OpenEgg, valueTarget = 3, descriptionTerm = "MissionDesc/OpenEggdesc",
        rewards = [.. goods.Select(good => new MissionRewardInfo { rewardItem = good.Item, numberOfRewardItem = good.Count })],
    };
}
