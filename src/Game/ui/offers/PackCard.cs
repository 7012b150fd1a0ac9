using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A pack as the player sees it.</summary>
/// <param name="Offer">Asked anew after each purchase.</param>
/// <param name="Picture">What stands for all of it.</param>
public sealed record PackCard(string Name, Picture? Picture, Func<Deal> Offer)
{
    /// <summary>Null for the deal's own goods. VIP points have a place of their own.</summary>
    public IReadOnlyList<WSRewardData>? Cells { get; init; }

    /// <summary>That come with it as a rule; an event can add to them.</summary>
    public int UsualPoints { get; init; }

    /// <summary>Of a picture that takes the place of the built-in one once it has come; empty for none.</summary>
    public string PictureUrl { get; init; } = "";

    /// <summary>What is good about it.</summary>
    public string Words { get; init; } = "";

    /// <summary>How often, or until when; asked again as the time goes.</summary>
    public Func<string> Note { get; init; } = static () => "";

    /// <summary>Its worth or discount, on the ribbon.</summary>
    public string Sale { get; init; } = "";

    /// <summary>On the button, in place of the price.</summary>
    public string? Caption { get; init; }

    /// <summary>Asked before it is taken; null for most.</summary>
    public string? Question { get; init; }

    /// <summary>What no cell can show is told in these words once it has come.</summary>
    public Func<string>? Told { get; init; }

    /// <summary>Of the light behind the picture.</summary>
    public string Palette { get; init; } = "primary";

    /// <summary>Its frame and colours, where the offer has some of its own.</summary>
    public PackLook? Look { get; init; }

    /// <summary>Null for one that nobody may have now.</summary>
    public static PackCard? Of(ChapterPackInfo pack)
    {
        if (StoreGoods.Find(pack.FullPackId) is not { IsOpen: true })
            return null;
        var chest = pack.Rewards.Find(reward => ItemInfo.IsShipShardChest(reward.item?.infoId ?? ItemInfo.ItemID.none));
        return new(Say("UI/ChapterPack_Name", pack.chapter), Assets.Load<Picture>("ui/scenes/chest-closed@danger")!, () => StoreGoods.Find(pack.FullPackId)!)
        {
            Cells = pack.Rewards, Sale = pack.saleText, Note = static () => Terms.Get("Shop/OnceAnyTime"), Words = chest?.item.myInfo?.myName ?? "",
        };
    }

    /// <summary>It runs for some days, and is there again when it has ended.</summary>
    public static PackCard Of(WSSpecialPack pack)
    {
        var info = pack.info!;
        if (info.renews)
        {
            string cans = info.cans > 0 ? Say("UI/FreeRefillPacks:", info.cans) : "";
            return new(Terms.Get(info.nameTerm), Assets.Load<Picture>(info.pathBg)!, () => pack.isSubscribed ? pack.Stop : StoreGoods.Find(pack.packageId)!)
            {
                Cells = info.rewards, UsualPoints = PackItemUi.PointsIn(info.rewards), PictureUrl = pack.backgroundUrl, Palette = "fire",
                Caption = pack.isSubscribed ? Terms.Get("Offer/Stop") : null,
                Question = pack.isSubscribed ? Terms.Get("Offer/StopAbout") : null,
                Told = pack.isSubscribed || cans == "" ? null : static () => $"{Say("UI/FreeRefillPacks:", DataManager.Instance.playerData.staminaPackCount)}<br>{Markup.Aside(Terms.Get("Offer/CansWait"))}",
                Words = Say(info.descriptionTerm, info.durationInDay),
                Note = () => pack.IsRunning ? pack.isSubscribed ? TimeLeft.Text("Shop/NextOneIn", TimeLeft.Until(pack.expireTime)) : Terms.Get("Shop/ThenHereAgain") : cans == "" ? Terms.Get("Offer/UntilStopped") : cans,
            };
        }
        int letter = info.rewards.Find(reward => reward.item?.infoId == ItemInfo.ItemID.diamond)?.item.quantity ?? 0;
        return new(Terms.Get(info.nameTerm), Assets.Load<Picture>(info.pathBg)!, () => StoreGoods.Find(pack.packageId)!)
        {
            Cells = info.rewards, UsualPoints = PackItemUi.PointsIn(info.rewards), PictureUrl = pack.backgroundUrl, Palette = "water", Words = Say(info.descriptionTerm, info.durationInDay, letter), Note = () => Terms.Get(pack.IsRunning ? "Shop/HereAgainIn" : "Shop/ThenHereAgain"),
        };
    }

    /// <summary>One of a special offer.</summary>
    /// <param name="kind">Of the offer, which gives it its look.</param>
    public static PackCard? Of(WSSpecialOfferPackItem pack, SpecialOfferPackType kind)
    {
        GameInformation.instance.specialOfferInfo.GetItem(pack.packageId, out var info);
        return info == null ? null : new(info.myName, info.icon, () => StoreGoods.Find(pack.packageId)!) { Look = PackLook.Of(kind, info.isAds), UsualPoints = PackItemUi.PointsIn(info.rewards) };
    }

    private static string Say(string term, params object[] words) => FBUtils.SafeStringFormat(Terms.Get(term), words);
}

/// <summary>The frame and the colours of a pack.</summary>
/// <param name="Well">Behind its button.</param>
/// <param name="Taken">Of the name, once it was taken.</param>
public sealed record PackLook(Picture Frame, Color Name, Color Well, Color Taken)
{
    public static PackLook? Of(SpecialOfferPackType kind, bool isSmall) => !GameInformation.instance.commonSprites.specialOfferBorder.TryGetValue(kind, out var look) ? null
        : isSmall ? new(look.adsBorderSprite, look.adsTitleColor, look.adsButtonColor, look.grayColor)
        : new(look.borderSprite, look.titleColor, look.buttonColor, look.grayColor);
}

/// <summary>A <see cref="PackCard"/> on a page or in a row: picture, name, and a cell for each thing in it.</summary>
public sealed class PackCardUi : ShopItemUi
{
    /// <summary>That have room side by side; more are smaller.</summary>
    private const float CellsInRow = 3;

    private Image picture;
    private Image glow;
    private Text title;
    private Text txtPoints;
    private Text? txtWords;

    /// <summary>What a <see cref="PackLook"/> colours.</summary>
    private Image? frame, well;

    private Template cellPrefab;
    private SceneObject cellHolder;
    private List<RewardCellController_v2> cells = [], smallCells = [];

    /// <summary>Its amounts can be read when it is smaller.</summary>
    private Template smallCellPrefab;

    private PackCard card;

    protected override string Ribbon => card.Sale;

    protected override string? Caption => card.Caption;

    protected override (string Title, string Words)? Question => card.Question is { } words ? (card.Name, words) : null;

    protected override string Gone => Terms.Get("Offer/Taken");

    public void Load(PackCard shown, Action<List<WSRewardData>?> whenTaken)
    {
        card = shown;
        (picture.Picture, glow.Palette, title.Content) = (shown.Picture, shown.Palette, shown.Name);
        txtWords?.Content = shown.Words;
        if (shown.PictureUrl != "")
        {
            WebserviceHelper.Instance.GetImage(shown.PictureUrl, this, arrived =>
            {
                // None where there is none to be had.
                if (card == shown && arrived != null)
                    picture.Picture = arrived;
            });
        }
        Load(shown.Offer, given =>
        {
            if (given != null && shown.Told is { } told)
                PopupManager.Instance.CreateToast(told());
            whenTaken(given);
        });
    }

    protected override void ShowGoods()
    {
        var all = card.Cells ?? Deal.Goods;
        txtPoints.Content = PackItemUi.Points(PackItemUi.PointsIn(Deal.Goods), card.UsualPoints);
        var shown = all.Where(reward => !IsPoints(reward)).ToList();
        bool isSmall = shown.Count > CellsInRow;
        cellHolder.LocalScale = new(isSmall ? CellsInRow / shown.Count : 1);
        cells.Show(isSmall ? 0 : shown.Count, cellPrefab, cellHolder, (cell, i) => cell.SetData(shown[i]));
        smallCells.Show(isSmall ? shown.Count : 0, smallCellPrefab, cellHolder, (cell, i) => cell.SetData(shown[i]));
    }

    protected override string Note() => card.Note();

    protected override void ShowLook(bool isGone)
    {
        if (card.Look is not { } look)
            return;
        frame!.Picture = look.Frame;
        well!.Object.Active = !isGone;
        well.Color = look.Well;
        title.Color = isGone ? look.Taken : look.Name;
    }

    private static bool IsPoints(WSRewardData reward) => reward.item?.infoId == ItemInfo.ItemID.vipPoint;
}
