using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Which element beats which.</summary>
public sealed class PopupElementInfo : IPopupController
{
    /// <param name="autoCloseSeconds">Real time; 0 leaves it to the player.</param>
    public void Init(float autoCloseSeconds)
    {
        TakeBackKey("PopupElementInfo_Close", Close);
        Show();
        if (autoCloseSeconds > 0)
            Tween.Call(autoCloseSeconds, Close).InRealTime().LinkTo(this);
    }
}
