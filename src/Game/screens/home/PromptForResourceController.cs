using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The fuel tank, and three ways to fill it: waiting costs nothing, a little is free, and diamonds buy the rest.</summary>
public sealed class PromptForResourceController : IPopupController
{
    private const float PourTime = 0.6f;

    private Text txtTitle;
    private Image tankLevel;
    private Text txtHave;
    private Text txtWantGetSome;
    private Text txtWait;
    private FuelOffer free;
    private FuelOffer small;
    private FuelOffer large;

    // What is said of this kind of fuel: too little of it, its name, what one flight takes, and what all of them take.
    private string emptyTerm = "UI/NotEnoughWing", nameTerm = "UI/FuelTitle", costTerm = "UI/FuelForFlight", aboutTerm = "UI/FuelAbout";

    /// <summary>Why none is sold, where that can be.</summary>
    private string closedTerm = "";

    private FuelTank tank;

    /// <summary>Of the flight that it is about; 0 for none.</summary>
    private int cost;

    private float shownLevel, smallPlace, largePlace;

    private (WSWingPack Small, WSWingPack Large) packs;

    protected override bool IsServed => cost > 0 && tank.Held >= cost;

    protected override void OnCreated()
    {
        base.OnCreated();
        (smallPlace, largePlace) = (small.Object.Frame!.X, large.Object.Frame!.X);
    }

    public void Init(int flightCost, FuelTank fuel)
    {
        (cost, tank) = (flightCost, flightCost > 0 ? fuel with { Cost = flightCost } : fuel);
        shownLevel = 0;
        LoadPacks();
        free.Get<RvAdButton>()!.Refreshed = () =>
        {
            var gift = tank.Free.Deal().Goods;
            free.Object.Active = gift.Count > 0;
            // Without a gift the other two stand in the middle.
            float step = (largePlace - smallPlace) / 2;
            (small.Object.Frame!.X, large.Object.Frame!.X) = free.Object.Active ? (smallPlace, largePlace) : (smallPlace - step, largePlace - step);
            if (gift is [{ item.quantity: var amount }, ..])
                free.Show(amount, tank);
        };
        free.Get<RvAdButton>()!.Load(tank.Free, () => Purchase.Start(tank.Free.Deal("resource_prompt_wing"), given => Take(given != null), shows: false));
        Refresh();
        TakeBackKey("PromptForResourceController_OnButtonBackClicked", Close);
        Show();
    }

    protected override void OnEnabled() => StartRoutine(Count());

    /// <summary>Fuel can cost another price from now on.</summary>
    protected override void ShowChanges()
    {
        LoadPacks();
        Refresh();
    }

    /// <summary>A full can that the player keeps takes the place of the greater one.</summary>
    private void LoadPacks()
    {
        packs = ChoosePacks();
        small.Load(packs.Small, tank, Buy);
        if (tank.Item == ItemInfo.ItemID.stamina && CashShop.Can is { IsOpen: true } can)
            large.Load(can, tank, () => Purchase.Start(CashShop.Can, given => Take(given != null), shows: false));
        else
            large.Load(packs.Large, tank, Buy);
    }

    /// <summary>A cheap one, and the first that fills the tank.</summary>
    private (WSWingPack Small, WSWingPack Large) ChoosePacks()
    {
        var packs = tank.Packs;
        int missing = tank.Most() - tank.Held;
        int large = packs.FindIndex(1, pack => pack.wing >= missing);
        return (packs[0], packs[large < 0 ? packs.Count - 1 : large]);
    }

    /// <summary>Who has a full tank is asked first: he may have looked for something else.</summary>
    private void Buy(Deal deal)
    {
        if (tank.IsFull && !deal.IsFree)
            Purchase.Confirm(deal, given => Take(given != null), Terms.Get("UI/FuelIsFull"), shows: false);
        else
            Purchase.Start(deal, given => Take(given != null), shows: false);
    }

    private void Take(bool isGiven)
    {
        if (isGiven)
        {
            AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.shopWing);
            AudioManager.PlaySound("ui/fuel-fill");
        }
        MainMenuScreenController.instance?.UpdateCashValue();
        if (isGiven && IsServed)
        {
            Close();
            return;
        }
        LoadPacks();
        Refresh();
    }

    private IEnumerator Count()
    {
        while (true)
        {
            yield return Wait.RealSeconds(1);
            tank.Update();
            // By waiting it can come so far that a smaller one fills it.
            if (packs != ChoosePacks())
                LoadPacks();
            Refresh();
        }
    }

    private void Refresh()
    {
        int stamina = tank.Held, max = tank.Most();
        bool isEnough = stamina >= cost;
        txtTitle.Content = Terms.Get(!isEnough ? emptyTerm : cost > 0 ? "UI/FuelReady" : nameTerm);
        txtHave.Content = Markup.Number(stamina) + (max > 0 ? $"<size=60%> /{Markup.Number(max)}</size>" : "");
        txtWantGetSome.Content = closedTerm != "" && !small.IsOpen ? Terms.Get(closedTerm) : FBUtils.SafeStringFormat(Terms.Get(cost > 0 ? costTerm : aboutTerm), Markup.Amount(tank.Item, cost > 0 ? cost : tank.Cost));
        var wait = tank.Until(isEnough ? max : cost);
        txtWait.Content = tank.IsFull ? Terms.Get("UI/FuelIsFull") : TimeLeft.Text(isEnough ? "UI/FuelFullIn" : "UI/FuelEnoughIn", wait);
        // What never comes by itself is not waited for.
        txtWait.Object.Parent!.Active = tank.IsFull || max > 0 && wait > TimeSpan.Zero;
        Pour(max > 0 ? (float)stamina / max : Math.Min(stamina, 1));
        free.Get<RvAdButton>()!.Refresh();
        // Golden is what helps now: nobody is led past a gift, to a price that he cannot pay, or to fuel for a full tank.
        var best = free.Object.Active && tank.Free.IsOpen ? free : tank.IsFull ? null : Array.Find([large, small], static offer => offer.IsPayable);
        free.IsMain = free == best;
        small.Refresh(small == best);
        large.Refresh(large == best);
    }

    private void Pour(float level)
    {
        if (level == shownLevel)
            return;
        Tween.KillAll(tankLevel);
        Tween.Value(shownLevel, level, PourTime, value => tankLevel.FillAmount = value).Eased(Ease.OutQuad).InRealTime().LinkTo(tankLevel);
        shownLevel = level;
    }
}

/// <summary>One way to get fuel.</summary>
public sealed class FuelOffer : Component
{
    private Image level;
    private Text txtAmount;
    private Text txtNote;
    private Button btnTake;

    /// <summary>Says that it fills the tank.</summary>
    private SceneObject? full;

    private string flightsTerm = "UI/FuelFlights";

    private Deal deal;

    public bool IsMain { set => btnTake.IsMain = value; }

    public bool IsOpen => deal.IsOpen;

    public bool IsPayable => deal is { IsOpen: true, Missing: null };

    /// <param name="take">For the price that is shown, whatever ends meanwhile.</param>
    public void Load(WSWingPack pack, FuelTank tank, Action<Deal> take)
    {
        Show(pack.wing, tank);
        deal = CashShop.Fuel(pack, tank.Item);
        btnTake.Click = () => take(deal);
        txtNote.Content = deal.PriceBefore is [{ item.quantity: var before }] ? FBUtils.SafeStringFormat(Terms.Get("Shop/Before"), before)
            : tank.Cost > 0 ? FBUtils.Counted(flightsTerm, pack.wing / tank.Cost) : "";
    }

    /// <summary>What costs nothing says how many there are.</summary>
    public void Load(Deal can, FuelTank tank, Action take)
    {
        Show(can.Goods[0].item.quantity, tank);
        (btnTake.Click, deal) = (take, can);
        txtNote.Content = FBUtils.SafeStringFormat(Terms.Get("UI/FreeRefillPacks:"), can.Left!());
    }

    /// <summary>The event of this fuel can end behind the popup.</summary>
    public void Refresh(bool isMain)
    {
        IsMain = isMain;
        btnTake.Interactable = IsOpen;
        btnTake.ShowPrice("", deal, isMain ? "primary" : "secondary");
    }

    public void Show(int amount, FuelTank tank)
    {
        txtAmount.Content = $"<icon={ItemInfo.Of(tank.Item).icon.Path}> +{Markup.Number(amount)}";
        int most = tank.Most();
        float share = most > 0 ? (float)(tank.Held + amount) / most : 1;
        level.FillAmount = Math.Clamp(share, 0.15f, 1);
        if (full != null)
            full.Active = tank.Held < most && share >= 1;
    }
}
