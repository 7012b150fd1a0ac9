using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class SmallEventTests : IDisposable
{
    private readonly World world = new(1);

    public SmallEventTests()
    {
        world.Clock.Trusted = () => new(2026, 3, 10, 16, 0, 0);
        DataManager.ResetToDefault();
        Save.storyModeData.currentMap = 60;
        Save.playerData.diamond = 5000;
    }

    private static DataManager Save => DataManager.Instance;

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData(IEventData.Type.MetaEvent_21)]
    [InlineData(IEventData.Type.MetaEvent_22)]
    public void EachMissMakesTheNextLikelierAndTenAreTheLimit(IEventData.Type type)
    {
        GameInformation.instance.Festival.Begin(type);
        var record = (PatientEventData)Save.EventOf(type)!;
        DropRateStat Second() => Save.metaEvent_21_Data is { } hatcher ? hatcher.petWeights[1] : Save.metaEvent_22_Data.equipmentWeights[1];
        for (int i = 1; i < PatientEventData.limitMax; i++)
        {
            float before = record.Chance;
            var came = Assert.Single(record.Opening.Take()!);
            Assert.True(record.Chance > before || record.Wanted.Exists(one => EventFigure.IsSame(one, came)));
        }
        Second().count = 10_000_000;
        Assert.True(EventFigure.IsSame(record.Wanted[1], record.Opening.Take()![0]));
        Assert.Equal(0, Second().count);
        Assert.Null(record.Opening.Take());
        Assert.Equal((0, 5000 - 10 * record.Opening.Price[0].item.quantity), (record.Left, Save.playerData.diamond));
        Assert.Empty(world.Log.Errors);
    }

    [Fact]
    public void PointsOfEggsAreTradedAndEggsComeAsLetters()
    {
        MetaEvent_04_Data.CountEgg(ItemInfo.ItemID.petEgg2, 1);
        GameInformation.instance.Festival.Begin(IEventData.Type.MetaEvent_04);
        var points = Save.metaEvent_04_Data;
        int need = points.pointNeedToClaimReward;
        Assert.False(points.Trade.IsOpen);
        while (points.totalPoint < need)
            MetaEvent_04_Data.CountEgg(ItemInfo.ItemID.petEgg2);
        int rest = points.totalPoint - need;
        Assert.NotNull(points.Trade.Take());
        Assert.Equal((rest, 1), (points.totalPoint, points.exchangedRewardCount));
        Assert.Single(Save.mailBoxData.listMails, letter => letter.reward?.item?.infoId == ItemInfo.ItemID.goldEgg);
        points.totalPoint = need * 100;
        while (points.Trade.Take() != null)
            ;
        Assert.Equal(points.maxExchangeReward, points.exchangedRewardCount);
    }
}
