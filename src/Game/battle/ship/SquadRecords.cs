using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>How long pickups and states last, in seconds, before bonuses.</summary>
public class TimeDurationOfMountState
{
    public float timeShotSlowly = 3;
    public float basicTimeUseDoubleScore = 10;
    public float basicTimeUseDualGun = 10;
    public float basicTimeUseWeapon = 8;
}

/// <summary>Short looks that belong to one ship. Any may be missing.</summary>
public class EffectOfPcPlayer
{
    public Template effDiePrefab;
    public Template effHitPrefab;
    public Template effCollectItemLevelUp;

    public void Preload()
    {
        if (GamePlayManager.instance?.effectManager is not { } manager)
            return;
        manager.PreloadEffect(effCollectItemLevelUp);
        manager.PreloadEffect(effHitPrefab);
        manager.PreloadEffect(effDiePrefab);
    }
}

/// <summary>What tells the player that something holds for the ship. Any may be missing.</summary>
public class SquadEffects
{
    /// <summary>A gun passes its last level.</summary>
    public Template overclockNotice;

    public Template immuneNotice;
    public Template silentNotice;

    /// <summary>Around a silent ship, as long as it is.</summary>
    public Template silent;

    public Template paralysed;

    /// <summary>The blast that makes room for a ship that comes back.</summary>
    public Template revive;
}
