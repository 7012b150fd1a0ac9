using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

// What a player is told in the middle of a battle, once in a lifetime.
public partial class GamePlayManager
{
    /// <summary>Seconds, also in a dash: the player first sees what it is about.</summary>
    private const float TimeBeforeLesson = 3;

    /// <summary>Seconds after which a line or a picture closes by itself.</summary>
    private const float TimeToRead = 5, TimeBeforeSkip = 3;

    /// <summary>What is said when an element counts for the first time; the triangle of elements follows.</summary>
    public DataDialogueList? dialogTutorialElement;

    /// <summary>What is said when an element raises or lowers the damage for the first time.</summary>
    public DataDialogueList dialogTutorialIncreaseDmg, dialogTutorialDecreaseDmg;

    private EventCallback elementCounts, hitCounts;

    private void ListenForLessons()
    {
        var player = DataManager.Instance.playerData;
        if (!player.showedDialogTutorialElemenet)
        {
            elementCounts = _ => OnAddEffectElement();
            EventSystemServiceStatic.AddListener(this, GameConstant.OnAddEffectElement, elementCounts);
        }
        if (GameSetting.ExplainsHits)
        {
            hitCounts = args => OnEffectHitUpdown((bool)args[0]);
            EventSystemServiceStatic.AddListener(this, GameConstant.OnEffectHitUpDown, hitCounts);
        }
    }

    private void StopLessons()
    {
        if (elementCounts != null)
            EventSystemServiceStatic.RemoveListener(this, GameConstant.OnAddEffectElement, elementCounts);
        if (hitCounts != null)
            EventSystemServiceStatic.RemoveListener(this, GameConstant.OnEffectHitUpDown, hitCounts);
    }

    private void OnAddEffectElement()
    {
        var player = DataManager.Instance.playerData;
        if (dialogTutorialElement == null || player.showedDialogTutorialElemenet)
            return;
        player.showedDialogTutorialElemenet = true;
        StartRoutine(Explain(dialogTutorialElement, showsTriangle: true));
    }

    private void OnEffectHitUpdown(bool isIncrease)
    {
        var player = DataManager.Instance.playerData;
        if (isIncrease ? player.showedDialogTutorialIncreaseDmg : player.showedDialogTutorialDecreaseDmg)
            return;
        if (isIncrease)
        {
            player.showedDialogTutorialIncreaseDmg = true;
            StartRoutine(Explain(dialogTutorialIncreaseDmg, showsTriangle: true, ViewDemoUpDownDmg.TARGET_DEMO.EFFECT_HIT_UP));
        }
        else
        {
            player.showedDialogTutorialDecreaseDmg = true;
            StartRoutine(Explain(dialogTutorialDecreaseDmg, showsTriangle: false, ViewDemoUpDownDmg.TARGET_DEMO.EFFECT_HIT_DOWN));
        }
    }

    private IEnumerator Explain(DataDialogueList about, bool showsTriangle, ViewDemoUpDownDmg.TARGET_DEMO? demo = null)
    {
        yield return Wait.SteadySeconds(TimeBeforeLesson);
        // Nothing is explained over the pause or another lesson, nor to a ship that has just fallen.
        while (!IsEnding && !CheckLogicGamePlay.CheckCanPause(this))
            yield return null;
        if (IsEnding)
            yield break;
        using var standstill = timeScaleManager.StandStill(this);
        // However fast it was, whoever has been reading begins at the usual pace.
        TimeScaleManager.timeScale = 1;
        using var pause = new Hold(this, () => SetWaiting(true), () => SetWaiting(false));
        using (demo is { } target ? new Hold(this, () => Dialogue_Manager.instance.SpawnDemoUpDownDmg(target), Dialogue_Manager.instance.HideDemoUpDownDmg) : null)
            yield return Dialogue_Manager.StartShowDialogueList(about, stopAnimText: true, delaySkip: TimeBeforeSkip, _autoClose: TimeToRead);
        bool isRead = !showsTriangle;
        if (showsTriangle)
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
