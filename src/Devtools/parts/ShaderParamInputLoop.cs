using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Lets an effect of a picture come and go for ever: its colours fade and return, or a light wanders to and fro.</summary>
public sealed class ShaderParamInputLoop : Component
{
    public enum Effect
    {
        Grey,
        Shine,
        FillAmount,
    }

    /// <summary>By default the one of its own object.</summary>
    private Image? image;

    public Effect paramName;
    public float doFrom, doTo = 1;

    /// <summary>Seconds for one way.</summary>
    public float duration = 1;

    public Ease ease = Ease.InOutSine;

    [NotCopied] private Tween tween;

    /// <summary>With the values that are set by now.</summary>
    public void Restart()
    {
        tween.Kill();
        tween = Tween.Value(doFrom, doTo, duration, Apply).Eased(ease).PingPong().LinkTo(this);
    }

    /// <summary>Other ends and another pace, for the next <see cref="Restart"/>: neighbours do not move in step.</summary>
    public void Random(float fromValue, float fromValue2, float toValue, float toValue2, float fromDuration, float toDuration)
    {
        var chance = World.Random;
        (doFrom, doTo, duration) = (chance.Range(fromValue, fromValue2), chance.Range(toValue, toValue2), chance.Range(fromDuration, toDuration));
    }

    public void FindRef() => image = Get<Image>();

    protected override void OnStarted()
    {
        if (image == null)
            FindRef();
        Restart();
    }

    protected override void OnDestroyed() => tween.Kill();

    private void Apply(float value)
    {
        if (!image.Alive())
            return;
        if (paramName == Effect.Grey)
            image!.Grey = value;
        else if (paramName == Effect.Shine)
            image!.Shine = value;
        else
            image!.FillAmount = value;
    }
}
