using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One achievement by its name.</summary>
public sealed class AchievementDetailPanelController : IPopupController
{
    private const float Height = 680, HeightWithoutFoot = 570;

    private Text txtTitle;
    private AchievementRowController row;

    /// <param name="claim">What "Claim" does once the popup has gone.</param>
    public void Init(WSAchievementDetail achievement, Action<WSAchievementDetail> claim)
    {
        txtTitle.Content = Terms.Get(achievement.GetAchievementInfoFromListAll()!.nameTerm);
        row.SetData(achievement, _ =>
        {
            Close();
            claim(achievement);
        });
        Fit();
        TakeBackKey("AchievementDetailPanelController_Close", Close);
        Show();
    }

    /// <summary>Its "Go" leads away, and something may have been done there.</summary>
    protected override void ShowChanges() => Fit();

    private void Fit() => Panel.Height = row.HasFoot ? Height : HeightWithoutFoot;
}
