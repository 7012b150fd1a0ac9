using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A stage of an endless mode with a theme: some of its waves come in an order of their own.</summary>
public class EndlessStageThemeInfo : EndlessStageInfo
{
    /// <summary>One of them is played.</summary>
    public List<ScriptInTheme> listScript = [];
}

public class ScriptInTheme
{
    /// <summary>One for each wave from the stage's first. All its formations come that the wave has room for, and whatever room is left is filled as usual.</summary>
    public List<MonsterTypeInfo> listPatterns = [];
}

/// <summary>In place of an order of stages: each time one of them is drawn, and those that came lately hardly come again.</summary>
public sealed class ThemeDraw(int count)
{
    private const float ShareAfterDraw = 0.25f;

    private readonly float[] rateThemeSelection = [.. Enumerable.Repeat(10f, count)];

    public int Next(Rng random)
    {
        float drawn = random.Range(0, rateThemeSelection.Sum());
        int theme = 0;
        while (theme < count - 1 && drawn > rateThemeSelection[theme])
            drawn -= rateThemeSelection[theme++];
        rateThemeSelection[theme] *= ShareAfterDraw;
        return theme;
    }
}
