using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// A short show about something on a screen: a reward that flies to its purse, a ship that evolves. Give what is to be given
/// first, then play one of templates/ui/moments; the first lines of each say what it wants. It lies over the screen and goes
/// with it, runs in real time and hurries to its end when the player presses anything.
/// </summary>
public sealed class Moment : Component
{
    private const string PoolName = "Moments";

    /// <summary>A double click skips nothing.</summary>
    private const float TimeBeforeHurry = 0.2f;

    private const float HurriedPace = 8;

    /// <summary>Of what is still seen when it is over.</summary>
    private const float TimeToFade = 0.2f;

    /// <summary>Of a whole row that is played in turn.</summary>
    private const float LongestRow = 0.7f;

    /// <summary>Seconds; 0 lasts as long as its clip.</summary>
    private float length;

    /// <summary>Keeps to a subject that moves or grows.</summary>
    private bool follows;

    /// <summary>A press changes nothing: nobody waits for it.</summary>
    private bool unhurried;

    private List<MomentPart> parts = [];
    private List<Animator> animators = [];
    private List<ParticleEmitter> emitters = [];
    private Action? turn;
    private Action<float>? arrived;
    private IReadOnlyList<Picture>? pictures;
    private float duration;
    private float speed;
    private float fading;

    public SceneObject Subject { get; private set; }

    /// <summary>Where things fly to, if not to the subject.</summary>
    public SceneObject? Target { get; private set; }

    /// <summary>Places that things come from.</summary>
    public IReadOnlyList<SceneObject> Sources { get; private set; } = [];

    public int Count { get; private set; }

    /// <summary>Since it began; faster after a press.</summary>
    public float Time { get; private set; }

    public bool IsOver { get; private set; } = true;

    /// <summary>One is on its way, wherever.</summary>
    public static bool IsAnyShown => Pools.Of(PoolName).CountSpawned > 0;

    internal int PictureCount => pictures?.Count ?? 0;

    internal bool TakesTouches { set => Get<CanvasGroup>()!.TakesTouches = value; }

    /// <summary>Nothing happens while the subject's screen is closed.</summary>
    /// <param name="subject">What it is about.</param>
    /// <param name="turn">Called once, when the new number, list or picture may be seen. Never after the screen has closed.</param>
    /// <param name="to">Where things fly.</param>
    /// <param name="from">Places from which things come to the subject.</param>
    /// <param name="count">How many fly, or how good it is: what the template says.</param>
    /// <param name="pictures">Of what flies or comes to light, in turns.</param>
    /// <param name="arrived">Told what share has arrived, at each arrival and at the end.</param>
    /// <returns>Ends with the moment, however that comes.</returns>
    public static Routine Play(
        string name, SceneObject subject, Action? turn = null, SceneObject? to = null, IReadOnlyList<SceneObject>? from = null,
        int count = 1, IReadOnlyList<Picture>? pictures = null, Action<float>? arrived = null)
    {
        if (Spawn(name, subject) is not { } moment)
            return Routine.Ended;
        (moment.turn, moment.arrived, moment.pictures) = (turn, arrived, pictures);
        (moment.Target, moment.Sources, moment.Count) = (to, from ?? [], count);
        return moment.Begin();
    }

    /// <summary>The same for each of a row, one after the other.</summary>
    /// <param name="turn">Told the number of the one whose turn it is.</param>
    public static Routine PlayInTurn(string name, IReadOnlyList<SceneObject> subjects, Action<int>? turn = null, float gap = 0.07f) =>
        World.Current.Routines.Start(PlayAll(name, [.. subjects], turn, Math.Min(gap, LongestRow / Math.Max(1, subjects.Count - 1))));

    /// <summary>Also called by clips.</summary>
    public void Turn()
    {
        bool wasShown = Subject.ActiveInScene;
        var told = turn;
        turn = null;
        if (told != null)
            Tell(static turn => turn(), told);
        if (IsOver || wasShown || !Subject.ActiveInScene)
            return;
        // It has got its place only now.
        Subject.Frame?.RebuildNow();
        TakePlace();
    }

    /// <summary>To move it; null when the screen has closed meanwhile.</summary>
    internal Borrowed? Borrow(SceneObject thing) => World.Get<Lending>().Borrow(thing, this);

    /// <summary>One of those that were given, in turns; null without any.</summary>
    internal Picture? PictureOf(int number) => pictures is { Count: > 0 } ? pictures[number % pictures.Count] : null;

    /// <summary>What something on the screen shows.</summary>
    internal static Picture? PictureOf(SceneObject thing) =>
        thing.GetInChildren<Figure>() is { Picture: { } figure } ? figure
        : thing.GetInChildren<Image>(includeInactive: true) is { Picture: { } picture } image ? picture.In(image.Palette) : null;

    /// <summary>What hurries everything that the player only watches.</summary>
    internal static bool IsPressed(Input input) =>
        input.Pointers.Exists(static pointer => pointer.IsNew) || input.IsPressed(Key.Enter) || input.IsPressed(Key.Space) || input.IsPressed(Key.Escape);

    /// <summary>Adds something that goes back with the moment.</summary>
    internal SceneObject Show(Template template, SceneObject parent, Vector2 position)
    {
        var shown = Pools.Of(PoolName).Spawn(template, position, parent: parent);
        Prepare(shown);
        return shown;
    }

    internal void Arrive(float share)
    {
        if (arrived != null)
            Tell(arrived, share);
    }

    /// <summary>At once, with all that it still has to say.</summary>
    internal void End()
    {
        if (IsOver)
            return;
        Stop();
        fading = TimeToFade;
        Arrive(1);
        Turn();
    }

    protected override void OnCreated() => Object.GetAllInChildren(parts, includeInactive: true);

    protected override void OnAfterFrame()
    {
        float delta = World.Clock.RealDelta;
        if (IsOver)
        {
            fading -= delta;
            Get<CanvasGroup>()!.Alpha = Math.Max(0, fading / TimeToFade);
            if (fading <= 0)
                Object.Despawn();
            return;
        }
        // The last row of a list may take the list along when it flies away.
        bool isSubjectShown = Subject.Parent is { ActiveInScene: true };
        if (!isSubjectShown && Target?.Parent is not { ActiveInScene: true })
        {
            Object.Despawn();
            return;
        }
        if (speed <= 1 && Time > TimeBeforeHurry && IsPressed(World.Get<Input>()))
            Hurry();
        Time += delta * speed;
        if (follows && isSubjectShown)
            TakePlace();
        Advance();
        if (Time >= duration)
            End();
    }

    protected override void OnDisabled()
    {
        Stop();
        (turn, arrived, pictures) = (null, null, null);
        (Target, Sources) = (null, []);
        Object.Despawn();
    }

    private static Moment? Spawn(string name, SceneObject subject)
    {
        if (!subject.Alive() || subject.Parent is not { ActiveInScene: true } || Assets.Load<Template>($"ui/moments/{name}") is not { } template)
            return null;
        var moment = Pools.Of(PoolName).Spawn(template, ScreenOf(subject)).Get<Moment>()!;
        moment.Subject = subject;
        return moment;
    }

    /// <summary>What goes when the subject's screen or popup closes.</summary>
    private static SceneObject ScreenOf(SceneObject subject)
    {
        var place = subject.Parent!;
        if (place.GetInParents<IPopupController>() is { } popup)
            return popup.Object;
        while (place.Get<Canvas>() == null && place.Parent is { } next && next.Get<Canvas>() == null && next != next.World.Root)
            place = next;
        return place;
    }

    private static IEnumerator PlayAll(string name, SceneObject[] subjects, Action<int>? turn, float gap)
    {
        var world = World.Current;
        var shows = new List<(Moment Moment, Routine Routine)>();
        bool isHurried = false;
        float passed = 0;
        for (int i = 0; i < subjects.Length; i++)
        {
            while (passed < gap * i && !isHurried)
            {
                yield return null;
                passed += world.Clock.RealDelta;
                isHurried = passed > TimeBeforeHurry && IsPressed(world.Get<Input>());
            }
            if (Spawn(name, subjects[i]) is not { } moment)
                continue;
            int number = i;
            (moment.turn, moment.Count) = (() => turn?.Invoke(number), 1);
            shows.Add((moment, moment.Begin()));
        }
        foreach (var (moment, routine) in shows)
        {
            if (isHurried && routine.IsRunning)
                moment.Hurry();
        }
        foreach (var (_, routine) in shows)
            yield return routine;
    }

    /// <summary>Nobody else's fault may stop the moment.</summary>
    private void Tell<T>(Action<T> told, T what)
    {
        try
        {
            told(what);
        }
        catch (Exception error)
        {
            World.Log.Error($"What {this} tells failed", error);
        }
    }

    private Routine Begin()
    {
        (Time, speed, fading, IsOver) = (0, 1, 0, false);
        TakePlace();
        duration = length;
        if (Get<Animator>() is { } animator)
        {
            string clip = animator.State;
            if (animator.Clips.Count > 1)
                animator.Play(clip = animator.Clips.Keys.ElementAt(Math.Clamp(Count, 1, animator.Clips.Count) - 1));
            if (duration <= 0)
                duration = animator.Clips[clip].Length;
        }
        Get<CanvasGroup>()!.Alpha = 1;
        TakesTouches = false;
        Prepare(Object);
        for (int i = 0; i < parts.Count && !IsOver; i++)
        {
            parts[i].Moment = this;
            parts[i].OnBegin();
        }
        Advance();
        return IsOver ? Routine.Ended : StartRoutine(UntilOver());
    }

    private IEnumerator UntilOver()
    {
        while (!IsOver)
            yield return null;
    }

    private void Advance()
    {
        for (int i = 0; i < parts.Count && !IsOver; i++)
            parts[i].OnAdvance();
    }

    private void Stop()
    {
        if (IsOver)
            return;
        IsOver = true;
        foreach (var part in parts)
            part.OnEnd();
        World.Get<Lending>().GiveBackAll(this);
        TakesTouches = false;
    }

    /// <summary>Over the subject's middle and as large as it is seen, without what moves it now.</summary>
    private void TakePlace()
    {
        World.Get<Lending>().Find(Subject)?.ShowAtRest();
        Object.Position = Subject.Frame?.WorldMiddle ?? Subject.Position;
        Object.Frame!.Size = Subject.Frame is { } frame ? Vector2.Abs(frame.Size * Subject.Scale / Object.Scale) : Vector2.Zero;
    }

    private void Hurry()
    {
        if (unhurried)
            return;
        speed = HurriedPace;
        Prepare(Object);
        foreach (var emitter in emitters)
            emitter.FadeOut(TimeToFade);
    }

    /// <summary>Clips run at the moment's pace, particles lie in the order of its canvas.</summary>
    private void Prepare(SceneObject shown)
    {
        animators.Clear();
        shown.GetAllInChildren(animators, includeInactive: true);
        foreach (var animator in animators)
            animator.Speed = speed;
        emitters.Clear();
        shown.GetAllInChildren(emitters, includeInactive: true);
        var canvas = shown.GetInParents<Canvas>();
        foreach (var emitter in emitters)
        {
            if (canvas != null)
                (emitter.SortingLayer, emitter.Order) = (canvas.SortingLayer, canvas.Order);
        }
    }
}
