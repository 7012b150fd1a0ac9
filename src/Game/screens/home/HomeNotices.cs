using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What waits behind the ways that lead from the home screen: red to take or to see, green to improve.</summary>
public static class HomeNotices
{
    /// <summary>Of a badge on an icon with a caption, from its upper right corner.</summary>
    public static readonly Vector2 Place = new(-4, 2);

    public static NoticeBadgeType Of(ScreenID screen) => screen switch
    {
        ScreenID.PombrelDetail => OfHangar(),
        // Whoever has won nothing yet is led into the battle alone.
        ScreenID.StoryMode => DataManager.Instance.storyModeData is { currentMap: > 0, HasRewardOnMap: true } ? NoticeBadgeType.Red : NoticeBadgeType.None,
        ScreenID.Modes => BattleMode.Known.Select(BattleMode.Of).Any(mode => mode is { IsUnlocked: true, IsNew: true }) ? NoticeBadgeType.Red : NoticeBadgeType.None,
        ScreenID.LeaderboardLeague => BattleMode.Of(GamePlayMode.Endless).IsNew ? NoticeBadgeType.Red : NoticeBadgeType.None,
        ScreenID.LuckyWheel => OfLuckyWheel(),
        ScreenID.Mail => HomePanelController.HAS_NEW_MAIL || DataManager.Instance.mailBoxData.listMails.Exists(mail => !mail.hasSeen) ? NoticeBadgeType.Red : NoticeBadgeType.None,
        ScreenID.Settings => NeedsCopy ? NoticeBadgeType.Red : NoticeBadgeType.None,
        _ => NoticeBadgeType.None,
    };

    /// <summary>The copy that lies with the player's account is more than a day old, and there is something to lose.</summary>
    private static bool NeedsCopy => ApplicationManager.LoginKind != LoginType.Guest
        && DataManager.Instance.playerData.level >= GameInformation.instance.dataBackupUnlockLevel
        && DateTimeHelper.Instance.GetTimeNow() > DataManager.Instance.lastSaveTime.AddDays(1);

    public static NoticeBadgeType Of(UIUpgradeScreen.Tab tab)
    {
        var save = DataManager.Instance;
        var ship = save.mountData.currentMountDetail;
        return tab switch
        {
            UIUpgradeScreen.Tab.Drones when save.petData.HasAnyNewPet() || save.petData.DroneForEmptySide != null => NoticeBadgeType.Red,
            UIUpgradeScreen.Tab.Ships when save.mountData.listMountDetail.Exists(other => other.CanSummonV2() || other.CanUnlockFromUnlockShipData()) => NoticeBadgeType.Red,
            UIUpgradeScreen.Tab.Ship when ship.CanFeedToUpLevel() && ship.HasEnoughShardToUpgrade() || ship.CanFeedToEvolve() => NoticeBadgeType.Green,
            _ => NoticeBadgeType.None,
        };
    }

    private static NoticeBadgeType OfHangar() =>
        Of(UIUpgradeScreen.Tab.Drones) == NoticeBadgeType.Red || Of(UIUpgradeScreen.Tab.Ships) == NoticeBadgeType.Red || DataManager.Instance.mountData.navyRankData.CanClaimWeeklyReward()
            ? NoticeBadgeType.Red
            : Of(UIUpgradeScreen.Tab.Ship);

    private static NoticeBadgeType OfLuckyWheel() =>
        DataManager.Instance.luckyWheelData.spinLeft > 0 || FreeOffers.WheelSpin.HasGift
            ? DotNotifyManager.GetNoticeBadgeType(RewardAd_Type.LuckyWheel)
            : NoticeBadgeType.None;
}
