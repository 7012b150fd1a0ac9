using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Beside an animator that lies on a part of a fighter: its clips call the fighter through this.</summary>
public sealed class BossAnimationEvent : Component
{
    private BossFighter? fighter;

    public void Strike() => (fighter ??= Object.GetInParents<BossFighter>())?.Strike();
}
