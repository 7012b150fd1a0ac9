using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The scrolling sky behind the battle.</summary>
public class BackgroundManager : Component
{
    public enum TypeBackground
    {
        Begin,
        Advance,
        Hell,
        SurvivalDodging,
        Tutorial,
    }

    private const float DimTime = 0.2f;
    private const float DimAlpha = 0.62f;

    /// <summary>Over the sky, clear at first.</summary>
    public Drawable darkness;

    public virtual void Install(TypeBackground type)
    {
    }

    public virtual void Install(string spriteBg, BackgroundDecorParticleType decorType)
    {
    }

    /// <summary>
    /// Behind the clouds. The first routine runs while they cover everything, the second when they are gone. A new request
    /// takes the place of one in progress.
    /// </summary>
    public virtual void SetUpChangeBackground(string spriteBg, BackgroundDecorParticleType decorType, Func<IEnumerator> onShowFinished, Func<IEnumerator> onHideFinished)
    {
    }

    public virtual void SetUpChangeBackground(TypeBackground type, Func<IEnumerator> onShowFinished, Func<IEnumerator> onHideFinished)
    {
    }

    public virtual void SetSpeedNormal(float time)
    {
    }

    public virtual void SetSpeedWhenFightBoss(float time)
    {
    }

    public virtual void SetSpeedWhenAfterFightBoss(float time)
    {
    }

    public virtual void SetSpeedWhenGoldCollect(float time, float speedMultiplier)
    {
    }

    /// <summary>The sky shifts a little against the ship's move to the side, in world units.</summary>
    public virtual void SetSpeedAtHorizontalAgain(float speed)
    {
    }

    /// <summary>The sky grows dark behind a special skill.</summary>
    public virtual void DimBG() => FadeDarkness(DimAlpha);

    public virtual void UnDimBG() => FadeDarkness(0);

    private void FadeDarkness(float alpha)
    {
        if (darkness == null)
            return;
        Tween.KillAll(darkness);
        Tween.Fade(darkness, alpha, DimTime);
    }
}
