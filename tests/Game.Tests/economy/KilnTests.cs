/*
 * Checks how the week's egg banner follows its remote design. Each test parses the default JSON of
 * the banner key, changes it, puts it back with FakeDefaultKey and then reads GachaData.Current.
 * The design has to be replaced before Current is read, because the assertions are about what
 * Current makes of it.
 */
using System.Text.Json.Nodes;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class KilnTests
{
    /// <summary>Then the other weeks take their turns.</summary>
    [Theory]
    [InlineData("price")]
    [InlineData("priceX10")]
    public void AForgottenPriceGivesNothingAway(string price)
    {
        using var world = new World(1);
        DataManager.ResetToDefault();
        var design = JsonNode.Parse(FirebaseInit.GetValueRemoteConfigDefault(FirebaseRemoteConfigKey.kRotatingBanner01)).AsObject();
        (design["timeStart"], design["expiredDays"]) = ("2026-01-01", 3650);
        design.Remove(price);
        FirebaseInit.FakeDefaultKey(FirebaseRemoteConfigKey.kRotatingBanner01, design.ToJsonString());
        var week = DataManager.Instance.GachaData.Current;
        // One price is gone in each case, yet both sizes are asked: neither the single egg nor the
        // batch may turn free.
        Assert.Equal((false, false), (week.Bake(1).IsFree, week.Bake(BannerData.Many).IsFree));
        Assert.Contains(price, Assert.Single(world.Log.Errors));
    }

    /// <summary>The eggs towards the sure drone belong to the week, whenever operators let it begin.</summary>
    [Fact]
    public void AWeekThatIsMovedKeepsItsCount()
    {
        using var world = new World(1);
        world.Clock.Trusted = () => new(2026, 3, 7, 12, 0, 0);
        DataManager.ResetToDefault();
        var design = JsonNode.Parse(FirebaseInit.GetValueRemoteConfigDefault(FirebaseRemoteConfigKey.kRotatingBanner01));
        Begin("2026-03-05").CurrentPityPoint = 20;
        // The 20 was set on the banner as it began a day earlier; it must show on what Current
        // gives after the move.
        Assert.Equal(20, Begin("2026-03-06").CurrentPityPoint);

        BannerData Begin(string day)
        {
            design["timeStart"] = day;
            FirebaseInit.FakeDefaultKey(FirebaseRemoteConfigKey.kRotatingBanner01, design.ToJsonString());
            Assert.Equal(day, $"{DataManager.Instance.GachaData.Current.StartTime:yyyy-MM-dd}");
            return DataManager.Instance.GachaData.Current;
        }
    }
}
