/*
 * Makes a mark pulse in size and shine until Stop is called.
 */
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>A mark that beats and shines while it has something to say.</summary>
public sealed class FormationUINoti : Component
{
    private const float Beat = 1.2f, TimeOfBeat = 0.5f;

    private List<ShineSweep> uiShiny = [];
    private SceneObject scaleHolder;
    private Vector2 initScale;

    public void Play()
    {
        // Ends an earlier beat and restores the size, so repeated calls neither stack tweens nor
        // start from a swollen mark.
        Stop();
        uiShiny.ForEach(shine => shine.Play());
        Tween.Scale(scaleHolder, initScale * Beat, TimeOfBeat).Eased(Ease.InOutSine).PingPong().InRealTime();
    }

    public void Stop()
    {
        uiShiny.ForEach(shine => shine.Stop());
        Tween.KillAll(scaleHolder);
        scaleHolder.LocalScale = initScale;
    }

    /// <summary>
    /// The size that Stop returns to and each beat grows from.
    /// </summary>
    protected override void OnCreated() => initScale = scaleHolder.LocalScale;
}
