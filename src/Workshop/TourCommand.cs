/*
 * Walks through the game's screens, events, popups and gallery with a seeded ScreenTour and prints
 * the problems it gathered. Run reads the words, sets up an empty player folder, a world and the
 * language, and then runs the legs that the name selects. All legs share one tour, so its counts
 * and problems add up over them. The exit code is 1 if there is at least one problem.
 */
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>Goes through everything that the game can show and lists what is wrong there.</summary>
internal static class TourCommand
{
    private const string Usage =
        """
        usage: workshop tour [screens|adverts|popups|gallery|twice] [--seed N] [--presses N] [--language CODE]
          opens every screen, popup and page of the gallery, presses at random and closes all of it, by pointer and by keys;
          the same seed presses the same things.
          "adverts" goes through the screens while somebody shows adverts: plain ones, see PlainAds;
          "twice" walks about as players who press everything a second time, and finds what a second press pays unasked
        """;

    public static int Run(string[] args)
    {
        var words = new Words(args, Usage, "--seed", "--presses", "--language");
        if (words.Name is not ("" or "screens" or "adverts" or "popups" or "gallery" or "twice"))
            throw new UsageException(Usage);
        int seed = words.Number("--seed", 1);
        // Made before the world and, as usings end in reverse, removed after it, so the world has
        // the temporary folder for its whole life.
        using var player = new TemporaryPlayer();
        using var world = new World(seed);
        DataManager.ResetToDefault();
        words.SpeakLanguage();
        var tour = new ScreenTour(world, seed, words.Number("--presses", 12));
        // Has to be in place before the screens are walked, as "adverts" takes the same walk as
        // "screens".
        if (words.Name == "adverts")
            world.Set<IQvAdsMediation>(new PlainAds(length: 0.3f));
        if (words.Name is "" or "screens" or "adverts")
        {
            tour.SeeScreens(Constant.SCENENAME_MainMenu);
            tour.SeeScreens();
            tour.SeeEvents();
        }
        if (words.Name is "" or "popups")
            tour.SeePopups();
        if (words.Name is "" or "gallery")
            tour.SeeGallery();
        // Not part of a run without a name; it must be asked for.
        if (words.Name == "twice")
        {
            // Without --presses this leg makes 300 presses, while the tour itself was built with
            // 12; a given number serves both.
            tour.PressTwice(words.Number("--presses", 300));
            Console.WriteLine($"{tour.SecondPresses.Heard} second presses were heard, {tour.SecondPresses.Paid} of them paid");
        }
        if (world.Find<IQvAdsMediation>() is PlainAds adverts)
            Console.WriteLine($"Adverts: {string.Join(", ", adverts.Seen.Select(place => $"{place.Key} {place.Value}"))}");
        foreach (string problem in tour.Problems)
            Console.WriteLine(problem);
        Console.WriteLine($"{tour.Places} places, {tour.Pressed.Count} buttons, {tour.Problems.Count} faults");
        return tour.Problems.Count > 0 ? 1 : 0;
    }
}
