using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A sound for a moment of a clip, or for a button.</summary>
public sealed class PlaySound : Component
{
    public AudioClip? audioClip;

    public void PlayOwnSound() => AudioManager.PlaySound(audioClip);
}
