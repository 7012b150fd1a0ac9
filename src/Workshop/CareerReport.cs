using System.Globalization;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>The battles of a career, and the figures by which it is judged.</summary>
internal sealed record CareerReport(IReadOnlyList<string> Battles, IReadOnlyList<CareerFigure> Figures, IReadOnlyList<string> Errors)
{
    /// <summary>More power than before an upgrade that is worth a visit to the hangar.</summary>
    private const float WorthIt = 0.03f;

    private const int MapsOfBeginners = 5;

    public static CareerReport Of(List<CareerStep> steps, DataManager save, IReadOnlyList<string> errors)
    {
        int beginners = steps.FindIndex(step => step.Map >= MapsOfBeginners);
        var (early, late) = (steps[..beginners], steps[beginners..]);
        return new([.. steps.Select(step => step.ToString())],
        [
            new("battles", steps.Count, 40, 60),
            new("first defeat, on map", steps.Find(step => !step.Result.Won)?.Map + 1 ?? double.PositiveInfinity, 6, 10),
            new("% of the first chapter's battles with an upgrade worth making", Share(early, step => step.Gain >= WorthIt), 80, 100),
            new("% of the later battles", Share(late, step => step.Gain >= WorthIt), 30, 60),
            new("% of the later battles after which most gold found no use", Share(late, step => step.GoldAfter > 0.6f * step.GoldBefore), 0, 50),
            new("% that ships are away from the levels that the maps are made for", 100 * steps.Where(step => step.IsNew && step.Result.Won).Average(step => step.Level / (double)step.Fitting - 1), -10, 10),
            new("ships at the end", save.mountData.TotalShipUnlocked, 3, double.PositiveInfinity),
            new("drones", save.petData.listPetDetail.Count, 6, double.PositiveInfinity),
            new("minutes until the stamina is used up", steps.Find(step => step.Waited)?.Minutes ?? double.PositiveInfinity, 45, double.PositiveInfinity),
        ], errors);
    }

    /// <summary>Luck has its part: the career in the middle counts. True when all is as it should be.</summary>
    public static bool Judge(CareerReport[] careers)
    {
        bool isGood = true;
        for (int i = 0; i < careers[0].Figures.Count; i++)
        {
            var (name, _, least, most) = careers[0].Figures[i];
            double[] values = [.. careers.Select(career => career.Figures[i].Value).Order()];
            double middle = values[values.Length / 2];
            bool isIn = middle >= least && middle <= most;
            isGood &= isIn;
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{(isIn ? "ok  " : "MISS")}{middle,6:0} {name} ({least:0} to {most:0}; {string.Join(' ', values.Select(value => value.ToString("0", CultureInfo.InvariantCulture)))})"));
        }
        foreach (string error in careers.SelectMany(career => career.Errors).Distinct().Take(5))
            Console.Error.WriteLine(error);
        return isGood && careers.All(career => career.Errors.Count == 0);
    }

    private static double Share(List<CareerStep> steps, Predicate<CareerStep> isSo) => steps.Count == 0 ? 0 : 100.0 * steps.FindAll(isSo).Count / steps.Count;
}

internal sealed record CareerFigure(string Name, double Value, double Least, double Most);
