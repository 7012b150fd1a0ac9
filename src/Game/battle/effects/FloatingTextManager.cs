using System.Globalization;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Numbers that spring from who is hit, and what a kill is worth.</summary>
public class FloatingTextManager : Component
{
    private const float TimeOfNumber = 0.2f;
    private const float TimeOfScore = 0.6f;
    private const int RoomForFactor = 40;

    /// <summary>Of a kind: as many as the busiest guns leave in the air.</summary>
    private const int NumbersAtOnce = 24;

    /// <summary>Seconds in which hits on the same place count together: a stream of shots gives one number that can be read.</summary>
    private const float TimeOfOneNumber = 0.15f;

    /// <summary>World units that a number needs for itself.</summary>
    private static readonly Vector2 room = new(0.6f, 0.28f);

    /// <summary>Damage that shows, the newest last.</summary>
    private readonly List<MyFloatingText> numbers = [];

    public Template floatingText;
    public Template criticalText;
    public Template scoreText;

    /// <summary>Fully visible for the given seconds, then it fades.</summary>
    public void CreateFloatingText(Vector2 position, string content, float timeDestroy) => Create(floatingText, position, content, timeDestroy);

    public void ShowDamage(Vector2 position, float damage, bool isCritical)
    {
        var template = isCritical ? criticalText : floatingText;
        if (template == null)
            return;
        long amount = (long)MathF.Ceiling(damage);
        for (int i = numbers.Count - 1; i >= 0; i--)
        {
            var other = numbers[i];
            if (!other.IsShowing)
            {
                numbers.RemoveAt(i);
                continue;
            }
            var way = Vector2.Abs(other.From - position);
            if (way.X > room.X || way.Y > room.Y)
                continue;
            if (other.Age < TimeOfOneNumber && other.Object.Template == template)
            {
                Write(other, other.Amount + amount);
                return;
            }
            other.MakeRoom(room.Y);
        }
        var number = Pools.Of(Constant.poolNameFloatingText).Spawn<MyFloatingText>(template, position);
        Write(number, amount);
        number.Begin(TimeOfNumber);
        numbers.Add(number);
    }

    private static void Write(MyFloatingText number, long amount)
    {
        Span<char> letters = stackalloc char[AbbrevationUtility.LongestNumber];
        number.Amount = amount;
        number.tmPro.Write(letters[..AbbrevationUtility.AbbreviateAmount(amount, letters)]);
    }

    /// <summary>Of a kill; the closer the ship was, the greater the factor, which stands below.</summary>
    public void ShowScore(Vector2 position, int score, int factor)
    {
        Span<char> letters = stackalloc char[AbbrevationUtility.LongestNumber + RoomForFactor];
        letters[0] = '+';
        int length = 1 + AbbrevationUtility.AbbreviateAmount(score, letters[1..]);
        if (factor > 1 && letters[length..].TryWrite(CultureInfo.InvariantCulture, $"\n<color=#7CFF23>x{factor}</color>", out int written))
            length += written;
        Create(scoreText, position, letters[..length], TimeOfScore);
    }

    protected override void OnStarted()
    {
        foreach (var template in (Template[])[floatingText, criticalText, scoreText])
        {
            if (template != null)
                Pools.Of(Constant.poolNameFloatingText).PreloadGradually(template, NumbersAtOnce);
        }
    }

    private static void Create(Template template, Vector2 position, ReadOnlySpan<char> content, float timeDestroy)
    {
        if (template != null)
            Pools.Of(Constant.poolNameFloatingText).Spawn<MyFloatingText>(template, position).Show(content, timeDestroy);
    }
}

/// <summary>Springs aside, drifts on, sinks and fades.</summary>
public class MyFloatingText : Component
{
    private const float FadeTime = 0.6f;
    private const float PopTime = 0.12f;
    private const float SpeedAside = 0.3f;
    private const float Drift = 0.1f;
    private const float Sink = 0.2f;

    /// <summary>The coins are counted above and to the left of it, in the same letters.</summary>
    private static readonly Vector2 cornerOfCoins = new(-1.6f, 4.4f);

    public Label tmPro;

    /// <summary>It appears that much larger than it stays.</summary>
    public float popScale = 1.5f;

    private Vector2 from;
    private Vector2 aside;
    private Vector2 size;
    private float delayDestroy;
    private float age;

    /// <summary>The damage it tells.</summary>
    public long Amount { get; set; }

    public Vector2 From => from;

    public float Age => age;

    public bool IsShowing => this.Alive() && Object.ActiveInScene;

    public void MakeRoom(float height) => from.Y += height;

    public void Show(ReadOnlySpan<char> content, float delayDestroy)
    {
        tmPro.Write(content);
        Begin(delayDestroy);
    }

    public void Begin(float delayDestroy)
    {
        this.delayDestroy = delayDestroy;
        (from, size, age) = (Object.Position, Object.LocalScale, 0);
        aside = new(World.Random.Range(-0.2f, 0.2f), World.Random.Range(-0.02f, 0.01f));
        Move();
    }

    public virtual void SelfDestruction() => Object.Despawn();

    protected override void OnFrame()
    {
        age += Time.Delta;
        Move();
        if (age >= delayDestroy + FadeTime)
            SelfDestruction();
    }

    private void Move()
    {
        float timeAside = MathF.Max(aside.Length() / SpeedAside, 0.01f);
        float sunk = Math.Clamp(age - timeAside, 0, 1);
        var place = from + aside * MathF.Min(age / timeAside, 1) + new Vector2(MathF.CopySign(Drift, aside.X), -Sink) * sunk;
        Object.Position = place.X < cornerOfCoins.X ? place with { Y = MathF.Min(place.Y, cornerOfCoins.Y) } : place;
        Object.LocalScale = size * float.Lerp(popScale, 1, MathF.Min(age / PopTime, 1));
        float faded = Math.Clamp((age - delayDestroy) / FadeTime, 0, 1);
        tmPro.Color = tmPro.Color with { A = MathF.Cos(faded * MathF.PI / 2) };
    }
}
