using System.Collections;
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

    private RoutineSlot comingLink;

    /// <summary>Whoever looks at something else, or learns something, goes on with that first.</summary>
    public void FollowLinkAtHome()
    {
        comingLink.Restart(this, Follow());

        IEnumerator Follow()
        {
            yield return Wait.Until(() => completedStartIe && IsAtHome);
            FollowLink();
        }
    }

    /// <summary>The program was opened by a link: it leads on each time the player comes home.</summary>
    private void FollowLink()
    {
        string link = World.Get<DeepLink>().Text;
        if (linkWords.FirstOrDefault(entry => link.Contains(entry.Word, StringComparison.Ordinal)) is { Word: not null, Place: var place } && ScreenTable.Of(place) is { Refusal: null })
            GoToScreen(place);
    }
}

/// <summary>The link that opened the program or called it last; empty without one.</summary>
public sealed class DeepLink
{
    public string Text = "";

    /// <summary>One that comes while the game runs. A player at home is led on at once, any other when he comes home.</summary>
    public static void Follow(string link)
    {
        World.Current.Get<DeepLink>().Text = link;
        MainMenuScreenController.instance?.FollowLinkAtHome();
    }
}
