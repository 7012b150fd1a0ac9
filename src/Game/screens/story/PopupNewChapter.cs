using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Behind the gate: the new chapter, and the gift that waits there.</summary>
public sealed class PopupNewChapter : IPopupController
{
    private const string Sound = "ui/chapter-unlock";

    private Text txtChapter;
    private Text txtName;
    private Text txtAbout;
    private Image imgShip;

    /// <summary>The first of the new chapter.</summary>
    private List<Image> isles = [];

    private SceneObject gift;
    private SceneObject rewardHolder;
    private Template rewardCellPrefab;

    /// <summary>Come one after the other; a click ends the show.</summary>
    private List<SceneObject> parts = [];

    private List<RewardCellController_v2> cells = [];
    private Tween entrance;

    public void Init(int chapter)
    {
        var info = GameInformation.instance.mapStoryModeInfo.listStageInfo[chapter];
        txtChapter.Content = FBUtils.SafeStringFormat(Terms.Get("Story/Chapter"), chapter + 1);
        txtName.Content = info.myName;
        txtAbout.Content = info.description;
        imgShip.Picture = DataManager.Instance.mountData.currentMountDetail.GetCurrentModelInfo().modelSprite;
        for (int i = 0; i < isles.Count; i++)
            isles[i].Picture = ChapterLooks.Of(chapter).IsleOf(i);
        var waits = DataManager.Instance.storyModeData.GiftOf(chapter);
        gift.Active = waits != null;
        if (waits != null)
            RewardCellController_v2.ShowAll(waits.rewards, cells, rewardCellPrefab, rewardHolder);
        AudioManager.PlaySound(Sound);
        Enter();
        TakeBackKey("PopupNewChapter_Close", Close);
        Show();
    }

    protected override void OnTapOutside()
    {
        if (entrance.IsRunning)
            entrance.Kill(complete: true);
        else
            Close();
    }

    private void Enter()
    {
        entrance.Kill();
        entrance = Tween.Sequence().InRealTime().LinkTo(this);
        foreach (var part in parts)
        {
            part.LocalScale = new(0.01f);
            entrance.Append(Tween.Scale(part, 1, 0.22f).Eased(Ease.OutBack));
        }
    }
}
