using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>An egg or chest of the shop: what is in it, what is sure and when, and the ways to open it.</summary>
public sealed class ShopPanelRowController : Component
{
    private Image picture;
    private Text txtName, txtAbout;

    /// <summary>Tells when it is free again, or what it cost before.</summary>
    private Text txtNote;

    /// <summary>Tells how many tickets for the Super Bonus one brings.</summary>
    private Text txtTickets;

    private SceneObject ribbon;
    private Text txtRibbon;
    private List<SureBar> sureBars = [];
    private Button btnOne, btnTen;

    /// <summary>Stands in the place of both buttons.</summary>
    private Button btnHeld;

    private Button btnInfo;

    private ShopChest chest;
    private Action whenOpened;

    /// <param name="opened">What else changes on the screen.</param>
    public void SetData(ShopChest shown, Action opened)
    {
        (chest, whenOpened) = (shown, opened);
        var info = chest.Info;
        (picture.Picture, txtName.Content) = (info.icon, info.myName);
        txtAbout.Content = About();
        txtTickets.Content = Tickets(chest);
        var sure = chest.Sure;
        for (int i = 0; i < sureBars.Count; i++)
        {
            sureBars[i].Object.Active = i < sure.Count;
            if (i < sure.Count)
                sureBars[i].Show(sure[^(i + 1)]);
        }
        btnInfo.Click = () => PopupManager.Instance.ShowOdds(chest);
        btnHeld.Object.Active = chest.Held > 0;
        btnOne.Object.Active = btnTen.Object.Active = chest.Held == 0;
        btnHeld.Caption = FBUtils.SafeStringFormat(Terms.Get("Shop/Open"), chest.HeldAtOnce);
        btnHeld.Click = () => Open(() => chest.OpenHeld(chest.HeldAtOnce));
        MainMenuScreenController.instance?.noticeBadgeManager.Mark(btnHeld.Object.Frame!, chest.Held > 0);
        btnTen.ShowPrice(CountOf(ShopChest.Many), chest.Buy(ShopChest.Many));
        btnTen.Click = () => Open(() => chest.Buy(ShopChest.Many));
        ShowFree();
    }

    protected override void OnEnabled() => StartRoutine(Count());

    /// <summary>"+2" with a ticket of the Super Bonus, for one of them; empty for what brings none.</summary>
    public static string Tickets(ShopChest chest) => SuperBonusData.TicketsFor(chest.Id, 1) is > 0 and var tickets ? $"<icon=ui/icons/ticket> +{Markup.Number(tickets)}" : "";

    /// <summary>Opens eggs or chests before the player's eyes; the same again can follow at once.</summary>
    public static void Open(ShopChest chest, Func<Deal> offer, Action whenOpened)
    {
        if (chest.IsOfStones)
            Buy();
        else
            PopupManager.Instance.WithRoom(chest.IsOfDrones ? WSRewardData.RewardType.pet : WSRewardData.RewardType.equipment, Buy, offer());

        void Buy() => Purchase.Start(offer(), given =>
        {
            whenOpened();
            if (given == null)
                return;
            PopupManager.Instance.ShowOpening(new(given, chest.Id)
            {
                Note = () => chest.Sure is [var best, ..] ? SureBar.Words(best) : "",
                Again = () => offer() is { IsOpen: true, Missing: null } next ? (Markup.Priced(Terms.Get("UI/Again"), Markup.Price(next)), () => Open(chest, offer, whenOpened)) : null,
            });
        }, shows: false);
    }

    private void Open(Func<Deal> offer) => Open(chest, offer, whenOpened);

    private void ShowFree()
    {
        var free = chest.Free;
        bool isFree = free is { IsOpen: true };
        var one = isFree ? free! : chest.Buy(1);
        btnOne.ShowPrice(CountOf(1), one, isFree ? "confirm" : "secondary");
        btnOne.Click = () => Open(() => chest.Free is { IsOpen: true } gift ? gift : chest.Buy(1));
        MainMenuScreenController.instance?.noticeBadgeManager.Mark(btnOne.Object.Frame!, isFree && chest.Held == 0);
        // Some days only the one or only the ten cost less.
        var cheaper = new[] { chest.Buy(1), chest.Buy(ShopChest.Many) }.FirstOrDefault(paid => paid.PriceBefore != null);
        int before = cheaper?.PriceBefore![0].item.quantity ?? 0;
        ribbon.Active = before > 0;
        txtRibbon.Content = before > 0 ? $"−{100 - 100 * cheaper!.Price[0].item.quantity / before}%" : "";
        txtNote.Content = free != null && ShopBuyButton.TimeUntil(free) is { } wait ? $"{Terms.Get("UI/Shop_FreeIn")}\n{wait}"
            : chest.Ends is { } end ? TimeLeft.Text("UI/EndIn", TimeLeft.Until(end))
            : before > 0 ? FBUtils.SafeStringFormat(Terms.Get("Shop/Before"), before) : "";
    }

    private string About() =>
        chest.IsOfStones ? Terms.Get("Shop/ChestOfThreeShips") : FBUtils.SafeStringFormat(Terms.Get(chest.IsOfDrones ? "Shop/DroneFrom" : "Shop/GearFrom"), chest.Stars.First());

    private string CountOf(int count) => FBUtils.SafeStringFormat(Terms.Get((chest.IsOfDrones, count) switch
    {
        (true, 1) => "Shop/OneEgg",
        (true, _) => "Shop/Eggs",
        (false, 1) => "Shop/OneChest",
        _ => "Shop/Chests",
    }), count);

    private IEnumerator Count()
    {
        while (true)
        {
            yield return Wait.RealSeconds(1);
            // Its days are over.
            if (chest is { IsForSale: false, Held: 0 })
                whenOpened();
            else if (chest != null)
                ShowFree();
        }
    }
}

/// <summary>How near the player is to what a chest gives for certain.</summary>
public sealed class SureBar : Component
{
    private Text txtWhat, txtIn;
    private Slider bar;

    /// <summary>"5★ sure in 32".</summary>
    public static string Words(ChestGuaranteeByStarData sure) => $"{Sign(sure)} {In(sure)}";

    public void Show(ChestGuaranteeByStarData sure)
    {
        (txtWhat.Content, txtIn.Content) = (Sign(sure), In(sure));
        bar.SetSilently((float)Math.Min(sure.currentCounter, sure.openNeed) / Math.Max(sure.openNeed, 1));
    }

    /// <summary>"After 49 without 5★ the next one has it."</summary>
    public static string Rule(ChestGuaranteeByStarData sure) => FBUtils.SafeStringFormat(Terms.Get("Shop/OddsSure"), sure.openNeed - 1, Sign(sure));

    private static string Sign(ChestGuaranteeByStarData sure) => sure.rarity > 0 ? Markup.Grade(sure.rarity) : $"{sure.star}{Markup.Star}";

    private static string In(ChestGuaranteeByStarData sure) =>
        sure.IsDue ? Terms.Get("Shop/SureNext") : FBUtils.SafeStringFormat(Terms.Get("Shop/SureIn"), sure.openNeed - sure.currentCounter);
}
