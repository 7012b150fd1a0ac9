using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What the stars of a ship bring besides, and to whom.</summary>
public sealed class UIMountDetailStatusBonusEffectsListController : Component
{
    private ScrollView scrollView;
    private Template prefabItem;
    private readonly List<UIMountDetailStatusBonusEffectsListItemController> listItem = [];

    public void StartShow(MountDetail ship)
    {
        var effects = ship.bonusEffects;
        listItem.Show(effects.Count, prefabItem, scrollView.Content.Object, (item, i) => item.StartShow(effects[i], effects[i].unLocked && ship.hasSummoned));
        scrollView.NormalizedPosition = new(0, 1);
    }
}

/// <summary>One bonus of a ship.</summary>
public sealed class UIMountDetailStatusBonusEffectsListItemController : Component
{
    private const float LockedAlpha = 0.5f;

    private static readonly Color ofShip = Color.Parse("#FFC24B"), ofDrones = Color.Parse("#A9F0FF"), ofAll = Color.Parse("#DCD4FA");

    private Image imgIcon;
    private Text txtBonusEffectName;
    private Text txtBonusEffectDesc;
    private Text txtTag;
    private SceneObject panelLock;
    private Text textStars;

    public void StartShow(BonusEffectDetail effect, bool isUnlocked)
    {
        var info = effect.myInfo;
        imgIcon.Picture = info!.Avatar;
        imgIcon.Color = Color.White.Faded(isUnlocked ? 1 : LockedAlpha);
        txtBonusEffectName.Content = info.Name;
        txtBonusEffectDesc.Content = info.Description;
        txtTag.Content = info.Tag;
        txtTag.Color = info.myTarget switch
        {
            IBonusEffectInfo.Target.SHIP => ofShip,
            IBonusEffectInfo.Target.DRONE => ofDrones,
            _ => ofAll,
        };
        panelLock.Active = !isUnlocked;
        textStars.Content = effect.levelCanBeUnlocked.ToString(CultureInfo.InvariantCulture);
    }
}
