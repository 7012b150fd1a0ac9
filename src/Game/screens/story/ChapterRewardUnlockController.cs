using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What the stars of the whole story bring in one chapter: a bar with its chests, opened one after the other.</summary>
public sealed class ChapterRewardUnlockController : Component
{
    private static readonly ResourceLogParams log = new("chapter-reward", "null", "claim-reward");

    private Text _txtStarsReq;
    private Slider _progress;
    private Template chestPrefab;
    private List<Picture> chestPictures = [];

    private readonly List<ChapterRewardChest> chests = [];
    private int _chapterID;

    public void Show(int chapter)
    {
        _chapterID = chapter;
        var story = DataManager.Instance.storyModeData;
        var levels = GameInformation.instance.mapStoryModeInfo.listStageInfo[chapter].ListRewardChest;
        var record = story.ListChapterRewardUnlockData.Find(track => track.ID == chapter);
        int stars = story.GetTotalStars(), last = levels[^1].StarNeedUnlockReward;
        // Each chapter's bar begins where the one before has ended.
        int first = chapter == 0 ? 0 : GameInformation.instance.mapStoryModeInfo.listStageInfo[chapter - 1].ListRewardChest[^1].StarNeedUnlockReward;
        _txtStarsReq.Content = string.Create(CultureInfo.InvariantCulture, $"{stars}/{last}");
        _progress.SetSilently(Share(stars));
        chests.Show(levels.Count, chestPrefab, _progress.Object, (chest, i) =>
        {
            int opened = record?.IsOpened.Count ?? 0;
            bool isTaken = i < opened && record.IsOpened[i];
            chest.Show(levels[i], chestPictures[i % chestPictures.Count], isTaken, isReady: i < opened && !isTaken, () => OnClickChest(levels[i]));
            chest.Object.Frame.X = _progress.Object.Frame.Width * Share(levels[i].StarNeedUnlockReward) - 24;
        });

        float Share(int count) => Math.Clamp((count - first) / (float)(last - first), 0, 1);
    }

    /// <summary>Opens the first chest that waits; a closed one shows what it holds.</summary>
    private void OnClickChest(RewardUnlockInfo level)
    {
        var record = DataManager.Instance.storyModeData.ListChapterRewardUnlockData.Find(track => track.ID == _chapterID);
        var levels = GameInformation.instance.mapStoryModeInfo.listStageInfo[_chapterID].ListRewardChest;
        int place = levels.IndexOf(level);
        if (record == null || place >= record.IsOpened.Count || record.IsOpened[place])
        {
            PopupManager.Instance.Open<PopupRewardList>("popups/reward-list", popup =>
                popup.Init(level.Rewards, FBUtils.SafeStringFormat(Terms.Get("Story/ChestOpensAt"), level.StarNeedUnlockReward)));
            return;
        }
        // Marked and given in one step: nobody opens a chest twice.
        var given = ClaimRewardHelper.Instance.StartClaimReward(levels[record.CurrentUnlocked()].Rewards, onlyReceive: false, () => record.Claim(false), log);
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.collectReward);
        Show(_chapterID);
        PopupManager.Instance.CreatePopupRewardsSummary(given);
    }
}

/// <summary>One chest on the bar.</summary>
public sealed class ChapterRewardChest : Component
{
    private Text txtStars;
    private SceneObject ready;
    private SceneObject taken;
    private Button button;

    /// <summary>A click gives its content.</summary>
    public bool IsReady => ready.Active;

    public void Show(RewardUnlockInfo level, Picture picture, bool isTaken, bool isReady, Action click)
    {
        txtStars.Content = level.StarNeedUnlockReward.ToString(CultureInfo.InvariantCulture);
        ready.Active = isReady;
        taken.Active = isTaken;
        button.Image.Picture = picture;
        button.Image.Color = Color.White.Faded(isTaken ? 0.45f : 1);
        button.Interactable = !isTaken;
        button.Click = click;
    }
}
