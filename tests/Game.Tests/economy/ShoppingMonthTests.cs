using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>
/// A month of somebody who looks into the shop twice a day, once of them over midnight, and takes a bit of everything. Others live through
/// the same month with a program that is killed at every popup, and with a clock that is set forth and back.
/// </summary>
public sealed class ShoppingMonthTests
{
    private const int Days = 30;

    private const string Settings = "settings.json";

    private static readonly DateTime start = new(2026, 3, 10);

    /// <summary>The last visit begins a few seconds before midnight.</summary>
    private static readonly TimeSpan[] visits = [new(12, 0, 0), new(23, 59, 50)];

    private static DataManager Save => DataManager.Instance;

    private sealed record Month(List<string> Bought, int Gifts, int Kills, List<int> Stars);

    [Fact]
    public async Task NothingIsLostPaidTwiceOrWonByMovingTheClock()
    {
        string folder = Begin();
        var months = await Task.WhenAll(
            Task.Run(() => Live(folder, isKilled: false, wanders: false)),
            Task.Run(() => Live(folder, isKilled: true, wanders: false)),
            Task.Run(() => Live(folder, isKilled: false, wanders: true)));
        var (calm, unlucky, wanderer) = (months[0], months[1], months[2]);
        Assert.Equal(calm.Bought, unlucky.Bought);
        Assert.True(unlucky.Kills > 10 * Days, $"{unlucky.Kills} kills");

        Assert.InRange(wanderer.Gifts, calm.Gifts / 2, calm.Gifts + calm.Gifts / Days);

        // Four stars within 10 eggs, five within 50.
        Assert.True(LongestWait(calm.Stars, 4) <= 10 && LongestWait(calm.Stars, 5) <= 50, string.Join(' ', calm.Stars));
    }

    private static int LongestWait(List<int> stars, int wanted)
    {
        int wait = 0;
        return stars.Max(came =>
        {
            int waited = ++wait;
            wait = came >= wanted ? 0 : wait;
            return waited;
        });
    }

    private static string Begin()
    {
        string folder = TestFolder.New();
        File.WriteAllText(Path.Combine(folder, Settings), """{ "device_id": "One" }""");
        using var world = new World(seed: 1);
        world.Clock.Trusted = () => start.AddHours(4);
        DataManager.Init(folder);
        Save.storyModeData.currentMap = 40;
        (Save.playerData.Gold, Save.playerData.Diamond, Save.playerData.medal) = (50_000_000, 500_000, 50_000);
        DataManager.Save(saveInBackground: false, forceSave: true);
        return folder;
    }

    private static Month Live(string folder, bool isKilled, bool wanders)
    {
        var (bought, stars, gifts, kills) = (new List<string>(), new List<int>(), 0, 0);
        (Deal Deal, List<WSRewardData> Came, string Before)? inDoubt = null;
        folder = Copy(folder);
        for (int visit = 0; visit < Days * visits.Length; visit++)
        {
            var begun = start.AddDays(visit / visits.Length) + visits[visit % visits.Length];
            // A look into tomorrow, and back.
            if (wanders && visit % 4 == 1)
                Shop(begun.AddDays(1), firstWish: 0);
            for (int wish = 0; wish >= 0;)
                wish = Shop(begun, wish);
        }
        return new(bought, gifts, kills, stars);

        // Gives the wish to go on with when the program was killed, or -1.
        int Shop(DateTime now, int firstWish)
        {
            using var world = new World(seed: now.DayOfYear);
            world.Set(new SettingsStore(Path.Combine(folder, Settings)));
            // Chances begin with the device's day: it must not turn between two of these months.
            world.Clock.Device = () => start;
            world.Clock.Trusted = () => now.AddHours(4).AddSeconds(world.Clock.RealNow);
            DataManager.Init(folder);
            // The save may have been written before the thing came, or after it.
            if (inDoubt is var (last, things, before) && Belongings != before)
            {
                Note(last, things);
                firstWish++;
            }
            inDoubt = null;
            ApplicationManager.SetServerDate(now);
            ApplicationManager.StartSeasons();

            var shop = Save.shopData;
            List<Func<Deal>> wishes =
            [
                .. Enumerable.Range(now.Day, 4).Select(place => (Func<Deal>)(() => shop.TodaysGood(place % shop.dailyShopV2.items.Count))),
                () => shop.OtherGoods is { IsFree: true } change ? change : null,
                () => shop.TodaysGood(0),
                .. ShopChest.All.Select(chest => (Func<Deal>)(() => chest.Free)),
                () => ShopChest.FineDroneEgg.Buy(ShopChest.Many),
                () => Save.GachaData.Current?.Bake(1),
                () => FreeOffers.Gold.Deal(),
                () => StoreGoods.Find("diamond.2"),
                () =>
                {
                    // Seen before midnight, bought after it. Whoever looks earlier sees other goods than after a restart.
                    var seen = shop.TodaysGood(2);
                    if (now.Hour == 23)
                    {
                        now = now.AddSeconds(20);
                        ApplicationManager.SetServerDate(now);
                    }
                    return seen;
                },
            ];
            for (int wish = firstWish; wish < wishes.Count; wish++)
            {
                if (wishes[wish]() is not { IsOpen: true } deal)
                    continue;
                string had = Belongings;
                List<WSRewardData> came = null;
                Purchase.Start(deal, given => came = given);
                Assert.NotNull(came);
                if (deal is { Draw: null, Goods: [var shown, ..] } && ClaimRewardHelper.Instance.ValidateListRewards([shown]) is [var same] && same == shown)
                    Assert.Equal(shown.ToString(), came[0].ToString());
                if (isKilled && PopupManager.Instance.HasActivePopup)
                {
                    // Now and then before the frame has ended: then nothing has come.
                    world.Frames(kills++ % 5 == 0 ? 0 : 1);
                    inDoubt = (deal, came, had);
                    folder = Copy(folder);
                    return wish;
                }
                Note(deal, came);
                PopupManager.Instance.CloseAll();
                world.Frame();
            }
            // Room for what comes the next time.
            foreach (var store in (FullStore[])[FullStore.Bag, FullStore.Hangar])
                store.Sale(store.Things()).Take();
            DataManager.Save(saveInBackground: false, forceSave: true);
            Assert.Empty(world.Log.Errors);
            return -1;
        }

        void Note(Deal deal, List<WSRewardData> came)
        {
            bought.Add($"{deal} {string.Join(' ', came.Select(thing => thing.pet is { } drone ? $"drone {drone.levelEvolution}" : thing.equipment is { } piece ? $"{piece.rarity}" : $"{thing.item?.quantity}"))}");
            if (came.Exists(thing => thing.pet != null) && deal.ToString().Contains($"{ItemInfo.ItemID.petEgg2}"))
                stars.AddRange(came.Select(thing => thing.pet.levelEvolution));
            gifts += deal.IsFree ? 1 : 0;
        }
    }

    private static string Belongings => $"{Save.playerData.gold} {Save.playerData.diamond} {Save.playerData.medal} {Save.petData.listPetDetail.Count} {Save.inventoryData.equipments.Count} "
        + $"{FreeOffers.ShipChest.Left} {string.Join(' ', Save.shopData.dailyShopV2.items.Select(offer => offer.numberOfPacks))}";

    private static string Copy(string folder)
    {
        string copy = TestFolder.New();
        foreach (string file in Directory.GetFiles(folder))
            File.Copy(file, Path.Combine(copy, Path.GetFileName(file)));
        return copy;
    }
}
