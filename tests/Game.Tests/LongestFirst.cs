using Xunit.Abstractions;

[assembly: TestCollectionOrderer("Cindertide.Game.Tests.LongestFirst", "Cindertide.Game.Tests")]

namespace Cindertide.Game.Tests;

/// <summary>Classes run side by side: one that takes a minute and begins last would be waited for by all processors.</summary>
public sealed class LongestFirst : ITestCollectionOrderer
{
    private static readonly string[] longest =
    [
        nameof(ShoppingMonthTests), nameof(SixtyDaysTests), nameof(BossTests), nameof(TutorialTests), nameof(RoomForWordsTests), nameof(AllGunsTests),
        nameof(ResultTests), nameof(TourTests), nameof(EveryEnemyTests), nameof(LeavingTests), nameof(OddsTests), nameof(LedgerTests), nameof(PaceTests),
    ];

    public IEnumerable<ITestCollection> OrderTestCollections(IEnumerable<ITestCollection> testCollections) =>
        testCollections.OrderByDescending(collection => longest.Any(name => collection.DisplayName.EndsWith("." + name, StringComparison.Ordinal)));
}
