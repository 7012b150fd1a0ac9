using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Turns a part of it, or all of it, so that its lower side faces the ship.</summary>
public class MonsterAim : MonsterBehaviour
{
    public SceneObject part;

    private const float TimeToReturn = 0.2f;

    /// <summary>Degrees a second at its own pace.</summary>
    public float turnSpeed = 80;

    /// <summary>Degrees to each side.</summary>
    public float mostTurn = 180;

    /// <summary>Others hold it still while they shoot.</summary>
    public bool isHeld { get; set; }

    /// <summary>It looks where it flies when it leaves.</summary>
    public override void Stop() => ReturnAngle();

    /// <summary>Back to its rest.</summary>
    public void ReturnAngle() => Tween.RotateLocal(part, 0, TimeToReturn);

    public override void Reset()
    {
        isHeld = false;
        Tween.KillAll(part);
        part.LocalRotation = 0;
    }

    protected override void OnFrame()
    {
        if (!CanAct || isHeld || monster.state != IEnemyController.State.attack || GamePlayManager.instance?.playerManager?.GetMount() is not { } ship)
            return;
        float wanted = Math.Clamp(Angles.Difference(-90, Angles.Of(ship.Position - part.Position)), -mostTurn, mostTurn);
        part.LocalRotation = Angles.Towards(part.LocalRotation, wanted, turnSpeed * monster.OwnDelta);
    }
}
