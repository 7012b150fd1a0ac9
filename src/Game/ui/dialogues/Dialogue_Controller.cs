using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One box: a portrait, a name, and a line that is typed letter by letter.</summary>
public sealed class Dialogue_Controller : Component
{
    private const float TimePerLetter = 0.03f;

    /// <summary>After a press: two letters in this time.</summary>
    private const float TimePerHurriedLetters = 0.005f;

    /// <summary>Seconds in which a press still belongs to what was before.</summary>
    private const float TimeBeforeHurry = 0.1f;

    /// <summary>The speaker is heard with each of them, unless he is hurried.</summary>
    private const int LettersPerSyllable = 3;

    private static readonly Color dimmed = new(0.75f, 0.75f, 0.75f, 1);

    private Image imageAvatar, imageCover;
    private Text textName, textMessage;

    /// <summary>Invites to the next press.</summary>
    private SceneObject objectCursor;

    /// <summary>How a list is shown, the same for all its lines.</summary>
    /// <param name="About">The place that is talked about, if somebody shows it meanwhile.</param>
    public readonly record struct Manner(bool StopAnimText, float DelaySkip, float AutoClose, bool PlaySound, Vector2? About);

    public IEnumerator ShowDialogue(Dialogue dialogue, float duration, Manner manner)
    {
        objectCursor.Active = false;
        if (manner.PlaySound)
            AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.dialoguePopup);
        Fade(0, Color.White, 0);
        if (imageAvatar.Picture != dialogue.spriteAvatar)
        {
            // Words would be there before the speaker and the box behind them.
            textName.Content = textMessage.Content = "";
            imageAvatar.Picture = dialogue.spriteAvatar;
            yield return null;
            yield return SceneLoader.WaitForPictures();
        }
        textName.Content = dialogue.GetName;
        textMessage.Content = dialogue.GetMessage;
        yield return Type(manner.StopAnimText);

        double gameTime = Time.Now;
        double realTime = Time.RealNow;
        if (manner.DelaySkip > 0)
            yield return Wait.RealSeconds(manner.DelaySkip);
        objectCursor.Active = true;
        while (!IsPressed()
            && (duration <= 0 || Time.Now - gameTime < duration)
            && (manner.AutoClose <= 0 || Time.RealNow - realTime < manner.AutoClose))
        {
            yield return null;
            realTime += Dialogue_Manager.IsAside ? Time.RealDelta : 0;
        }
    }

    /// <summary>The speaker steps back, or forward again.</summary>
    public void StartFade(bool setFade)
    {
        if (Object.ActiveInScene)
            Fade(setFade ? 0.75f : 0, setFade ? dimmed : Color.White, 0.2f);
    }

    protected override void OnCreated() => Object.Active = false;

    private void Fade(float cover, Color portrait, float duration)
    {
        Tween.KillAll(imageAvatar.Object);
        Tween.KillAll(imageCover.Object);
        Tween.Recolor(imageAvatar, portrait, duration);
        Tween.Fade(imageCover, cover, duration);
    }

    private IEnumerator Type(bool atOnce)
    {
        float shown = 0, untilHurry = TimeBeforeHurry;
        bool hurries = false;
        for (int count = textMessage.LetterCount; !atOnce && shown < count;)
        {
            textMessage.ShownLetters = (int)shown;
            yield return null;
            if (Dialogue_Manager.IsAside)
                continue;
            untilHurry -= Time.RealDelta;
            hurries |= untilHurry <= 0 && IsPressed();
            int syllables = (int)shown / LettersPerSyllable;
            shown += Time.RealDelta * (hurries ? 2 / TimePerHurriedLetters : 1 / TimePerLetter);
            if (!hurries && (int)shown / LettersPerSyllable > syllables)
                AudioManager.PlaySound("ui/talk");
        }
        textMessage.ShownLetters = int.MaxValue;
        // The press that hurried the last letters does not close the line too.
        yield return null;
    }

    /// <summary>In this frame, anywhere. Escape counts when it is let go, as everywhere: the same press must not leave the screen too.</summary>
    private bool IsPressed()
    {
        var input = World.Get<Input>();
        return !Dialogue_Manager.IsAside && (input.Pointers.Exists(static pointer => pointer.IsNew && pointer.Number == 0) || input.IsPressed(Key.Space) || input.IsPressed(Key.Enter)
            || input.IsReleased(Key.Escape));
    }
}
