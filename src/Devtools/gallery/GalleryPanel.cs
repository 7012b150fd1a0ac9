/*
 * Lets one panel try both ways of moving on: pushed onto the navigation stack, or presented over
 * itself. The back key follows the way it was opened, with Dismiss for a presented panel and Back
 * for a pushed one, while the root registers nothing.
 */
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>A panel of the gallery that leads to others: on the stack, or laid over itself.</summary>
public sealed class GalleryPanel : PanelController
{
    private Template? next;
    private Template? detail;

    public void Next() => panelNavigationController.pushPanelController(Needed(next).Instantiate<PanelController>(), true);

    public void Detail() => PresentPanel(Needed(detail).Instantiate<PanelController>(), true);

    public void Back() => panelNavigationController.PopPanelController(true);

    public void ToTheFirst() => panelNavigationController.PopToPanelController(panelNavigationController.rootPanel, true);

    /// <summary>
    /// Only for a panel that is presented, as presentingPanel is null otherwise. Destroy is handed
    /// over to be called by the dismissal.
    /// </summary>
    public void Dismiss() => presentingPanel!.DismissPanel(true, Object.Destroy);

    public override void PanelDidAppear()
    {
        base.PanelDidAppear();
        if (presentingPanel != null)
            PressBackKeyController.instance.RegisterCallback(this, "GalleryPanel_Dismiss", Dismiss);
        else if (panelNavigationController.rootPanel != this)
            PressBackKeyController.instance.RegisterCallback(this, Object.Name, Back);
    }

    public override void PanelWillDisappear()
    {
        base.PanelWillDisappear();
        // Must choose the name by the same test as PanelDidAppear, or the callback would stay
        // registered.
        PressBackKeyController.instance.RemoveCallback(presentingPanel != null ? "GalleryPanel_Dismiss" : Object.Name);
    }
}
