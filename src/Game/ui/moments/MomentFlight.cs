using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Things burst out of the subject and gather where the moment leads them. All lengths are canvas units, all times seconds.</summary>
public sealed class MomentFlight : MomentPart
{
    /// <summary>Turning so far from one to the next spreads them like the seeds of a sunflower.</summary>
    private const float GoldenAngle = 137.50777f;

    /// <summary>What flies, what is seen where it starts and where it arrives; in turns.</summary>
    private Template[] pieces = [], departures = [], arrivals = [];

    /// <summary>One from each source of the moment to the subject.</summary>
    private bool gathers;

    /// <summary>Seconds until the first one starts, from the first to the last, and of each flight.</summary>
    private float after, within = 0.3f, flight = 0.6f;

    /// <summary>How far they are apart on the way, and where they arrive.</summary>
    private float spread, scatter;

    /// <summary>How far the way bows to its left.</summary>
    private float bend;

    /// <summary>Canvas units from the subject's middle to where they start.</summary>
    private Vector2 from;

    private Ease ease = Ease.InCubic;

    /// <summary>They lie where they arrive until the moment is over.</summary>
    private bool stay;

    /// <summary>The moment's pictures are not theirs.</summary>
    private bool keepsPictures;

    /// <summary>A clip says when it is the moment's turn, not the first that arrives.</summary>
    private bool silent;

    private List<Piece> flying = [];
    private int started, arrived;

    private int Number => gathers ? Moment.Sources.Count : Math.Max(1, Moment.Count);

    protected internal override void OnBegin() => started = arrived = 0;

    protected internal override void OnAdvance()
    {
        int number = Number;
        while (started < number && Moment.Time >= StartOf(started))
            Start(started++);
        for (int i = 0; i < flying.Count; i++)
        {
            var piece = flying[i];
            if (piece.HasArrived)
                continue;
            float share = (Moment.Time - StartOf(piece.Number)) / flight;
            var end = EndOf(piece.Number);
            if (share < 1)
            {
                piece.Thing.LocalPosition = At(piece, end, share);
                continue;
            }
            piece.Thing.LocalPosition = end;
            flying[i] = piece with { HasArrived = true };
            if (!stay)
                piece.GoBack();
            if (arrivals.Length > 0)
                Moment.Show(arrivals[piece.Number % arrivals.Length], Object, Object.ToWorld(end));
            Moment.Arrive(++arrived / (float)number);
            if (!silent)
                Moment.Turn();
            if (Moment.IsOver)
                return;
        }
    }

    protected internal override void OnEnd()
    {
        foreach (var piece in flying)
        {
            if (stay || !piece.HasArrived)
                piece.GoBack();
        }
        flying.Clear();
    }

    private float StartOf(int number) => after + (Number > 1 ? within * number / (Number - 1) : 0);

    private void Start(int number)
    {
        var source = gathers ? Moment.Sources[number] : Moment.Subject;
        var start = gathers ? Object.ToLocal(MiddleOf(source)) : from;
        if (departures.Length > 0)
            Moment.Show(departures[number % departures.Length], Object, Object.ToWorld(start));
        var thing = Moment.Show(pieces[number % pieces.Length], Object, Object.ToWorld(start));
        var look = thing.Get<Image>() ?? thing.Find("Look")?.Get<Image>();
        flying.Add(new(number, thing, start, look, look?.Picture));
        if (!keepsPictures && look != null)
            look.Picture = Moment.PictureOf(number) ?? look.Picture ?? Moment.PictureOf(source);
    }

    private Vector2 EndOf(int number)
    {
        var end = gathers || Moment.Target == null ? Vector2.Zero : Object.ToLocal(MiddleOf(Moment.Target));
        return end + Seed(number) * scatter;
    }

    private Vector2 At(in Piece piece, Vector2 end, float share)
    {
        var way = end - piece.Start;
        var left = way == Vector2.Zero ? Vector2.Zero : Vector2.Normalize(new(-way.Y, way.X));
        return piece.Start + way * ease.At(share) + (left * bend + Seed(piece.Number) * spread) * MathF.Sin(share * MathF.PI);
    }

    /// <summary>Within a circle of radius 1, evenly spread.</summary>
    private Vector2 Seed(int number) => Angles.Direction(90 + number * GoldenAngle) * MathF.Sqrt((number + 0.5f) / Number);

    private static Vector2 MiddleOf(SceneObject thing) => thing.Frame?.WorldMiddle ?? thing.Position;

    private readonly record struct Piece(int Number, SceneObject Thing, Vector2 Start, Image? Look, Picture? OwnPicture)
    {
        public bool HasArrived { get; init; }

        /// <summary>As it was: others use it next.</summary>
        public void GoBack()
        {
            if (Look != null)
                Look.Picture = OwnPicture;
            Thing.Despawn();
        }
    }
}
