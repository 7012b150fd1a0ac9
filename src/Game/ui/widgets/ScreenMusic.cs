using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A screen with music of its own: the home scene plays it while that screen is the one in front.</summary>
public sealed class ScreenMusic : Component
{
    public AudioClip music;
}
