using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The home scene ends where the strip of adverts begins, a little smaller. A button over the strip leads to the card.</summary>
public sealed class BannerBackground : Component
{
    private const float Pause = 0.5f;

    /// <summary>From the edge of the screen, in units of the canvas.</summary>
    private const float PlaceOfClose = 48;

    private Button? close;
    private float height;

    public void OnClickClose()
    {
        DataManager.Instance.playerData.lastTimeClickCloseBannerButton = DateTimeHelper.Instance.GetTimeNow();
        ApplicationManager.enableSave = true;
        Refresh();
        PremiumCardPanel.OpenedFrom = PremiumCardPanel.Way.ClosedBanner;
        MainMenuScreenController.instance?.GoToScreen(ScreenID.Premium);
    }

    protected override void OnEnabled() => StartRoutine(Watch());

    private IEnumerator Watch()
    {
        while (true)
        {
            // Without adverts there is nothing to do, ever.
            if (height > 0 || QvAdsHelper.HeightOfBanner > 0)
                Refresh();
            yield return Wait.RealSeconds(Pause);
        }
    }

    private void Refresh()
    {
        height = QvAdsHelper.HeightOfBanner;
        float middle = BannerAdHelper.IsAtTop ? -height / 2 : height / 2;
        Object.LocalScale = new((1 - height / Canvas.ScreenSize.Y) / View.CanvasScale);
        Object.Frame!.Y = middle / View.CanvasScale;

        close ??= Assets.Load<Template>("ui/banner-close")!.Instantiate(World.Root).GetInChildren<Button>()!;
        close.Click = OnClickClose;
        close.Object.Active = height > 0 && BannerAdHelper.CanClose;
        var frame = close.Object.Frame!;
        frame.AnchorMin = frame.AnchorMax = new(1, BannerAdHelper.IsAtTop ? 1 : 0);
        frame.AnchoredPosition = new(-PlaceOfClose, middle);
    }
}
