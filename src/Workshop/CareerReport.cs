using System.Globalization;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>The battles of a career, and whether it went as it should.</summary>
internal sealed record CareerReport(IReadOnlyList<string> Battles, IReadOnlyList<(string Text, bool IsGood)> Marks)
{
    /// <summary>More power than before an upgrade that is worth a visit to the hangar.</summary>
    private const float WorthIt = 0.03f;

    private const int MapsOfBeginners = 5;

    public bool IsGood => Marks.All(mark => mark.IsGood);

    public static CareerReport Of(List<CareerStep> steps, DataManager save, IReadOnlyList<string> errors)
    {
        int beginners = steps.FindIndex(step => step.Map >= MapsOfBeginners);
        var (early, late) = (steps[..beginners], steps[beginners..]);
        var (defeat, wait) = (steps.Find(step => !step.Result.Won), steps.Find(step => step.Waited));
        int ships = save.mountData.TotalShipUnlocked, drones = save.petData.listPetDetail.Count;
        // Levels off, on the days when the maps were won.
        double off = steps.Where(step => step.IsNew && step.Result.Won).Average(step => step.Level / (double)step.Fitting - 1);
        // Gold that nothing can be done with.
        double idle = Share(late, step => step.GoldAfter > 0.6f * step.GoldBefore);
        return new([.. steps.Select(step => step.ToString())],
        [
            Mark(steps.Count is >= 40 and <= 60, $"{steps.Count} battles (40 to 60), {steps.Count(step => !step.Result.Won)} lost, {steps.Count(step => !step.IsNew)} replays"),
            Mark(steps[0].Result.Won, $"first map {(steps[0].Result.Won ? "won" : "lost")} at once"),
            Mark(defeat?.Map is >= 5 and < 10, $"first defeat on map {defeat?.Map + 1} (6 to 10)"),
            Mark(Worth(early) >= 0.8, $"an upgrade worth making after {Worth(early):0%} of the first chapter's battles (80 % and more)"),
            Mark(Worth(late) is >= 0.3 and <= 0.6, $"later after {Worth(late):0%} (30 to 60 %)"),
            Mark(idle <= 0.5, $"after {idle:0%} of the later battles most gold was left over (50 % at most)"),
            Mark(Math.Abs(off) <= 0.1, $"ships {off:+0%;-0%} away from the levels that the maps are made for (10 %)"),
            Mark(ships >= 3 && drones >= 6, $"{ships} ships (3), {drones} drones (6)"),
            Mark(wait?.Minutes >= 45, $"stamina used up after {wait?.Minutes:0} minutes (45), {steps.Count(step => step.Waited)} times in all"),
            .. errors.Distinct().Take(5).Select(error => (error, false)),
        ]);
    }

    private static (string, bool) Mark(bool isGood, FormattableString text) => (text.ToString(CultureInfo.InvariantCulture), isGood);

    private static double Worth(List<CareerStep> steps) => Share(steps, step => step.Gain >= WorthIt);

    private static double Share(List<CareerStep> steps, Predicate<CareerStep> isSo) => steps.Count == 0 ? 0 : steps.FindAll(isSo).Count / (double)steps.Count;
}
