using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The hangar: a ship on its platform, and below it what can be done with ships and drones.</summary>
public sealed class UIUpgradeScreen : PanelController
{
    public enum Tab
    {
        Ship,
        Ships,
        Drones,
    }

    /// <summary>Opens with the next appearance.</summary>
    public Tab currentTab;

    /// <summary>Shown by the next appearance in place of the ship that flies.</summary>
    public MountDetail forceOpenMountDetail;

    private UIMountDetail_Controller mountDetailController;

    /// <summary>In the order of <see cref="Tab"/>, as the pages.</summary>
    private List<Toggle> tabs = [];

    private List<SceneObject> pages = [];

    public override void PanelWillAppear()
    {
        base.PanelWillAppear();
        mountDetailController.StartShow(forceOpenMountDetail ?? DataManager.Instance.mountData.currentMountDetail);
        forceOpenMountDetail = null;
        ShowTab(currentTab);
    }

    public void ShowTab(Tab tab)
    {
        currentTab = tab;
        for (int i = 0; i < tabs.Count; i++)
        {
            tabs[i].SetSilently(i == (int)tab);
            pages[i].Active = i == (int)tab;
        }
        mountDetailController.StartRefresh();
    }

    public void ButtonCloseOnClick() => MainMenuScreenController.instance.GoHome();

    protected override void OnCreated()
    {
        for (int i = 0; i < tabs.Count; i++)
        {
            var tab = (Tab)i;
            tabs[i].Changed = isOn =>
            {
                if (isOn)
                    ShowTab(tab);
            };
        }
    }
}
