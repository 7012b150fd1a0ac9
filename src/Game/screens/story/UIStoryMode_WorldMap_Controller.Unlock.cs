using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

// How the next chapter opens before the player's eyes.
public sealed partial class UIStoryMode_WorldMap_Controller
{
    private const float DelayTimeLightningStrike = 0.3f, LifeTimeAnimBossUnlock = 1, DelayBoom = 0.8f;

    /// <summary>Flashes over the boss that was beaten.</summary>
    private Animator lightningStrike;

    /// <summary>The part that trembles.</summary>
    private SceneObject shaken;

    /// <summary>Lightning strikes the beaten boss, the map trembles, the gate opens and the new maps spring up.</summary>
    public IEnumerator UnlockStageRoutine()
    {
        int chapter = Story.currentStage;
        int boss = Story.GetMapIndexByStageIndexAndSubMapIndex(chapter, 0) - 1;
        // The map may be closed meanwhile, and this routine ends with it.
        using var touches = ScreenOverlayCanvasManager.Instance.HoldTouches(this);
        using var playing = new Hold(this, () => Memory.IsPlayingAnimUnlock = true, () => Memory.IsPlayingAnimUnlock = false);

        CenterStage(boss, OffsetFinishedBoss);
        lightningStrike.Object.Frame!.AnchoredPosition = PlaceOf(boss);
        lightningStrike.Object.MoveToFront();
        yield return Wait.Seconds(DelayTimeLightningStrike);
        lightningStrike.Object.Active = true;
        lightningStrike.Play("Strike");
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.lightning);
        ItemOf(boss)?.Strike();
        yield return Wait.Seconds(0.2f);
        Tween.Shake(shaken, 0.5f, 10);
        yield return Wait.Seconds(LifeTimeAnimBossUnlock);

        lightningStrike.Object.Active = false;
        if (ChapterOf(chapter - 1)?.Gate is { } gate)
            gate.StartRoutine(gate.UnlockRoutine());
        Story.UnlockStage();
        Story.CheckForRewardChestCanUnlock();
        DataManager.Save(saveInBackground: true, forceSave: false);
        yield return Wait.Seconds(DelayBoom);

        ChapterOf(chapter)?.Refresh();
        ChapterOf(chapter)?.Appear(boss + 1);
        RefreshLimitScroll();
        touches.Dispose();
        playing.Dispose();
        yield return null;
        EventSystemServiceStatic.DispatchAll(GameConstant.EVENT_UNLOCK_NEW_STAGE);
    }
}
