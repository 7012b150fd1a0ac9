using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Lets the player choose between the game on this device and a copy of another one.</summary>
public sealed class PopupExistsSave : LoginPopup
{
    private GameCard here, there;

    private Action<bool> onChosen;

    /// <param name="onChosen">Told whether it is the copy; once.</param>
    public void Init(DataManager save, DataManager copy, Action<bool> onChosen)
    {
        this.onChosen = onChosen;
        int lead = Progress(save).CompareTo(Progress(copy));
        here.Show(save, Terms.Get("UI/Now"), lead > 0, () => Choose(false));
        there.Show(copy, FBUtils.MomentText(copy.lastDateOnline), lead < 0, () => Choose(true));
        // The running game is the later one.
        here.SetMain(lead >= 0);
        there.SetMain(lead < 0);
        Begin();
    }

    private static (int, int, int) Progress(DataManager save) => (save.playerData.level, save.storyModeData.currentMap, save.playerData.exp);

    private void Choose(bool isCopy)
    {
        if (!IsOpen)
            return;
        Close();
        onChosen(isCopy);
    }
}

/// <summary>How far a game has come.</summary>
public sealed class GameCard : Component
{
    private static readonly Color furtherColor = Color.Parse("#9BEE7C");

    private Text txtTime, txtLevel, txtStage;
    private Image imgShip;
    private Button btnPlay;
    private SceneObject further;

    public void Show(DataManager save, string time, bool isFurther, Action play)
    {
        txtTime.Content = time;
        imgShip.Picture = save.mountData.currentMountDetail?.GetCurrentModelInfo()?.modelSprite;
        txtLevel.Content = FBUtils.SafeStringFormat(Terms.Get("Battle/Level"), save.playerData.level);
        txtLevel.Color = isFurther ? furtherColor : Color.White;
        txtStage.Content = FBUtils.SafeStringFormat(Terms.Get("Story/Stage"), FBUtils.StageLabel(save.storyModeData.MapToPlay));
        btnPlay.Click = play;
        further.Active = isFurther;
    }

    /// <summary>Its button is the gold one.</summary>
    public void SetMain(bool isMain)
    {
        btnPlay.Role = isMain ? "primary" : "secondary";
        btnPlay.IsMain = isMain;
    }
}
