namespace Cindertide.Game;

/// <summary>Guns that go their own way while the boss does something else: they fire time after time, in some of his phases.</summary>
public sealed class BossTurret : BossSkillWithGuns
{
    /// <summary>Seconds from shot to shot, and those in which it gathers light before.</summary>
    public float timeBetween = 2;

    public float timeToCharge = 0.5f;

    private float left;
    private bool hasCharged;

    public override bool IsOpen => false;

    public override System.Collections.IEnumerator Play()
    {
        yield return boss.Fire(guns);
    }

    protected override void OnFrame()
    {
        if (boss is not { state: IEnemyController.State.attack, canBeDamaged: true } || !base.IsOpen || boss.transformPlayer == null)
        {
            (left, hasCharged) = (timeBetween, false);
            return;
        }
        left -= boss.OwnDelta;
        if (!hasCharged && left <= timeToCharge)
        {
            hasCharged = true;
            foreach (var gun in guns)
                ShowCharge(gun);
        }
        if (left > 0)
            return;
        (left, hasCharged) = (timeBetween, false);
        Sound(sfxShot);
        foreach (var gun in guns)
            gun.SetUpShot();
    }
}
