/*
 * Reveals a list of reward parts one by one and lets the player cut that short. A derived popup
 * calls Begin, which shrinks the parts to nothing, opens the popup and starts the Reveal routine.
 * The routine and the OK button share the hidden list, which holds the parts that have not
 * appeared yet. While it has entries, OK empties it through FinishReveal; once it is empty, OK
 * closes the popup.
 */
using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Announces rewards one after another, in a light that turns. The first OK brings what is still to come at once, the
/// next one closes it.
/// </summary>
public abstract class RewardPopup : IPopupController
{
    private const float CellPause = 0.07f;
    private const float CellTime = 0.2f;

    /// <summary>Before something rare.</summary>
    private const float Silence = 0.25f;
    private const int Rare = 5;

    /// <summary>Over before the next one can come.</summary>
    private const float FlashTime = Silence + CellPause;

    private Text title;
    private Button btnSkip;

    /// <summary>Flashes over something rare.</summary>
    private Image flash;

    /// <summary>Null for the last one.</summary>
    private Action? onSkip;
    private Routine reveal;
    private List<SceneObject> hidden = [];

    public void OnButtonOKClicked()
    {
        if (isClosing)
            return;
        if (hidden.Count > 0)
            FinishReveal();
        else
            Close();
    }

    /// <summary>Whatever is still to come.</summary>
    public void OnBtnSkipClicked()
    {
        if (isClosing)
            return;
        // Cleared after the call and before Close, so that Hide no longer reports that another
        // popup follows.
        onSkip?.Invoke();
        onSkip = null;
        Close();
    }

    public override void Hide()
    {
        // Told before the base class hides the popup, and only if it is open. A callback still
        // held here means that another reward comes after this one.
        if (IsOpen)
            PopupManager.Instance.KeepGround(isFollowed: onSkip != null);
        base.Hide();
    }

    protected override void ShowChanges()
    {
        // It was put aside before all had appeared.
        if (reveal is { IsRunning: false })
            FinishReveal();
    }

    protected override void OnTapOutside() => OnButtonOKClicked();

    /// <param name="parts">What appears one by one.</param>
    protected void Begin(string titleText, IEnumerable<SceneObject> parts, Action? skip)
    {
        title.Content = titleText;
        onSkip = skip;
        btnSkip.Object.Active = skip != null;
        flash.Color = Color.White.Faded(0);
        hidden.Clear();
        hidden.AddRange(parts);
        // Scale 0 hides a part while its object stays active; Appear brings the scale back.
        foreach (var part in hidden)
            part.LocalScale = new(0);
        // GetType gives the derived class, so each kind of popup has its own key, such as
        // RewardDetailPanelController_OnButtonOKClicked.
        TakeBackKey($"{GetType().Name}_OnButtonOKClicked", OnButtonOKClicked);
        Show();
        reveal = StartRoutine(Reveal());
    }

    private IEnumerator Reveal()
    {
        yield return Wait.RealSeconds(0.25f);
        while (hidden.Count > 0)
        {
            var part = hidden[0];
            if (!IsInView(part))
            {
                // The player scrolls there later.
                FinishReveal();
                // FinishReveal has already made this part appear; going on would play its sound
                // and animation a second time.
                yield break;
            }
            bool isRare = part.Get<RewardCellController_v2>() is { Rarity: >= Rare };
            if (isRare)
                yield return Wait.RealSeconds(Silence);
            // Taken out only after the silence, so an OK during the wait still reveals this part,
            // and before Appear, so that a later FinishReveal does not animate it again.
            hidden.Remove(part);
            AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.showRewardPanel);
            Appear(part);
            if (isRare)
                Flash(part);
            yield return Wait.RealSeconds(CellPause);
        }
    }

    /// <summary>
    /// Only the part's position is tested, not its whole area. A part outside a ClipArea counts as
    /// in view.
    /// </summary>
    private static bool IsInView(SceneObject part) => part.GetInParents<ClipArea>()?.Object.Frame!.Contains(part.Position) ?? true;

    private void FinishReveal()
    {
        reveal?.Stop();
        foreach (var part in hidden)
            Appear(part);
        hidden.Clear();
    }

    private static void Appear(SceneObject part)
    {
        // Starts at 0.6, grows to 1.08 in 0.12 s and settles at 1 in 0.08 s. That is longer than
        // CellPause, so neighbouring parts overlap in their movement.
        part.LocalScale = new(0.6f);
        Tween.Sequence().Append(Tween.Scale(part, 1.08f, CellTime * 0.6f).Eased(Ease.OutQuad)).Append(Tween.Scale(part, 1, CellTime * 0.4f).Eased(Ease.InOutSine)).InRealTime();
    }

    /// <summary>
    /// One image serves all rare parts: its 0.32 s equal the 0.07 s pause after one plus the 0.25 s
    /// silence before the next.
    /// </summary>
    private void Flash(SceneObject part)
    {
        flash.Object.MoveToFront();
        flash.Object.Position = part.Position;
        flash.Object.LocalScale = new(0.3f);
        flash.Color = Color.White;
        Tween.KillAll(flash.Object);
        Tween.Scale(flash.Object, 1.2f, FlashTime).Eased(Ease.OutQuart).InRealTime();
        Tween.Fade(flash, 0, FlashTime).Eased(Ease.InQuad).InRealTime();
    }
}
