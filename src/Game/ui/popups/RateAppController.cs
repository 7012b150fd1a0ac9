using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Asks how the player likes the game. Five stars lead to its page in the store.</summary>
public sealed class RateAppController : IPopupController
{
    private const string BackKey = "RateAppController_OnButtonBackClicked";

    private Button btnRate;
    private EmotionController face;

    /// <summary>The stars from left to right.</summary>
    private List<Button> stars = [];

    private Picture starOn;
    private Picture starOff;
    private int star;

    private static RemindRatingData Data => DataManager.Instance.remindRatingData;

    public static RateAppController? Open(Action? onClosed = null) => PopupManager.Instance.Open<RateAppController>("popups/rate-app", popup =>
    {
        popup.onClose = onClosed;
        popup.TakeBackKey(BackKey, popup.Close);
        popup.Choose(0);
        popup.Show();
    });

    /// <summary>Number of stars.</summary>
    public void Choose(int number)
    {
        star = number;
        btnRate.Interactable = star > 0;
        for (int i = 0; i < stars.Count; i++)
            stars[i].Image!.Picture = i < star ? starOn : starOff;
    }

    public void OnButtonSubmitClicked()
    {
        if (isClosing)
            return;
        Data.RateNow();
        if (star < stars.Count)
            WebserviceHelper.Instance.LogFeedback(FormattableString.Invariant($"{star} of {stars.Count} stars"), null);
        else
            DevUtils.OpenLink(Makers.Store);
        ApplicationManager.LogEvent("rate_app", ("player_lv", DataManager.Instance.playerData.level), ("star", star));
        Leave();
    }

    /// <summary>Not now.</summary>
    public override void Close()
    {
        if (isClosing)
            return;
        Data.RateLater();
        Leave();
    }

    private void Leave()
    {
        face.SetDisAppear();
        Hide();
    }
}

/// <summary>The face beside the question: it looks in, and goes when it has been answered.</summary>
public sealed class EmotionController : Component
{
    private Animator myAnimator;

    public void SetDisAppear()
    {
        if (Object.ActiveInScene)
            myAnimator.Trigger("DisAppear");
    }
}
