using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One map: won with its stars, next, or not open yet. A chapter's last map shows its boss.</summary>
public class UIStoryMode_WorldMap_MapItem_Controller : Component
{
    protected Picture sprCurrentMap;
    protected Picture sprNormal;
    protected Picture sprLocked;

    /// <summary>The border with a golden rim, for who has won all stars there.</summary>
    private Picture spBorder3Stars;

    protected Button button;
    protected Text texlLevel;
    private SceneObject panelStarList;
    private List<UIStarItem> listStarImage = [];
    private SceneObject imageLock;

    /// <summary>Of the ship's mark on a map that is still closed.</summary>
    private const float GreyOfLocked = 0.8f;

    /// <summary>Shines around the place where the player is.</summary>
    private SceneObject? currentStageObject;

    /// <summary>The boss's portrait, only on the place of one.</summary>
    private Image? bossAvatarImg;

    /// <summary>Lies over a boss who was beaten.</summary>
    private SceneObject? bossPassedObject;

    /// <summary>A ship in a ring: one that is lent for the map, or that comes when it is reached.</summary>
    private SceneObject shipTrialObject;
    private Image imgShipIcon;
    private Hint hintShip;

    public int mapIndex { get; private set; }

    /// <summary>The boss's portrait, only for the last map of a chapter.</summary>
    public Picture Boss { set => Needed(bossAvatarImg).Picture = value; }

    public virtual bool IsUnlocked => Story.CanPlay(mapIndex);

    protected static StoryModeData Story => DataManager.Instance.storyModeData;

    protected UIStoryMode_Controller? storyModeController { get; private set; }

    protected MapInfoMetaData? Meta => GameInformation.instance.mapStoryModeInfo.GetMapInfoMetaData(Story.GetStageIndexByMapIndex(mapIndex), Story.GetSubMapIndexByMapIndex(mapIndex));

    public void Show(int map, UIStoryMode_Controller? storyMode)
    {
        (mapIndex, storyModeController) = (map, storyMode);
        button.Click = OnClick;
        Tween.KillAll(Object);
        Object.LocalScale = new(1);
        Refresh();
    }

    public virtual void Refresh()
    {
        // A gate that is about to open leads on.
        bool isNext = mapIndex == Story.MapToPlay && !Story.IsGateReady;
        button.IsMain = isNext;
        currentStageObject?.Active = isNext;
        ShowState(FBUtils.StageLabel(mapIndex), isNext, Story.IsPassedMap(mapIndex) ? Story.listStarData[mapIndex] : null);
        Object.Active = IsUnlocked || !Meta!.HiddenWhenNotUnlocked;
        ShowShip(ShipOf(Meta));
        if (bossAvatarImg == null)
            return;
        texlLevel.Object.Active = false;
        bossAvatarImg.Grey = 0;
        bossPassedObject?.Active = mapIndex < Story.currentMap;
    }

    /// <summary>Springs up in its place.</summary>
    public void Appear(float delay)
    {
        Tween.KillAll(Object);
        Object.LocalScale = new(0.01f);
        Tween.Scale(Object, 1, 0.4f).Eased(Ease.OutBack).After(delay);
    }

    /// <summary>Draws the eye.</summary>
    public void Nod() => Tween.Sequence()
        .Append(Tween.RotateLocal(Object, -10, 0.05f)).Append(Tween.RotateLocal(Object, 5, 0.07f))
        .Append(Tween.RotateLocal(Object, -2.5f, 0.07f)).Append(Tween.RotateLocal(Object, 0, 0.05f))
        .Append(Tween.Scale(Object, 1.2f, 0.15f).Eased(Ease.OutQuad)).Append(Tween.Scale(Object, 1, 0.2f).Eased(Ease.OutBack));

    /// <summary>A beaten boss is struck before the next chapter opens: all his colours go, come back, and then he is dizzy.</summary>
    public void Strike()
    {
        if (bossAvatarImg == null)
            return;
        bossPassedObject?.Active = false;
        Tween.Shake(bossAvatarImg.Object, 0.6f, 14);
        Tween.Value(1, 0, 0.8f, grey => bossAvatarImg.Grey = grey).LinkTo(this).OnComplete(() => bossPassedObject?.Active = true);
    }

    protected virtual void OnClick() => storyModeController?.OnClickButtonShowMap(mapIndex);

    /// <param name="stars">Null hides them.</param>
    protected void ShowState(string label, bool isNext, StoryModeStarData? stars)
    {
        bool isOpen = IsUnlocked;
        button.Image!.Picture = !isOpen ? sprLocked : isNext ? sprCurrentMap : stars?.CountTotalStar() == listStarImage.Count ? spBorder3Stars : sprNormal;
        texlLevel.Content = label;
        texlLevel.Object.Active = isOpen;
        imageLock.Active = !isOpen;
        panelStarList.Active = stars != null;
        for (int i = 0; i < listStarImage.Count && stars != null; i++)
            listStarImage[i].SetActive(stars.stars[i]);
    }

    protected void ShowShip((IMountInfo.MountType Ship, string Why) mark)
    {
        shipTrialObject.Active = mark.Ship != IMountInfo.MountType.None;
        if (!shipTrialObject.Active)
            return;
        imgShipIcon.Picture = DOListShip.Instance.GetMountInfo(mark.Ship)?.AvatarIcon;
        imgShipIcon.Grey = IsUnlocked ? 0 : GreyOfLocked;
        hintShip.Text = Terms.Get(mark.Why);
    }

    private (IMountInfo.MountType, string) ShipOf(MapInfoMetaData? meta)
    {
        if (GameInformation.instance.unlockShipDataSO.CheckStageUnlockShip(mapIndex) is { } unlocked && DataManager.Instance.mountData.GetMountDetail(unlocked.targetMount) is { hasSummoned: false })
            return (unlocked.targetMount, "Story/ShipWaits");
        bool isLent = Story.IsStageUnlocked(Story.GetStageIndexByMapIndex(mapIndex)) && mapIndex != Story.currentMap && DataManager.Instance.mountData.CanLend(meta!.ShipTrial);
        return (isLent ? meta!.ShipTrial : IMountInfo.MountType.None, "Story/ShipLent");
    }
}

/// <summary>A stage on a side isle. Those of one map open one after the other once that map is won.</summary>
public class UIStoryMode_WorldMap_ExtraMapItem_Controller : UIStoryMode_WorldMap_MapItem_Controller
{
    /// <summary>Tells what waits there.</summary>
    private Image imgSign;

    private Hint hintSign;

    /// <summary>Among those of its map.</summary>
    public int extraMapIndex;

    public override bool IsUnlocked => Story.IsStageUnlocked(Story.GetStageIndexByMapIndex(mapIndex)) && Story.IsExtraStageUnlocked(mapIndex, extraMapIndex);

    public override void Refresh()
    {
        ShowState(FBUtils.ExtraStageLabel(mapIndex), isNext: false, Story.GetStarDataAtExtraStage(mapIndex, extraMapIndex));
        var stage = Meta!.ExtraInfos[extraMapIndex];
        Object.Active = IsUnlocked || !stage.HiddenWhenNotUnlocked;
        (imgSign.Picture, hintSign.Text) = (stage.sign, Terms.Get(stage.nameTerm));
        ShowShip((Meta.ShipRequireExtra.ElementAtOrDefault(extraMapIndex), "Story/ShipNeeded"));
    }

    protected override void OnClick() => storyModeController?.OnClickButtonShowMapExtra(mapIndex, extraMapIndex);
}

/// <summary>A stage of a story beside the great one, there for some days only.</summary>
public sealed class UIStoryMode_WorldMap_SubStoryMapItem : UIStoryMode_WorldMap_ExtraMapItem_Controller
{
    private CDTimeView cdTimer;

    private bool isOver;

    public void StayUntil(DateTime end)
    {
        isOver = false;
        cdTimer.Load(end, OnEndTime);
        cdTimer.Play();
        Refresh();
    }

    public void OnEndTime()
    {
        isOver = true;
        Object.Active = false;
    }

    /// <summary>What is over does not come back with the next look at the map.</summary>
    public override void Refresh()
    {
        base.Refresh();
        Object.Active &= !isOver;
    }
}

/// <summary>A map that stands beside its way, under the number of the place that it has there.</summary>
public sealed class UIStoryMode_WorldMap_SideMapItem_Controller : UIStoryMode_WorldMap_MapItem_Controller
{
    private const float TimeToAppear = 0.5f;

    public int sideMapIndex;

    public override void Refresh()
    {
        base.Refresh();
        texlLevel.Content = FBUtils.StageLabel(sideMapIndex);
    }

    public void Appear() => Appear(TimeToAppear);
}
