namespace Cindertide.Game;

// How the light of a beam changes while it burns.
public partial class GunLaserController
{
    private const float TimeOfPulse = 0.8f;
    private const float LeastLight = 0.5f;

    private float scale = 1;
    private bool pulses;

    /// <summary>From now on it pulses between half and full light, until it goes out.</summary>
    public void StartAnimateLaser() => pulses = true;

    /// <summary>Times its usual width; what it hits stays the same.</summary>
    public void StartChangeLaserScale(float scale)
    {
        foreach (var line in lineRendererOfBullets)
            line.Width *= scale / this.scale;
        this.scale = scale;
    }

    private void Pulse()
    {
        if (!pulses)
            return;
        float light = float.Lerp(LeastLight, 1, (1 + MathF.Cos(MathF.Tau * burnt / TimeOfPulse)) / 2);
        foreach (var line in lineRendererOfBullets)
            line.Color = line.Color with { A = alphaLine * light };
    }
}
