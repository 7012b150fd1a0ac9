using System.Globalization;
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>The days of a career: each begins with battles beside the story, and they go on when that is won.</summary>
internal sealed partial class Career
{
    private const int SortiesOfDay = 2;

    /// <summary>Seconds. A strong ship could go on for ever where the enemies do.</summary>
    private const float LongestSortie = 240;

    private static readonly GamePlayMode[] modes = [.. BattleMode.Known.Except([.. ModeRounds.WithoutPlayers, GamePlayMode.StoryMode])];

    private readonly List<Sortie> sorties = [];
    private readonly Habits habits = new();

    /// <summary>Until the same hour of the next day.</summary>
    private void BeginNextDay()
    {
        Keep($"evening-{Day}");
        habits.EndDay(Day, Household.OpenFeatures.Concat(modes.Where(IsThere).Select(mode => mode.ToString())));
        away += TimeSpan.FromDays(1) - TimeSpan.FromMinutes(MinutesPlayed - minutesBefore);
        minutesBefore = MinutesPlayed;
        StartProgram();
        int left = SortiesOfDay;
        if (KnowsAll)
        {
            foreach (var mode in modes.Where(IsThere).OrderBy(mode => recalled.FindLastIndex(of => of == mode)).Take(left).ToList())
                Recall(mode);
            return;
        }
        // What was flown last comes last.
        foreach (var mode in modes.Where(IsThere).OrderBy(mode => sorties.FindLastIndex(sortie => sortie.Mode == mode)).ToList())
        {
            if (left > 0 && Fly(mode))
                left--;
        }
    }

    private IEnumerable<string> DescribeSorties() => sorties.GroupBy(sortie => sortie.Mode).Select(mode => string.Create(
        CultureInfo.InvariantCulture,
        $"{mode.Key,-16} {mode.Count(),3} battles, {mode.Count(sortie => sortie.Won)} won, {mode.Average(sortie => sortie.Seconds):0} s, {mode.Average(sortie => sortie.Fuel):0.#} fuel; "
        + $"each brought {accounts.Average($"{Accounts.Battles} {mode.Key}", mode.Count())}"));

    private static bool IsThere(GamePlayMode mode) => BattleMode.Of(mode) is { IsUnlocked: true, Offer.CanFly: true };

    /// <summary>False when the battle is refused: its fuel is used up, or it asks for more than one ship.</summary>
    private bool Fly(GamePlayMode mode)
    {
        if (mode == GamePlayMode.ShipDungeon)
            ChooseDeck();
        var offer = BattleMode.Of(mode).Offer!;
        if (!BattleStart.Play(mode))
        {
            LookAround();
            return false;
        }
        Until(() => GamePlayManager.instance is { canShowScene: true } && !SceneLoader.Instance.isLoading);
        var ship = Save.mountData.currentMountDetail;
        var battle = GamePlayManager.instance!;
        doneAtHome = 0;
        var result = Fight.Watch(world, new(FightPlan.Endless, ship.mountType, ship.level, FightGoal.None), LongestSortie);
        Until(() =>
        {
            if (!result.Ended && !battle.IsEnding)
                battle.Quit();
            return battle.panelResult is { IsAsking: true };
        });
        battle.panelResult!.GoHome();
        Until(() => Scenes.Current == Constant.SCENENAME_MainMenu && !SceneLoader.Instance.isLoading);
        LookAround();
        Remember($"{Accounts.Battles} {mode}", accounts.Book(Day, $"{Accounts.Battles} {mode}"));
        habits.Use(mode.ToString());
        sorties.Add(new(mode, result.Won, result.Seconds, offer.Stamina));
        return true;
    }

    /// <summary>One wreck after the other, as deep as the ship is strong enough for.</summary>
    private void ChooseDeck()
    {
        var dives = ShipDungeonV2Storage.Instance.Data;
        dives.ChooseNextDeck(sorties.Count(sortie => sortie.Mode == GamePlayMode.ShipDungeon) % GameInformation.instance.ShipDungeonV2Info.ListDungeonTypeInfo.Count);
        while (dives.CurrentDungeonStageIndex > 0 && DungeonBattle.Stage?.RecommendedShipLevel > Save.mountData.currentMountDetail.level)
            dives.CurrentDungeonStageIndex--;
    }
}

/// <summary>A battle beside the story.</summary>
/// <param name="Fuel">What it cost, of the mode's own kind.</param>
internal sealed record Sortie(GamePlayMode Mode, bool Won, float Seconds, int Fuel);
