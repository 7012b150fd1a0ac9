/*
 * Shows an event in which each opening of an egg or chest may bring one of the wanted prizes, with
 * the present chance, the number left and the button for the next one. Refresh draws all this from
 * Event, while the two sealed classes supply the text keys. A press runs OnButtonBuyEgg, which
 * starts the purchase, shows what was given in a popup and redraws the screen; the popup can lead
 * back into the same method.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The drone eggs of the Patient Hatcher.</summary>
public sealed class Event21DetailController : PatientScreen<MetaEvent_21_Data>
{
    protected override string OpenTerm => "Events/OpenAnEgg";

    protected override string WhyTerm => "Events/EggsAddChance";

    protected override string OfTerm => "Events/OfEggs";
}

/// <summary>The chests of the Patient Smith.</summary>
public sealed class Event22DetailController : PatientScreen<MetaEvent_22_Data>
{
    protected override string OpenTerm => "Events/OpenAChest";

    protected override string WhyTerm => "Events/ChestsAddChance";

    protected override string OfTerm => "Events/OfChests";
}

/// <summary>Who may come out stands around the egg; the bar says how likely that is.</summary>
public abstract class PatientScreen<T> : EventScreen<T> where T : PatientEventData
{
    /// <summary>The bar is full where luck and patience are even.</summary>
    private const float FullBar = 0.5f;

    private List<EventFigure> wanted = [];
    private Text txtChance, txtWhy, txtLeft, txtOf;
    private Slider bar;
    private Button btnOpen;

    protected abstract string OpenTerm { get; }

    protected abstract string WhyTerm { get; }

    protected abstract string OfTerm { get; }

    public void OnButtonBuyEgg() => Purchase.Start(Event!.Opening, given =>
    {
        // The pattern fails on null as well as on an empty list, so without a first reward no
        // popup opens and nothing is redrawn.
        if (given is not [var first, ..])
            return;
        var data = Event!;
        bool hasCome = data.Wanted.Exists(one => EventFigure.IsSame(one, first));
        // Note and Again read Event when they are called, not the data taken above, so they follow
        // the count, growth and price of that moment.
        PopupManager.Instance.ShowOpening(
            new(given, data.Egg)
            {
                Note = () => hasCome || Event is not { Left: > 0 } now ? "" : Why(now),
                Again = () => Event is { Opening.IsOpen: true } now ? (Caption(now), OnButtonBuyEgg) : null,
            },
            () =>
            {
                AudioManager.PlaySound(hasCome ? "ui/sure-full" : "ui/egg-sigh");
                if (!hasCome)
                    AudioManager.PlaySound("ui/sure-step");
            });
        Show();
    }, shows: false);

    protected override void Refresh()
    {
        var data = Event!;
        var who = data.Wanted;
        // The number of views does not grow with the prizes: spare views are hidden, and a prize
        // beyond the last view is not shown.
        for (int i = 0; i < wanted.Count; i++)
        {
            wanted[i].Object.Active = i < who.Count;
            if (i < who.Count)
                wanted[i].SetData(who[i]);
        }
        // No chance is left without another one to open.
        txtChance.Object.Parent!.Active = data.Left > 0;
        txtChance.Content = $"{PatientEventData.Percent(data.Chance)}%";
        txtWhy.Content = Why(data);
        // A chance of 0.2 fills the bar to 0.4, and one of 0.5 fills it whole.
        bar.NormalizedValue = data.Chance / FullBar;
        txtLeft.Content = FBUtils.SafeStringFormat(Terms.Get("Events/Left"), data.Left);
        txtOf.Content = FBUtils.SafeStringFormat(Terms.Get(OfTerm), PatientEventData.limitMax);
        btnOpen.Interactable = data.Left > 0;
        if (data.Left > 0)
            btnOpen.ShowPrice(Terms.Get(OpenTerm), data.Opening);
        else
            btnOpen.Caption = Terms.Get("Events/SoldOut");
    }

    private string Why(T data) => FBUtils.SafeStringFormat(Terms.Get(WhyTerm), data.Growth);

    private string Caption(T data) => Markup.Priced(Terms.Get(OpenTerm), Markup.Price(data.Opening));
}
