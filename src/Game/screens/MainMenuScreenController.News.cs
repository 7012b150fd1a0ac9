using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

// What happened since the player was last here, told one after another.
public sealed partial class MainMenuScreenController
{
    private static readonly ResourceLogParams levelReward = new("home", "level-up", "claim-reward");
    private static readonly ResourceLogParams chapterReward = new("story-mode", "new-chapter", "claim-reward");

    private IEnumerator TellNews()
    {
        while (SceneLoader.Instance.isLoading)
            yield return null;
        // The first victory brings both; one popup is enough for them.
        var welcome = DataManager.Instance.storyModeData.Welcome() ?? [];
        if (DataManager.Instance.tmpLevelUpRewards is { Count: > 0 })
            yield return ShowLevelUp(DataManager.Instance.playerData.level, welcome);
        else if (welcome.Count > 0)
            yield return Give(welcome, null, chapterReward, GameInformation.instance.mapStoryModeInfo.listStageInfo[0].myName);
        if (DataManager.Instance.storyModeData is { } story && story.HasClearedAllMapInStage() && story.CanUnlockStage(story.currentStage))
            yield return OpenChapter(story);
        if (DataManager.Instance.remindRatingData.CanShowPopupRemindRating())
            yield return AskForRating();
    }

    private static IEnumerator AskForRating()
    {
        bool hasAnswered = false;
        RateAppController.Open(() => hasAnswered = true);
        while (!hasAnswered)
            yield return null;
    }

    /// <summary>Full stamina, and what the levels reached in battle bring. All of it is the player's before it is shown.</summary>
    private Routine ShowLevelUp(int level, List<WSRewardData> welcome)
    {
        var save = DataManager.Instance;
        if (save.playerData.staminaInfo.stamina < save.playerData.maxStamina)
            save.playerData.ResetStaminaInfo();
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.levelUp);
        return Give([.. save.tmpLevelUpRewards.Select(item => new WSRewardData(item)), .. welcome], () => save.tmpLevelUpRewards = [], levelReward,
            FBUtils.SafeStringFormat(Terms.Get("Battle/Level"), level));
    }

    private Routine OpenChapter(StoryModeData story)
    {
        var chapter = GameInformation.instance.mapStoryModeInfo.listStageInfo[story.currentStage];
        int row = -1;
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.storyPieceUnlock);
        return Give(chapter.RandomRewardPoolAt(null, 0, ref row), story.UnlockStage, chapterReward, chapter.myName);
    }

    private Routine Give(List<WSRewardData> rewards, Action beforeSave, ResourceLogParams log, string title)
    {
        var given = ClaimRewardHelper.Instance.StartClaimReward(rewards, onlyReceive: false, beforeSave, log);
        PanelWillAppear();
        return PopupManager.Instance.CreatePopupRewardsSummary(given, null, title);
    }
}
