/*
 * Records a battle with the squad that flew it and what followed, and judges a list of such
 * records. The required values are fixed at creation; result, gold, drones, news and belongings
 * are filled in later. Belongings are snapshots of the save, and comparing a later one with a
 * former one gives the text of the news. CareerMarks holds a whole career against its targets and
 * prints each of them.
 */
using System.Globalization;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>One battle of a career, and what was done after it.</summary>
internal sealed class CareerStep
{
    /// <summary>
    /// The column widths here go with those in ToString, so the two have to be changed together.
    /// </summary>
    public const string Header = "  #  map  ship          level stars  power/wanted  result hits  secs  gold before>after  drones  min  wait  upgrades | news";

    public readonly List<string> Upgrades = [];
    public required int Number { get; init; }
    public required int Map { get; init; }

    /// <summary>Not cleared before.</summary>
    public required bool IsNew { get; init; }

    // The squad that flew.
    public required string Ship { get; init; }
    public required int Level { get; init; }
    public required int Stars { get; init; }
    public required float Power { get; init; }

    /// <summary>There was no stamina left for it.</summary>
    public required bool Waited { get; init; }

    /// <summary>Played before it.</summary>
    public required double Minutes { get; init; }

    /// <summary>
    /// Null until it is assigned, in spite of its type; ToString and the judges read it without a
    /// check.
    /// </summary>
    public FightResult Result { get; set; } = null!;

    /// <summary>With everything that the battle brought.</summary>
    public int GoldBefore { get; set; }

    public int GoldAfter { get; set; }
    public int Drones { get; set; }
    public string News { get; set; } = "";
    public Belongings Owned { get; set; } = null!;

    /// <summary>
    /// Needs Result to be set. The advised power is looked up from the map at the time of printing
    /// and is not stored in the step.
    /// </summary>
    public override string ToString() => string.Create(
        CultureInfo.InvariantCulture,
        $"{Number,3}{FBUtils.StageLabel(Map),5}  {Ship,-14}{Level,5}{Stars,6}{Power,7:0}/{UIPanelStoryMapDetail.AdvisedPower(Map),-7:0}{(Result.Won ? "won" : "lost"),6}{Result.Hits,5}{Result.Seconds,6:0}{GoldBefore,12}>{GoldAfter,-7}{Drones,6}{Minutes,6:0}{(Waited ? "wait" : ""),6}  {string.Join(", ", Upgrades)} | {News}");
}

/// <summary>What a player is proud of.</summary>
internal sealed record Belongings(List<string> Ships, int Drones, int Chapter, int Chests, int Level)
{
    public static Belongings Now
    {
        // Each read builds a new record from the current save, so a comparison needs one taken
        // before and one taken after.
        get
        {
            var save = DataManager.Instance;
            return new(
                [.. save.mountData.listMountDetail.Where(ship => ship.hasSummoned).Select(ship => ship.myInfo.mountName)], save.petData.currentIdCreated,
                save.storyModeData.lastCurrentStage, save.storyModeData.ListChapterRewardUnlockData.Sum(chapter => chapter.CountClaimed()), save.playerData.level);
        }
    }

    /// <summary>
    /// Tells gains only; a number that fell or stayed is passed over, and no gain at all gives an
    /// empty text. Drones going from 3 to 5 read "2 drones", whereas chapter and level give the new
    /// standing, the chapter counted from 1.
    /// </summary>
    public string Since(Belongings former)
    {
        var news = Ships.Except(former.Ships).ToList();
        if (Drones > former.Drones)
            news.Add($"{Drones - former.Drones} drones");
        if (Chests > former.Chests)
            news.Add($"{Chests - former.Chests} chests");
        if (Chapter > former.Chapter)
            news.Add($"chapter {Chapter + 1}");
        if (Level > former.Level)
            news.Add($"player level {Level}");
        return string.Join(", ", news);
    }
}

/// <summary>How a career should go.</summary>
internal static class CareerMarks
{
    /// <summary>
    /// Needs at least one step, since the second mark reads the first battle directly.
    /// </summary>
    public static bool Judge(List<CareerStep> steps, DataManager save)
    {
        // Null when no battle was lost. The comparison below is then false, so a career without
        // defeat misses that mark; the same holds for a career that never had to wait.
        var defeat = steps.Find(step => !step.Result.Won);
        var wait = steps.Find(step => step.Waited);
        // Maps count from 0, so these are the five that are printed as 1 to 5.
        var early = steps.FindAll(step => step.Map < 5);
        var late = steps.FindAll(step => step.Map >= 5);
        int ships = save.mountData.TotalShipUnlocked, drones = save.petData.listPetDetail.Count;
        (string Text, bool IsGood)[] marks =
        [
            ($"{steps.Count} battles (40 to 60), {steps.Count(step => !step.Result.Won)} lost", steps.Count is >= 40 and <= 60),
            ($"first map won at once: {steps[0].Result.Won}", steps[0].Result.Won),
            ($"first defeat on map {defeat?.Map + 1} (6 to 10)", defeat?.Map is >= 5 and < 10),
            ($"an upgrade after {Share(early):0%} of the battles of the first chapter (90 %), after {Share(late):0%} of the others (33 to 80 %)", Share(early) >= 0.9 && Share(late) is >= 0.33 and <= 0.8),
            ($"{ships} ships (3), {drones} drones (6)", ships >= 3 && drones >= 6),
            ($"stamina used up after {wait?.Minutes:0} minutes (45), {steps.Count(step => step.Waited)} times in all", wait?.Minutes >= 45),
        ];
        Console.WriteLine();
        foreach (var (text, isGood) in marks)
            Console.WriteLine($"{(isGood ? "ok  " : "MISS")} {text}");
        return Array.TrueForAll(marks, mark => mark.IsGood);
    }

    /// <summary>
    /// Three battles with upgrades out of four give 0.75, however many upgrades each had. An empty
    /// list gives 0, so a career that never leaves the first chapter misses the lower limit for
    /// later ones.
    /// </summary>
    private static double Share(List<CareerStep> steps) => steps.Count == 0 ? 0 : steps.Count(step => step.Upgrades.Count > 0) / (double)steps.Count;
}
