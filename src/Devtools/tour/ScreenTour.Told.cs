using Cindertide.Engine;

namespace Cindertide.Devtools;

// Looks whether a player who goes elsewhere is told what he has paid for.
public sealed partial class ScreenTour
{
    /// <summary>Notices tell of something else, and a new rank waits with a mark.</summary>
    private static readonly string[] otherNews = ["notices#0/", "/navy-rank-up#"];

    /// <summary>
    /// Somebody presses until something is paid, and goes elsewhere while it is shown, if anything can be pressed then. Sooner or later he is
    /// told what he would have been told there.
    /// </summary>
    public void CompareWhatIsTold()
    {
        var trip = BeginTrip();
        string save = DataManager.GenerateDataJsonString(), paid = "";
        if (!Start(trip))
            return;
        var owned = Owned();
        for (int i = 0; i < MostPresses && !HasPaid(); i++)
        {
            if (Choose(static control => control.Caption.Contains("<icon=", StringComparison.Ordinal)) is not { } drawn)
                return;
            trip.Choices.Add(Appearance.PlaceOf(drawn.Object));
            if (!Take(trip.Choices[^1]))
                return;
            paid = Owned().Since(owned);
        }
        float seen = 0.2f + random.NextSingle() * 1.5f;
        string way = new[] { Notice, Purse, Back }[random.Next(3)];
        var due = HasPaid() ? Read(save, trip, float.PositiveInfinity, way) : null;
        var read = due != null ? Read(save, trip, seen, way) : null;
        var missed = due == null || read == null ? [] : due.Keys.Except(read.Keys).Where(static place => !place.Contains(Mark, StringComparison.Ordinal)).ToList();
        // Who does not come back does not see the screen as it is now. And what it says can depend on what was drawn: then it is another thing each time.
        if (missed.Exists(IsOfScreen) && (way == Back ? [] : Read(save, trip, float.PositiveInfinity, way)) is var again)
            missed.RemoveAll(place => IsOfScreen(place) && again?.GetValueOrDefault(place) != due![place]);
        // Whatever is still shown ends here.
        Load(Constant.SCENENAME_MainMenu);
        if (missed.Count > 0)
            Report(FormattableString.Invariant($"after [{Names(trip.Choices)}] ({paid}), gone by {way} after {seen:0.0} s: never told {string.Join("; ", missed.Take(MostTold).Select(place => $"\"{due![place]}\" ({Appearance.ShortOf(place)})"))}"));

        static bool IsOfScreen(string place) => !place.StartsWith(PopupRoot, StringComparison.Ordinal);

        bool HasPaid() => paid.Contains(" -", StringComparison.Ordinal);
    }

    /// <summary>All that there was time to read after the last press of a trip, by places. Null if it has led to nothing, or if nothing leads away then.</summary>
    /// <param name="save">Of the player before the trip.</param>
    private Dictionary<string, string>? Read(string save, Trip trip, float secondsUntilGone, string way)
    {
        const float whole = 16, timeToRead = 0.7f, timeElsewhere = 1.5f, timeOfPopup = 4;
        const int step = 6;
        DataManager.Instance = DataManager.Load(save);
        DataManager.Instance.ValidateDataAfterLoading(true);
        Load(Constant.SCENENAME_MainMenu);
        if (!Start(trip) || !trip.Choices.SkipLast(1).All(Take) || Screen is not { } start
            || Hand.Choices(world.Root).Find(control => Appearance.PlaceOf(control.Object) == trip.Choices[^1]) is not { } payment)
            return null;
        var (before, owned) = (Appearance.Of(world), Owned());
        Dictionary<string, string> last = [];
        var (texts, frames) = (new Dictionary<string, string>(), new Dictionary<string, int>());
        // The same prizes are drawn.
        world.Random = new(1);
        Click(payment.Object);
        float secondsUntilBack = float.PositiveInfinity;
        for (float second = 0; second < whole; second += (float)step / Clock.FramesPerSecond)
        {
            if (second >= secondsUntilGone)
            {
                secondsUntilGone = float.PositiveInfinity;
                if (Owned().Since(owned) == "" || !Leave())
                    return null;
                // Whoever has looked elsewhere is not awaited.
                secondsUntilBack = way == Back ? float.PositiveInfinity : second + timeElsewhere;
            }
            // What he is told there he reads first.
            if (second >= secondsUntilBack + (Popups.HasActivePopup ? timeOfPopup : 0))
            {
                secondsUntilBack = float.PositiveInfinity;
                if (!ComeBack(start))
                    return null;
            }
            last = Appearance.Of(world);
            var captions = Hand.Choices(world.Root).Select(static control => control.Caption).ToHashSet();
            foreach (var (place, said) in last)
            {
                // Buttons of a screen tell of what can be done; in a popup prizes can be pressed too. Numbers that rise are seen where they arrive.
                if (!place.EndsWith(".Text", StringComparison.Ordinal) || !said.Any(char.IsLetter) || !place.StartsWith(PopupRoot, StringComparison.Ordinal) && captions.Contains(said)
                    || Array.Exists(otherNews, place.Contains) || before.ContainsKey(place))
                    continue;
                texts[place] = said;
                frames[place] = frames.GetValueOrDefault(place) + step;
            }
            for (int i = 0; i < step; i++)
                Frame();
        }
        // What a screen says only while the prize is on its way, or below the popup that shows it, does not tell of it.
        return Owned().Since(owned) == "" ? null : texts.Where(line => frames[line.Key] >= timeToRead * Clock.FramesPerSecond
            && (!Popups.HasActivePopup && last.ContainsKey(line.Key) || line.Key.StartsWith(PopupRoot, StringComparison.Ordinal))).ToDictionary();

        bool Leave()
        {
            // Who closes what tells him has read it.
            if (Popups.HasActivePopup)
                return false;
            if (way != Back)
                return Take(way) && Screen != start;
            Press(Key.Escape);
            Settle();
            return Screen != start;
        }
    }
}
