using Cindertide.Engine;

namespace Cindertide.Game;

// The links that lead to a screen from outside.
public sealed partial class MainMenuScreenController
{
    /// <summary>Words of a link, and where they lead. The first that fits counts, open or not.</summary>
    private static readonly (string Word, ScreenID Place)[] linkWords =
    [
        ("halloween", ScreenID.SubmarineVolcano), ("thanks-giving", ScreenID.SubmarineVolcano), ("xmas", ScreenID.SubmarineVolcano),
        ("fortune-tree", ScreenID.FortuneTree), ("fireworks", ScreenID.Fireworks), ("battlepass", ScreenID.BattlePass),
    ];

    /// <summary>The program was opened by a link: it leads on each time the player comes home.</summary>
    private void FollowLink()
    {
        string link = World.Get<DeepLink>().Text;
        if (linkWords.FirstOrDefault(entry => link.Contains(entry.Word, StringComparison.Ordinal)) is { Word: not null, Place: var place } && ScreenTable.Of(place) is { Refusal: null })
            GoToScreen(place);
    }
}

/// <summary>The link that opened the program; empty when none did.</summary>
public sealed class DeepLink
{
    public string Text = "";
}
