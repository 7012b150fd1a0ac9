using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Goals that climb in steps: first those whose reward waits, then open ones, at the end what is done.</summary>
public sealed class UIAchievement_Controller : MissionPage
{
    private RecycledList list;
    private Slider progress;
    private Text txtProgress;
    private SceneObject claimAll;

    /// <summary>Ends above "Claim all", and reaches further down while there is nothing to claim.</summary>
    private RectFrame plate;

    private float roomForButton = 137;

    private List<WSAchievementDetail> sortedAchievements = [];
    private float plateHeight;

    private static AchievementData Data => DataManager.Instance.achievementData;

    public override string Title => Terms.Get("Mission/AchievementTab");

    public override NoticeBadgeType Notice => Data.HasReward ? NoticeBadgeType.Green : NoticeBadgeType.None;

    public override void Refresh() => Show(fromTop: true);

    public override void LookAgain() => Show(fromTop: false);

    private void Show(bool fromTop)
    {
        Data.Init();
        sortedAchievements = [.. Data.Shown.OrderBy(achievement => achievement.IsClaimedReward())
            .ThenByDescending(achievement => achievement.IsCompleted()).ThenBy(achievement => achievement.achievementId)];
        ShowSteps();
        list.Show(sortedAchievements.Count, Fill, fromTop);
    }

    /// <summary>Where it is done; home for what comes with the days.</summary>
    public static ScreenID GetScreenIdFromAchievementType(AchievementValueType type) => type switch
    {
        AchievementValueType.FriendsNumber => ScreenID.LeaderboardFriend,
        AchievementValueType.RollLuckyWheel => ScreenID.LuckyWheel,
        AchievementValueType.HatchEgg or AchievementValueType.Hatch3HoursEgg or AchievementValueType.Hatch8HoursEgg or AchievementValueType.Hatch12HoursEgg
            or AchievementValueType.Hatch24HoursEgg => ScreenID.TimeBox,
        AchievementValueType.IAP => ScreenID.CashShop,
        AchievementValueType.ClearToT or AchievementValueType.Top10TourTheSky or AchievementValueType.Top10FireFlies => ScreenID.Dungeon,
        AchievementValueType.PombrelMaxSkill => ScreenID.PombrelDetailSkill,
        AchievementValueType.Pet5Stars or AchievementValueType.PetMaxSkill or AchievementValueType.SellPet5Stars or AchievementValueType.ExpandPetInventory => ScreenID.PetList,
        AchievementValueType.GlimmerDex => ScreenID.Glimmerdex,
        AchievementValueType.UpEquipmentTo12 => ScreenID.PombrelDetailEquipment,
        AchievementValueType.ClearMapStory => ScreenID.StoryMode,
        AchievementValueType.Pombrel5Stars or AchievementValueType.EvolveShip or AchievementValueType.Pombrel100Level
            or >= AchievementValueType.Pombrel25Level and <= AchievementValueType.Pombrel20Stars =>
            ScreenID.PombrelDetail,
        AchievementValueType.PlayLeagueIn1Day or >= AchievementValueType.KillBossWithoutPet and <= AchievementValueType.UsePetDuskhartKillBoss => ScreenID.LeaderboardLeague,
        _ => ScreenID.Home,
    };

    public void OnClickClaimAll() => Purchase.Together(() =>
    {
        ClaimRewardHelper.Instance.ShowClaimRewardUiSumUp(Data.ClaimAll(), null);
        Refresh();
        Window.CheckBadgetNotify();
    });

    protected override void OnCreated() => plateHeight = plate.Height;

    private void Fill(SceneObject row, int index) => row.Get<AchievementRowController>()!.SetData(sortedAchievements[index], Claim);

    private void Claim(AchievementRowController row) => GoodsFlight.Take(row.achievementDetail.Reward, row.Prize, Window.PlaceOf, isClaimed =>
    {
        ShowSteps();
        Window.CheckBadgetNotify();
        if (isClaimed)
            Moment.Play("star-lands", row.Socket, () => LeadOn(row));
        else
            list.Refresh();
    });

    /// <summary>To the next step, where the player is; what has none left goes down to those that are done.</summary>
    private void LeadOn(AchievementRowController row)
    {
        row.LightStars();
        if (row.achievementDetail.IsClaimedReward())
            Moment.Play("row-goes", row.Object, Refresh);
        else
            Moment.Play("row-turns", row.Object, list.Refresh);
    }

    private void ShowSteps()
    {
        int done = sortedAchievements.Sum(achievement => achievement.Steps.Done), all = sortedAchievements.Sum(achievement => achievement.Steps.All);
        progress.Value = (float)done / Math.Max(all, 1);
        txtProgress.Content = FBUtils.SafeStringFormat(Terms.Get("Mission/StepsOf"), done, all);
        claimAll.Active = Data.HasReward;
        float height = plateHeight + (claimAll.Active ? 0 : roomForButton);
        plate.AnchoredPosition = plate.AnchoredPosition with { Y = plate.AnchoredPosition.Y + (plate.Height - height) / 2 };
        plate.Height = height;
    }
}
