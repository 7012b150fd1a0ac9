using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Who plays and what the purses hold, at the head of the home panel and of the places in its footer.</summary>
public sealed class PlayerBar : PanelController
{
    private Text txtName;
    private PlayerPortrait portrait;
    private LevelBarController levelBar;

    public override void PanelWillAppear()
    {
        base.PanelWillAppear();
        Show();
    }

    public void Show()
    {
        var player = DataManager.Instance.playerData;
        txtName.Content = player.hasCreatedAccount ? player.name : Terms.Get("UI/NewPilot");
        portrait.Show();
        // What was gained flies out of the middle of the screen, where the ship is.
        levelBar.Show(player, Vector2.Zero);
        // Another screen may have covered the bar while it was filling.
        if (!levelBar.IsFilling)
            MainMenuScreenController.instance?.CelebrateLevel();
    }

    protected override void OnCreated() => levelBar.onLevelUp = _ => MainMenuScreenController.instance?.CelebrateLevel();

    public void OnButtonAvatarClicked() => PopupManager.Instance.CreatePopupChangeAvatar();

    public void OnButtonStaminaClicked() => ApplicationManager.PromptForBuyStamina(0);
}
