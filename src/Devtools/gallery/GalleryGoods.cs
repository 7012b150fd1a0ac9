/*
 * Stocks a shop with offers, goods sold from the large cells and trades for event tokens in the
 * small ones. OnStarted first fills the purse, then adds goods that differ in price, stock and
 * discount. Sell and Trade describe each good by a function that makes its Deal, and Add hands
 * that function to a new cell. What has been bought is counted in sold, which the Left and Mark of
 * each Deal share.
 */
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>A shop with one thing of each sort.</summary>
public sealed class GalleryGoods : Component
{
    private GridSpecialPack offers;
    private SceneObject large, small;
    private Template good, smallGood;

    /// <summary>
    /// How often each reward was bought, by the reward object given to Sell or Trade. One that is
    /// missing counts as 0.
    /// </summary>
    private readonly Dictionary<object, int> sold = [];

    protected override void OnStarted()
    {
        DataManager.BeginIfNobodyPlays();
        var player = DataManager.Instance.playerData;
        (player.Gold, player.Diamond, player.medal) = (1_200_000, 3_410, 186);
        player.SetStackableItemNum(ItemInfo.ItemID.EVENT_TOKEN_01, 640);
        ShowOffers();
        // The start of tomorrow by the game's clock.
        var midnight = DateTimeHelper.Instance.GetTimeNow().Date.AddDays(1);
        Sell(new(ItemInfo.ItemID.gold, 3_600), [], 1, next: midnight);
        Sell(new(ItemInfo.ItemID.diamond, 10), [], 2);
        // Made outside the function below, so each Deal made from it uses the same tracker, with
        // one of the three steps already seen.
        ShopItemTracker seen = new() { UID = "gallery", NumAdsWatched = 1 };
        Add(good, large, () => new("gallery", "steps") { Goods = [new(ItemInfo.ItemID.EVENT_TOKEN_01, 50)], Steps = 3, Tracker = seen });
        Sell(new(ItemInfo.ItemID.SoulStone_Pombrel_02, 5), [new(ItemInfo.ItemID.medal, 20)], 3);
        Sell(new(ItemInfo.ItemID.SoulStone_Pombrel_Bluefin, 20), [new(ItemInfo.ItemID.diamond, 52)], 12, before: 70);
        Sell(new(new EquipmentItemData(ItemInfo.ItemID.Equipment_Weapon_03, Rarity.Legendary)), [new(ItemInfo.ItemID.diamond, 300)], 1, before: 400);
        Sell(new(new WSPetDetail { petType = IPetInfo.PetType.Pet_03, levelEvolution = 5 }), [new(ItemInfo.ItemID.gold, 1_250_000)], 1);
        Sell(new(ItemInfo.ItemID.petEgg2, 1), [new(ItemInfo.ItemID.diamond, 64), new(ItemInfo.ItemID.gold, 5_000)], 1);
        // A stock of 0 leaves nothing from the start, so this one is sold out at once.
        Sell(new(ItemInfo.ItemID.GenericShipPart, 10), [new(ItemInfo.ItemID.gold, 100)], 0);
        Trade(new(ItemInfo.ItemID.Random_ShipShard_SSR, 20), 300, 1);
        Trade(new(ItemInfo.ItemID.petEgg2, 1), 150, 2);
        Trade(new(ItemInfo.ItemID.equipmentEgg2, 1), 1_200, 2);
        Trade(new(ItemInfo.ItemID.gold, 9_600), 15, 4);
        Trade(new(ItemInfo.ItemID.Random_DroneShard_4, 10), 60, 0);
    }

    private void ShowOffers()
    {
        var save = DataManager.Instance;
        // Raises the map to 20 before the offers are generated, and leaves a player who is further
        // on, say at 25, where he is.
        save.storyModeData.currentMap = Math.Max(save.storyModeData.currentMap, 20);
        save.specialOfferPackData.GenerateSpecialOffer();
        // Shows the last pack of each offer, so an offer must have at least one.
        offers.Load([.. save.specialOfferPackData.specialOffers.Select(offer => (offer, offer.packs[^1]))]);
    }

    /// <summary>
    /// With a stock of 3, one Mark brings Left to 2. The old price is in the item of the first
    /// price, so a good with before above 0 needs a price; 0 shows no old price. Without next there
    /// is no Next function either.
    /// </summary>
    private void Sell(WSRewardData thing, List<WSRewardData> price, int stock, int before = 0, DateTime? next = null) => Add(good, large, () => new("gallery", thing)
    {
        Price = price, Goods = [thing], Left = () => stock - sold.GetValueOrDefault(thing), Mark = () => sold[thing] = sold.GetValueOrDefault(thing) + 1,
        PriceBefore = before > 0 ? [new(price[0].item.infoId, before)] : null,
        Next = next is { } moment ? () => moment : null,
    });

    private void Trade(WSRewardData thing, int tokens, int stock) => Add(smallGood, small, () => new("gallery", thing)
    {
        Price = [new(ItemInfo.ItemID.EVENT_TOKEN_01, tokens)], Goods = [thing], Stock = stock,
        Left = () => stock - sold.GetValueOrDefault(thing), Mark = () => sold[thing] = sold.GetValueOrDefault(thing) + 1,
    });

    private static void Add(Template template, SceneObject holder, Func<Deal> make) => template.Instantiate<ShopItemUi>(holder).Load(make);
}
