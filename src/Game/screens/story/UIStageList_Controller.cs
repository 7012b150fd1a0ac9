using System.Collections;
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
    private List<Picture> pictures = [];
    private readonly List<UIStageListItem_Controller> listItem = [];

    /// <summary>Told which open chapter was clicked; answers with <see cref="StartChange"/>.</summary>
    private Action<int> callbackOnChange;

    private int selectedStageIndex, lockedStageIndex;

    private static StoryModeData Story => DataManager.Instance.storyModeData;

    public void StartShow(Action<int> newCallbackOnChange)
    {
        callbackOnChange = newCallbackOnChange;
        (buttonLeft.Click, buttonRight.Click) = (OnClickButtonLeft, OnClickButtonRight);
        int chapters = GameInformation.instance.mapStoryModeInfo.MaxStageStoryMode, reached = Math.Min(Story.currentStage, chapters - 1);
        lockedStageIndex = Story.HasClearedAllMapInStage() ? reached : reached + 1;
        listItem.Show(chapters, assetItem, scrollRect.Content.Object, (item, i) => item.Show(pictures[i], i >= lockedStageIndex, () => OnClickStage(i)));
        scrollRect.Content.RebuildNow();
        StartChange(Math.Clamp(Story.currentStageSelected, 0, lockedStageIndex - 1));
        HangLock();
        if (lockedStageIndex == reached && Story.CanUnlockStage(reached))
            StartRoutine(Unlock());
    }

    /// <summary>A closed chapter says what it wants.</summary>
    public void OnClickStage(int newIndex)
    {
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
        textStageName.Content = GameInformation.instance.mapStoryModeInfo.listStageInfo[selectedStageIndex].myName;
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
        yield return item.Unlock(Patience);
        Story.UnlockStage();
        StartChange(lockedStageIndex++);
        HangLock();
    }
}

/// <summary>One chapter of the list.</summary>
public sealed class UIStageListItem_Controller : Component
{
    private const float OpeningTime = 0.4f;

    private Image imageStageMap;
    private SceneObject panelStageGlow;
    private SceneObject imageStageLocked;
    private CanvasGroup lockGroup;
    private Text textStarAmount;
    private Button button;

    public bool IsSelected { set => panelStageGlow.Active = value; }

    public void Show(Picture picture, bool isInactive, Action click)
    {
        imageStageMap.Picture = picture;
        imageStageMap.Grey = isInactive ? 0.8f : 0;
        panelStageGlow.Active = imageStageLocked.Active = false;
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
        yield return Tween.Shake(imageStageLocked, patience, 3, fades: false);
        Tween.Value(1, 0, OpeningTime, share => (lockGroup.Alpha, imageStageMap.Grey) = (share, 0.8f * share)).LinkTo(this);
        yield return Tween.Scale(imageStageLocked, 3, OpeningTime);
        imageStageLocked.Active = false;
        (lockGroup.Alpha, imageStageLocked.LocalScale) = (1, new(1));
    }
}
