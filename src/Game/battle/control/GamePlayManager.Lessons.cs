using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

// What a player is told in the middle of a battle, once in a lifetime.
public partial class GamePlayManager
{
    /// <summary>Seconds of real time: the player first sees what it is about.</summary>
    private const float TimeBeforeLesson = 3;

    /// <summary>Seconds after which a line or a picture closes by itself.</summary>
    private const float TimeToRead = 5, TimeBeforeSkip = 3;

    /// <summary>What is said when an element counts for the first time; the triangle of elements follows.</summary>
    public DataDialogueList dialogTutorialElement;

    private EventCallback elementCounts;

    private void ListenForLessons()
    {
        if (DataManager.Instance.playerData.showedDialogTutorialElemenet)
            return;
        elementCounts = _ => OnAddEffectElement();
        EventSystemServiceStatic.AddListener(this, GameConstant.OnAddEffectElement, elementCounts);
    }

    private void StopLessons()
    {
        if (elementCounts != null)
            EventSystemServiceStatic.RemoveListener(this, GameConstant.OnAddEffectElement, elementCounts);
    }

    private void OnAddEffectElement()
    {
        var player = DataManager.Instance.playerData;
        if (dialogTutorialElement == null || player.showedDialogTutorialElemenet)
            return;
        player.showedDialogTutorialElemenet = true;
        StartRoutine(ShowTutorialElement());
    }

    private IEnumerator ShowTutorialElement()
    {
        yield return Wait.RealSeconds(TimeBeforeLesson);
        // Nothing is explained over the pause, nor to a ship that has just fallen.
        while (!IsEnding && !CheckLogicGamePlay.CheckCanPause(this))
            yield return null;
        if (IsEnding)
            yield break;
        using var standstill = timeScaleManager.StandStill(this);
        using var pause = new Hold(this, () => SetWaiting(true), () => SetWaiting(false));
        yield return Dialogue_Manager.StartShowDialogueList(dialogTutorialElement, stopAnimText: true, delaySkip: TimeBeforeSkip, _autoClose: TimeToRead);
        bool isRead = false;
        PopupManager.Instance.CreatePopupElementInfo(() => isRead = true, TimeToRead);
        while (!isRead)
            yield return null;

        void SetWaiting(bool waits)
        {
            currentSubState = waits ? SubState.pause : SubState.none;
            HoldShip(waits);
        }
    }
}
