/*
 * Fills the large view of one egg and answers its buttons. UIPanelDroneBox sets Window when it is
 * created and calls Show at each of its refreshes. Show fills what stays the same for an egg, and
 * ShowTime what changes with time, either once or from the countdown. Buttons that change the egg
 * leave the view alone and have Window.Refresh called, which leads back to Show.
 * ButtonInstantHatchController is refreshed from Show as well and displays what is left of the
 * perk.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One egg large, with the two buttons that help it on.</summary>
public sealed class EggDetailController : Component
{
    private Image imgEgg, light;
    private Text txtName, txtCountdown;

    /// <summary>How far it is.</summary>
    private Slider way;

    private Text txtInside;
    private Template potPrefab;
    private SceneObject pots;
    private readonly List<RewardCellController_v2> potCells = [];

    /// <summary>By the pot's name: pictures in place of the one that a pot shows by itself.</summary>
    private Dictionary<string, Picture> potPictures = [];

    // The right one is the next step.
    private Button btnOpenNow, btnNext;

    private Button btnRemove;
    private ButtonInstantHatchController perk;

    /// <summary>Shown while no egg lies in any nest.</summary>
    private SceneObject nothing;

    private SceneObject content;
    private readonly Countdown countdown = new();
    /// <summary>
    /// Set first in Show, because ShowPots, ShowTime and the button handlers read the egg from here
    /// and not from a parameter.
    /// </summary>
    private EggSlotData? data;

    /// <summary>
    /// Has to be set before the first Show, which passes its Refresh on.
    /// </summary>
    internal UIPanelDroneBox Window { get; set; }

    private static EggStoreData Store => DataManager.Instance.inventoryData.eggStoreData;

    private static FreeOffer Sooner => FreeOffers.EggSkip;

    /// <param name="nest">Null while there is no egg.</param>
    public void Show(EggSlotData? nest)
    {
        data = nest;
        nothing.Active = nest == null;
        content.Active = nest != null;
        // Stopped before the early return: the countdown of the egg shown before would otherwise
        // go on calling ShowTime, which can't do without data.
        countdown.Stop();
        if (nest?.Info is not { } egg)
            return;
        imgEgg.Picture = Opening.ShellOf(egg.id);
        light.Palette = nest.status == EggStatus.Hatched ? "confirm" : "primary";
        txtName.Content = egg.myName;
        ShowPots(egg);
        btnRemove.Object.Active = nest.status != EggStatus.Hatched;
        perk.RefreshUI(Window.Refresh);
        // Only a hatching egg needs the countdown. For the other states one call is enough, and
        // the zero is not used there.
        if (nest.status == EggStatus.Hatching)
            countdown.Start(this, nest.endTime, ShowTime, Window.Refresh);
        else
            ShowTime(TimeSpan.Zero);
    }

    public void OnButtonOpenNowClick()
    {
        if (data == null)
            return;
        // Openings left on the perk go first and take all eggs like this one; only without them is
        // the single egg opened at its price.
        if (EggStoreData.LeftOfPerk > 0)
            EggSteps.OpenAllLike(data, Window.Refresh);
        else
            EggSteps.Open(data, EggStoreData.OpenNow(data), Window.Refresh);
    }

    public void OnButtonNextClick()
    {
        // The order of the cases matters for a new egg: Hatch runs inside the condition and really
        // starts the hatching. If it returns false, no place is free, and the next case offers
        // more room. Null or an empty nest matches no case.
        switch (data)
        {
            case { status: EggStatus.Hatched }:
                EggSteps.OpenAllLike(data, Window.Refresh);
                break;
            case { status: EggStatus.Hatching }:
                // The result is ignored, so the view is refreshed whether or not the purchase went
                // through.
                Purchase.Start(EggStoreData.Skip(data), _ => Window.Refresh());
                break;
            case { status: EggStatus.NewEgg } when EggSteps.Hatch(data):
                Window.Refresh();
                break;
            case { status: EggStatus.NewEgg }:
                Window.OnClickGetMoreSlot();
                break;
        }
    }

    public void OnButtonRemoveClick() => PopupManager.Instance.Open<EggRemoveController>("popups/egg-remove", popup => popup.Init(data!, Window.Refresh));

    public void OnClickButtonInfo() => PopupManager.Instance.Open<EggRewardUiController>("popups/egg-inside", popup => popup.Init(data!.Info!));

    /// <summary>Where eggs come from.</summary>
    public void OnButtonBattleClick() => UIStoryMode_Controller.ShowNextStage();

    /// <summary>One thing comes out of each pot: its likeliest one stands for it.</summary>
    private void ShowPots(EggInfo egg)
    {
        // An egg without a design shows no pots, and the text above them is hidden.
        var design = GameInformation.instance.listResourceInfo.GetTimeBoxDesign(egg.id);
        txtInside.Object.Active = design != null;
        potCells.Show(design?.pool.Count ?? 0, potPrefab, pots, (cell, i) =>
        {
            string name = design!.poolName.ElementAtOrDefault(i) ?? "";
            cell.SetData(design.pool[i].rewards.MaxBy(entry => entry.WeightGetter)?.GetCurrentReward());
            var counts = design.pool[i].rewards.ConvertAll(entry => entry.GetCurrentReward().GetItemQuantity);
            // Amounts from 5 to 20 show as 5–20. From 100 upwards only the least is shown,
            // shortened and with a plus. If all amounts are equal, the cell keeps the text that
            // SetData gave it.
            if (counts.Min() is var least && counts.Max() is var most && most > least)
                cell.SetTextQuantity(most < 100 ? $"{least}–{most}" : $"{AbbrevationUtility.AbbreviateAmount(least)}+");
            // Comes after SetData, since it replaces the picture set there.
            if (potPictures.TryGetValue(name, out var picture))
                cell.LoadOther(picture, Terms.Get(name), "");
            cell.Object.Find("Pot")!.Get<Text>()!.Content = Terms.Get(name);
            // A press on a pot opens the list of the whole egg, as the info button does.
            cell.Object.Get<RewardCellClickController>()!.OverwriteOnClicked = OnClickButtonInfo;
        });
    }

    /// <summary>What changes while it hatches: the time, and all that is worth less time.</summary>
    /// <param name="untilEnd">Of the hatching.</param>
    private void ShowTime(TimeSpan untilEnd)
    {
        var (status, left) = (data!.status, data.SecondsLeft);
        txtCountdown.Content = status == EggStatus.Hatched ? Terms.Get("EggDetail/Ready")
            : $"<icon=ui/marks/timer> {(status == EggStatus.NewEgg ? TimeLeft.Duration(left) : TimeLeft.Text(untilEnd))}";
        way.Object.Active = status != EggStatus.NewEgg;
        // With a HatchTime of 3600 and 900 left, the bar stands at 1 - 0.25 = 0.75. The lower
        // limit of 1 prevents a division by zero.
        way.NormalizedValue = 1 - (float)left / Math.Max(data.HatchTime, 1);

        bool canHatch = status == EggStatus.NewEgg && Store.canHatchEgg;
        // Hidden for a hatched egg, and for a new one that can start hatching, unless the perk has
        // openings left. A hatching egg always has it, because canHatch is false there.
        btnOpenNow.Object.Active = status != EggStatus.Hatched && (!canHatch || EggStoreData.LeftOfPerk > 0);
        bool isFree = EggStoreData.LeftOfPerk > 0;
        string price = isFree ? FBUtils.SafeStringFormat(Terms.Get("EggDetail/FreeLeft"), EggStoreData.LeftOfPerk) : Markup.PriceAndBefore(EggStoreData.OpenNow(data));
        btnOpenNow.ShowPrice(isFree ? OpenText() ?? Terms.Get("EggDetail/OpenNow") : Terms.Get("EggDetail/OpenNow"), price, isEnough: true, isFree ? "confirm" : "secondary");

        // While the free skip is used up, the button is disabled and its caption shows the wait.
        // As the countdown calls this method again, it comes back without a press.
        bool waits = status == EggStatus.Hatching && !Sooner.IsOpen;
        btnNext.Interactable = !waits;
        btnNext.Role = status == EggStatus.NewEgg && !canHatch ? "secondary" : "confirm";
        // The last case is the new egg: it offers hatching where a place is free, and more room
        // otherwise.
        btnNext.Caption = status switch
        {
            EggStatus.Hatched => OpenText() ?? Terms.Get("EggDetail/Open"),
            EggStatus.Hatching => Markup.Priced(SoonerText(), waits ? TimeLeft.Text("UI/FreeAgainIn", Sooner.Wait)
                : FBUtils.SafeStringFormat(Terms.Get("EggDetail/FreeOf"), Sooner.Left, Sooner.PerDay!())),
            _ => Terms.Get(canHatch ? "EggDetail/Hatch" : "EggDetail/MoreRoom"),
        };
    }

    /// <summary>"Open 3"; null where it is only this one.</summary>
    private string? OpenText() => Store.AllLike(data!).Count is > 1 and var count ? FBUtils.SafeStringFormat(Terms.Get("Shop/Open"), count) : null;

    private static string SoonerText() => FBUtils.SafeStringFormat(Terms.Get("EggDetail/HourSooner"), TimeLeft.Duration(DOTimeBoxConfig.Instance.GetConfig().skipTimeInSeconds));
}

/// <summary>For who has the season's perk: how many eggs it opens before their time, or when it will again.</summary>
public sealed class ButtonInstantHatchController : Component
{
    private Text txtLeft;
    private CDTimeView textCountdown;

    public void RefreshUI(Action onRefresh)
    {
        // Without the perk the whole part is hidden, and nothing below needs to be filled.
        Object.Active = EggStoreData.HasPerk;
        if (!Object.Active)
            return;
        int left = EggStoreData.LeftOfPerk;
        txtLeft.Object.Active = left > 0;
        txtLeft.Content = $"{left}";
        // With openings left only the number shows; at 0 the countdown takes its place, unless the
        // offer is over, and then neither is seen.
        textCountdown.Object.Active = left == 0 && !FreeOffers.EggOfPerk.IsOver;
        if (!textCountdown.Object.Active)
            return;
        // At its end onRefresh leads through the window back to this method, which then reads the
        // new count.
        textCountdown.Load(FreeOffers.EggOfPerk.Next, onRefresh);
        textCountdown.Play();
    }
}
