using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A drone's level, power and attack now and after its meal; then they count, and the bar runs through all that it has learnt.</summary>
public sealed class UIPetDetailUpgrade_LevelingEstimate_Controller : Component
{
    private const float Duration = 2;

    /// <summary>After a press.</summary>
    private const float Hurry = 8;

    private Text textLevel;
    private UIEstimateControllerNumber mainStatController;
    private UIEstimateControllerNumber attackController;

    private Text textLevelNow;
    private Text textLevelNext;
    private Slider expController;

    /// <summary>How a drone stands. Half a level is half the way to the next one.</summary>
    public readonly record struct Standing(float Levels, float Power, float Attack)
    {
        public static Standing Of(PetDetail drone, int level, int exp) => new(
            level + (level < drone.levelCap ? exp / (float)PetData.ExpNeedToUpLevel(level) : 1), CalculateDps.GetDps(drone, level), CalculateDps.GetDisplayPetStats(drone, level).atk);

        public static Standing Between(Standing start, Standing end, float share) =>
            new(float.Lerp(start.Levels, end.Levels, share), float.Lerp(start.Power, end.Power, share), float.Lerp(start.Attack, end.Attack, share));
    }

    /// <summary>As the player has seen it.</summary>
    public Standing Now { get; private set; }

    public void Show(PetDetail drone, LevelingPetResult result)
    {
        ShowNow(drone, Standing.Of(drone, drone.level, drone.exp));
        if (result.newLevel == drone.level && result.newExp == drone.exp)
            return;
        var then = Standing.Of(drone, result.newLevel, result.newExp);
        ShowBar(drone, then.Levels);
        if (result.newLevel == drone.level)
            return;
        textLevel.Content = FBUtils.SafeStringFormat(Terms.Get("UI/LevelFromTo"), drone.level, Markup.Coloured(Markup.Number(result.newLevel), Markup.Gain));
        mainStatController.Show("", Number(Now.Power), Number(then.Power));
        attackController.Show("", Number(Now.Attack), Number(then.Attack));
    }

    /// <param name="onLevelUp">Called for each level.</param>
    public IEnumerator Animate(PetDetail drone, Standing end, Action onLevelUp)
    {
        var start = Now;
        float speed = 1;
        for (float passed = 0; passed < Duration; passed += Time.RealDelta * speed)
        {
            int level = LevelOf(drone, Now.Levels);
            ShowNow(drone, Standing.Between(start, end, Ease.InOutQuad.At(passed / Duration)));
            if (LevelOf(drone, Now.Levels) > level)
                onLevelUp();
            if (Moment.IsPressed(World.Get<Input>()))
                speed = Hurry;
            yield return null;
        }
        ShowNow(drone, end);
    }

    public void ShowNow(PetDetail drone, Standing standing)
    {
        Now = standing;
        textLevel.Content = Markup.Level(LevelOf(drone, standing.Levels), drone.levelCap);
        mainStatController.Show("", Number(standing.Power));
        attackController.Show("", Number(standing.Attack));
        ShowBar(drone, standing.Levels);
    }

    private static int LevelOf(PetDetail drone, float levels) => Math.Min((int)levels, drone.levelCap);

    private static string Number(float value) => AbbrevationUtility.AbbreviateAmount((int)value);

    private void ShowBar(PetDetail drone, float levels)
    {
        int level = LevelOf(drone, levels);
        textLevelNow.Content = Markup.Number(level);
        textLevelNext.Content = level < drone.levelCap ? Markup.Number(level + 1) : "";
        expController.SetSilently(levels - level);
    }
}
