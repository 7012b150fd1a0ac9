using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public class HelperTests
{
    [Theory]
    [InlineData(999_999, "999999")]
    [InlineData(1_000_000, "1M")]
    [InlineData(1_005_000, "1M")]
    [InlineData(1_010_001, "1.01M")]
    [InlineData(1_050_000, "1.04M")]
    [InlineData(1_205_000, "1.2M")]
    [InlineData(1_234_567, "1.23M")]
    [InlineData(2_500_000_000, "2.5B")]
    public void ScoresAreAbbreviatedFromAMillionOn(float number, string text) => Assert.Equal(text, AbbrevationUtility.AbbreviateNumber(number));

    [Theory]
    [InlineData(99_998, "99998")]
    [InlineData(99_999, "100.0K")]
    [InlineData(123_456, "123.5K")]
    [InlineData(-150_000, "-150.0K")]
    [InlineData(1_000_000, "1.0M")]
    public void AmountsAreAbbreviatedFromAHundredThousandOn(float number, string text) => Assert.Equal(text, AbbrevationUtility.AbbreviateNumberWithK(number));

    /// <summary>Of a copy that is as old as this, "10 Mar" could be any.</summary>
    [Theory]
    [InlineData(0, "Today, 12:00")]
    [InlineData(40, "29 Jan, 12:00")]
    [InlineData(365, "10 Mar 2025, 12:00")]
    public void AMomentOfAnotherYearSaysSo(int daysAgo, string text)
    {
        using var world = new World(1);
        var now = new DateTime(2026, 3, 10, 12, 0, 0, DateTimeKind.Local);
        world.Clock.Device = () => now;
        Assert.Equal(text, FBUtils.MomentText(now.AddDays(-daysAgo).ToUniversalTime().AddHours(DateTimeHelper.BASE_UTC_HOUR_OFFSET)));
    }

    [Theory]
    [InlineData(9_999, "9,999")]
    [InlineData(12_000, "12K")]
    [InlineData(12_499, "12.4K")]
    [InlineData(128_999, "128K")]
    [InlineData(999_999, "999K")]
    [InlineData(1_039_999, "1.03M")]
    [InlineData(9_999_999, "9.99M")]
    [InlineData(12_345_678, "12.3M")]
    [InlineData(-12_499, "-12.4K")]
    public void PursesNeverSeemFullerThanTheyAre(long number, string text) => Assert.Equal(text, AbbrevationUtility.AbbreviateAmount(number));

    [Theory]
    [InlineData(10, "0123456789")]
    [InlineData(9, "012345...")]
    [InlineData(3, "...")]
    [InlineData(0, "")]
    public void LongTextsAreCut(int length, string text) => Assert.Equal(text, FBUtils.Truncate("0123456789", length));

    [Theory]
    [InlineData("en", "soul stones of Silver Wing II", "Soul Stones of Silver Wing II")]
    [InlineData("en", "3-Star Drone Shard", "3-Star Drone Shard")]
    [InlineData("es", "Martillo de relojería", "Martillo de relojería")]
    public void OnlyEnglishTitlesGiveTheirWordsCapitals(string language, string text, string title)
    {
        using var world = new World(1);
        Languages.Speak(language);
        Assert.Equal(title, StringHelper.Title(text));
    }

    [Theory]
    [InlineData("2026-12-20 10:00", "2026-12-14 10:00")]
    [InlineData("2026-12-23 00:00", "2026-12-21 00:00")]
    [InlineData("2026-12-21 07:00", "2026-12-21 07:00")]
    public void AWeekStartsOnMonday(string date, string monday) => Assert.Equal(DateTime.Parse(monday), Constant.GetFirstDayOfWeek(DateTime.Parse(date)));

    [Theory]
    [InlineData(2.885f, false)]
    [InlineData(2.891f, true)]
    public void TheViewHasASmallMargin(float x, bool outside) => Assert.Equal(outside, Constant.IsOutOfSceneGamePlay(new(x, 0)));

    [Fact]
    public void ShapesTouchAtTheirEdges()
    {
        Rect box = new(0, 0, 2, 1);
        Assert.Equal(
            [true, false, true, false, true, false, true, false, true, false],
            [
                Constant.IsOverLap(box, new Rect(2, 1, 1, 1)), Constant.IsOverLap(box, new Rect(2.01f, 0, 1, 1)),
                Constant.IsOverLap(new Circle(new(0, 0), 1), new Circle(new(3, 0), 2)), Constant.IsOverLap(new Circle(new(0, 0), 1), new Circle(new(3.01f, 0), 2)),
                // The nearest point is a corner.
                Constant.IsOverLap(new Circle(new(5, 5), 5), box), Constant.IsOverLap(new Circle(new(5, 5), 4.9f), box),
                // Both are told apart by their minimum corners.
                Constant.IsOverLap(new(1, 0), box, new(3, 0), box), Constant.IsOverLap(new(1, 0), box, new(3.1f, 0), box),
                Constant.IsOverLap(new Vector2(2, 1), new(1, 0.5f), box), Constant.IsOverLap(new Vector2(2.1f, 1), new(1, 0.5f), box),
            ]);
    }

    [Theory]
    [InlineData(3, 4, 3, 4)]
    [InlineData(0, 0, 0, 0)]
    public void WhereCirclesMeetIsOnTheFirstOnesEdge(float x, float y, float meetX, float meetY) =>
        Assert.Equal(new Vector2(meetX, meetY), Constant.ColisionPoint(default, new Vector2(x, y) * 2, 5));

    [Fact]
    public void TheViewIsAsWideAsItsDesign() =>
        Assert.Equal((1, new(-2.88f, -5.12f), new(2.88f, 5.12f)), (Constant.RatioWidth(), Constant.CameraBottomLeft(), Constant.CameraTopRight()));

    [Theory]
    [InlineData("game.piggy.lv2b", true, false, false)]
    [InlineData("game.piggy.welcome.lv1", false, true, false)]
    [InlineData("game.Piggy.stage.3", false, true, false)]
    [InlineData("game.ship.14", false, false, true)]
    [InlineData("game.SHIP", false, false, false)]
    public void APacksNameSaysWhatItIs(string id, bool isBank, bool isSmallBank, bool isShip) =>
        Assert.Equal((isBank, isSmallBank, isShip), (Constant.IsPiggyBankPackId(id), Constant.IsPiggyBankStagePackId(id), Constant.IsShipPackId(id)));

    [Fact]
    public void ATextThatDoesNotFitItsValuesStaysAsItIs()
    {
        using var world = new World(1);
        Assert.Equal("{0} of {1}", FBUtils.SafeStringFormat("{0} of {1}", 3));
        Assert.Single(world.Log.Errors);
        Assert.Equal("3 of 4", FBUtils.SafeStringFormat("{0} of {1}", 3, 4));
    }

    [Theory]
    [InlineData("UI/FuelFlights", 1, "1 flight")]
    [InlineData("UI/FuelFlights", 2, "2 flights")]
    [InlineData("Vip/PointsTo", 1, "1 point to VIP 3")]
    [InlineData("Shop/Eggs", 1, "1 eggs")]
    public void ASingleOneHasItsOwnWordsWhereThereAreAny(string term, int amount, string text)
    {
        using var world = new World(1);
        Assert.Equal(text, FBUtils.Counted(term, amount, 3));
    }

    [Fact]
    public void OneEntryCanBePickedSeveralTimes()
    {
        using var world = new World(1);
        Assert.Equal([7, 7, 7], new[] { 7 }.PickRandomAllowDuplicate(3));
        Assert.Throws<InvalidOperationException>(() => Array.Empty<int>().PickRandomAllowDuplicate(1));
    }

    [Fact]
    public void AStageIsNamedByChapterAndMap()
    {
        using var world = new World(1);
        DataManager.ResetToDefault();
        Assert.Equal(("Unlocks at stage 1-1", "Clear stage 1-1 first."), (FBUtils.GetUnlockAtStageTextShort(0), FBUtils.GetUnlockAtStageText(1)));
    }

    [Fact]
    public void AQuantityComesFromARangeThatHasWeight()
    {
        using var world = new World(1);
        var quantity = new QuantityRewardInfo { value = [new() { rdValue = new(1.9f, 1.9f) }, new() { weight = 5, rdValue = new(7, 9) }] };
        Assert.All(Enumerable.Range(0, 20), _ => Assert.InRange(quantity.Random(), 7, 9));
        quantity.value[1].weight = 0;
        Assert.Equal(1, quantity.Random());
    }

    [Fact]
    public void ACustomWeightLastsOneDraw()
    {
        using var world = new World(1);
        Weightable[] items = [new() { weight = 0 }, new() { weight = 0, CustomWeight = 1 }];
        Assert.Same(items[1], Weightable.Randomize(items, new Random(5)));
        Assert.Equal(0, items[1].WeightGetter);
        Assert.Null(Weightable.Randomize(Array.Empty<Weightable>()));
    }

    [Fact]
    public void PackedTextComesBackWhole()
    {
        string text = "Ashkite, Veilfin ✦ 3-4";
        Assert.Equal(text, FBUtils.DecompressBrotli(FBUtils.CompressBrotli(text)));
    }

    [Theory]
    [InlineData("en", "1234", "$1,234")]
    [InlineData("en", "1234.5", "$1,234.50")]
    [InlineData("en", "3.00", "$3")]
    [InlineData("es", "1234.5", "$1.234,50")]
    public void PricesHaveDecimalsWhereTheyNeedSome(string language, string number, string text)
    {
        using var world = new World(1);
        Languages.Speak(language);
        Assert.Equal(text, FBUtils.FormatCurrency(decimal.Parse(number, System.Globalization.CultureInfo.InvariantCulture), "$"));
    }

    [Fact]
    public void OnlyTheChildrenThemselvesAreMeant()
    {
        using var world = new World(1);
        var parent = new SceneObject("Parent") { Active = false };
        SceneObject[] children = [new("a", parent), new("b", parent) { Tag = "Enemy", Active = false }, new("c", parent) { Tag = "Enemy" }];
        _ = new SceneObject("grandchild", children[0]) { Tag = "Gold" };
        Assert.Equal(2, FBUtils.ChildCountActive(parent));
        Assert.Equal((children[1], null), (FBUtils.FindFirstLayerChildWithTag(parent, "Enemy"), FBUtils.FindFirstLayerChildWithTag(parent, "Gold")));
        FBUtils.DestroyAllChild(parent);
        world.Frame();
        Assert.Equal((true, 0), (parent.Alive(), parent.Children.Count));
    }
}
