using System.Globalization;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>One battle of a career, and what was done after it.</summary>
internal sealed class CareerStep
{
    public const string Header = "  #  map  ship          level/fitting  stars    power  result hits  secs  gold before>after  drones  min  wait  upgrades | news";

    public readonly List<string> Upgrades = [];

    /// <summary>Ships that were won, by their power as they came: 1 is that of the ship in use.</summary>
    public readonly List<float> Newcomers = [];

    public required int Number { get; init; }
    public required int Map { get; init; }

    /// <summary>A stage beside that map.</summary>
    public required bool IsIsle { get; init; }

    /// <summary>Not cleared before.</summary>
    public required bool IsNew { get; init; }

    // The squad that flew.
    public required string Ship { get; init; }
    public required int Level { get; init; }

    /// <summary>The level of a ship that the map is made for.</summary>
    public required int Fitting { get; init; }

    public required int Stars { get; init; }
    public required float Power { get; init; }

    /// <summary>There was no stamina left for it.</summary>
    public required bool Waited { get; init; }

    /// <summary>Played before it.</summary>
    public required double Minutes { get; init; }

    public FightResult Result { get; set; } = null!;

    /// <summary>With everything that the battle brought.</summary>
    public int GoldBefore { get; set; }

    public int GoldAfter { get; set; }

    /// <summary>
    /// The share by which the upgrades raised the squad's power. Drones that will be better than the former ones, but start small,
    /// take nothing away.
    /// </summary>
    public float Gain { get; set; }

    /// <summary>What was never met before: enemies, formations, skies.</summary>
    public List<string> Sights { get; set; } = [];

    /// <summary>The result's golden button led to something that made the squad stronger.</summary>
    public bool OffersGrowth { get; set; }

    public int Drones { get; set; }

    /// <summary>Badges at home after everything was taken and spent, and every place that wore one was seen.</summary>
    public List<ScreenID> Calls { get; set; } = [];

    public string News { get; set; } = "";
    public Belongings Owned { get; set; } = null!;

    public override string ToString() => string.Create(
        CultureInfo.InvariantCulture,
        $"{Number,3}{FBUtils.StageLabel(Map),5}{(IsIsle ? "+" : " ")} {Ship,-14}{Level,5}/{Fitting,-8}{Stars,6}{Power,9:0}"
        + $"{(Result.Won ? "won" : "lost"),8}{Result.Hits,5}{Result.Seconds,6:0}{GoldBefore,12}>{GoldAfter,-7}{Drones,6}{Minutes,6:0}{(Waited ? "wait" : ""),6}"
        + $" {(OffersGrowth ? "^" : " ")} {string.Join(", ", Upgrades)}{(Gain > 0 ? $" (+{Gain:0.0%})" : "")}"
        + $"{string.Concat(Newcomers.Select(power => $" new ship {power:0%}"))} | {News} | {string.Join(' ', Sights)}");
}

/// <summary>What a player is proud of.</summary>
internal sealed record Belongings(List<string> Ships, int Drones, int Chapter, int Chests, int Level)
{
    public static Belongings Now
    {
        get
        {
            var save = DataManager.Instance;
            return new(
                [.. save.mountData.listMountDetail.Where(ship => ship.hasSummoned).Select(ship => ship.myInfo.mountName)], save.petData.currentIdCreated,
                save.storyModeData.lastCurrentStage, save.storyModeData.ListChapterRewardUnlockData.Sum(chapter => chapter.CountClaimed()), save.playerData.level);
        }
    }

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
