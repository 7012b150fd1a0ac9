using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A panel that opens and closes by itself, by its button and by the back key, and is destroyed when it has closed.</summary>
public class UIBasePanelAnimatorController : Component
{
    public Action _onFinishClosing;

    private CanvasGroup _canvasPanelContent;
    private RectFrame _rectPanelContent;
    private Image _imageBackground;
    private Button _buttonBack;

    /// <summary>Of its entry on the back-key stack.</summary>
    private string _panelName = "";

    public void OnNeedShowPanel(string name = null)
    {
        _panelName = name ?? _panelName;
        Object.Active = true;
        PressBackKeyController.instance.RegisterCallback(_panelName, ButtonCloseOnClick);
        CommonTweenFunction.Show(this, _rectPanelContent, _imageBackground, _buttonBack);
    }

    public void ButtonCloseOnClick()
    {
        Object.Active = true;
        PressBackKeyController.instance.RemoveCallback(_panelName);
        CommonTweenFunction.Hide(this, _rectPanelContent, _imageBackground, _buttonBack, () =>
        {
            _canvasPanelContent.Alpha = 0;
            var finished = _onFinishClosing;
            _onFinishClosing = null;
            finished?.Invoke();
            Object.Destroy();
        });
    }
}
