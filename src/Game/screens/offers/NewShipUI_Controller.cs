using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The newest ship, where it can be won now, and two others that are worth a look.</summary>
public class NewShipUI_Controller : IPopupController
{
    private IMountInfo.MountType mountType;
    private FormationPrefabHolder formationUiLoader;
    private Image rays, glow;
    private Text txtName, txtGetNow;
    private List<NewShipWay> ways = [];
    private List<NewShipOther> others = [];

    private static MainMenuScreenController? Menu => MainMenuScreenController.instance;

    private MountDetail Ship => DataManager.Instance.mountData.ShipOf(mountType);

    public override void StartShow()
    {
        var info = IMountInfo.Of(mountType);
        string name = info.mountName;
        formationUiLoader.Show(info.models[^1]);
        rays.Palette = glow.Palette = info.element.ToString();
        txtName.Content = Markup.Named(info.element, name);
        txtGetNow.Content = FBUtils.SafeStringFormat(Terms.Get("UI/GetShipNow"), Markup.Coloured(name, "#FFD97A"));
        ways.ForEach(way => way.Refresh(() => Leave(() =>
        {
            // What rests leads to the ship itself, which says how far the player is.
            if (way.IsOpen)
                Menu?.GoToShipOf(way.Screen);
            else
                Menu?.GoToMountDetail(Ship);
        })));
        others.ForEach(other => other.Refresh(ship => Leave(() => Menu?.GoToMountDetail(ship))));
        TakeBackKey("NewShipUIController_OnCloseClicked", Close);
        Show();
    }

    private void Leave(Action next)
    {
        if (isClosing)
            return;
        var then = onClose;
        onClose = () =>
        {
            then?.Invoke();
            next();
        };
        Close();
    }
}

/// <summary>It is not there yet: only its shadow is.</summary>
public sealed class NewShipUI_ComingSoon_Controller : IPopupController
{
    private IMountInfo.MountType mountType;
    private FormationPrefabHolder formationUiLoader;

    public override void StartShow()
    {
        formationUiLoader.ShowUnknown(IMountInfo.Of(mountType).models[^1]);
        TakeBackKey("NewShipUIController_OnCloseClicked", Close);
        Show();
    }
}

/// <summary>A place where the new ship's soul stones are.</summary>
public sealed class NewShipWay : Component
{
    private ScreenID screen;
    private Text line;
    private Button button;

    public ScreenID Screen => screen;

    public bool IsOpen => MainMenuScreenController.CanGoTo(screen) && (ScreenTable.Of(screen)!.Event is not { } season || season.IsEventActive);

    public void Refresh(Action go)
    {
        var row = ScreenTable.Of(screen);
        Object.Active = row is { Exists: true };
        if (row is not { Exists: true })
            return;
        line.Content = IsOpen ? Markup.Coloured(Terms.Get("EggDetail/OpenNow"), Markup.Gain) : row.IsOpen ? Terms.Get("MountPetDetail/NotOpenNow") : row.WhatOpens;
        button.Click = go;
    }
}

/// <summary>Another ship, as long as the player lacks it.</summary>
public sealed class NewShipOther : Component
{
    private IMountInfo.MountType mountType;
    private FormationPrefabHolder hull;
    private Image glow;
    private Text txtName;
    private Button button;

    public void Refresh(Action<MountDetail> go)
    {
        var ship = DataManager.Instance.mountData.GetMountDetail(mountType);
        Object.Active = ship is { hasSummoned: false };
        if (ship is not { hasSummoned: false })
            return;
        hull.Show(ship.GetCurrentModelInfo());
        glow.Palette = ship.element.ToString();
        txtName.Content = ship.myInfo.mountName;
        button.Click = () => go(ship);
    }
}
