using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The title screen: the name of the game lands with a flash, then the buttons grow.</summary>
public sealed class LoginPanel : Component
{
    private const float LandTime = 0.2f, FlashTime = 0.4f, GrowTime = 0.4f;

    /// <summary>Too small to be seen; its pictures are drawn all the same.</summary>
    private const float Unseen = 0.001f;

    private Text imageTitle;

    /// <summary>The name once more, behind itself.</summary>
    private Text imageTitleGlow;

    private SceneObject panelButtons;
    private Button btnLanguage;

    /// <summary>By its own name.</summary>
    public void UpdateLangage(string newLanguage) => btnLanguage.Caption = newLanguage;

    /// <summary>Waits while everything of it is out of sight.</summary>
    public void PutAway()
    {
        imageTitle.Color = Color.White.Faded(0);
        panelButtons.LocalScale = default;
    }

    public IEnumerator AnimateTitle()
    {
        var sounds = DataAudioList.Instance.listAudioInUi;
        imageTitle.Object.LocalScale = new(5);
        imageTitle.Tint = Color.White;
        Tween.Scale(imageTitle.Object, 1, LandTime).Eased(Ease.InCubic);
        AudioManager.PlaySound(sounds.sfxTitleLand);
        yield return Tween.Fade(imageTitle, 1, LandTime);
        Glow();
        AudioManager.PlaySound(sounds.sfxTitleGlow);
        yield return Tween.Value(1, 0, FlashTime, amount => imageTitle.Tint = Color.White.Faded(amount)).LinkTo(this);
    }

    /// <summary>Once; later calls find them there.</summary>
    public IEnumerator ShowButtons()
    {
        panelButtons.Active = true;
        if (panelButtons.LocalScale.Y >= 1)
            yield break;
        // Words would be there before the plates behind them.
        panelButtons.LocalScale = new(Unseen);
        yield return SceneLoader.WaitForPictures();
        yield return Tween.Scale(panelButtons, 1, GrowTime).Eased(Ease.OutBack);
    }

    private void Glow()
    {
        imageTitleGlow.Object.Active = true;
        imageTitleGlow.Object.LocalScale = new(1);
        Tween.Scale(imageTitleGlow.Object, 1.2f, FlashTime);
        Tween.Fade(imageTitleGlow, 0, FlashTime).Eased(Ease.OutCirc).OnComplete(() => imageTitleGlow.Object.Active = false);
    }
}
