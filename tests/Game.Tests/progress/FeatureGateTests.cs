using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class FeatureGateTests : IDisposable
{
    private readonly World world = new(1);

    public FeatureGateTests()
    {
        DataManager.Instance = new();
        Gates.defaultConfig =
        [
            new() { featureType = UnlockFeatureType.Patrol, stage = 1 },
            new() { featureType = UnlockFeatureType.Patrol, stage = 12, level = 5 },
            new() { featureType = UnlockFeatureType.Lucky_wheel, level = 3 },
        ];
    }

    private static StageUnlockFeatureController Gates => StageUnlockFeatureController.Instance;

    public void Dispose() => world.Dispose();

    /// <summary>Where the player stands; whether the feature is open, and whether it has just opened.</summary>
    [Theory]
    [InlineData(UnlockFeatureType.Patrol, 5, 11, false, false)]
    [InlineData(UnlockFeatureType.Patrol, 5, 12, true, true)]
    [InlineData(UnlockFeatureType.Patrol, 4, 12, false, true)]
    [InlineData(UnlockFeatureType.Patrol, 9, 13, true, false)]
    [InlineData(UnlockFeatureType.Lucky_wheel, 3, 0, true, true)]
    [InlineData(UnlockFeatureType.Lucky_wheel, 4, 0, true, false)]
    [InlineData(UnlockFeatureType.Rating, 90, 99, false, false)]
    public void MapAndLevelOpenAFeature(UnlockFeatureType feature, int level, int map, bool isOpen, bool isNew)
    {
        Reach(level, map);
        Assert.Equal((isOpen, isNew), (Gates.IsUnlocked(feature), Gates.IsExactStageOrLevel(feature)));
    }

    [Fact]
    public void WhatOperatorsOpenedStaysOpen()
    {
        Reach(level: 1, map: 8);
        // The name counts, not the number; unknown names are left out.
        FirebaseInit.FakeDefaultKey(FirebaseRemoteConfigKey.kUnlockFeatureData,
            """[{ "featureTypeString": "Patrol", "featureType": 19, "stage": 8 }, { "featureTypeString": "Nonsense", "stage": 1 }, { "featureTypeString": "Rating", "stage": 9 }]""");
        Gates.CheckToGetRemoteConfig();
        Assert.Equal((8, 3, 9), (Gates.GetUnlockStage(UnlockFeatureType.Patrol), Gates.GetUnlockLevel(UnlockFeatureType.Lucky_wheel), Gates.GetUnlockStage(UnlockFeatureType.Rating)));
        Assert.Equal([UnlockFeatureType.Patrol], DataManager.Instance.playerData.unlockedFeatured.Select(entry => entry.featureType));

        Gates.defaultConfig = [new() { featureType = UnlockFeatureType.Patrol, stage = 40 }];
        Assert.True(Gates.IsUnlocked(UnlockFeatureType.Patrol));
    }

    [Fact]
    public void ABrokenTableLeavesTheBuiltInOne()
    {
        FirebaseInit.FakeDefaultKey(FirebaseRemoteConfigKey.kUnlockFeatureData, "[{");
        Gates.CheckToGetRemoteConfig();
        Assert.Equal(12, Gates.GetUnlockStage(UnlockFeatureType.Patrol));
        Assert.Single(world.Log.Errors);
    }

    private static void Reach(int level, int map) => (DataManager.Instance.playerData.Level, DataManager.Instance.storyModeData.currentMap) = (level, map);
}
