using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A captive. Nothing hurts it; the ship sets it free by staying with it for two seconds.</summary>
public class Hostage01Controller : MonsterWithCustomPathController
{
    private const float TIME_TO_RESCUE = 2;
    private const int DIAMOND_RESCUE = 1;
    private const float TimeToCheer = 0.5f;

    /// <summary>Of the square around the ship that counts.</summary>
    private static readonly Vector2 reachOfShip = Vector2.One;

    public Sprite _fillGauge;

    /// <summary>Shown when the hostage is free.</summary>
    public SceneObject goComplete;

    /// <summary>It gives its drops; without any a diamond.</summary>
    public bool hasDropItem;

    public RandomValue numItem = new(2, 4);
    public Template notificationController;
    public AudioClip sfxCall;
    public AudioClip sfxFree;

    private float _timerRescue;
    private float timeToGo;
    private bool hasCalled;

    public Hostage01Controller() => SkipCountEnemyKilled = cannotTurnToGold = cannotBePushed = true;

    public override TypeEnemy typeEnemy => TypeEnemy.Hostage_01;

    public override bool canBeDamaged { get => false; set => base.canBeDamaged = value; }

    public override void Run()
    {
        base.Run();
        (_timerRescue, timeToGo, hasCalled) = (0, 0, false);
        _fillGauge.Object.Active = true;
        _fillGauge.FillAmount = 0;
        goComplete.Active = false;
    }

    /// <summary>Shots fly past.</summary>
    public override void SetUpHit(IBulletInfo bulletInfo, Vector2 posOfHit)
    {
    }

    public override bool CanAddEffectHit() => false;

    /// <summary>Who is free gives thanks, also when the view ends before the cheering does.</summary>
    public override void Escape()
    {
        if (IsFighting && timeToGo > 0)
            GiveThanks();
        else
            base.Escape();
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (!IsFighting)
            return;
        if (timeToGo > 0)
        {
            if ((timeToGo -= Time.Delta) <= 0)
                GiveThanks();
            return;
        }
        if (!hasCalled && state == State.attack)
        {
            hasCalled = true;
            AudioManager.PlaySound(sfxCall);
        }
        _timerRescue = MathF.Max(0, _timerRescue + (IsWithShip() ? Time.Delta : -Time.Delta));
        _fillGauge.FillAmount = _timerRescue / TIME_TO_RESCUE;
        if (_timerRescue < TIME_TO_RESCUE)
            return;
        timeToGo = TimeToCheer;
        _fillGauge.Object.Active = false;
        goComplete.Active = true;
        AudioManager.PlaySound(sfxFree);
    }

    private bool IsWithShip()
    {
        if (Battle?.Mount is not { } ship)
            return false;
        var way = Vector2.Abs(ship.Object.Position - bodyCentre);
        var room = (reachOfShip + bodyCharInfo.bodySize) / 2;
        return way.X < room.X && way.Y < room.Y;
    }

    private void GiveThanks()
    {
        if (hasDropItem && drops != null)
            Battle?.itemManager?.CreateItems(drops.listItemCanDrop, World.Random.Range((int)numItem.min, (int)numItem.max), Object.Position);
        else
        {
            Battle?.effectManager?.CreateEffect(notificationController, Object.Position);
            DataHelper.UpdateBalance(PriceInfo.Currency.diamond, DIAMOND_RESCUE, "battle", "null", "rescue_hostage", "null");
        }
        var free = callbackDie;
        callbackDie = null;
        free?.Invoke();
        DestroyEnemy();
    }
}
