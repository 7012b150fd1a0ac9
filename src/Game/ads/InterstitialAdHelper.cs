using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Whether an advert comes after a battle, and what the player has from it. Whoever asks is always answered.</summary>
public sealed class InterstitialAdHelper
{
    private const string UnlockedPass = "HasUnlockedBattlePass";

    private static readonly int[] milestones = [1, 10, 20, 50];

    /// <summary>By the clock of the game; null before the first one of a run.</summary>
    private double? shownAt;

    private bool isDeciding;

    /// <summary>The player has gone on to the ships, and hears it at home.</summary>
    private bool owesThanks;

    /// <summary>What the card brings that was bought around an advert: the game goes on when the player has seen it.</summary>
    public Routine? CardShown { private get; set; }

    // The player has chosen to watch a video since the last advert.
    private bool hasWatchedForChest, hasWatchedForGold, hasWatchedToReturn;

    /// <summary>The thanks for the last advert come with the card that spares the player the next ones. Counts it.</summary>
    public static bool TakeCardOffer()
    {
        var (table, player) = (GameInformation.instance, Save.playerData);
        int adverts = table.interstitialCountToPopupMonthlyCard;
        if (adverts <= 0 || player.interstitialShowOnDay % adverts != 0 || player.countPopupPremiumForInterstitial >= table.autoPopupPremiumPackForInterstitialPerDay)
            return false;
        player.countPopupPremiumForInterstitial++;
        return true;
    }

    /// <summary>For the player's patience.</summary>
    public static WSRewardData Thanks => new(ItemInfo.ItemID.diamond, GameConstant.interstitialDiamondReward);

    public static InterstitialAdHelper Instance => World.Current.Get<InterstitialAdHelper>();

    private static DataManager Save => DataManager.Instance;

    /// <summary>It promises a time without adverts that nobody asked for, the strip included.</summary>
    internal static bool HoldsCard => DataHelper.IsPurchasedCardAndAvailable(Save, GameConstant.CARD_PREMIUM_ID);

    /// <summary>Who pays, or holds the card, sees none.</summary>
    private static bool IsSpared => Save.isPayingUser || HoldsCard;

    /// <summary>The player has had what a video brings.</summary>
    public void Watched(string placement)
    {
        hasWatchedForChest |= placement.StartsWith("additional_reward", StringComparison.Ordinal);
        hasWatchedForGold |= placement.StartsWith("coin_drop", StringComparison.Ordinal) || placement == FreeOffers.MoreShells.Placement;
        hasWatchedToReturn |= placement.StartsWith("revive", StringComparison.Ordinal);
    }

    /// <summary>A video that brought the player back counts for the battle's own end only.</summary>
    public void ComeHome() => hasWatchedToReturn = false;

    /// <param name="onFinish">Told once, whether there was an advert. It may be called at once.</param>
    /// <param name="thanksAtHome">Nothing else shall stand on the player's way.</param>
    public void CheckAndShowAds(bool isStory, bool isWin, Action<bool> onFinish, bool thanksAtHome = false)
    {
        if (!QvAdsHelper.HasAdverts || isDeciding)
        {
            onFinish(false);
            return;
        }
        if (ReasonToSkip(NewAdsRuleHelper.Interstitial, isStory, isWin) is { } reason)
        {
            World.Current.Log.Info($"[InterstitialAdHelper] Skip ad {reason}");
            onFinish(false);
            return;
        }
        // Nobody is warned of what does not come.
        if (!QvAdsHelper.IsReady(AdKind.Interstitial))
        {
            onFinish(false);
            return;
        }
        isDeciding = true;
        World.Current.Routines.Start(WarnAndShow(onFinish, thanksAtHome));
    }

    /// <summary>Null when the player has heard them.</summary>
    public Routine? ThankAtHome()
    {
        if (!owesThanks)
            return null;
        owesThanks = false;
        return World.Current.Routines.Start(Thank());
    }

    /// <summary>Null if one may come now.</summary>
    public string? ReasonToSkip(InterstitialRule rule, bool isStory, bool isWin)
    {
        double now = DateTimeHelper.Instance.GetTotalsSecondNow(), sinceStart = now - DateTimeHelper.Instance.StartGameTimestamp;
        return isStory && rule.canShow == 0 ? "canShow = 0"
            : isStory && !isWin && rule.showIfBattleFailed == 0 ? "game over"
            : IsSpared ? "paid user"
            : Save.countGamePlayToShowVideoAds < rule.enterBattleCanShow ? $"enterBattle = {Save.countGamePlayToShowVideoAds} < {rule.enterBattleCanShow}"
            : sinceStart < rule.delayEnterGame ? FormattableString.Invariant($"time from start = {sinceStart:0} < {rule.delayEnterGame}")
            : rule.showAfterRvRevive == 0 && hasWatchedToReturn ? "watch rv revive"
            : rule.showAfterRvBox == 0 && hasWatchedForChest ? "watch rv box"
            : rule.showAfterRvGoldBonus == 0 && hasWatchedForGold ? "watch rv gold bonus"
            : now - shownAt < rule.delayShowAds ? FormattableString.Invariant($"delay time, {now - shownAt:0} < {rule.delayShowAds}")
            : HasJustUnlockedPass() ? "just unlock battle pass"
            : HasJustReached(UnlockFeatureType.Starter_mission) ? "just unlock mission"
            : null;
    }

    private static bool HasJustReached(UnlockFeatureType feature) => StageUnlockFeatureController.Instance.GetUnlockStage(feature) == Save.storyModeData.currentMap;

    /// <summary>Once.</summary>
    private static bool HasJustUnlockedPass()
    {
        var settings = World.Current.Get<SettingsStore>();
        if (settings.GetInt(UnlockedPass) != 0 || !HasJustReached(UnlockFeatureType.Battle_pass))
            return false;
        settings.Set(UnlockedPass, 1);
        return true;
    }

    private IEnumerator WarnAndShow(Action<bool> onFinish, bool thanksAtHome)
    {
        bool isWarned = false;
        if (RemoteTables.IsOn(FirebaseRemoteConfigKey.kEnableWarningBeforeFSAds))
            PopupManager.Instance.CreatePopupWarningBeforeInterstitial_Block(() => isWarned = true);
        else
            PopupManager.Instance.CreatePopupWarningBeforeInterstitial(() => isWarned = true);
        while (!isWarned)
            yield return null;
        yield return CardShown;
        // The warning offers a card that spares the player all of this.
        AdResult? result = IsSpared ? AdResult.NotReady : null;
        if (result == null)
            QvAdsHelper.Instance.Show(AdKind.Interstitial, "after_battle", answer => result = answer);
        while (result == null)
            yield return null;
        isDeciding = false;
        if (result is AdResult.Failed or AdResult.NotReady)
        {
            onFinish(false);
            yield break;
        }
        Count();
        MainMenuScreenController.instance?.UpdateCashValue();
        owesThanks = thanksAtHome;
        if (!thanksAtHome)
            yield return World.Current.Routines.Start(Thank());
        onFinish(true);
    }

    private IEnumerator Thank()
    {
        bool isOver = false;
        PopupManager.Instance.CreatePopupRewardInterstitialCheckBlock(_ => isOver = true);
        while (!isOver)
            yield return null;
        yield return CardShown;
    }

    /// <summary>The diamonds are the player's before anybody says thank you.</summary>
    private void Count()
    {
        (hasWatchedForChest, hasWatchedForGold, hasWatchedToReturn, shownAt) = (false, false, false, DateTimeHelper.Instance.GetTotalsSecondNow());
        new Deal("advert-seen")
        {
            Goods = [Thanks],
            Mark = () =>
            {
                Save.countGamePlayToShowVideoAds = 0;
                Save.playerData.interstitialShowOnDay++;
            },
        }.Take();
        int count = ++CountAdjustStorage.Instance.Data.countAdInterstitialShow;
        if (milestones.Contains(count))
            ApplicationManager.LogEvent($"ad_interstitial_show_{count}");
        ApplicationManager.LogEvent("ad_interstitial_show");
    }
}
