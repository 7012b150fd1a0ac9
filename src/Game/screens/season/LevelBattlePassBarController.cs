using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The level of the season and the points of the next one. What was gained counts up before the player's eyes.</summary>
public sealed class LevelBattlePassBarController : GoodsCounter
{
    // Seconds for a gain, however large.
    private const float TimeToCount = 0.75f, TimeToCountMany = 1.25f;

    /// <summary>Points that take longer.</summary>
    private const int Many = 100;

    private Text textCurrentPoint;
    private Text textCurrentStep;
    private Slider horizontalProgressBar;
    private SceneObject badge;

    private float shown;
    private float speed;
    private bool isCounting;

    private static SeasonPassData Pass => DataManager.Instance.playerData.seasonPassData;

    private int Goal => Pass.TotalPoints - Coming;

    /// <summary>From what the player has seen to what he has by now.</summary>
    public void CountUp()
    {
        if (Goal <= shown)
            return;
        int gained = Goal - (int)shown;
        float needed = gained / (gained > Many ? TimeToCountMany : TimeToCount);
        // More arrives while it counts.
        speed = isCounting ? Math.Max(speed, needed) : needed;
        if (isCounting)
            return;
        isCounting = true;
        if (Coming == 0)
            AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.mission_collectExp);
        Moment.Play("bar-fills", horizontalProgressBar.Object);
    }

    protected override void Show()
    {
        if (isCounting || Object.ActiveInScene && Goal > shown && shown > 0)
        {
            CountUp();
            return;
        }
        shown = Math.Min(Pass.ShownPoints, Goal);
        Draw();
    }

    protected override void OnDisabled()
    {
        isCounting = false;
        shown = 0;
        Pass.ShownPoints = Pass.TotalPoints;
    }

    protected override void OnFrame()
    {
        if (!isCounting)
            return;
        int before = (int)shown, level = LevelOf(before);
        shown = Math.Min(shown + speed * World.Clock.RealDelta, Goal);
        if ((int)shown == before)
        {
            isCounting = shown < Goal;
            return;
        }
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.levelProgress);
        if (LevelOf((int)shown) > level)
            Moment.Play("badge-turns", badge, ShowLevel);
        Draw(keepsLevel: LevelOf((int)shown) > level);
        Pass.ShownPoints = (int)shown;
        isCounting = shown < Goal;
    }

    private static int LevelOf(int points) => Math.Clamp(points / Pass.maxPoint, 1, Pass.maxStep);

    private void ShowLevel() => textCurrentStep.Content = LevelOf((int)shown).ToString(CultureInfo.InvariantCulture);

    private void Draw(bool keepsLevel = false)
    {
        int points = (int)shown >= Pass.maxStep * Pass.maxPoint ? Pass.maxPoint : (int)shown % Pass.maxPoint;
        horizontalProgressBar.Value = (float)points / Pass.maxPoint;
        textCurrentPoint.Content = $"<icon=ui/icons/items/12502> {Markup.Share(points, Pass.maxPoint)}";
        if (!keepsLevel)
            ShowLevel();
    }
}
