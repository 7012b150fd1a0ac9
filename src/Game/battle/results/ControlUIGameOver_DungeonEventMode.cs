using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>After a battle of an event: the squad with what it has learned, the score, the place on the event's board and its goods.</summary>
public class ControlUIGameOver_DungeonEventMode : IGameOverUIController
{
    public PanelResultInfo_EndlessMode panelResult;

    /// <summary>There with a better place.</summary>
    public SceneObject board;

    public Text txtRank;
    public Text txtPlacesWon;

    /// <summary>The player's own drones, where others have flown in their place.</summary>
    public PanelPetResult panelLearners;

    private bool hasTold;

    private static DataSubmitScoreDungeonEvent? Result => DataManager.Instance.dataSubmitScoreDungeonEvent;

    /// <summary>The event was over before the battle was.</summary>
    private static bool IsTooLate => Result is { response.isDayEnded: true };

    protected override bool IsGood => true;

    protected override string Title => Terms.Get("Battle/WellFlown");

    protected override void Fill()
    {
        base.Fill();
        hasTold = false;
        panelResult.Install(Tally);
        panelLearners.Install(BattleMode.Current.Learners(Tally.listPetJoinBattle).Except(Tally.listPetJoinBattle));
        var rise = IsTooLate ? null : Result?.eventRankChanged;
        board.Active = rise != null;
        if (rise == null)
            return;
        txtRank.Content = FBUtils.SafeStringFormat(Terms.Get("Battle/PlaceInEvent"), rise.rankMe);
        txtPlacesWon.Content = rise.passed.ToString();
    }

    protected override void FillButtons()
    {
        if (!IsTooLate)
        {
            base.FillButtons();
            return;
        }
        // Where the flight was begun there is nothing more to fly.
        MainMenuScreenController.OpensWith = ScreenID.Home;
        SetButtons(Home);
    }

    protected override IEnumerator ShowParts()
    {
        yield return panelResult.Show();
        yield return base.ShowParts();
        yield return panelLearners.Show();
    }

    protected override string? ReportOf(Action go) => null;

    protected override bool HasAdvert(Action? go) => false;

    /// <summary>A better place is celebrated. Whose event is over learns that the flight does not count, and goes home.</summary>
    protected override void TakeLeave(Action go)
    {
        if (IsTooLate)
            PopupManager.Instance.CreatePopupMessage(Constant.kWarning, FBUtils.SafeStringFormat(Terms.Get("Leaderboard/NewDayResultNotCount"), Place), Constant.kOk, go);
        else if (!hasTold && Result?.eventRankChanged is { } rise)
        {
            hasTold = true;
            PopupManager.Instance.CreatePopupRankUp(EndlessModeRankUpController.RankUpType.League, rise, go);
        }
        else
            go();
    }
}
