using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The subject moves, turns, grows and fades as this object does in its clip.</summary>
public sealed class MomentLead : MomentPart
{
    /// <summary>Leads where things fly to instead.</summary>
    private bool ofTarget;

    /// <summary>Cabins of a wheel.</summary>
    private bool childrenStayUpright;

    private SceneObject? thing;
    private Borrowed? led;
    private List<Borrowed> upright = [];

    protected internal override void OnBegin()
    {
        thing = ofTarget ? Moment.Target : Moment.Subject;
        if (thing == null)
            return;
        led = Moment.Borrow(thing);
        if (!childrenStayUpright)
            return;
        for (int i = 0; i < thing.Children.Count; i++)
        {
            if (Moment.Borrow(thing.Children[i]) is { } child)
                upright.Add(child);
        }
    }

    protected internal override void OnAdvance()
    {
        if (!thing.Alive() || thing.Parent is not { } place)
            return;
        var offset = place.ToLocal(Moment.Object.ToWorld(Object.LocalPosition)) - place.ToLocal(Moment.Object.Position);
        led?.Show(offset, Object.LocalRotation, Object.LocalScale, Get<CanvasGroup>()?.Alpha ?? 1);
        foreach (var child in upright)
            child.Show(default, -Object.LocalRotation, Vector2.One);
    }

    protected internal override void OnEnd()
    {
        thing = null;
        led = null;
        upright.Clear();
    }
}

/// <summary>The subject's children go and then come one by one, those that the moment's turn has put there.</summary>
public sealed class MomentChildren : MomentPart
{
    /// <summary>How large they are while they are gone: [0, 1] turns them over.</summary>
    private Vector2 away;

    /// <summary>Seconds: until they are gone, from the first to the last that comes, and for each of them.</summary>
    private float leave, within, each = 0.26f;

    private Ease ease = Ease.OutBack;
    private Template? arrival;

    private List<(SceneObject Thing, Borrowed Held)> children = [];
    private bool hasTurned;
    private int came;

    protected internal override void OnBegin()
    {
        hasTurned = false;
        came = 0;
        Find();
    }

    protected internal override void OnAdvance()
    {
        if (!hasTurned && Moment.Time >= leave)
        {
            hasTurned = true;
            Moment.Turn();
            if (Moment.IsOver)
                return;
            Find();
        }
        for (int i = 0; i < children.Count; i++)
        {
            float passed = Moment.Time - leave - (children.Count > 1 ? within * i / (children.Count - 1) : 0);
            float share = hasTurned ? ease.At(passed / each) : 1 - Ease.InQuad.At(Moment.Time / leave);
            children[i].Held.Show(default, 0, Vector2.Lerp(away, Vector2.One, share));
            if (!hasTurned || passed < 0 || i < came)
                continue;
            came++;
            if (arrival != null)
                Moment.Show(arrival, Object, children[i].Thing.Frame?.WorldMiddle ?? children[i].Thing.Position);
        }
    }

    protected internal override void OnEnd() => children.Clear();

    private void Find()
    {
        children.Clear();
        for (int i = 0; i < Moment.Subject.Children.Count; i++)
        {
            if (Moment.Subject.Children[i] is { Active: true } child && Moment.Borrow(child) is { } held)
                children.Add((child, held));
        }
    }
}

/// <summary>What stands below the subject in its list climbs up into its place.</summary>
public sealed class MomentClosing : MomentPart
{
    /// <summary>0 to 1, written by the clip.</summary>
    private float climb;

    private List<Borrowed> rows = [];
    private float height;

    protected internal override void OnBegin()
    {
        climb = height = 0;
        var subject = Moment.Subject;
        // Where it stands once nothing else moves it.
        Moment.Borrow(subject);
        float top = subject.LocalPosition.Y;
        for (int i = 0; i < subject.Parent!.Children.Count; i++)
        {
            var row = subject.Parent.Children[i];
            if (!row.Active || row.LocalPosition.Y >= top)
                continue;
            float distance = top - row.LocalPosition.Y;
            height = height == 0 ? distance : Math.Min(height, distance);
            if (Moment.Borrow(row) is { } held)
                rows.Add(held);
        }
    }

    protected internal override void OnAdvance()
    {
        foreach (var row in rows)
            row.Show(new(0, climb * height), 0, Vector2.One);
    }

    protected internal override void OnEnd() => rows.Clear();
}
