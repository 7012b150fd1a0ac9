using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// A shape of a boss that has several, one after the other on one bar. It names the objects that hold its looks, its hulls and
/// its guns; the first form is the boss's own beginning. When the phase calls for the next one, the boss leaves whatever he does,
/// the old shape bursts and leaves, and the new one comes. Nothing hurts him meanwhile.
/// </summary>
public class BossForm : BossSkill
{
    public enum Way
    {
        /// <summary>It changes where it stands.</summary>
        Stays,

        ThroughTheTop,
        ThroughTheBottom,
    }

    /// <summary>It plays the form's clips.</summary>
    public Animator animator;

    public Collider hull;
    public BodyCharInfo body;

    /// <summary>Objects that belong to this shape; what only other shapes name is hidden.</summary>
    public List<SceneObject> shows = [];

    /// <summary>The place where it takes its stand.</summary>
    public Vector2 standing = new(0, 3);

    /// <summary>How the last form goes, and where this one comes from.</summary>
    public Way leaves;

    public Way enters = Way.ThroughTheTop;

    /// <summary>Seconds of both ways.</summary>
    public float timeToMove = 1.2f;

    /// <summary>Seconds in which the old form bursts, before it leaves.</summary>
    public float timeToBurst = 0.8f;

    /// <summary>Clip of its arrival; empty for none.</summary>
    public string entryTrigger = "";

    public AudioClip? sfxEntry;

    /// <summary>Units a second at which he drifts about between two deeds; 0 stays.</summary>
    public float moveSpeed;

    public BossForm() => protects = true;

    public override bool IsOpen => false;

    public override bool CanBeBrokenOff => false;

    public override IEnumerator Play()
    {
        if (boss.Form == this)
            yield break;
        yield return boss.Burst(timeToBurst);
        if (leaves != Way.Stays)
            yield return boss.MoveTo(new(boss.Object.Position.X, Outside(leaves)), timeToMove);
        boss.Take(this);
        if (enters != Way.Stays)
            boss.Object.Position = new(standing.X, Outside(enters));
        Sound(sfxEntry);
        yield return boss.MoveTo(standing, timeToMove);
        if (entryTrigger != "")
            yield return boss.Act(entryTrigger);
    }

    private float Outside(Way way) => (way == Way.ThroughTheTop ? 1 : -1) * (Constant.CameraTopRight().Y + boss.bodyCharInfo.sizeOnCamera.Y);
}
