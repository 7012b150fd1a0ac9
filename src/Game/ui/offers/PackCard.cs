using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A pack as the player sees it.</summary>
/// <param name="Offer">Asked anew after each purchase.</param>
/// <param name="Picture">What stands for all of it.</param>
public sealed record PackCard(string Name, Picture Picture, Func<Deal> Offer)
{
    /// <summary>Null for the deal's own goods. VIP points have a place of their own.</summary>
    public IReadOnlyList<WSRewardData>? Cells { get; init; }

    /// <summary>What is good about it.</summary>
    public string Words { get; init; } = "";

    /// <summary>How often, or until when.</summary>
    public string Note { get; init; } = "";

    /// <summary>Its worth or discount, on the ribbon.</summary>
    public string Sale { get; init; } = "";

    /// <summary>Of the light behind the picture.</summary>
    public string Palette { get; init; } = "primary";

    /// <summary>Null for one that nobody may have now.</summary>
    public static PackCard? Of(ChapterPackInfo pack)
    {
        if (StoreGoods.Find(pack.FullPackId) is not { IsOpen: true })
            return null;
        var chest = pack.Rewards.Find(reward => ItemInfo.IsShipShardChest(reward.item?.infoId ?? ItemInfo.ItemID.none));
        return new(Say("UI/ChapterPack_Name", pack.chapter), Assets.Load<Picture>("ui/scenes/chest-closed")!, () => StoreGoods.Find(pack.FullPackId)!)
        {
            Cells = pack.Rewards, Sale = pack.saleText, Note = Terms.Get("Shop/OnceAnyTime"), Words = chest == null ? "" : chest.item.myInfo.myName,
        };
    }

    /// <summary>It runs for some days, and is there again when it has ended.</summary>
    public static PackCard Of(WSSpecialPack pack)
    {
        var info = pack.info!;
        int letter = info.rewards.Find(reward => reward.item?.infoId == ItemInfo.ItemID.diamond)?.item.quantity ?? 0;
        return new(Terms.Get(info.nameTerm), Assets.Load<Picture>(info.pathBg)!, () => StoreGoods.Find(pack.packageId)!)
        {
            Cells = info.rewards, Palette = "water", Words = Say(info.descriptionTerm, info.durationInDay, letter), Note = Terms.Get(pack.IsRunning ? "Shop/HereAgainIn" : "Shop/ThenHereAgain"),
        };
    }

    /// <summary>One of a special offer.</summary>
    public static PackCard? Of(WSSpecialOfferPackItem pack)
    {
        GameInformation.instance.specialOfferInfo.GetItem(pack.packageId, out var info);
        return info == null ? null : new(info.myName, info.icon, () => StoreGoods.Find(pack.packageId)!);
    }

    private static string Say(string term, params object[] words) => FBUtils.SafeStringFormat(Terms.Get(term), words);
}

/// <summary>A <see cref="PackCard"/> on a page or in a row: picture, name, and a cell for each thing in it.</summary>
public sealed class PackCardUi : ShopItemUi
{
    /// <summary>That have room side by side; more are smaller.</summary>
    private const float cellsInRow = 3;

    private Image picture = null!;
    private Image glow = null!;
    private Text title = null!;
    private Text txtPoints = null!;
    private Text? txtWords;
    private Template cellPrefab = null!;
    private SceneObject cellHolder = null!;
    private List<RewardCellController_v2> cells = [];
    private PackCard card = null!;

    protected override string Ribbon => card.Sale;

    protected override string Gone => Terms.Get("Offer/Taken");

    public void Load(PackCard shown, Action<List<WSRewardData>?> whenTaken)
    {
        card = shown;
        (picture.Picture, glow.Palette, title.Content) = (shown.Picture, shown.Palette, shown.Name);
        txtWords?.Content = shown.Words;
        Load(shown.Offer, whenTaken);
    }

    protected override void ShowGoods()
    {
        var all = card.Cells ?? Deal.Goods;
        var points = all.FirstOrDefault(IsPoints);
        txtPoints.Content = points == null ? "" : $"{Markup.Icon("vip-point")} +{points.item.quantity}";
        var shown = all.Where(reward => !IsPoints(reward)).ToList();
        cellHolder.LocalScale = new(MathF.Min(1, cellsInRow / Math.Max(shown.Count, 1)));
        cells.Show(shown.Count, cellPrefab, cellHolder, (cell, i) => cell.SetData(shown[i]));
    }

    protected override string Note() => card.Note;

    private static bool IsPoints(WSRewardData reward) => reward.item?.infoId == ItemInfo.ItemID.vipPoint;
}
