using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A ticket that makes one upgrade likelier, used or not.</summary>
public sealed class UseUpgradeTicketButton : Component
{
    private const float Faint = 0.5f;

    public Action? onChangeCb;

    private ItemInfo.ItemID itemId;
    private Toggle toggleButtonController;
    private CanvasGroup canvasGroup;
    private Image iconImage;
    private Text stockText;
    private Text addPercentText;

    public ItemInfo.ItemID Item => itemId;

    public bool IsOn => toggleButtonController.On;

    private int Stock => Purse.Of(itemId);

    /// <summary>Not used, with the stock as it is now.</summary>
    public void DoReset()
    {
        var info = ItemInfo.Of(itemId);
        iconImage.Picture = info.icon;
        Object.Get<Hint>()!.Text = $"{info.myName}<br><size=80%>{info.description}</size>";
        addPercentText.Content = string.Create(CultureInfo.InvariantCulture, $"+{ItemInfo.GetPercentUpgradeEquipmentTicket(itemId)}%");
        toggleButtonController.SetSilently(false);
        Refresh();
    }

    protected override void OnCreated() => toggleButtonController.Changed = isOn =>
    {
        if (isOn && Stock < 1)
        {
            toggleButtonController.SetSilently(false);
            if (WayToMore.Of(itemId).Count > 0)
                ApplicationManager.PromptForItem(itemId, 1);
            else
                PopupManager.Instance.CreateToast(Terms.Get("UI/YouDontHaveAnyLuckyTicket"));
            return;
        }
        Refresh();
        onChangeCb?.Invoke();
    };

    /// <summary>The stock may have changed.</summary>
    public void Refresh()
    {
        stockText.Content = string.Create(CultureInfo.InvariantCulture, $"x{Stock - (IsOn ? 1 : 0)}");
        addPercentText.Color = Color.Parse(IsOn ? Markup.Gain : "#FFF3D6");
        canvasGroup.Alpha = Stock > 0 ? 1 : Faint;
    }
}
