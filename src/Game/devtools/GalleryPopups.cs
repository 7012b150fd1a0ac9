using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A button for every popup in every variant, with short and long words.</summary>
public sealed class GalleryPopups : Component
{
    private const string longText = "Your drones brought home more than the hangar can hold. Sell some of them, or make room for five more, before you fly out again.";

    private Template button;

    protected override void OnStarted()
    {
        var popups = PopupManager.Instance;
        Add("Dialog", () => popups.CreatePopupDialog("Quit", "Leave the game?", "", "", () => Say("yes"), () => Say("no")));
        Add("Dialog, long", () => popups.CreatePopupDialog(
            "extraordinary storage extension", longText, "Extend for 1,250", "Überlegungszeit", () => Say("yes"), () => Say("no"), () => Say("x")));
        Add("Dialog, X only", () => popups.CreatePopupDialog("News", longText, "Read on", "", onXBtnClicked: () => Say("x"), hasCancelBtn: false));
        Add("Dialog, danger", () => popups.CreatePopupDialog("Delete", "Delete your account and everything in it?", "Delete", "Keep it", okayBtnType: "red"));
        Add("Dialog, counting", () => popups.CreatePopupDialog("Wait", "", "", "", onUpdateText: () => $"Open for {Time.Now:0} seconds"));
        Add("Message", () => popups.CreatePopupMessage("notice", "The harbour is closed tonight.", "", () => Say("read")));
        Add("Message, long", () => popups.CreatePopupMessage("notice", longText + "<br><br>" + longText, "I understand"));
        Add("Message, heading", () => popups.CreatePopupMessageNoTitle("Foe elements", "Fire burns wood, wood drinks water, water puts out fire."));
        Add("Toast", () => popups.CreateToast("Not enough gold"));
        Add("Toast, long", () => popups.CreateToast(longText));
        Add("Tooltip", from => popups.CreatePopupInfoAutoPosition(new TooltipText("soul stone", Description: "Summons the ship Ashkite and adds to its stars.", YouHaveValue: "12/40"), from));
        Add("Tooltip, long", from => popups.CreatePopupInfoAutoPosition(new TooltipText("extraordinary storage extension", "Until the season ends", longText, "1,250,000", "Refreshes in 02:15"), from));
        Add("Tooltip, plain", () => popups.CreatePopupInfo(longText));
        Add("Rating", () => RateAppController.Open(() => Say("given")));
        Add("Strength", () => CanvasDps.Instance.Show(12480, 13110, forceUseOverlayCanvas: true));
        Add("Loading", () => popups.ShowPopupLoading(true, autoHide: true, autoHideTime: 2));
    }

    private void Add(string name, Action open) => Add(name, _ => open());

    private void Add(string name, Action<RectFrame> open)
    {
        var made = button.Instantiate<Button>(Object);
        made.Object.Name = name;
        made.Caption = name;
        made.Click = () => open(made.Object.Frame);
    }

    private static void Say(string answer) => PopupManager.Instance.CreateToast($"The answer is {answer}");
}
