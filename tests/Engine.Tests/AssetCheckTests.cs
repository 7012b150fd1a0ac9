/*
 * Runs AssetCheck over small asset folders with planted mistakes and compares the problems it
 * lists. The components and the data class here exist to be named in the JSON, and their fields
 * are what the check looks at. One test covers fields that must not stay empty, the other wrong
 * references, terms, animations and translations.
 */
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

#nullable enable
#pragma warning disable CS8618 // Templates fill them.
    /// <summary>
    /// Nullable annotations are on just for these two classes: a field declared without a question
    /// mark is one that the check may demand.
    /// </summary>
    private abstract class TestPart : Component
    {
        protected SceneObject inherited;
    }

    private sealed class TestPlate : TestPart
    {
        public string? Note;
        private SceneObject title, byCode, byBoth, byNobody;

        /// <summary>
        /// Code fills byCode and byBoth here. No template names byCode, so it is not demanded;
        /// byBoth is set in whole.json, so the other templates have to set it too. byNobody is only
        /// read.
        /// </summary>
        protected internal override void OnCreated() => (byCode, byBoth) = (title, byNobody);
    }
#pragma warning restore CS8618
#nullable restore

    [Fact]
    public void WhatCannotBeMissingIsFilledByEveryTemplate()
    {
        // Home takes away the title it inherits, and Right adds a title to base but leaves out
        // inherited and byBoth. That base.json lacks these fields itself is not listed.
        using var assets = new AssetFolder(
            ("templates/base.json", """{ "components": { "TestPlate": { "byNobody": "#" } } }"""),
            ("templates/whole.json", """{ "extends": "base", "components": { "TestPlate": { "title": "#", "inherited": "#", "byBoth": "#", "note": "Hello" } } }"""),
            ("templates/pair.json", """{ "children": [{ "name": "Left", "extends": "whole" }, { "name": "Right", "extends": "base", "components": { "TestPlate": { "title": "#" } } }] }"""),
            ("scenes/Home.json", """[{ "name": "Plate", "extends": "whole", "components": { "TestPlate": { "title": null } } }]"""));
        string[] Empty() => [.. AssetCheck.Run().Problems.Select(problem => problem.Split(" is empty")[0])];
        Assert.Equal(["scenes/Home.json (Plate): TestPlate.title", "templates/pair.json (Right): TestPart.inherited", "templates/pair.json (Right): TestPlate.byBoth"], Empty());
        // Now neither a template nor code fills byNobody, so even Left, which extends whole, lacks
        // it. The store is cleared because it may still hold the former base.
        assets.Write("templates/base.json", """{ "components": { "TestPlate": {} } }""");
        assets.World.Get<AssetStore>().Clear();
        Assert.Contains("templates/pair.json (Left): TestPlate.byNobody", Empty());
    }

    [Fact]
    public void EveryMistakeIsListedWithItsPlace()
    {
        // good.json leaves out the icon and has a slash in its message, and must still pass.
        // bad.json has four wrong values, and the clip in still.json names both an end method and
        // a child that do not exist.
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
        var check = AssetCheck.Run("en", "de", "fr");
        string[] places = ["data/vague.json:1", "scenes/Home.json:1", "templates/bad.json:1", "text/UI.de.json"];
        Assert.All(places, place => Assert.Contains(check.Problems, problem => problem.StartsWith(place)));
        Assert.Equal(4, check.Problems.Count(problem => problem.StartsWith("templates/bad.json")));
        Assert.Equal(2, check.Problems.Count(problem => problem.StartsWith("still:Animator")));
        Assert.Single(check.Problems, problem => problem.StartsWith("templates/button.json"));
        Assert.DoesNotContain(check.Problems, problem => problem.Contains("good.json") || problem.Contains("cheap"));
        // German translates Ok and French has no file, so French alone has an entry. The German
        // term Old, unknown to UI.json, is a problem instead.
        Assert.Equal(("fr", "UI/Ok"), (Assert.Single(check.Untranslated).Key, Assert.Single(check.Untranslated["fr"])));
    }
}
