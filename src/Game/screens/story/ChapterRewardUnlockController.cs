using System.Collections;
using System.Globalization;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What the stars of the whole story bring in one chapter: a bar with its chests, opened one after the other.</summary>
public class ChapterRewardUnlockController : Component
{
    /// <summary>Seconds of a star's flight, and between two of them.</summary>
    private const float TimeFlyStar = 0.5f, TimeDelayStar = 0.2f;

    private Text _txtStarsReq;

    /// <summary>The place to which stars fly.</summary>
    private SceneObject finishPoint;

    private Template starPrefab;

    /// <summary>The bar of stars; without one a single chest stands by itself.</summary>
    private Slider? _progress;

    private SceneObject chestHolder;
    private Template chestPrefab;
    private List<Picture> chestPictures = [];
    private List<ChapterRewardChest> chests = [];
    private List<Image> flyingStars = [];
    private int _chapterID;

    /// <summary>Won, but still on their way to the bar.</summary>
    private int starsInFlight;

    private Routine? opening;

    /// <summary>A chest opens, or the player looks at what was in it.</summary>
    public bool IsOpening => opening is { IsRunning: true };

    protected static StoryModeData Story => DataManager.Instance.storyModeData;

    protected virtual List<ChapterRewardUnlockData> Tracks => Story.ListChapterRewardUnlockData;

    protected virtual int Stars => Story.GetTotalStars();

    protected virtual bool IsExtra => false;

    /// <summary>Won by the last battle and not shown yet.</summary>
    protected virtual ref int NumChangeStar => ref Story.numChangeStar;

    protected virtual string Hint => "Story/ChestOpensAt";

    private ChapterRewardUnlockData? Record => Tracks.Find(track => track.ID == _chapterID);

    public void Show(int chapter)
    {
        _chapterID = chapter;
        var levels = LevelsOf(chapter);
        Object.Active = IsShown && levels.Count > 0;
        if (!Object.Active)
            return;
        var record = Record;
        int last = levels[^1].StarNeedUnlockReward;
        // Each chapter's bar begins where the one before has ended.
        int first = chapter == 0 || LevelsOf(chapter - 1) is not [.., var before] ? 0 : before.StarNeedUnlockReward;
        int opened = record?.IsOpened.Count ?? 0;
        // Those of the last battle count when they have flown here.
        int there = Stars - Math.Max(starsInFlight, NumChangeStar);
        chests.Show(levels.Count, chestPrefab, chestHolder, (chest, i) =>
        {
            bool isTaken = i < opened && record!.IsOpened[i];
            chest.Show(levels[i], chestPictures[i % chestPictures.Count], isTaken, isReady: i < opened && !isTaken && levels[i].StarNeedUnlockReward <= there, () => OnClickChest(levels[i]));
            if (_progress != null)
                chest.Object.Frame!.X = _progress.Object.Frame!.Width * Share(levels[i].StarNeedUnlockReward) - 24;
        });
        AddStarUI(there);

        void AddStarUI(int stars)
        {
            _txtStarsReq.Content = string.Create(CultureInfo.InvariantCulture, $"{Math.Min(stars, last)}/{last}");
            _progress?.SetSilently(Share(stars));
        }

        float Share(int count) => Math.Clamp((count - first) / (float)(last - first), 0, 1);
    }

    /// <summary>The stars of the last battle fly from their map to the bar, which counts them.</summary>
    public IEnumerator ShowNewStars(UIStoryMode_WorldMap_Controller worldMap)
    {
        int won = NumChangeStar;
        if (won <= 0)
            yield break;
        NumChangeStar = 0;
        ApplicationManager.enableSave = true;
        if (!Object.ActiveInScene)
            yield break;
        if (ItemOfLastBattle(worldMap) is not { } map)
        {
            Show(_chapterID);
            yield break;
        }
        // Who goes on elsewhere meanwhile finds them all in the bar.
        using var flight = new Hold(this, () => starsInFlight = won, () => starsInFlight = 0);
        Show(_chapterID);
        var start = map.Object.Position;
        for (int i = 0; i < won; i++)
        {
            Fly(i, start);
            yield return Wait.Seconds(TimeDelayStar);
        }
        yield return Wait.Until(() => starsInFlight == 0);
    }

    /// <summary>Where the stars come from. Null when it is out of sight.</summary>
    protected virtual UIStoryMode_WorldMap_MapItem_Controller? ItemOfLastBattle(UIStoryMode_WorldMap_Controller worldMap) => worldMap.ItemOf(Story.oldMapSelected);

    protected virtual bool IsShown => true;

    protected virtual List<RewardUnlockInfo> LevelsOf(int chapter) => GameInformation.instance.mapStoryModeInfo.listStageInfo[chapter].ListRewardChest;

    private void Fly(int index, Vector2 start)
    {
        if (flyingStars.Count <= index)
            flyingStars.Add(starPrefab.Instantiate<Image>(Object));
        var star = flyingStars[index];
        star.Object.Active = true;
        star.Object.MoveToFront();
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.showFlyStar);
        var end = finishPoint.Position;
        var bend = new Vector2(start.X < end.X ? start.X - 1 : start.X + 1, (start.Y + end.Y) / 2);
        Tween.Value(0, 1, TimeFlyStar, share => star.Object.Position = Vector2.Lerp(Vector2.Lerp(start, bend, share), Vector2.Lerp(bend, end, share), share))
            .Eased(Ease.InQuad).LinkTo(this).OnComplete(() =>
            {
                star.Object.Active = false;
                // None is left where the player has gone on meanwhile.
                starsInFlight = Math.Max(starsInFlight - 1, 0);
                AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.finishedFlyStar);
                Tween.KillAll(finishPoint);
                finishPoint.LocalScale = new(1.3f);
                Tween.Scale(finishPoint, 1, 0.2f).Eased(Ease.OutBack);
                Show(_chapterID);
            });
    }

    /// <summary>The first chest of this chapter that waits. False without one.</summary>
    public bool OpenNext()
    {
        if (!Object.ActiveInScene || Record is not { } record || record.CountUnlocked() == 0)
            return false;
        Open(record, record.CurrentUnlocked());
        return true;
    }

    /// <summary>A closed one shows what it holds.</summary>
    private void OnClickChest(RewardUnlockInfo level)
    {
        var record = Record;
        int place = LevelsOf(_chapterID).IndexOf(level);
        if (record?.IsReady(place) != true)
        {
            PopupManager.Instance.Open<PopupRewardList>("popups/reward-list", popup =>
                popup.Init(level.Rewards, FBUtils.SafeStringFormat(Terms.Get(Hint), level.StarNeedUnlockReward)));
        }
        else
            Open(record, place);
    }

    private void Open(ChapterRewardUnlockData record, int place)
    {
        var chest = Story.StarChest(record, place, IsExtra);
        int eggs = chest.Goods.Sum(reward => reward is { type: WSRewardData.RewardType.item, item: var item } && ItemInfo.IsItemTimeEggChest(item.infoId) ? item.quantity : 0);
        if (eggs > DataManager.Instance.inventoryData.eggStoreData.numberOfEmptySlot)
        {
            PopupManager.Instance.ShowNotifyFullTimeBox();
            return;
        }
        Purchase.Choose(chest, chosen =>
        {
            if (chosen?.Take() is not { } given)
                return;
            AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.collectReward);
            Show(_chapterID);
            opening = PopupManager.Instance.CreatePopupRewardsOfChest(chestPictures[place % chestPictures.Count], given);
        });
    }
}

/// <summary>The chest for the stars of the side isles.</summary>
public sealed class ChapterRewardExtraUnlockController : ChapterRewardUnlockController
{
    protected override List<ChapterRewardUnlockData> Tracks => Story.ListChapterRewardExtraUnlockData;

    protected override int Stars => Story.GetTotalExtraStageStars();

    protected override bool IsExtra => true;

    protected override ref int NumChangeStar => ref Story.numChangeStarExtra;

    protected override string Hint => "Story/SideChestOpensAt";

    protected override UIStoryMode_WorldMap_MapItem_Controller? ItemOfLastBattle(UIStoryMode_WorldMap_Controller worldMap) =>
        worldMap.ExtraItemOf(Story.oldMapSelected) ?? base.ItemOfLastBattle(worldMap);

    protected override bool IsShown => StoryModeData.ShowsExtraChests;

    protected override List<RewardUnlockInfo> LevelsOf(int chapter) => GameInformation.instance.mapStoryModeInfo.listStageInfo[chapter].ListRewardExtraChest;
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
        button.Image!.Picture = picture;
        button.Image.Color = Color.White.Faded(isTaken ? 0.45f : 1);
        button.Interactable = !isTaken;
        button.Click = click;
    }
}
