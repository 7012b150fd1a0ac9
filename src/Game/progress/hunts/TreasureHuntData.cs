using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The first kind of treasure hunt: one ship digs on one land. The places are bought, once.</summary>
public sealed partial class TreasureHuntData : IHomeFeature, IHasDates
{
    /// <summary>When lands that nobody has dug in give way to others.</summary>
    public DateTime refreshTime;

    public List<TreasureLandData> treasureLandDatas = [];

    /// <summary>The id given last.</summary>
    public int idCount;

    private static TreasureHuntInfo Table => GameInformation.instance.treasureHuntInfo;

    private static TimeSpan Period => TimeSpan.FromSeconds(Table.refreshTime);

    private static DateTime Now => DateTimeHelper.Instance.GetTimeNow();

    public void InitData()
    {
        (idCount, refreshTime) = (0, Now + Period);
        treasureLandDatas = [.. Enumerable.Range(0, Table.maxNumberOfLand).Select(i => GenerateLand(isUnlocked: i == 0))];
    }

    /// <summary>Called before the lands are shown.</summary>
    public void RefreshData()
    {
        if (treasureLandDatas.Count == 0)
        {
            InitData();
            return;
        }
        foreach (var land in treasureLandDatas.Where(land => land.status == TreasureLandData.Status.Hunting && land.endTime <= Now))
            land.status = TreasureLandData.Status.FinishHunting;
        if (refreshTime >= Now)
            return;
        // Always at the same times of the day, however long the player was away.
        refreshTime += Period * (Math.Floor((Now - refreshTime) / Period) + 1);
        RefreshNewTreasureLand();
        ApplicationManager.enableSave = true;
    }

    /// <summary>Others in place of those that nobody has dug in.</summary>
    public void RefreshNewTreasureLand()
    {
        for (int i = 0; i < treasureLandDatas.Count; i++)
        {
            if (treasureLandDatas[i].status == TreasureLandData.Status.New)
                treasureLandDatas[i] = GenerateLand(treasureLandDatas[i].isUnlocked);
        }
    }

    /// <summary>Red until somebody has explained it.</summary>
    public NoticeBadgeType Notice => treasureLandDatas.Exists(land => NoticeOf(land) == NoticeBadgeType.Red) ? NoticeBadgeType.Red
        : treasureLandDatas.Exists(land => NoticeOf(land) == NoticeBadgeType.Green) ? NoticeBadgeType.Green : NoticeBadgeType.None;

    /// <summary>Something waits on the land, or a ship could dig there.</summary>
    public NoticeBadgeType NoticeOf(TreasureLandData land) => land switch
    {
        { isUnlocked: false } => NoticeBadgeType.None,
        { status: TreasureLandData.Status.FinishHunting } => NoticeBadgeType.Green,
        { status: not TreasureLandData.Status.New } => NoticeBadgeType.None,
        _ when !DataManager.Instance.didShowTreasureHuntTutorial => NoticeBadgeType.Red,
        _ => DataManager.Instance.mountData.listMountDetail.Exists(ship => ship.hasSummoned && !isPombrelHunting(ship.mountType)) ? NoticeBadgeType.Green : NoticeBadgeType.None,
    };

    public TreasureLandData GenerateLand(bool isUnlocked = true) => new($"{++idCount}", World.Current.Random.Pick(Table.treasureLands).type) { isUnlocked = isUnlocked };

    public bool isPombrelHunting(IMountInfo.MountType ship) =>
        treasureLandDatas.Exists(land => land.mountType == ship && land.status is TreasureLandData.Status.Hunting or TreasureLandData.Status.FinishHunting);

    /// <summary>Against a weaker element more is found, against a stronger one less.</summary>
    public static float ElementBonus(ICharacterController.Element from, ICharacterController.Element to) =>
        Beats(from, to) ? 0.3f : Beats(to, from) ? -0.3f : 0;

    public void CheckAndFixDateTimeBug()
    {
        if (refreshTime > Now + Period)
            refreshTime = Now + Period;
        foreach (var land in treasureLandDatas)
        {
            if (land.endTime > Now.AddSeconds(land.myInfo.time))
                land.endTime = Now.AddSeconds(land.myInfo.time);
        }
    }

    /// <summary>What ships were digging for when the drones took over; once.</summary>
    internal void HandOver()
    {
        var finds = treasureLandDatas.Where(land => land.isUnlocked && land.status is TreasureLandData.Status.Hunting or TreasureLandData.Status.FinishHunting).ToList();
        foreach (var land in finds)
        {
            treasureLandDatas[treasureLandDatas.IndexOf(land)] = GenerateLand();
            ClaimRewardHelper.Instance.StartClaimReward(land.Goods, onlyReceive: true, null, log);
        }
    }

    private static bool Beats(ICharacterController.Element one, ICharacterController.Element other) => (one, other) is
        (ICharacterController.Element.fire, ICharacterController.Element.wood) or
        (ICharacterController.Element.wood, ICharacterController.Element.water) or
        (ICharacterController.Element.water, ICharacterController.Element.fire);
}
