#nullable disable
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Leads to a newer version. Who has to take it finds the popup still there on the way back.</summary>
public sealed class PopupUpdate : LoginPopup
{
    private Text txtWords;
    private Button btnLater;

    private string link;
    private bool isForced;
    private Action onUpdate, onLater;

    /// <param name="later">Caption of the other answer.</param>
    public void Init(string words, string link, bool isForced, string later, Action onUpdate = null, Action onLater = null)
    {
        txtWords.Content = words;
        btnLater.Caption = later;
        (this.link, this.isForced, this.onUpdate, this.onLater) = (link, isForced, onUpdate, onLater);
        Begin(isForced ? null : Later);
    }

    public void Update()
    {
        // What a service names may be anything that the system can open.
        DevUtils.OpenLink(FBUtils.IsValidUrl(link) ? link : Constant.LINK_UPDATE);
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
