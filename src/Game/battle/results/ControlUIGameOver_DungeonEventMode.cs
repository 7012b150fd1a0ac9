using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>After a battle of an event: the squad with what it has learned, the score and the event's goods.</summary>
public class ControlUIGameOver_DungeonEventMode : IGameOverUIController
{
    public PanelResultInfo_EndlessMode panelResult;

    /// <summary>The event's day was over before the battle was.</summary>
    public SceneObject txtDayEnded;

    protected override bool IsGood => true;

    protected override string Title => Terms.Get("Battle/WellFlown");

    protected override void Fill()
    {
        base.Fill();
        panelResult.Install(Tally);
        txtDayEnded.Active = DataManager.Instance.dataSubmitScoreDungeonEvent is { response.isDayEnded: true };
    }

    protected override IEnumerator ShowParts()
    {
        yield return panelResult.Show();
        yield return base.ShowParts();
    }
}
