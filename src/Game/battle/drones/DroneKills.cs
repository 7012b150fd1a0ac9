using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Fires one volley at a time, curls up after it and rests. Another gun may go on meanwhile.</summary>
public abstract class DroneVolleys : DroneTimedGun
{
    private const float TimeToUncurl = 0.5f;
    private const float SizeOfCurled = 0.6f;

    /// <summary>Of its size, each second.</summary>
    private const float SpeedOfCurling = 2;

    /// <summary>Seconds from the end of a volley until it uncurls; 0 is always ready.</summary>
    public float timeDelayToNextShot;

    private SceneObject figure;
    private float rest;

    public override bool HoldsGun => true;

    protected bool IsReady => rest <= 0 && gun.currentState != IGunController.State.shot;

    public override void GunInstalled()
    {
        figure = drone.Object.Find("Figure")!;
        ((GunController)gun).numberOfShot = 1;
        gun.isCalled = true;
    }

    public override void Silenced()
    {
        base.Silenced();
        gun.SetUpStopShot();
        rest = 0;
    }

    protected override void Started()
    {
        base.Started();
        rest = 0;
    }

    protected override void Stopped() => figure.LocalScale = Vector2.One;

    protected void Fire()
    {
        gun.SetUpShot();
        rest = timeDelayToNextShot > 0 ? timeDelayToNextShot + TimeToUncurl : 0;
    }

    protected override void OnFrame()
    {
        if (!IsAtWork)
            return;
        if (gun.currentState != IGunController.State.shot)
            rest -= Time.Delta;
        float size = figure.LocalScale.X, most = SpeedOfCurling * Time.Delta;
        figure.LocalScale = new(size + Math.Clamp((rest > TimeToUncurl ? SizeOfCurled : 1) - size, -most, most));
    }
}

/// <summary>Saves up a shot for every enemy that dies while it is ready. A tap fires them all, a silence loses them.</summary>
public class DroneSavesShots : DroneVolleys
{
    private const float SparksWhenFull = 30;

    public int maxBulletCanBeShot = 8;

    /// <summary>As many sparks a second as there are shots.</summary>
    public ParticleEmitter sparks;

    private int saved;

    public override void Silenced()
    {
        base.Silenced();
        Save(0);
    }

    protected override void Started()
    {
        base.Started();
        Save(0);
    }

    protected override void Stopped()
    {
        base.Stopped();
        Save(0);
    }

    protected override void EnemyDied()
    {
        if (IsReady && saved < maxBulletCanBeShot)
            Save(saved + 1);
    }

    protected override void Tapped(Vector2 place)
    {
        if (!CanAct || saved == 0 || !IsReady)
            return;
        ((GunController)gun).numWavePerShot = saved;
        Fire();
        Save(0);
    }

    private void Save(int shots)
    {
        saved = shots;
        sparks.Rate = saved < maxBulletCanBeShot ? saved : SparksWhenFull;
        if (saved > 0 && !sparks.IsPlaying)
            sparks.Play();
        else if (saved == 0)
            sparks.Stop();
    }
}

/// <summary>Every death sets its gun off, also in a silence.</summary>
public class DroneAnswersKills : DroneVolleys
{
    protected override void EnemyDied()
    {
        if (!drone.isPause && IsReady)
            Fire();
    }
}

/// <summary>Sets out decoys: where its gun kills somebody, or beside the ship after each special skill.</summary>
public class DroneLeavesDecoys : DroneBehaviour
{
    public Template puppetPrefab;

    /// <summary>Chance of a decoy with each kill, from 0 to 1; 0 is after special skills.</summary>
    public float createPuppetRate;

    public float timeLifeOfPuppet = 10;
    public int hpOfPuppet = 5;

    public override void GunInstalled()
    {
        if (createPuppetRate > 0)
            gun.callbackKillEnemy += Replace;
    }

    protected override void SkillFinished()
    {
        if (createPuppetRate <= 0 && CanAct)
            PuppetController.SetOut(puppetPrefab, drone.Object.Position, timeLifeOfPuppet, hpOfPuppet, ShotOfBlast());
    }

    private void Replace(IEnemyController enemy)
    {
        if (IsAtWork && enemy is { IsOfBoss: false } && World.Random.Value < createPuppetRate)
            PuppetController.SetOut(puppetPrefab, enemy.Object.Position, timeLifeOfPuppet, hpOfPuppet);
    }

    private IBulletInfo? ShotOfBlast()
    {
        if (guns.Count == 0)
            return null;
        var shot = new IBulletInfo();
        shot.Init(guns[0]);
        return shot;
    }
}

/// <summary>Finds something where others fall.</summary>
public class DroneFindsPickups : DroneBehaviour
{
    /// <summary>Pickups that it can find, drawn by weight.</summary>
    public List<ItemTypeDrop> listItem = [];

    /// <summary>The next one that falls brings something.</summary>
    public int totalEnemiesToKill = 1;

    /// <summary>Units above the drone.</summary>
    public RandomValue velocity = new(2, 4);

    private int currentEnemiesKilled;

    protected override void EnemyDied()
    {
        if (++currentEnemiesKilled <= totalEnemiesToKill || Battle is not { } battle || battle.waveManager is { } waves && waves.indexWave == waves.indexWaveToFightBoss)
            return;
        currentEnemiesKilled = 0;
        if (Weightable.Draw(listItem, static drop => drop.weight) is { } found)
            battle.itemManager.CreateItem(found.item, drone.Object.Position, drone.Object.Position + new Vector2(0, velocity.Random()));
    }
}
