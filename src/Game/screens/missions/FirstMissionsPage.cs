using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What newcomers do first, a few missions at a time; each that is claimed makes room for the next.</summary>
public sealed class FirstMissionsPage : MissionPage
{
    private MissionList list;
    private Slider progress;
    private Text txtProgress;

    private static MissionData Missions => DataManager.Instance.missionData;

    public override string Title => Terms.Get("UI/StarterMissionTitle");

    public override bool Exists => Missions.EnableStarterMission && !Missions.finishedAllStarterMissions;

    public override NoticeBadgeType Notice => MissionNotices.OfFirstMissions(DataManager.Instance) ? NoticeBadgeType.Green : NoticeBadgeType.None;

    public override void Refresh()
    {
        list.PlaceOf = Window.PlaceOf;
        list.Changed = () =>
        {
            Refresh();
            Window.CheckBadgetNotify();
        };
        list.Show(Missions.LoadStarterMissions(), Missions.AllStarterMissions);
        var known = Missions.AllStarterMissions.FindAll(mission => mission.GetMissionInfo() != null);
        int done = known.Count(mission => mission.isClaimedReward || mission.IsCompleted()), all = known.Count;
        progress.Value = (float)done / Math.Max(all, 1);
        txtProgress.Content = FBUtils.SafeStringFormat(Terms.Get("Mission/DoneOf"), done, all);
        Missions.ReportFirstLook();
        Introduce();
    }

    /// <summary>Once, to who has done none of them.</summary>
    private static void Introduce()
    {
        var save = DataManager.Instance;
        if (save.didShowDialogueIntroduceStarterMission || Missions.AllStarterMissions.Exists(mission => mission.isClaimedReward))
            return;
        save.didShowDialogueIntroduceStarterMission = true;
        ApplicationManager.enableSave = true;
        World.Current.Routines.Start(GameInformation.instance.dialogueNewStarterMission.Show());
    }
}
