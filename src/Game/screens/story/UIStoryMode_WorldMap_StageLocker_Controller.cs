using System.Collections;
using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The gate to the next chapter. It opens when all maps before it are won and the stars of the whole story suffice.</summary>
public sealed class UIStoryMode_WorldMap_StageLocker_Controller : Component
{
    private const string ExplodeSfx = "ui/gate-explode", PressSfx = "ui/gate-press";

    /// <summary>Seconds in which a second press counts for nothing.</summary>
    private const double Pause = 0.5;

    private Image imgPortalGate;
    private Picture sprClosed;
    private Picture sprOpen;

    /// <summary>Shines behind a gate that can open, and in one that is open.</summary>
    private Image imageLight;

    /// <summary>Turns in a gate that is open.</summary>
    private SceneObject psSpinPortal;

    private SceneObject panelStar;
    private Text textStar;
    private Button buttonUnlock;

    private UIStoryMode_Controller storyModeController;
    private double lastClickTime = double.NegativeInfinity;

    /// <summary>The chapter behind the gate.</summary>
    public int stageIndex { get; private set; }

    private static StoryModeData Story => DataManager.Instance.storyModeData;

    /// <summary>Everything is there: it opens as soon as somebody looks.</summary>
    public bool CanAutoUnlock => stageIndex == Story.lastCurrentStage + 1 && stageIndex == Story.currentStage && Story.IsGateReady;

    public void Show(int stage, UIStoryMode_Controller storyMode)
    {
        (stageIndex, storyModeController) = (stage, storyMode);
        buttonUnlock.Click = OnClick;
        Refresh();
    }

    public void Refresh()
    {
        int next = Story.lastCurrentStage + 1;
        bool isOpen = stageIndex < next;
        Object.LocalScale = new(1);
        Object.Active = !isOpen || GameInformation.instance.mapStoryModeInfo.listStageInfo[stageIndex].ShowStageLockerPortal;
        imgPortalGate.Picture = isOpen ? sprOpen : sprClosed;
        imgPortalGate.Grey = stageIndex > next ? 0.6f : 0;
        imageLight.Object.Active = isOpen || CanAutoUnlock;
        psSpinPortal.Active = isOpen;
        buttonUnlock.Interactable = !isOpen;
        panelStar.Active = stageIndex == next;
        textStar.Content = string.Create(CultureInfo.InvariantCulture, $"{Story.GetTotalStars()}/{Story.GetStarRequiredToUnlockStage(stageIndex)}");
    }

    public void OnClick()
    {
        if (Time.Now - lastClickTime < Pause)
            return;
        lastClickTime = Time.Now;
        AudioManager.PlaySound(PressSfx);
        storyModeController?.OnClickButtonUnlockStage(stageIndex);
    }

    /// <summary>The light grows, the gate trembles, and the doors fly open.</summary>
    public IEnumerator UnlockRoutine()
    {
        imageLight.Object.Active = true;
        imageLight.Object.LocalScale = new(0.2f);
        Tween.Scale(imageLight.Object, 1.6f, 0.8f).Eased(Ease.InQuad);
        Tween.Shake(imgPortalGate.Object, 0.8f, 8, swings: 16, fades: false);
        yield return Wait.Seconds(0.8f);
        AudioManager.PlaySound(ExplodeSfx);
        panelStar.Active = false;
        imgPortalGate.Picture = sprOpen;
        psSpinPortal.Active = true;
        imgPortalGate.Object.LocalScale = new(1.35f);
        Tween.Scale(imgPortalGate.Object, 1, 0.5f).Eased(Ease.OutBack);
        yield return Tween.Scale(imageLight.Object, 1, 0.5f).Eased(Ease.OutQuad);
        Refresh();
    }
}

/// <summary>What a closed gate wants, and where the stars are that it wants.</summary>
public sealed class UIStoryMode_WorldMap_StageUnlockInfo_Controller : IPopupController
{
    private const int MostMaps = 2;
    private const float FillTime = 0.4f;

    private Text txtTitle;
    private Text txtMissing;
    private Text textStarRequired;
    private Slider progress;
    private SceneObject nearest;
    private List<StarlessMapRow> rows = [];
    private Button btnQuickFocus;
    private Action<int> showMap;

    /// <param name="onShowMap">Leads to a map and opens its card; the popup is closed before.</param>
    public void Init(Action<int> onShowMap)
    {
        showMap = onShowMap;
        var story = DataManager.Instance.storyModeData;
        int chapter = story.lastCurrentStage >= story.currentStage ? story.currentStage + 1 : story.currentStage;
        int stars = story.GetTotalStars(), needed = story.GetStarRequiredToUnlockStage(chapter);
        txtTitle.Content = FBUtils.SafeStringFormat(Terms.Get("Story/Chapter"), chapter + 1);
        txtMissing.Content = FBUtils.SafeStringFormat(Terms.Get(needed - stars == 1 ? "Story/StarMissing" : "Story/StarsMissing"), needed - stars);
        textStarRequired.Content = string.Create(CultureInfo.InvariantCulture, $"{stars}/{needed}");
        Tween.Value(0, Math.Min(1, stars / MathF.Max(needed, 1)), FillTime, progress.SetSilently).Eased(Ease.OutQuad).InRealTime().LinkTo(this);

        var maps = story.MapsWithStarsLeft.Take(MostMaps).ToList();
        for (int i = 0; i < rows.Count; i++)
        {
            rows[i].Object.Active = i < maps.Count;
            if (i < maps.Count)
                rows[i].Show(maps[i], Lead);
        }
        nearest.Active = btnQuickFocus.Object.Active = maps.Count > 0;
        if (maps.Count > 0)
        {
            btnQuickFocus.Caption = FBUtils.SafeStringFormat(Terms.Get("Story/ShowMe"), FBUtils.StageLabel(maps[0]));
            btnQuickFocus.Click = () => Lead(maps[0]);
        }
        TakeBackKey("UIStoryMode_WorldMap_StageUnlockInfo_Controller_OnClick", Close);
        Show();
    }

    private void Lead(int map)
    {
        Close();
        showMap?.Invoke(map);
    }
}

/// <summary>A map that lacks stars, with the easiest goal that is open.</summary>
public sealed class StarlessMapRow : Component
{
    private Text txtStage;
    private Text txtName;
    private Text txtGoal;
    private List<UIStarItem> stars = [];
    private Button button;

    public void Show(int map, Action<int> onClick)
    {
        var record = DataManager.Instance.storyModeData.listStarData[map];
        txtStage.Content = FBUtils.StageLabel(map);
        txtName.Content = MapStoryModeInfo.NameOf(map);
        txtGoal.Content = Terms.Get(MapStars.Terms[record.NextGoal]);
        for (int i = 0; i < stars.Count; i++)
            stars[i].SetActive(record.stars[i]);
        button.Click = () => onClick(map);
    }
}
