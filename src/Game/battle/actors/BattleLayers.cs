using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// The contact layers of the battle and who meets whom. Templates name them in "layer"; tags (<see cref="Constant"/>) say
/// what a collider is, layers only save work.
/// </summary>
public static class BattleLayers
{
    /// <summary>The ship's body.</summary>
    public const string Player = "Player";

    /// <summary>Drones, their shields and what they ram with.</summary>
    public const string Pet = "Pet";

    /// <summary>Monsters, bosses, chests.</summary>
    public const string Enemy = "Enemy";

    /// <summary>Captives. They meet nobody: whatever is sent at enemies passes them.</summary>
    public const string Hostage = "Hostage";

    /// <summary>What also stops shots: bars, walls, blocks.</summary>
    public const string Obstacle = "Obstacle";

    /// <summary>Passages: who is in one is neither hurt nor stopped by what stands around it. They meet nobody.</summary>
    public const string IgnoreObstacle = "IgnoreObstacle";

    /// <summary>Shots and explosions of the squad.</summary>
    public const string BulletOfPlayer = "BulletOfPlayer";

    /// <summary>Shots, explosions and gas of the enemies.</summary>
    public const string BulletOfEnemy = "BulletOfEnemy";

    /// <summary>Special skills: they hurt enemies and wipe their shots away.</summary>
    public const string Skill = "Skill";

    public static IReadOnlyList<string> All => all;

    private static readonly string[] all = [Player, Pet, Enemy, Hostage, Obstacle, IgnoreObstacle, BulletOfPlayer, BulletOfEnemy, Skill];

    private static readonly (string, string)[] meetings =
    [
        (Player, Enemy), (Player, Obstacle), (Player, BulletOfEnemy),
        (Pet, Enemy), (Pet, BulletOfEnemy),
        (BulletOfPlayer, Enemy), (BulletOfPlayer, Obstacle),
        (Skill, Enemy), (Skill, Obstacle), (Skill, BulletOfEnemy),
    ];

    /// <summary>Within a passage, where its walls neither hurt nor stop.</summary>
    public static bool IsInGap(Vector2 place, Vector2 size) =>
        Contacts.Box(place, size, 0, World.Current.Layers.Mask(IgnoreObstacle), World.Current.Get<Touched>().Buffer) > 0;

    /// <summary>Once for each world, before its first battle object.</summary>
    public static void Install(World world)
    {
        foreach (string one in all)
        {
            foreach (string other in all)
                world.Layers.SetMeet(one, other, meetings.Contains((one, other)) || meetings.Contains((other, one)));
        }
    }

    private sealed class Touched
    {
        public readonly Collider[] Buffer = new Collider[1];
    }
}
