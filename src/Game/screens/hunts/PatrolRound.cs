/*
 * Moves ships around an ellipse, evenly spaced, over a ring of stones laid once in OnCreated. Show
 * sets the ships, and OnFrame advances the shared turn and places them anew. Angle decides
 * everything: position through At, size through Nearness, tilt, and whether a ship hangs under far
 * or near.
 */
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Ships that follow the stones around the tower. Those behind it are smaller and pass behind it.</summary>
public sealed class PatrolRound : Component
{
    private const int Stones = 32;

    /// <summary>Seconds.</summary>
    private const float RoundTime = 40;

    private const float Lean = 9;

    /// <summary>Of the round, from its middle.</summary>
    private Vector2 radius = new(272, 122);

    // Sizes at its far and its near end.
    private Vector2 shipSize = new(98, 146), stoneSize = new(18, 26);

    private Picture stone;
    private Template shipPrefab;

    /// <summary>Ships behind the tower, and those before it.</summary>
    private SceneObject far, near;

    private readonly List<Image> ships = [];
    private float turn;

    public void Show(List<IMountInfo> patrol)
    {
        ships.Show(patrol.Count, shipPrefab, near, (ship, i) => ship.Picture = patrol[i].GetBigAvatar());
        Place();
    }

    protected override void OnCreated()
    {
        for (int i = 0; i < Stones; i++)
        {
            float angle = MathF.Tau * i / Stones;
            var image = new SceneObject("Stone", far).Add<Image>();
            (image.Picture, image.TakesTouches, image.Color) = (stone, false, Color.White.Faded(0.7f));
            image.Object.Frame!.Size = new(float.Lerp(stoneSize.X, stoneSize.Y, Nearness(angle)));
            image.Object.LocalPosition = At(angle);
        }
    }

    protected override void OnFrame()
    {
        // A fraction of the whole round, kept below 1 so that it stays precise however long the
        // page is open. A frame of 0.02 seconds adds 0.0005.
        turn = (turn + Time.Delta / RoundTime) % 1;
        Place();
    }

    private Vector2 At(float angle) => new(radius.X * MathF.Cos(angle), -radius.Y * MathF.Sin(angle));

    /// <summary>
    /// Turns the sine's -1 to 1 into 0 to 1. A ship is 98 at the far end, 122 at the sides and 146
    /// at the near end.
    /// </summary>
    private static float Nearness(float angle) => (MathF.Sin(angle) + 1) / 2;

    private void Place()
    {
        // Relies on the active ships standing first in the list, as they are reached by index.
        // Without ships the loop does not run, so nothing is divided by zero.
        int count = ships.Count(ship => ship.Object.Active);
        for (int i = 0; i < count; i++)
        {
            float angle = MathF.Tau * (turn + (float)i / count);
            var ship = ships[i].Object;
            var side = MathF.Sin(angle) < 0 ? far : near;
            // Changed only when a ship crosses a side, not each frame. Its world place need not be
            // kept, as size, position and rotation are set right below.
            if (ship.Parent != side)
                ship.SetParent(side, keepWorldPlace: false);
            ship.Frame!.Size = new(float.Lerp(shipSize.X, shipSize.Y, Nearness(angle)));
            ship.LocalPosition = At(angle);
            ship.LocalRotation = Lean * MathF.Sin(angle);
        }
    }
}
