using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Leads a column of cadets. They come with time or with each level-up, fly one behind the other and fire; a hit ends one,
/// and the others close up. Some columns are thrown at whoever comes near, one cadet after the other.
/// </summary>
public class DroneColumn : DroneBehaviour
{
    private const float TimeBetweenLaunches = 0.67f;
    private const float HalfOfBar = 0.22f;
    private const float HeightOfBar = -0.4f;

    public Template minionPrefab;

    /// <summary>The drone itself not counted.</summary>
    public int maxMinionAmount = 4;

    /// <summary>Seconds; 0 is only with level-ups.</summary>
    public float delayGenerateMinion = 10;

    /// <summary>They fly ahead of it in a row of their own, and the drone's gun throws them at who is so near. 0 never does.</summary>
    public float distanceMin;

    /// <summary>Fills below the drone until the next one comes.</summary>
    public Line fill;

    private readonly List<DroneCadet> listMinion = [];
    private float timer;
    private float left;
    private int levelUps;

    public override bool HoldsGun => distanceMin > 0;

    public int Count => listMinion.Count;

    public override void Armed()
    {
        int collected = drone.currentLevel - (drone.petDetail?.level ?? 1);
        if (IsAtWork && collected > levelUps)
        {
            foreach (var cadet in listMinion)
                cadet.Arm(cadet.Level + 1);
            if (delayGenerateMinion <= 0)
                CreateMinion();
        }
        levelUps = collected;
    }

    protected override void Started()
    {
        if (HoldsGun)
            ((GunController)gun).numberOfShot = 1;
        (timer, left) = (0, 0);
        CreateMinion();
    }

    protected override void Stopped()
    {
        fill.Enabled = false;
        for (int i = listMinion.Count - 1; i >= 0; i--)
            listMinion[i].SelfDestruction();
        listMinion.Clear();
    }

    protected override void OnFrame()
    {
        if (!IsAtWork || drone.isPause)
            return;
        Generate();
        left -= Time.Delta;
        if (distanceMin > 0 && left <= 0 && !drone.isSilent && listMinion.Count > 0)
            Launch();
    }

    public void RemoveMinion(DroneCadet cadet)
    {
        listMinion.Remove(cadet);
        for (int i = 0; i < listMinion.Count; i++)
            listMinion[i].Follow(i == 0 ? drone.Object : listMinion[i - 1].Object);
    }

    /// <summary>The time for a lost one begins with its loss.</summary>
    private void Generate()
    {
        if (delayGenerateMinion <= 0 || listMinion.Count >= maxMinionAmount)
            timer = 0;
        else if ((timer += Time.Delta) >= delayGenerateMinion)
        {
            timer = 0;
            CreateMinion();
        }
        fill.Enabled = timer > 0;
        fill.Set(new(-HalfOfBar, HeightOfBar), new(-HalfOfBar + 2 * HalfOfBar * timer / MathF.Max(delayGenerateMinion, 1), HeightOfBar));
    }

    private void CreateMinion()
    {
        if (listMinion.Count >= maxMinionAmount)
            return;
        var cadet = Pools.Of(Constant.poolNameBulletsOfPlayer).Spawn<DroneCadet>(minionPrefab, drone.Object.Position);
        cadet.Join(this, listMinion.Count == 0 ? drone.Object : listMinion[^1].Object);
        listMinion.Add(cadet);
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.createMinion);
    }

    private void Launch()
    {
        if (gun is not GunController thrower || FindTargetController.FindEnemyInArea(drone.Object.Position, distanceMin) is not { } target)
            return;
        left = TimeBetweenLaunches;
        var cadet = listMinion[0];
        thrower.Object.Position = cadet.Object.Position;
        thrower.SetTarget(target);
        thrower.SetUpShot();
        cadet.Leave();
    }
}

/// <summary>One of a column: follows whoever flies before it and falls with the first hit.</summary>
public class DroneCadet : Component
{
    private const float Distance = 0.5f;
    private const float SpeedFollow = 9;

    /// <summary>Null for those that only wait to be thrown.</summary>
    public IGunController gunController;

    public Sprite look;
    public Template effDiePrefab;

    private DroneColumn column;
    private SceneObject leader;

    public int Level { get; private set; }

    /// <summary>As strong as the drone was when the battle began: it has to earn its own level-ups.</summary>
    public void Join(DroneColumn column, SceneObject leader)
    {
        (this.column, this.leader) = (column, leader);
        look.Palette = column.drone.element.Palette();
        if (gunController == null)
            return;
        gunController.SetParameterBonusFromHost(column.drone.parameterBonus);
        gunController.currentElementOfBullet = column.drone.element;
        gunController.Install(column.drone, 1);
        Arm(column.drone.petDetail?.level ?? 1);
        gunController.SetUpShot();
        if (column.drone.isSilent)
            gunController.PauseShot();
    }

    public void Arm(int level)
    {
        Level = level;
        if (gunController != null)
            column.drone.Arm(gunController, column.share, level);
    }

    public void Follow(SceneObject leader) => this.leader = leader;

    public void SelfDestruction()
    {
        if (!Object.IsThere())
            return;
        Battle?.effectManager?.CreateEffect(effDiePrefab, Object.Position);
        Leave();
    }

    public void Leave() => Object.Despawn();

    protected override void OnDespawned()
    {
        gunController?.ResetData();
        column?.RemoveMinion(this);
        (column, leader) = (null, null);
    }

    protected override void OnFrame()
    {
        if (leader.Alive())
            Object.Position = Vector2.Lerp(Object.Position, leader.Position - new Vector2(0, Distance), Math.Clamp(SpeedFollow * Time.Delta, 0, 1));
        if (gunController is not { currentState: IGunController.State.shot } || column == null || gunController.canShot != column.drone.isSilent)
            return;
        if (column.drone.isSilent)
            gunController.PauseShot();
        else
            gunController.ResumeShot();
    }

    protected override void OnContactEnter(Collider other)
    {
        if (column == null || other.Object.Tag is not (Constant.tagEnemy or Constant.tagBulletOfEnemy or Constant.tagExplosion))
            return;
        HitEffects.EndShot(other);
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.playerHit);
        SelfDestruction();
    }

    private static GamePlayManager Battle => GamePlayManager.instance;
}
