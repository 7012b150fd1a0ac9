using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Leads a column of cadets. They come with time or with each level-up, fly one behind the other and fire; a hit ends one,
/// and the others close up. When the ship falls they hide, and come back with it. Some columns are thrown at whoever comes
/// near, one cadet after the other.
/// </summary>
public class DroneColumn : DroneBehaviour
{
    private const float TimeToDrawBack = 0.66f;
    private const float HalfOfBar = 0.22f;
    private const float HeightOfBar = -0.4f;

    /// <summary>From one to the next.</summary>
    private const float Distance = 0.5f;

    public Template minionPrefab;

    /// <summary>The drone itself not counted.</summary>
    public int maxMinionAmount = 4;

    /// <summary>Seconds; 0 is only with level-ups.</summary>
    public float delayGenerateMinion = 10;

    /// <summary>The drone's gun throws them at who is so near. 0 never does.</summary>
    public float distanceMin;

    /// <summary>Places around the drone where they wait to be thrown, the next one first. Without them each follows the one before it.</summary>
    public List<Vector2> places = [];

    /// <summary>Fills below the drone until the next one comes.</summary>
    public Line fill;

    private readonly List<DroneCadet> listMinion = [];
    private float timer;

    /// <summary>Seconds until the first cadet flies off; 0 while nobody is near.</summary>
    private float drawsBack;

    public override bool HoldsGun => distanceMin > 0;

    public int Count => listMinion.Count;

    public override void LevelPickedUp()
    {
        if (!IsAtWork)
            return;
        foreach (var cadet in listMinion)
            cadet.GetItemLevelUp();
        if (delayGenerateMinion <= 0)
            CreateMinion();
    }

    public override void GunInstalled()
    {
        if (!HoldsGun)
            return;
        ((GunController)gun).numberOfShot = 1;
        gun.isCalled = true;
    }

    public override void Left()
    {
        for (int i = listMinion.Count - 1; i >= 0; i--)
            listMinion[i].SelfDestruction();
    }

    protected override void Started()
    {
        (timer, drawsBack) = (0, 0);
        foreach (var cadet in listMinion)
            cadet.Return();
        if (HoldsGun && listMinion.Count == 0)
            CreateMinion();
    }

    protected override void Stopped()
    {
        fill.Enabled = false;
        foreach (var cadet in listMinion)
            cadet.Hide();
    }

    protected override void OnFrame()
    {
        if (!IsAtWork || drone.isPause || GamePlayManager.Current.IsEnding)
            return;
        Generate();
        // A silence does not keep them from being thrown.
        if (HoldsGun && listMinion.Count > 0)
            Throw((GunController)gun);
    }

    public void RemoveMinion(DroneCadet cadet)
    {
        listMinion.Remove(cadet);
        for (int i = 0; i < listMinion.Count; i++)
            Place(listMinion[i], i);
    }

    /// <summary>The others close up where one is gone without having said so.</summary>
    public void RemoveListMinion()
    {
        for (int i = listMinion.Count - 1; i >= 0; i--)
        {
            if (!listMinion[i].Alive())
                RemoveMinion(listMinion[i]);
        }
    }

    private void Place(DroneCadet cadet, int index)
    {
        if (index < places.Count)
            cadet.Follow(drone.Object, places[index]);
        else
            cadet.Follow(index == 0 ? drone.Object : listMinion[index - 1].Object, new(0, -Distance));
    }

    /// <summary>The time for a lost one begins with its loss.</summary>
    private void Generate()
    {
        RemoveListMinion();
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
        Place(cadet, listMinion.Count);
        cadet.Join(this);
        listMinion.Add(cadet);
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.createMinion);
    }

    /// <summary>Whoever set it off may have gone meanwhile: it takes the nearest.</summary>
    private void Throw(GunController thrower)
    {
        var first = listMinion[0];
        if (drawsBack <= 0)
        {
            if (FindTargetController.FindEnemyInArea(drone.Object.Position, distanceMin) == null)
                return;
            drawsBack = TimeToDrawBack;
            first.DrawBack(TimeToDrawBack);
        }
        else if ((drawsBack -= Time.Delta) <= 0)
        {
            thrower.Object.Position = first.Object.Position;
            thrower.SetTarget(FindTargetController.FindEnemyInArea(first.Object.Position, float.PositiveInfinity));
            thrower.SetUpShot();
            first.Leave();
        }
    }
}

/// <summary>One of a column: follows whoever flies before it and falls with the first hit.</summary>
public class DroneCadet : Component
{
    private const float SpeedFollow = 9;
    private const float SizeDrawnBack = 1.5f;

    /// <summary>Its gun; null for those that only wait to be thrown.</summary>
    public IGunController? gunController;

    public Sprite look;
    public Template effDiePrefab;

    private DroneColumn? column;
    private SceneObject? leader;
    private Vector2 place;
    private int level;
    private int levelUps;

    /// <summary>As strong as the drone was when the battle began: it has to earn its own level-ups.</summary>
    public void Join(DroneColumn column)
    {
        this.column = column;
        look.Palette = column.drone.element.Palette();
        if (gunController == null)
            return;
        gunController.SetParameterBonusFromHost(column.drone.parameterBonus);
        gunController.currentElementOfBullet = column.drone.element;
        gunController.Install(column.drone, 1);
        (level, levelUps) = (column.drone.petDetail?.level ?? 1, 0);
        Arm(gunController);
    }

    /// <summary>As many as a drone can take.</summary>
    public void GetItemLevelUp()
    {
        if (gunController == null || levelUps >= (column!.drone.petDetail?.myInfo.maxItemLevelUpCanCollect ?? 0))
            return;
        levelUps++;
        Arm(gunController);
    }

    private void Arm(IGunController gun) => column!.drone.Arm(gun, column.share, level + levelUps);

    /// <summary>At a place beside somebody.</summary>
    public void Follow(SceneObject leader, Vector2 place) => (this.leader, this.place) = (leader, place);

    /// <summary>Until the ship is back.</summary>
    public void Hide()
    {
        gunController?.SetUpStopShot();
        Calm();
        Object.Active = false;
    }

    public void Return()
    {
        Object.Active = true;
        Object.Position = leader!.Position;
    }

    /// <summary>Before it is thrown.</summary>
    public void DrawBack(float seconds) => Tween.Scale(look.Object, SizeDrawnBack, seconds).Eased(Ease.InSine);

    public void SelfDestruction()
    {
        if (Object.ActiveInScene)
            Battle?.effectManager?.CreateEffect(effDiePrefab, Object.Position);
        Leave();
    }

    public void Leave() => Object.Despawn();

    protected override void OnDespawned()
    {
        gunController?.ResetData();
        Calm();
        column?.RemoveMinion(this);
        (column, leader) = (null, null);
    }

    protected override void OnFrame()
    {
        if (leader.Alive())
            Object.Position = Vector2.Lerp(Object.Position, leader.Position + place, Math.Clamp(SpeedFollow * Time.Delta, 0, 1));
        if (gunController == null || column == null)
            return;
        if (column.drone.isSilent)
            gunController.PauseShot();
        else if (gunController.currentState == IGunController.State.shot)
            gunController.ResumeShot();
        else
            gunController.SetUpShot();
    }

    protected override void OnContactEnter(Collider other)
    {
        if (column == null || other.Object.Tag is not (Constant.tagEnemy or Constant.tagBulletOfEnemy or Constant.tagExplosion))
            return;
        HitEffects.EndShot(other);
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.playerHit);
        SelfDestruction();
    }

    private void Calm()
    {
        Tween.KillAll(look.Object);
        look.Object.LocalScale = Vector2.One;
    }

    private static GamePlayManager? Battle => GamePlayManager.instance;
}
