using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What a ship can do, in words: its special skill first, then what it learns with its stars.</summary>
public sealed class UIPanelShipInfo_Controller : IPopupController
{
    private Text textName;
    private ScrollView scrollView;
    private Template itemPrefab;
    private readonly List<UIMountDetailStatusSkillListItemController> listItem = [];

    public void Init(MountDetail ship)
    {
        textName.Content = ship.myInfo.mountName;
        int active = ship.activeSkills.Count;
        listItem.Show(active + ship.passiveSkills.Count, itemPrefab, scrollView.Content.Object, (item, i) =>
        {
            if (i < active)
                item.ShowActiveSkill(ship, ship.activeSkills[i]);
            else
                item.ShowPassiveSkill(ship, ship.passiveSkills[i - active]);
        });
        scrollView.NormalizedPosition = new(0, 1);
        TakeBackKey("ShipDetail", Close);
        Show();
    }
}
