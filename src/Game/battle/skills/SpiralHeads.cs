using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Heads that fly along the arms of a spiral, from the far ends to the middle. A clip says how far they are.</summary>
public sealed class SpiralHeads : Component
{
    /// <summary>One for each arm; their noses point up.</summary>
    public List<SceneObject> heads = [];

    public ArchimedesSpiralPoints spiralPoints;

    /// <summary>How far it is, from 0 at the far ends to 1 in the middle.</summary>
    public float way;

    [NotCopied] private Spline[] arms;

    protected override void OnCreated() =>
        arms = [.. heads.Select((_, i) => new Spline(SplineKind.Linear, [.. spiralPoints.GetSpiralPoints(default, spiralPoints.dStart * i, [])]))];

    protected override void OnEnabled() => Place();

    protected override void OnAfterFrame() => Place();

    private void Place()
    {
        for (int i = 0; i < heads.Count; i++)
        {
            float share = Math.Clamp(1 - way, 0, 1);
            heads[i].LocalPosition = arms[i].At(share);
            var ahead = -arms[i].DirectionAt(share);
            if (ahead != Vector2.Zero)
                heads[i].LocalRotation = Angles.Of(ahead) - 90;
        }
    }
}
