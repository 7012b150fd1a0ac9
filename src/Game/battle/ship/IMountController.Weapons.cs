using Cindertide.Engine;

namespace Cindertide.Game;

// At most one of them shoots, and none beside a dual gun: the newest pickup ends what runs.
public partial class IMountController
{
    private Dictionary<TypePowerUp, TemporaryWeapon> weapons;

    /// <summary>The weapon of a power-up, for a while. A super shot is the ship's own.</summary>
    public virtual void GetItemWeapon(TypePowerUp weapon)
    {
        if (!isInstalled || !CheckLogicGamePlay.CheckCanGetItemPowerUpAttack(this) || WeaponOf(weapon == TypePowerUp.SuperShot ? SuperShot : weapon) is not { } controller)
            return;
        if (!controller.IsShooting)
        {
            myCallbackManager.onStopUseOtherTempoGun?.Invoke();
            aura.ShowAttack(aura.Of(controller.aura));
            myCallbackManager.onStopUseOtherTempoGun = controller.End;
        }
        controller.Begin(this, Longer(Lengths.basicTimeUseWeapon, parameterBonus.percentTimeUseAtkPowerUpBonus), () =>
        {
            aura.HideAttack();
            myCallbackManager.onStopUseOtherTempoGun = null;
        });
    }

    private TypePowerUp SuperShot => mountDetail.mountType switch
    {
        IMountInfo.MountType.Pombrel_02 => TypePowerUp.IcePierce,
        IMountInfo.MountType.Pombrel_07 => TypePowerUp.ThunderBall,
        IMountInfo.MountType.Pombrel_08 => TypePowerUp.FireAir,
        IMountInfo.MountType.Pombrel_09 => TypePowerUp.Thorn,
        _ => element switch
        {
            Element.wood => TypePowerUp.HomingLeaf,
            Element.water => TypePowerUp.IceBall,
            _ => TypePowerUp.FireStorm,
        },
    };

    /// <summary>Made when it is first needed; null for one that the squad does not know.</summary>
    private TemporaryWeapon WeaponOf(TypePowerUp weapon)
    {
        weapons ??= [];
        if (!weapons.TryGetValue(weapon, out var made))
            weapons[weapon] = made = Squad?.weapons.GetValueOrDefault(weapon)?.Instantiate<TemporaryWeapon>(Object);
        return made;
    }
}
