using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One achievement by its name.</summary>
public sealed class AchievementDetailPanelController : IPopupController
{
    private Text txtTitle;
    private AchievementRowController row;

    /// <param name="claim">What "Claim" does once the popup has gone.</param>
    public void Init(WSAchievementDetail achievement, Action claim)
    {
        txtTitle.Content = Terms.Get(achievement.GetAchievementInfoFromListAll()!.nameTerm);
        row.SetData(achievement, _ =>
        {
            Close();
            claim();
        });
        TakeBackKey("AchievementDetailPanelController_Close", Close);
        Show();
    }
}
