using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Lays a grid of beams over the whole view and lights them one after the other, in no order.</summary>
public class GunLaserWebController : IGunController
{
    public Template laserPrefab;

    /// <summary>Turned by 45 to 60 degrees and wider.</summary>
    public bool isSlanted;

    // Units, added to the distance of each two.
    public RandomValue rangeColumnDistance = new(-0.3f, 0.3f);
    public RandomValue rangeRowDistance = new(-0.3f, 0.3f);

    // Seconds between two lights.
    public RandomValue rangeDelayTime = new(0.07f, 0.16f);
    public RandomValue rangeDelayTimeCross = new(0.04f, 0.13f);

    private readonly List<Held<BulletLaserController_Boss09>> listLaser = [];
    private RoutineSlot shotAction;

    public override TypeGun typeGun => TypeGun.Laser;

    public override void SetUpShot()
    {
        if (!isInstalled || currentState == State.shot)
            return;
        (currentState, canShot) = (State.shot, true);
        callbackStartWaveShot?.Invoke();
        shotAction.Restart(this, Shot());
    }

    public override void SetUpStopShot()
    {
        shotAction.Stop();
        foreach (var laser in listLaser)
            laser.Current?.SelfDestruction();
        listLaser.Clear();
        (currentState, canShot) = (State.none, false);
    }

    public override void ResetData()
    {
        SetUpStopShot();
        base.ResetData();
    }

    protected override void OnDisabled() => SetUpStopShot();

    private IEnumerator Shot()
    {
        var half = Constant.SizeOfCamera() / 2;
        float angle = isSlanted ? World.Random.Range(45f, 60f) : 0;
        float cell = !isSlanted ? 1.1f : angle < 50 ? 1.7f : angle < 55 ? 1.9f : 2.1f;
        // A turned grid needs more of each to fill the corners.
        float right = isSlanted ? half.X * 6 + 3 : half.X + 1, bottom = isSlanted ? -half.Y * 3 : -half.Y;
        for (float x = -half.X + rangeColumnDistance.Random(); x < right; x += cell + rangeColumnDistance.Random())
            Lay(new(x, -half.Y - 1), angle);
        for (float y = bottom + cell + World.Random.Range(rangeRowDistance.min, 0); y < half.Y + 1; y += cell + rangeRowDistance.Random())
            Lay(new(-half.X - 1, y), angle - 90);
        for (int i = listLaser.Count - 1; i > 0; i--)
        {
            int other = World.Random.Range(0, i + 1);
            (listLaser[i], listLaser[other]) = (listLaser[other], listLaser[i]);
        }
        float pace = speedOfBulletMultiplierByLevel * attackSpeedMultiplier;
        foreach (var laser in listLaser)
        {
            laser.Current?.SetUpShotAction(pace);
            yield return Wait.Seconds((isSlanted ? rangeDelayTimeCross : rangeDelayTime).Random() / pace);
        }
        while (listLaser.Exists(static laser => laser.Current is { Object.IsSpawned: true }))
            yield return null;
        listLaser.Clear();
        currentState = State.none;
    }

    private void Lay(Vector2 place, float rotation)
    {
        var laser = Pools.Of(Constant.poolNameBulletsOfEnemy).Spawn<BulletLaserController_Boss09>(laserPrefab, place, rotation);
        laser.bulletInfo.Init(this);
        laser.bulletInfo.canPenetrated = true;
        laser.bulletInfo.style = IBulletInfo.BulletStyle.Laser;
        listLaser.Add(new(laser));
    }
}

/// <summary>One beam of the grid: its mark flashes twice, it burns for a moment and fades.</summary>
public class BulletLaserController_Boss09 : IBulletController
{
    private const float TimeToFade = 0.2f;

    public Line sprReady;
    public Line lineLaser;
    public float flashOffTime = 0.5f;
    public float exitsTime = 0.5f;

    public void SetUpShotAction(float pace) => RunSteps(Shot(MathF.Max(pace, 0.1f)));

    public override void SelfDestruction() => Object.Despawn();

    protected override void OnCreated()
    {
        Hide();
    }

    protected override void OnSpawned() => sprReady.Enabled = true;

    protected override void OnDespawned()
    {
        StopRoutines();
        Tween.KillAll(Object);
        bulletInfo.ResetData();
        Hide();
    }

    private void Hide()
    {
        sprReady.Enabled = lineLaser.Enabled = bulletInfo.mainCollider.Enabled = false;
        sprReady.Color = lineLaser.Color = Color.White;
    }

    private IEnumerator Shot(float pace)
    {
        for (int flash = 0; flash < 2; flash++)
        {
            yield return Tween.Fade(sprReady, 0.3f, flashOffTime / pace / 2);
            yield return Tween.Fade(sprReady, 1, flashOffTime / pace / 2);
        }
        sprReady.Enabled = false;
        lineLaser.Enabled = bulletInfo.mainCollider.Enabled = true;
        yield return Wait.Seconds(exitsTime / pace);
        bulletInfo.mainCollider.Enabled = false;
        yield return Tween.Fade(lineLaser, 0, TimeToFade);
        SelfDestruction();
    }
}
