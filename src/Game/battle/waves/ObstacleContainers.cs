using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// An obstacle of a wave. Its time is counted in units of its way, so that the same wave keeps its distances at every speed.
/// </summary>
public class ObstacleContainer : WaveContainer
{
    public ObstacleInfo? obstacleInfo;

    public override IWaveController? InstallMonster(int hpLevel, int atkLevel, int index, SceneObject monster, WaveController wave)
    {
        var member = base.InstallMonster(hpLevel, atkLevel, index, monster, wave);
        if (member is IObstacleController obstacle)
        {
            if (obstacleInfo != null)
                obstacle.SetData(obstacleInfo);
            Due = time / MathF.Max(obstacle.CurrentSpeed, 0.1f);
        }
        return member;
    }
}

/// <summary>
/// Somebody who rides on an obstacle. The obstacle's container comes before this one in the wave. It acts
/// once it is in view.
/// </summary>
public class RiderContainer : WaveContainer
{
    /// <summary>After its carrier, in units of its way.</summary>
    private const float Later = 0.2f;

    public WaveContainer carrier;

    /// <summary>Units from the obstacle's place to the rider's.</summary>
    public Vector2 offsetMonster;

    public override IWaveController? InstallMonster(int hpLevel, int atkLevel, int index, SceneObject monster, WaveController wave)
    {
        var member = base.InstallMonster(hpLevel, atkLevel, index, monster, wave);
        if (member is IMonsterController rider && carrier.Member is IObstacleController obstacle)
        {
            obstacle.AddRider(rider, offsetMonster);
            Due = carrier.Due + Later / MathF.Max(obstacle.CurrentSpeed, 0.1f);
        }
        else
            World.Log.Error($"{this} has nothing to ride on");
        return member;
    }
}
