using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Leads to a newer version. Who has to take it finds the popup still there on the way back.</summary>
public sealed class PopupUpdate : LoginPopup
{
    private Text txtWords;
    private Button btnLater;

    /// <summary>Leads to the new version; away where no address is known.</summary>
    private Button btnUpdate;

    private string link;
    private bool isForced;
    private Action? onUpdate, onLater;

    /// <param name="later">Caption of the other answer.</param>
    public void Init(string words, string link, bool isForced, string later, Action? onUpdate = null, Action? onLater = null)
    {
        txtWords.Content = words;
        btnLater.Caption = later;
        // What a service names may be anything that the system can open.
        link = FBUtils.IsValidUrl(link) ? link : Makers.Update;
        btnUpdate.Object.Active = link != "";
        (this.link, this.isForced, this.onUpdate, this.onLater) = (link, isForced, onUpdate, onLater);
        Begin(isForced ? null : Later);
    }

    public void Update()
    {
        DevUtils.OpenLink(link);
        onUpdate?.Invoke();
        if (!isForced)
            Close();
    }

    public void Later()
    {
        onLater?.Invoke();
        Close();
    }
}
