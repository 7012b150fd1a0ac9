using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A chest on a rock beside the way: closed until the player has come so far, then his with one click, once.</summary>
public abstract class WorldMapChest : Component
{
    protected enum STATE
    {
        LOCKED,
        AVAILABLE,
        CLAIMED,
    }

    /// <summary>Seconds between two shakes of a chest that waits.</summary>
    private const float RestTime = 2;

    private Image iconChest;
    private Picture spClosed;
    private Picture spOpened;
    private SceneObject goGlow;
    private SceneObject badge;
    private SceneObject goCompleted;
    private Button button;
    private float nextShake;

    /// <summary>A click gives its content.</summary>
    public bool IsReady => State == STATE.AVAILABLE;

    protected STATE State { get; private set; }

    protected static StoryModeData Story => DataManager.Instance.storyModeData;

    /// <summary>What lies in it.</summary>
    protected abstract Deal? Content { get; }

    /// <summary>What opens it.</summary>
    protected abstract string Hint { get; }

    /// <summary>A closed one shows what it holds.</summary>
    public void OnClaimReward()
    {
        if (State != STATE.AVAILABLE || UIStoryMode_Controller.IsPlayingAnimUnlock)
        {
            PopupManager.Instance.Open<PopupRewardList>("popups/reward-list", popup => popup.Init(Content!.Goods, State == STATE.LOCKED ? Hint : ""));
            return;
        }
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.collectReward);
        Claim();
    }

    protected virtual void Claim()
    {
        if (Content?.Take() is not { } given)
            return;
        SetState(STATE.CLAIMED);
        PopupManager.Instance.CreatePopupRewardsOfChest(spClosed, given);
    }

    protected void SetState(STATE state)
    {
        State = state;
        button.Click = OnClaimReward;
        button.Interactable = state != STATE.CLAIMED;
        iconChest.Picture = state == STATE.CLAIMED ? spOpened : spClosed;
        iconChest.Grey = state == STATE.LOCKED ? 0.7f : 0;
        goGlow.Active = badge.Active = state == STATE.AVAILABLE;
        goCompleted.Active = state == STATE.CLAIMED;
        nextShake = 0;
    }

    protected override void OnFrame()
    {
        if (State != STATE.AVAILABLE || Time.Now < nextShake)
            return;
        nextShake = (float)Time.Now + RestTime;
        Tween.Shake(iconChest.Object, 0.4f, 6);
    }
}

/// <summary>The chapter's gift. It waits for whoever has opened the chapter.</summary>
public sealed class UIStoryMode_WorldMap_InstantRewardView : WorldMapChest
{
    private int index;

    protected override Deal? Content => Story.ChapterGift(index);

    protected override string Hint => Terms.Get("Story/GiftOpensWithChapter");

    public void Show(int chapter)
    {
        index = chapter;
        Object.Active = Content != null;
        if (Object.Active)
            SetState(Content!.IsOpen ? STATE.AVAILABLE : index <= Story.lastCurrentStage ? STATE.CLAIMED : STATE.LOCKED);
    }
}

/// <summary>Lies on the way from one map to the next and opens when the next one is reached.</summary>
public sealed class UIStoryMode_WorldMap_NodeRewardView : WorldMapChest
{
    private int before;

    protected override Deal? Content => Story.FindBehind(before);

    protected override string Hint => FBUtils.SafeStringFormat(Terms.Get("Story/AfterStage"), FBUtils.StageLabel(before));

    /// <param name="map">The one before it.</param>
    public void Show(int map)
    {
        before = map;
        Object.Active = Content != null;
        if (Object.Active)
            SetState(Content!.IsOpen ? STATE.AVAILABLE : Story.currentMap > map ? STATE.CLAIMED : STATE.LOCKED);
    }
}
