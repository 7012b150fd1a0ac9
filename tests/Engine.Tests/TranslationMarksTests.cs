namespace Cindertide.Engine.Tests;

public class TranslationMarksTests
{
    [Fact]
    public void ChangedEnglishTextsAreNamedUntilSomebodyReadsTheirTranslations()
    {
        using var assets = new AssetFolder(
            ("text/UI.json", """{ "Ok": "Okay", "Not now": "Later", "Plain": "Plain" }"""),
            ("text/UI.de.json", """{ "Ok": "Gut", "Not now": "Bald" }"""));
        Assert.Equal(["UI/Not now", "UI/Ok"], Marks().Unread);
        Marks().MarkAsRead(["UI/Not now", "UI/Ok"]);
        Assert.Empty(Marks().Unread);

        assets.Write("text/UI.json", """{ "Ok": "All right", "Not now": "Never", "New": "New" }""");
        assets.Write("text/UI.de.json", """{ "Ok": "Gut", "Not now": "Nie", "New": "Neu" }""");
        Marks().MarkAsRead(["UI/Not now"]);
        Assert.Equal(["UI/New", "UI/Ok"], Marks().Unread);

        TranslationMarks Marks() => new(assets.World.Get<AssetStore>());
    }
}
