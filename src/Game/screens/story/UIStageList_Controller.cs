using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// The chapters of the story side by side, to choose one. A padlock with the stars it wants hangs over the first that is
/// closed; once they are there it trembles and falls off.
/// </summary>
public sealed class UIStageList_Controller : Component
{
    /// <summary>Seconds in which the padlock trembles before it opens by itself.</summary>
    private const float Patience = 1;

    private ScrollView scrollRect;
    private Text textStageName;
    private Button buttonLeft, buttonRight;
    private Template assetItem;
    private readonly List<UIStageListItem_Controller> listItem = [];

    /// <summary>Told which open chapter was clicked; answers with <see cref="StartChange"/>.</summary>
    private Action<int> callbackOnChange;

    private int selectedStageIndex, lockedStageIndex;

    /// <summary>Until the padlock is gone a press can only hurry it.</summary>
    private bool isUnlocking;

    private static StoryModeData Story => DataManager.Instance.storyModeData;

    public void StartShow(Action<int> newCallbackOnChange)
    {
        callbackOnChange = newCallbackOnChange;
        (buttonLeft.Click, buttonRight.Click) = (OnClickButtonLeft, OnClickButtonRight);
        int chapters = GameInformation.instance.mapStoryModeInfo.MaxStageStoryMode, reached = Math.Min(Story.currentStage, chapters - 1);
        lockedStageIndex = Story.HasClearedAllMapInStage() ? reached : reached + 1;
        listItem.Show(chapters, assetItem, scrollRect.Content.Object, (item, i) => item.Show(GameInformation.instance.stageInfoData.GetStageInfoByIndex(i)?.spriteStageAvatar, i >= lockedStageIndex, () => OnClickStage(i)));
        scrollRect.Content.RebuildNow();
        StartChange(Math.Clamp(Story.currentStageSelected, 0, lockedStageIndex - 1));
        HangLock();
        if (lockedStageIndex == reached && Story.CanUnlockStage(reached))
            StartRoutine(Unlock());
    }

    /// <summary>A closed chapter says what it wants.</summary>
    public void OnClickStage(int newIndex)
    {
        if (isUnlocking)
        {
            if (newIndex == lockedStageIndex)
                listItem[newIndex].EndShake();
            return;
        }
        if (newIndex < 0 || newIndex >= listItem.Count || newIndex == selectedStageIndex)
            return;
        if (Story.IsStageUnlocked(newIndex))
            callbackOnChange?.Invoke(newIndex);
        else
            PopupManager.Instance.CreateToast(Terms.Get(Story.CanUnlockStage(newIndex) ? "Error/StageIsLocked" : "Error/NotEnoughStar"));
    }

    public void OnClickButtonLeft() => OnClickStage(selectedStageIndex - 1);

    public void OnClickButtonRight() => OnClickStage(selectedStageIndex + 1);

    public void StartChange(int newSelectedStageIndex)
    {
        listItem[selectedStageIndex].IsSelected = false;
        selectedStageIndex = newSelectedStageIndex;
        listItem[selectedStageIndex].IsSelected = true;
        textStageName.Content = GameInformation.instance.stageInfoData.GetStageInfoByIndex(selectedStageIndex)?.stageName ?? "";
        buttonLeft.Object.Active = selectedStageIndex > 0;
        buttonRight.Object.Active = selectedStageIndex < listItem.Count - 1;
        scrollRect.Center(listItem[selectedStageIndex].Object.Frame!);
    }

    private void HangLock()
    {
        if (lockedStageIndex < listItem.Count)
            listItem[lockedStageIndex].ShowLock(Story.GetTotalStars(), Story.GetStarRequiredToUnlockStage(lockedStageIndex));
    }

    private IEnumerator Unlock()
    {
        var item = listItem[lockedStageIndex];
        scrollRect.Center(item.Object.Frame!);
        isUnlocking = true;
        yield return item.Unlock(Patience);
        isUnlocking = false;
        Story.UnlockStage();
        StartChange(lockedStageIndex++);
        HangLock();
    }
}

/// <summary>One chapter of the list.</summary>
public sealed class UIStageListItem_Controller : Component
{
    private const float OpeningTime = 0.4f;

    /// <summary>That the padlock rises before it fades.</summary>
    private const float Lift = 30;

    private Image imageStageMap;
    private SceneObject panelStageGlow;

    /// <summary>Bounces over the chosen one.</summary>
    private SceneObject indicator;

    private SceneObject imageStageLocked;
    private CanvasGroup lockGroup;
    private Text textStarAmount;
    private Button button;

    private double endOfShake;

    public bool IsSelected { set => panelStageGlow.Active = indicator.Active = value; }

    public void Show(Picture? picture, bool isInactive, Action click)
    {
        imageStageMap.Picture = picture;
        imageStageMap.Grey = isInactive ? 0.8f : 0;
        panelStageGlow.Active = indicator.Active = imageStageLocked.Active = false;
        button.Click = click;
    }

    public void ShowLock(int stars, int needed)
    {
        imageStageLocked.Active = true;
        textStarAmount.Content = $"{stars}/{needed}";
    }

    /// <summary>The padlock trembles, rises and is gone; the picture gets its colours.</summary>
    public IEnumerator Unlock(float patience)
    {
        var place = imageStageLocked.Frame!;
        var rest = place.AnchoredPosition;
        endOfShake = Time.Now + patience;
        Tween.Shake(imageStageLocked, patience, 3, fades: false);
        yield return Wait.Until(() => Time.Now >= endOfShake);
        Tween.KillAll(imageStageLocked);
        yield return Tween.Value(0, Lift, OpeningTime, height => place.AnchoredPosition = rest + new Vector2(0, height)).Eased(Ease.OutQuad).LinkTo(this);
        Tween.Value(1, 0, OpeningTime, share => (lockGroup.Alpha, imageStageMap.Grey) = (share, 0.8f * share)).LinkTo(this);
        yield return Tween.Scale(imageStageLocked, 3, OpeningTime);
        imageStageLocked.Active = false;
        (lockGroup.Alpha, imageStageLocked.LocalScale, place.AnchoredPosition) = (1, new(1), rest);
    }

    /// <summary>The player does not want to wait.</summary>
    public void EndShake() => endOfShake = Time.Now;
}
