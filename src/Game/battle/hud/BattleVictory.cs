using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// The title and the stars of a won battle, each star with its reason. They stay above the result, so that the one becomes
/// the other.
/// </summary>
public class Panel_StoryModeVictoryController : Component
{
    private const float TimeOfStar = 0.26f;
    private const float ShakeOfStar = 0.03f;

    public Text title;
    public Text txtPlace;

    /// <summary>The places of the stars, and the rows that say what each is for.</summary>
    public SceneObject starRow;

    public List<UIStarItem> stars = [];
    public List<UIStarItem> reasons = [];

    public Picture spStarYellow;

    /// <summary>A star of the story's extra stages.</summary>
    public Picture spStarBlue;

    /// <summary>Bursts where a star lands.</summary>
    public Template effectStar;

    private bool[] earned = [];

    /// <summary>Without any star the title stands alone.</summary>
    public void Init(bool[] earned)
    {
        this.earned = earned;
        foreach (var star in stars.Concat(reasons))
            star.StarImage = GameSetting.IsPlayingStoryExtraStage() ? spStarBlue : spStarYellow;
        if (earned.Length > 0)
            reasons.ShowGoals(BattleMode.Current.Goals);
    }

    /// <summary>Ends when everything is told.</summary>
    public virtual Routine Show()
    {
        Object.Active = true;
        return StartRoutine(DoActionShow());
    }

    private IEnumerator DoActionShow()
    {
        var sounds = DataAudioList.Instance.listAudioInGamePlay;
        starRow.Active = earned.Length > 0;
        txtPlace.Content = GamePlayManager.Current.Promise.Place;
        for (int i = 0; i < stars.Count; i++)
        {
            stars[i].SetActive(false);
            reasons[i].SetActive(false);
            reasons[i].Object.GetOrAdd<CanvasGroup>().Alpha = 0;
        }
        title.Object.LocalScale = new(0);
        AudioManager.PlaySound(sounds.sfxVictory);
        yield return Wait.Seconds(0.3f);
        yield return Tween.Scale(title.Object, 1, 0.4f).Eased(Ease.OutBack);
        for (int i = 0; i < earned.Length && i < stars.Count; i++)
        {
            yield return Wait.Seconds(0.25f);
            var reason = reasons[i].Object.Get<CanvasGroup>();
            Tween.Value(0, 1, 0.2f, alpha => reason!.Alpha = alpha).LinkTo(this);
            AudioManager.PlaySound(earned[i] ? sounds.sfxStarSuccess : sounds.sfxStarFailed);
            if (!earned[i])
                continue;
            stars[i].SetActive(true);
            reasons[i].SetActive(true);
            var star = stars[i].Object;
            star.LocalScale = new(1.8f);
            yield return Tween.Scale(star, 1, TimeOfStar).Eased(Ease.InQuad);
            GamePlayManager.instance?.effectManager?.CreateEffect(effectStar, star.Position);
            GamePlayManager.instance?.shakeController?.SetUpShakeLocalPoint(0.1f, ShakeOfStar);
        }
        yield return Wait.Seconds(earned.Length > 0 ? 1.4f : 1.8f);
        foreach (var reason in reasons)
            Tween.Value(reason.Object.Get<CanvasGroup>()!.Alpha, 0, 0.25f, alpha => reason.Object.Get<CanvasGroup>()!.Alpha = alpha).LinkTo(this);
    }
}
