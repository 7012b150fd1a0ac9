using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The picture of a season behind glass, with its name and number.</summary>
public sealed class SeasonBand : Component
{
    private SceneObject window;
    private Text textBattlePassSeason;
    private Text textBattlePassName;

    private readonly Dictionary<int, SceneObject> pictures = [];

    public void Show(int season)
    {
        textBattlePassSeason.Content = $"{Terms.Get("UI/BattlePassSeason")} {Math.Max(season, 1)}";
        textBattlePassName.Content = SeasonPassPanel.NameOf(season);
        int number = SeasonPassPanel.NumberOf(season);
        if (!pictures.ContainsKey(number))
            pictures[number] = Assets.Load<Template>($"screens/season/bands/{number:00}")!.Instantiate(window);
        foreach (var (key, picture) in pictures)
            picture.Active = key == number;
    }
}
