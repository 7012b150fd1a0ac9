using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Numbers that spring from who is hit, and what a kill is worth.</summary>
public class FloatingTextManager : Component
{
    private const float TimeOfNumber = 0.2f;
    private const float TimeOfScore = 0.6f;

    public Template floatingText;
    public Template criticalText;
    public Template scoreText;

    /// <summary>Fully visible for the given seconds, then it fades.</summary>
    public void CreateFloatingText(Vector2 position, string content, float timeDestroy) => Create(floatingText, position, content, timeDestroy);

    public virtual void ShowDamage(Vector2 position, float damage, bool isCritical) =>
        Create(isCritical ? criticalText : floatingText, position, (long)MathF.Ceiling(damage), TimeOfNumber);

    /// <summary>Of a kill; the closer the ship was, the greater the factor.</summary>
    public virtual void ShowScore(Vector2 position, int score, int factor) => Create(scoreText, position, (long)score * factor, TimeOfScore);

    protected override void OnStarted()
    {
        foreach (var template in (Template[])[floatingText, criticalText, scoreText])
        {
            if (template != null)
                Pools.Of(Constant.poolNameFloatingText).Preload(template, 8);
        }
    }

    private static void Create(Template template, Vector2 position, long amount, float timeDestroy)
    {
        Span<char> letters = stackalloc char[AbbrevationUtility.LongestNumber];
        Create(template, position, letters[..AbbrevationUtility.AbbreviateAmount(amount, letters)], timeDestroy);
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
    private const float FadeTime = 0.4f;
    private const float PopTime = 0.12f;
    private const float SpeedAside = 0.3f;
    private const float Drift = 0.1f;
    private const float Sink = 0.2f;

    public Label tmPro;

    /// <summary>It appears that much larger than it stays.</summary>
    public float popScale = 1.5f;

    private Vector2 from;
    private Vector2 aside;
    private Vector2 size;
    private float delayDestroy;
    private float age;

    public void Show(ReadOnlySpan<char> content, float delayDestroy)
    {
        tmPro.Write(content);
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
        Object.Position = from + aside * MathF.Min(age / timeAside, 1) + new Vector2(MathF.CopySign(Drift, aside.X), -Sink) * sunk;
        Object.LocalScale = size * float.Lerp(popScale, 1, MathF.Min(age / PopTime, 1));
        float faded = Math.Clamp((age - delayDestroy) / FadeTime, 0, 1);
        tmPro.Color = tmPro.Color with { A = MathF.Cos(faded * MathF.PI / 2) };
    }
}
