using Cindertide.Engine;

namespace Cindertide.Game;

// At most one of them shoots, and none beside a dual gun: the newest pickup ends what runs.
public partial class IMountController
{
    /// <summary>Seconds that each weapon shoots while the player learns.</summary>
    private const float TimeInLesson = 10;

    /// <summary>Of its damage, meanwhile.</summary>
    private const float ShareInLesson = 0.75f;

    private readonly Dictionary<TypePowerUp, TemporaryWeapon?> weapons = [];

    /// <summary>Glow without a weapon. The ship may change its element meanwhile.</summary>
    private AuraAttackPowerUpController? litWings;

    /// <summary>The weapon of a power-up, for a while. A super shot is the ship's own.</summary>
    public virtual void GetItemWeapon(TypePowerUp weapon)
    {
        if (!isInstalled || !CheckLogicGamePlay.CheckCanGetItemPowerUpAttack(this) || WeaponOf(weapon) is not { } controller)
            return;
        if (!controller.IsShooting)
        {
            myCallbackManager.onStopUseOtherTempoGun?.Invoke();
            aura.ShowAttack(aura.Of(controller.glow, controller.aura == Element.unknown ? element : controller.aura));
            myCallbackManager.onStopUseOtherTempoGun = controller.GoOut;
        }
        bool isLesson = BattleMode.Current.IsLesson;
        float seconds = isLesson ? TimeInLesson : Longer(controller.timeToUse > 0 ? controller.timeToUse : Lengths.basicTimeUseWeapon, parameterBonus.percentTimeUseAtkPowerUpBonus);
        controller.Begin(this, seconds, () =>
        {
            aura.HideAttack();
            myCallbackManager.onStopUseOtherTempoGun = null;
        }, isLesson ? ShareInLesson : 1);
    }

    /// <summary>The wings glow in the ship's element, or no more. Those that a weapon lets glow go on.</summary>
    public void PlayAnimWingAura(bool visible)
    {
        if (litWings != null && litWings != aura.currentAtkPowerUpAuraController)
            litWings.Hide();
        litWings = visible ? aura.Of(element) : null;
        if (litWings != aura.currentAtkPowerUpAuraController)
            litWings?.SetVisible();
    }

    /// <summary>The pickup of its super shot may come at any time.</summary>
    public void MakeSuperShotReady() => WeaponOf(TypePowerUp.SuperShot)?.MakeReady();

    /// <summary>Made when it is first needed; null for one that the squad does not know.</summary>
    private TemporaryWeapon? WeaponOf(TypePowerUp weapon)
    {
        if (!weapons.TryGetValue(weapon, out var made))
        {
            var template = weapon == TypePowerUp.SuperShot ? Assets.Load<Template>(Roster.Instance.ShipOf(mountDetail.mountType)!.SuperShotPath) : Squad?.weapons.GetValueOrDefault(weapon);
            weapons[weapon] = made = template?.Instantiate<TemporaryWeapon>(Object);
        }
        return made;
    }
}
