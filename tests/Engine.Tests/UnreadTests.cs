/*
 * Tries the checks that hunt for leftovers: fields filled but not read, members nothing calls,
 * keys nothing asks for and texts nothing shows. TestLamp and TestKeys are the samples, with
 * members used or left unused in different ways, and the tests expect just the unused ones to be
 * named. Problems found outside TestLamp are filtered out by its name.
 */
namespace Cindertide.Engine.Tests;

public class UnreadTests
{
    private static readonly ProgramCode code = new(method => method.Name == nameof(TestLamp.Shine));

#nullable enable
    private sealed class TestLamp : Component
    {
        public int Bright, Dusty, Later;
        public int Height { get; set; }
        public Template? Glow, Smoke, Spark;
        private int sum;

        /// <summary>
        /// Spark is set here, so the check for unfilled fields must pass over it, though Shine asks
        /// for it and no template names it.
        /// </summary>
        protected internal override void OnCreated() => (sum, Spark) = (Bright, null);

        public void Shine() => sum += Glow == null || Smoke == null || Spark == null ? TestKeys.Shown.Length : 1;

        /// <summary>Nothing calls it, and only it calls the next one.</summary>
        public int Wait() => Later + Dusty + Steps().Count();

        private IEnumerable<int> Steps()
        {
            yield return Rest;
        }

        /// <summary>
        /// End of a chain: only Steps reads it and only Wait calls Steps, so all three count as
        /// uncalled.
        /// </summary>
        private int Rest => Later;

        public int Weight => 5;
        public int Price { get => Bright; set => Bright = value; }
        public int Named => Weight;
    }
#nullable restore

    private static class TestKeys
    {
        /// <summary>
        /// LampIsShown is spared by TestLamp.Shine, LampOffer by the format below and LampInFile by
        /// the set that the test passes, which leaves one.
        /// </summary>
        public const string Shown = "LampIsShown", Many = "LampOffer", InFile = "LampInFile", Forgotten = "LampForgotten";

        public static string Shine(int number) => string.Format("LampOffer{0}", number);
    }

    [Fact]
    public void AFieldThatNothingReadsIsNamed()
    {
        using var assets = new AssetFolder(("templates/lamp.json", """{ "components": { "TestLamp": { "bright": 1, "dusty": 2, "glow": "lamp" } } }"""));
        var filled = AssetCheck.Run().Filled;
        string[] lamps = [.. UnreadFields.Run(filled, [], code).Where(problem => problem.Contains(nameof(TestLamp)))];
        Assert.Collection(
            lamps,
            problem => Assert.StartsWith("templates/lamp.json:1: TestLamp.Dusty changes nothing", problem),
            problem => Assert.StartsWith("TestLamp.Height can be set", problem));
    }

    [Fact]
    public void WhatNothingCallsIsNamed()
    {
        var lamps = UncalledMembers.Run(code, ["named"], method => method.Name == nameof(TestLamp.Shine)).Where(problem => problem.Contains(nameof(TestLamp)));
        Assert.Equal(["TestLamp.Rest", "TestLamp.Steps", "TestLamp.Wait"], lamps.Select(problem => problem.Split(' ', ':')[2]));
    }

    [Fact]
    public void WhatCodeAsksForAndNoTemplateNamesIsNamed()
    {
        using var assets = new AssetFolder(("templates/lamp.json", """{ "components": { "TestLamp": { "glow": "lamp" } } }"""));
        string problem = Assert.Single(UnreadFields.Unfilled(AssetCheck.Run().Filled, code, typeof(TestLamp).Assembly), problem => problem.Contains(nameof(TestLamp)));
        Assert.StartsWith("TestLamp.Smoke is asked for", problem);
    }

    [Fact]
    public void AKeyThatNothingAsksForIsNamed() =>
        Assert.Contains("\"LampForgotten\"", Assert.Single(UnreadFields.Keys(typeof(TestKeys), code, new HashSet<string> { "LampInFile" })));

    [Fact]
    public void ATextThatNothingShowsIsNamed()
    {
        string[] terms = ["UI/Go", "UI/Gone", "Error/Full", "Error/Fuller", "Ship/07_Name", "Ship/07_Nickname", "Mail/Days", "Mail/Days1", "Mail/Week1", "Ship/Nickname", "Ship/FullName", "UI/Full"];
        // Error/Full is Error/ plus Full, Ship/07_Name is Ship/, a number and _Name, Mail/Days1 is
        // Mail/Days plus a number. UI/Gone has letters left over after UI/Go, and UI/Full fails
        // because ui/ differs in case.
        Assert.Equal(
            ["Error/Fuller", "Mail/Week1", "Ship/07_Nickname", "Ship/Nickname", "UI/Full", "UI/Gone"],
            new UnreadTerms(terms, ["UI/Go", "ui/", "Error/", "Ship/", "_Name", "Name", "Nick", "Mail/Days"], ["Full"]).All);
    }
}
