using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Falls through the view. A line shows its way first, unless it comes from the side. Shots break it; a special skill does it at
/// once, unless it is a stone. Nobody counts it.
/// </summary>
public class MeteorController : IMonsterController
{
    /// <summary>Above the view, where it waits until its line has been seen.</summary>
    private const float Above = 1.5f;

    /// <summary>Units a second at the base level.</summary>
    public RandomValue baseSpeed = new(3, 4.5f);

    public bool isStone;

    /// <summary>Each time it is another one of those in <see cref="DOMeteorData"/>.</summary>
    public bool changesLook;

    public Template prefabMeteorWarning;
    public MeteorWarningController.TypeMeteor typeMeteor;

    /// <summary>Seconds.</summary>
    public float timeDelayToSpawnMeteor = 1.4f;

    private Held<MeteorWarningController> warning;
    private float currentSpeed;
    private bool startsOnTheRight;

    public MeteorController()
    {
        countsAs = Tally.Nothing;
        SkipCountEnemyKilled = cannotBeFrozen = true;
    }

    public override void Install(int hpLevel, int atkLevel, int index)
    {
        if (isInstalled)
            return;
        base.Install(hpLevel, atkLevel, index);
        canBeDamaged = false;
        currentSpeed = baseSpeed.Random() * moveSpeedMultiplierThisLevel;
        if (changesLook && DOMeteorData.Instance.arrMeteorData is { Count: > 0 } looks)
            Wear(World.Random.Pick(looks));
    }

    public override void Run()
    {
        base.Run();
        canBeDamaged = false;
        if (prefabMeteorWarning == null)
        {
            StartMove();
            return;
        }
        warning = new(Pools.Of(Constant.poolNameEffectOfEnemy).Spawn<MeteorWarningController>(prefabMeteorWarning, Object.Position));
        warning.Current!.Show(typeMeteor, timeDelayToSpawnMeteor, Object.Position.X, index);
        Object.Position = new(Object.Position.X, Constant.CameraTopRight().Y + Above);
    }

    public override void SetUpHit(IBulletInfo bulletInfo, Vector2 posOfHit)
    {
        if (!canBeDamaged)
            return;
        if (bulletInfo.style == IBulletInfo.BulletStyle.skill && !isStone)
            SetUpDie();
        else
            base.SetUpHit(bulletInfo, posOfHit);
    }

    // Before it falls, shots fly past and nothing draws it in.

    public override bool CanAddEffectHit() => canBeDamaged && base.CanAddEffectHit();

    public override void SetUpGravitated(GravityInfo gravityInfo)
    {
        if (canBeDamaged)
            base.SetUpGravitated(gravityInfo);
    }

    public override void ResetData()
    {
        base.ResetData();
        warning.Current?.SelfDestruction();
        warning = default;
        Object.LocalScale = Vector2.One;
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (!IsFighting || IsHeld)
            return;
        if (warning.Current is { } line)
        {
            Object.Position = new(line.Object.Position.X, Object.Position.Y);
            if (!line.IsOver)
                return;
            warning = default;
            StartMove();
        }
        // Along its own lower side.
        Object.Position += Angles.Direction(Object.Rotation - 90) * currentSpeed * pace * Time.Delta;
        var room = Constant.HalfSizeOfCamera() + bodyCharInfo.sizeOnCamera / 2;
        var place = Object.Position;
        if (place.Y < -room.Y || (startsOnTheRight ? place.X < -room.X : place.X > room.X))
            DestroyEnemy();
    }

    private void Wear(MeteorData look)
    {
        foreach (var part in myBodyPartRenderers)
            part.Picture = look.sprite;
        Object.LocalScale = new(look.scale);
        hp = maxHp *= look.hpRatio;
    }

    private void StartMove()
    {
        canBeDamaged = true;
        startsOnTheRight = Object.Position.X >= 0;
    }
}

/// <summary>A line down the view where a meteor is about to fall.</summary>
public class MeteorWarningController : EffectController
{
    public enum TypeMeteor
    {
        /// <summary>Where the wave put it.</summary>
        Custom,

        Random,

        /// <summary>Where the ship is.</summary>
        Orientate,

        /// <summary>It follows the ship.</summary>
        Pursue,

        OrientateAndPursue,
    }

    private const float SpeedOfPursuit = 3;
    private const float TimeToFade = 0.2f;
    private const float BlinksPerSecond = 4;

    public Sprite myLine;

    /// <summary>Columns that can be drawn.</summary>
    public RandomValue limX = new(-2.4f, 2.4f);

    private TypeMeteor type;
    private float timeDelayToSpawn;
    private float age;

    /// <summary>It has been seen long enough.</summary>
    public bool IsOver => age >= timeDelayToSpawn;

    private static SceneObject? Ship => GamePlayManager.instance?.playerManager?.GetMount();

    public void Show(TypeMeteor type, float seconds, float column, int index)
    {
        (this.type, timeDelayToSpawn, age) = (type, seconds, 0);
        myLine.Order = index;
        Object.Position = new(type switch
        {
            TypeMeteor.Random or TypeMeteor.Pursue => limX.Random(),
            TypeMeteor.Orientate or TypeMeteor.OrientateAndPursue => Ship?.Position.X ?? 0,
            _ => column,
        }, 0);
    }

    protected override void OnFrame()
    {
        age += Time.Delta;
        if (!IsOver && type is TypeMeteor.Pursue or TypeMeteor.OrientateAndPursue && Ship is { } ship)
        {
            float step = SpeedOfPursuit * Time.Delta;
            Object.Position += new Vector2(Math.Clamp(ship.Position.X - Object.Position.X, -step, step), 0);
        }
        float left = 1 - MathF.Max(0, age - timeDelayToSpawn) / TimeToFade;
        myLine.Color = Color.White with { A = left * (0.4f + 0.25f * MathF.Cos(age * BlinksPerSecond * MathF.Tau)) };
        if (left <= 0)
            SelfDestruction();
    }
}
