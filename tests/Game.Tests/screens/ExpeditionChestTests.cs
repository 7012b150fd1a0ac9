/*
 * Tests the expedition's map: when a chest may be claimed and where its reward goes, where the
 * goods beside the way lie and which of them are locked, and how map cells become positions. The
 * chest test fills a save and sets up a single chest by hand, while the goods test loads a gallery
 * scene and reads what it shows. Both work on the DataManager singleton, so the save has to be
 * ready before a view is set up from it.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>The chests beside the expedition's way.</summary>
public sealed class ExpeditionChestTests : IDisposable
{
    private const int TakenPlace = 7;

    private readonly World world = new(seed: 1);

    public void Dispose() => world.Dispose();

    private static DataManager Save => DataManager.Instance;

    /// <summary>It wants its stars and that its map is won; eggs without a nest come by mail with all the rest.</summary>
    [Theory]
    [InlineData(14, TakenPlace, false, 0)]
    [InlineData(13, TakenPlace + 1, false, 0)]
    [InlineData(14, TakenPlace + 1, false, 25)]
    [InlineData(14, TakenPlace + 1, true, 0)]
    public void AChestOpensOnce(int stars, int mapsWon, bool hasEggWithoutNest, int diamonds)
    {
        DataManager.Instance = new();
        BattleSetup.Story(0);
        BattleSetup.OpenEvents();
        var run = Save.eventExpeditionaryData;
        run.Prepare();
        run.currentMap = mapsWon;
        // Star i goes to map i % mapsWon, so the stars are dealt out in rounds: with 14 stars and
        // 8 maps won, maps 0 to 7 get their first star and maps 0 to 5 their second.
        for (int i = 0; i < stars; i++)
            run.listStarData[i % mapsWon].stars[i / mapsWon] = true;
        run.MapAt(TakenPlace).chestReward = new(14, [new(new StackableItemData(ItemInfo.ItemID.diamond, 25)), .. hasEggWithoutNest ? [new WSRewardData(new StackableItemData(ItemInfo.ItemID.silverEgg, 1))] : new List<WSRewardData>()]);
        // No slot may stay empty, or the egg would find a nest and the two mails would not come.
        while (hasEggWithoutNest && Save.inventoryData.eggStoreData.numberOfEmptySlot > 0)
            Save.inventoryData.eggStoreData.AddEgg(ItemInfo.ItemID.silverEgg, IMountInfo.MountType.None);
        var chest = Assets.Load<Template>("screens/expedition/chest").Instantiate<UIEvent01ShipShardChestUnlock>(world.Root);
        chest.SetData(TakenPlace);
        bool isReady = chest.IsReady;
        var (before, mails) = (Save.playerData.diamond, Save.mailBoxData.listMails.Count);
        // The second claim must change nothing: a chest that paid twice would give 50 diamonds
        // instead of 25, or four mails instead of two.
        chest.OnClaimReward();
        chest.OnClaimReward();
        Assert.Equal((diamonds, hasEggWithoutNest ? 2 : 0), (Save.playerData.diamond - before, Save.mailBoxData.listMails.Count - mails));
        Assert.Equal(isReady, run.claimedChestIndex.Contains(TakenPlace));
        Assert.False(chest.IsReady && isReady);
    }

    /// <summary>On both sides of the way they end before the screen does. What comes later is under lock, until the one before it was bought.</summary>
    [Fact]
    public void GoodsBesideChestsCanBeSeenAndReached()
    {
        Scenes.LoadNow("gallery/expedition");
        new Hand(world).Wait(2);
        var screen = world.Root.GetInChildren<UIExpedition_WorldMap_Controller>()!.Object.Find("List")!.Frame!.WorldBounds;
        var goods = new List<NodePurchaseItemView>();
        world.Root.GetAllInChildren(goods);
        Assert.Equal(Save.eventExpeditionaryData.NodePurchaseTracker.Count, goods.Count);
        Assert.All(goods, good => Assert.InRange(good.Object.Frame!.WorldBounds.Min.X, screen.Min.X, screen.Max.X));
        Assert.All(goods, good => Assert.InRange(good.Object.Frame!.WorldBounds.Max.X, screen.Min.X, screen.Max.X));
        var drawn = world.Root.GetInChildren<StoneWay>()!.Object.Parent!.Children.ToList();
        Assert.True(drawn.FindLastIndex(part => part.Get<StoneWay>() != null) < drawn.FindIndex(part => part.Get<UIExpedition_WorldMapItem_Controller>() != null), "Stones lie over the goods.");
        Assert.Equal([false, true, true, true, false, true, true, true], Locked());
        Assert.NotNull(Save.eventExpeditionaryData.GoodsAt(3).First().Take());
        // The views show the purchase after this event. It opens the second goods of the first
        // four only; the other four keep their locks.
        EventSystemServiceStatic.DispatchAll(DataHelper.RefreshExpedition);
        Assert.Equal([false, false, true, true, false, true, true, true], Locked());

        IEnumerable<bool> Locked() => goods.Select(good => good.Object.Find("Padlock")!.Active);
    }

    /// <summary>
    /// Columns lie 93.75 apart from x = 9, so column 4 is at 9 + 4 * 93.75 = 384 and column 8 at
    /// 759; one row adds 220 to y.
    /// </summary>
    [Theory]
    [InlineData(4, 0, 384, 150)]
    [InlineData(0, 0, 9, 150)]
    [InlineData(8, 1, 759, 370)]
    public void NineColumnsFillTheWidth(int column, int row, float x, float y) =>
        Assert.Equal(new(x, y), new SceneObject("Map", world.Root).Add<MapLayoutReader>().ConvertToWorldPos(new(column, row)));
}
