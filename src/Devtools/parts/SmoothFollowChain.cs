using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Objects that trail behind a head: each keeps its distance to the one ahead of it, a little late.</summary>
public sealed class SmoothFollowChain : Component
{
    /// <summary>Of the way to its place, that each one flies in a second.</summary>
    public float followSpeed = 10;

    public SceneObject? head;
    public List<SceneObject> segments = [];

    private readonly List<Vector2> localOffsets = [];

    public void Init(SceneObject head, List<SceneObject> segments)
    {
        (this.head, this.segments) = (head, segments);
        localOffsets.Clear();
        localOffsets.AddRange(segments.Select(segment => segment.Position - head.Position));
    }

    protected override void OnStarted()
    {
        if (head != null && localOffsets.Count == 0)
            Init(head, segments);
    }

    protected override void OnAfterFrame()
    {
        if (!head.Alive())
            return;
        float share = Math.Clamp(followSpeed * Time.Delta, 0, 1);
        var (ahead, offset) = (head.Position, Vector2.Zero);
        for (int i = 0; i < localOffsets.Count; i++)
        {
            var segment = segments[i];
            segment.Position = Vector2.Lerp(segment.Position, ahead + localOffsets[i] - offset, share);
            (ahead, offset) = (segment.Position, localOffsets[i]);
        }
    }
}
