namespace Cindertide.Engine.Tests;

public class AssetCheckTests
{
    private sealed class TestLabel : Component
    {
        public string TitleTerm;
        public string Message;
        public Picture Icon;
        public TestPrice Price;
    }

    private sealed class TestPrice : DataAsset
    {
        public int Gold;
    }

    [Fact]
    public void EveryMistakeIsListedWithItsPlace()
    {
        using var assets = new AssetFolder(
            ("templates/good.json", """{ "components": { "TestLabel": { "titleTerm": "UI/Ok", "message": "Yes or/no", "price": "cheap" } } }"""),
            ("templates/bad.json", """{ "components": { "TestLabel": { "titleTerm": "UI/Okay", "message": "UI/Yes", "icon": "ui/nothing", "price": "free" } } }"""),
            ("templates/still.json", """{ "components": { "Animator": { "clips": { "Wave": { "length": 1, "end": "Landed", "tracks": { "Arm.rotation": [0, 9] } } } } } }"""),
            ("templates/button.json", """{ "components": { "Button": { "caption": "UI/Okay" } } }"""),
            ("scenes/Home.json", """[{ "extends": "nowhere" }]"""),
            ("data/cheap.json", """{ "class": "TestPrice", "gold": 1 }"""),
            ("data/vague.json", """{ "gold": 1 }"""),
            ("text/UI.json", """{ "Ok": "Okay" }"""),
            ("text/UI.de.json", """{ "Ok": "Gut", "Old": "Alt" }"""));
        var check = AssetCheck.Run();
        string[] places = ["data/vague.json:1", "scenes/Home.json:1", "templates/bad.json:1", "text/UI.de.json"];
        Assert.All(places, place => Assert.Contains(check.Problems, problem => problem.StartsWith(place)));
        Assert.Equal(4, check.Problems.Count(problem => problem.StartsWith("templates/bad.json")));
        Assert.Equal(2, check.Problems.Count(problem => problem.StartsWith("still:Animator")));
        Assert.Single(check.Problems, problem => problem.StartsWith("templates/button.json"));
        Assert.DoesNotContain(check.Problems, problem => problem.Contains("good.json") || problem.Contains("cheap"));
    }
}
