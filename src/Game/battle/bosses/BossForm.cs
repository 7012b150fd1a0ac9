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

    /// <summary>How the last form goes, and where this one comes from. Who stays while the last one goes comes out of it.</summary>
    public Way leaves;

    public Way enters = Way.ThroughTheTop;

    /// <summary>Seconds of both ways.</summary>
    public float timeToMove = 1.2f;

    /// <summary>Seconds in which the old form bursts, before it leaves.</summary>
    public float timeToBurst = 0.8f;

    /// <summary>Clip of its arrival; empty for none.</summary>
    public string entryTrigger = "";

    public AudioClip? sfxEntry;

    /// <summary>What of the last form's drawing he was, when he comes out of it.</summary>
    public string core = "";

    /// <summary>Units that he sinks then.</summary>
    private const float Drop = 1.2f;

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
        if (leaves != Way.Stays && enters == Way.Stays)
        {
            yield return ComeOut();
            yield break;
        }
        if (leaves != Way.Stays)
            yield return boss.MoveTo(new(boss.Object.Position.X, Outside(leaves)), timeToMove);
        boss.Take(this);
        if (enters != Way.Stays)
            boss.Object.Position = new(standing.X, Outside(enters));
        yield return Arrive(height: 0);
    }

    private IEnumerator Arrive(float height)
    {
        Sound(sfxEntry);
        yield return boss.MoveTo(standing, timeToMove, height);
        if (entryTrigger != "")
            yield return boss.Act(entryTrigger);
    }

    private IEnumerator ComeOut()
    {
        float outside = Outside(leaves);
        var shell = boss.Form!.animator.Object;
        var place = shell.Position;
        boss.Take(this);
        shell.Active = true;
        if (shell.GetInChildren<Figure>()?.Object.Find(core) is { } inside)
        {
            boss.Object.Position = inside.Position;
            inside.Active = false;
        }
        var flight = boss.Beside(FlyOff(shell, place, outside));
        yield return Arrive(-Drop);
        yield return flight;
    }

    /// <summary>What is left goes alone.</summary>
    private IEnumerator FlyOff(SceneObject shell, Vector2 place, float outside)
    {
        for (float way = 0; way < 1; way += boss.MoveDelta / timeToMove)
        {
            shell.Position = new(place.X, float.Lerp(place.Y, outside, way * way));
            yield return null;
        }
        shell.Active = false;
    }

    private float Outside(Way way) => (way == Way.ThroughTheTop ? 1 : -1) * (Constant.CameraTopRight().Y + boss.bodyCharInfo.sizeOnCamera.Y);
}
