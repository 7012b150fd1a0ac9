using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What makes a chapter a place of its own on the world map. Its pictures are read when somebody comes by.</summary>
public sealed class ChapterLook
{
    /// <summary>Of its background and its isles.</summary>
    private string name = "";

    /// <summary>Who waits at its end, with his element: "barnuncle@wood".</summary>
    private string boss = "";

    /// <summary>What drifts before the background; null where the air is still.</summary>
    public Template? air;

    public Picture Scene => Assets.Load<Picture>($"ui/scenes/map-{name}")!;

    public Picture Boss => Assets.Load<Picture>($"battle/boss-{boss.Replace("@", "-whole@", StringComparison.Ordinal)}")!;

    public Picture IsleOfBoss => Isle("boss");

    /// <summary>There are three, and neighbours are never the same.</summary>
    public Picture IsleOf(int map) => Isle((map % 4) switch { 0 => "1", 2 => "3", _ => "2" });

    private Picture Isle(string part) => Assets.Load<Picture>($"ui/isles/{name}-{part}")!;
}
