using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Celebrates something in a light that turns; its template extends "ui/celebration". The first click finishes what still moves, the next one goes on.</summary>
public abstract class Celebration : IPopupController
{
    private const float SpringTime = 0.22f;

    private Routine show;

    /// <summary>Empty where what moves has sounds of its own.</summary>
    protected virtual string Fanfare => DataAudioList.Instance.listAudioInUi.rankUp;

    /// <summary>It has been seen.</summary>
    protected internal override bool ComesBack => false;

    public void OnButtonNextClicked()
    {
        if (isClosing)
            return;
        if (show is not { IsRunning: true })
        {
            Close();
            return;
        }
        show.Stop();
        Settle();
    }

    protected override void OnTapOutside() => OnButtonNextClicked();

    protected void Begin(string backKey)
    {
        if (Fanfare != "")
            AudioManager.PlaySound(Fanfare);
        TakeBackKey(backKey, OnButtonNextClicked);
        Show();
        show = StartRoutine(Run());
    }

    protected static void Spring(SceneObject part)
    {
        part.LocalScale = new(0.6f);
        Tween.Scale(part, 1, SpringTime).Eased(Ease.OutBack).InRealTime();
    }

    /// <summary>What moves while the player watches.</summary>
    protected abstract IEnumerator Move();

    /// <summary>Everything as it is in the end.</summary>
    protected abstract void Settle();

    private IEnumerator Run()
    {
        yield return Wait.RealSeconds(0.35f);
        yield return Move();
        Settle();
    }
}
