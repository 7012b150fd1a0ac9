using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Saves up a shot for every enemy that dies. A tap fires them all, a silence loses them.</summary>
public class DroneSavesShots : DroneBehaviour
{
    private const float SparksWhenFull = 30;

    public int maxBulletCanBeShot = 8;

    /// <summary>Seconds after a volley until it counts again.</summary>
    public float timeDelayToNextShot = 1;

    /// <summary>As many sparks a second as there are shots.</summary>
    public ParticleEmitter sparks;

    private int saved;
    private float rest;
    private bool wasSilent;

    public override bool HoldsGun => true;

    protected override void Started()
    {
        ((GunController)gun).numberOfShot = 1;
        (saved, rest) = (0, 0);
        Show();
    }

    protected override void Stopped()
    {
        saved = 0;
        Show();
    }

    protected override void EnemyDied()
    {
        if (rest > 0 || saved >= maxBulletCanBeShot)
            return;
        saved++;
        Show();
    }

    protected override void Tapped(Vector2 place)
    {
        if (!CanAct || saved == 0 || rest > 0)
            return;
        var shots = (GunController)gun;
        shots.numWavePerShot = saved;
        shots.SetUpShot();
        rest = saved * shots.timeDelayForEachWave + timeDelayToNextShot;
        saved = 0;
        Show();
    }

    protected override void OnFrame()
    {
        rest -= Time.Delta;
        if (drone.isSilent && !wasSilent)
        {
            saved = 0;
            Show();
        }
        wasSilent = drone.isSilent;
    }

    private void Show()
    {
        sparks.Rate = saved < maxBulletCanBeShot ? saved : SparksWhenFull;
        if (saved > 0 && !sparks.IsPlaying)
            sparks.Play();
        else if (saved == 0)
            sparks.Stop();
    }
}

/// <summary>Every death sets its gun off; meanwhile another one fires a little.</summary>
public class DroneAnswersKills : DroneTimedGun
{
    /// <summary>Seconds for which it is small and rests after a volley; 0 is always ready.</summary>
    public float timeDelayToNextShot;

    private float rest;

    public override bool HoldsGun => true;

    protected override void Started()
    {
        base.Started();
        ((GunController)gun).numberOfShot = 1;
        rest = 0;
    }

    protected override void EnemyDied()
    {
        if (drone.isPause || rest > 0 || gun.currentState == IGunController.State.shot)
            return;
        gun.SetUpShot();
        if (timeDelayToNextShot <= 0)
            return;
        rest = timeDelayToNextShot;
        var figure = drone.Object.Find("Figure");
        Tween.Sequence().Append(Tween.Scale(figure, 0.6f, 0.2f)).Append(Tween.Scale(figure, 0.6f, MathF.Max(rest - 0.4f, 0))).Append(Tween.Scale(figure, 1, 0.2f)).LinkTo(figure);
    }

    protected override void OnFrame() => rest -= Time.Delta;
}

/// <summary>Sets out decoys: where its gun kills somebody, or beside the ship after each special skill.</summary>
public class DroneLeavesDecoys : DroneBehaviour
{
    public Template puppetPrefab;

    /// <summary>From 0 to 1, for each kill; 0 is after special skills.</summary>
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
        if (IsAtWork && enemy is { isBoss: false } && World.Random.Value < createPuppetRate)
            PuppetController.SetOut(puppetPrefab, enemy.Object.Position, timeLifeOfPuppet, hpOfPuppet);
    }

    private IBulletInfo ShotOfBlast()
    {
        if (guns.Count == 0)
            return null;
        var shot = new IBulletInfo();
        shot.Init(guns[0]);
        return shot;
    }
}

/// <summary>Finds something useful among those who fall.</summary>
public class DroneFindsPickups : DroneBehaviour
{
    /// <summary>Drawn by weight.</summary>
    public List<ItemTypeDrop> listItem = [];

    public int totalEnemiesToKill = 12;

    /// <summary>Units above the drone.</summary>
    public RandomValue velocity = new(2, 4);

    private int currentEnemiesKilled;

    protected override void EnemyDied()
    {
        if (++currentEnemiesKilled <= totalEnemiesToKill || Battle is not { } battle || battle.waveManager is { } waves && waves.indexWave == waves.indexWaveToFightBoss)
            return;
        currentEnemiesKilled = 0;
        float draw = World.Random.Value * listItem.Sum(static drop => drop.weight);
        foreach (var drop in listItem)
        {
            if ((draw -= drop.weight) >= 0)
                continue;
            battle.itemManager.CreateItem(drop.item, drone.Object.Position, drone.Object.Position + new Vector2(0, velocity.Random()));
            return;
        }
    }
}
