/*
 * Sets the image of a pickup notice to the picture that belongs to the given type; Init does this
 * and has to be called whenever the type changes.
 */
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Says with a picture which pickup was taken.</summary>
public sealed class PowerUp_NotificationController : EffectController
{
    public enum Type
    {
        SuperShotPowerUp,
        DoubleScorePowerUp,
        SpecialSkillPowerUp,
        CollectEgg,
        TeamLevelUp,
    }

    private Picture superShotPowerUpSprite, doubleScorePowerUpSprite, specialSkillPowerUpSprite, collectEggSprite, teamLevelUpSprite;
    private Image mySprite;

    /// <summary>
    /// A value outside the enum gets the current picture assigned again, so nothing changes on
    /// screen.
    /// </summary>
    public void Init(Type type) => mySprite.Picture = type switch
    {
        Type.SuperShotPowerUp => superShotPowerUpSprite,
        Type.DoubleScorePowerUp => doubleScorePowerUpSprite,
        Type.SpecialSkillPowerUp => specialSkillPowerUpSprite,
        Type.CollectEgg => collectEggSprite,
        Type.TeamLevelUp => teamLevelUpSprite,
        _ => mySprite.Picture,
    };
}
