using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The only question that wants a held button: nothing brings back what it takes.</summary>
public sealed class PopupDeleteAccount : IPopupController
{
    /// <summary>Seconds of holding.</summary>
    private const float HoldTime = 3;

    /// <summary>How much faster it empties again.</summary>
    private const float LetGoSpeed = 4;

    private FormationUiLoader squad;
    private Text txtWords;
    private Button btnDelete;
    private Image imgHeld;

    private Action onHeld;

    private bool IsHeld => btnDelete.IsPressed || World.Get<KeyFocus>().Held == btnDelete;

    public void Init(Action delete)
    {
        var save = DataManager.Instance;
        onHeld = delete;
        squad.Load();
        txtWords.Content = FBUtils.SafeStringFormat(Terms.Get("Setting/DeleteQuestion"),
            save.playerData.level, save.mountData.TotalShipUnlocked, save.petData.listPetDetail.Count);
        imgHeld.FillAmount = 0;
        TakeBackKey("PopupDeleteAccount_Close", Close);
        Show();
    }

    protected override void OnFrame()
    {
        if (!IsOpen)
            return;
        imgHeld.FillAmount = Math.Clamp(imgHeld.FillAmount + World.Clock.RealDelta / HoldTime * (IsHeld ? 1 : -LetGoSpeed), 0, 1);
        if (imgHeld.FillAmount < 1)
            return;
        onClose += onHeld;
        Close();
    }
}
