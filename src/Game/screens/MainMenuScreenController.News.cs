using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

// What waits for the player is told when the home scene opens: one thing after another, never two at once.
public sealed partial class MainMenuScreenController
{
    private static readonly ResourceLogParams levelReward = new("level-up", "null", "claim-reward", "null");
    private static readonly ResourceLogParams chapterReward = new("story-mode", "new-chapter", "claim-reward");

    private const float TimeToCome = 0.5f;

    /// <summary>From then on a new level was reached here.</summary>
    private bool hasToldOfBattle;

    private RoutineSlot celebration;

    /// <summary>Everything has been told.</summary>
    public bool completedStartIe { get; private set; }

    /// <summary>What a battle has brought, in this order; all of it, and at once.</summary>
    private IEnumerable<(string Name, Func<Routine?> Tell)> BattleNews() => [("a level", TellLevel), ("the welcome", TellWelcome)];

    /// <summary>
    /// For a player who is at home and free. Each is asked when its turn comes and gives what to wait for, or null. The first that has something
    /// to tell, or leads somewhere, is the only one of this visit.
    /// </summary>
    private IEnumerable<(string Name, Func<Routine?> Tell)> News() =>
    [
        ("a chapter", TellChapter),
        ("the league", TellLeague),
        ("a new way", () => homePanel.TellNewWays()!),
        ("a new season", PopupNewSeason.TellIfNew),
        ("an event", homePanel.TellEvent),
        ("the packs of the chapters", ShowChapterPacks),
        ("the gift of the day", ShowGift),
        ("the piggy bank", ShowPiggyBank),
        ("the wheel", ShowWheel),
        ("the update", TellUpdate),
        ("the rating", AskForRating),
        ("a gift for beginners", ShowStarterPack),
        ("special offers", ShowSpecialOffers),
    ];

    private IEnumerator TellNews()
    {
        while (SceneLoader.Instance.isLoading)
            yield return null;
        UpdateCashValue();
        foreach (var news in BattleNews())
        {
            if (Tell(news) is { } told)
                yield return told;
        }
        hasToldOfBattle = true;
        // In the hangar, where a battle may have led, or at home.
        var lesson = Tell(LessonOfNow);
        while (lesson == null && !IsAtHome)
            yield return null;
        if (lesson == null && Tell(("the thanks for an advert", InterstitialAdHelper.Instance.ThankAtHome)) is { } thanks)
            yield return thanks;
        if ((lesson ?? Tell(LessonOfNow)) is { } given)
        {
            yield return given;
            completedStartIe = true;
            yield break;
        }
        // One that has come meanwhile leads on once.
        comingLink.Stop();
        FollowLink();
        foreach (var news in News())
        {
            while (!IsAtHome)
                yield return null;
            var told = Tell(news);
            if (told != null)
                yield return told;
            if (told != null || !IsAtHome)
                break;
        }
        TallyHiveController.Instance.SetProperty("ldVersion", FirebaseInit.GetValueRemoteConfig(FirebaseRemoteConfigKey.kLdVersion));
        completedStartIe = true;
        WebserviceHelper.Instance.GetAnnouncement((isSuccess, _, reply) =>
        {
            if (isSuccess && reply != null && this.Alive())
                StartRoutine(Announce(reply.announcement));
        });
    }

    /// <summary>A line each, while the player is at home. Each is told as often as the game's team wants it.</summary>
    private IEnumerator Announce(List<WSAnnouncement> announcements)
    {
        const float timeToRead = 4;
        foreach (var announcement in announcements.Where(announcement => announcement.IsDue))
        {
            while (!IsAtHome || PopupManager.Instance.HasActivePopup)
                yield return null;
            announcement.Count();
            PopupManager.Instance.CreateToast(announcement.message);
            yield return Wait.RealSeconds(timeToRead);
        }
    }

    private (string, Func<Routine?>) LessonOfNow => ("a lesson", () => (DataManager.Instance.didFinishedTutorial ? null : stepByStepTutorialController.Show(homePanel, IsAtHome))!);

    private static bool IsAtHome => PressBackKeyController.instance.IsOnHomeScreen();

    /// <summary>What fails must not silence the rest.</summary>
    private Routine? Tell((string Name, Func<Routine?> Tell) news)
    {
        try
        {
            return news.Tell();
        }
        catch (Exception error)
        {
            World.Log.Error($"The home screen cannot tell of {news.Name}", error);
            return null;
        }
    }

    /// <summary>Full stamina, and what the levels reached in battle bring. All of it is the player's before it is shown.</summary>
    private Routine? TellLevel()
    {
        var save = DataManager.Instance;
        if (!save.HasUntoldLevel)
            return null;
        var (due, paid) = (save.tmpLevelUpRewards, save.paidLevelUpRewards);
        int stamina = save.playerData.staminaInfo.stamina, level = save.playerData.level, before = save.playerData.LevelBefore(paid.Count + due.Count);
        // The tank of paid ones was filled on the way.
        if (due.Count > 0 && stamina < save.playerData.maxStamina)
            save.playerData.ResetStaminaInfo();
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.levelUp);
        EventManager.OnPlayerLevelUp();
        // The first victory brings a welcome as well; one popup is enough for both.
        var given = Claim([.. due.Select(item => new WSRewardData(item)), .. save.storyModeData.Welcome() ?? []], () => (save.tmpLevelUpRewards, save.paidLevelUpRewards) = ([], []), levelReward);
        return PopupManager.Instance.ShowLevelUp(before, level, stamina, Purse.Sum([.. paid.Select(item => new WSRewardData(item)), .. given]), homePanel.OpenedByLevels(before, level));
    }

    /// <summary>
    /// For a level that was reached without a battle, by a mission's prize. It waits until nothing else is shown; whoever is on his way into a battle
    /// is told after that.
    /// </summary>
    public void CelebrateLevel()
    {
        if (hasToldOfBattle && DataManager.Instance.HasUntoldLevel)
            celebration.StartUnlessRunning(this, Celebrate);

        IEnumerator Celebrate()
        {
            // The screen that has just come is seen first.
            yield return Wait.RealSeconds(TimeToCome);
            yield return Wait.While(() => SceneLoader.Instance.isLoading || PopupManager.Instance.HasActivePopup || StepByStepTutorialController.isPlaying);
            yield return Tell(("a level", TellLevel));
        }
    }

    private Routine? TellWelcome() => DataManager.Instance.storyModeData.Welcome() is { } welcome
        ? Give(welcome, null, chapterReward, GameInformation.instance.mapStoryModeInfo.listStageInfo[0].myName)
        : null;

    /// <summary>The gate to the next chapter opens on the map, before the player's eyes. Who has come there already sees it anyway.</summary>
    private Routine? TellChapter()
    {
        if (screen is not UIStoryMode_Controller && DataManager.Instance.storyModeData.IsGateReady)
            ShowUnasked(ScreenID.StoryMode);
        return null;
    }

    /// <summary>How the week has ended, with its prize. Once; later the letter waits in the mail box.</summary>
    private Routine? TellLeague()
    {
        const float longestWait = 2;
        var (league, box) = (DataManager.Instance.leaderboardDataV2, DataManager.Instance.mailBoxData);
        return league.IsPrizeDue || Letter() != null ? StartRoutine(Tell()) : null;

        MailDetail? Letter() => box.listMails.Find(mail => mail is { kind: MailDetail.MailType.League, hasSeen: false });

        IEnumerator Tell()
        {
            // The week is being settled, by a service perhaps.
            for (float waited = 0; Letter() == null && waited < longestWait; waited += Time.RealDelta)
                yield return null;
            if (Letter() is not { } letter)
                yield break;
            letter.hasSeen = true;
            ApplicationManager.enableSave = true;
            yield return WaitForAnswer(answered => PopupManager.Instance.CreatePopupMailDetail(letter, isTaken =>
            {
                if (isTaken)
                    box.ClaimAndShow(letter, _ => answered());
                else
                    answered();
            }));
        }
    }

    private Routine? AskForRating() => Makers.Store != "" && DataManager.Instance.remindRatingData.CanShowPopupRemindRating()
        ? StartRoutine(WaitForAnswer(answered => RateAppController.Open(answered)))
        : null;

    /// <summary>Once: the letter about it stays in the mail box.</summary>
    private Routine? TellUpdate()
    {
        var (save, updates) = (DataManager.Instance, DataManager.Instance.appUpdateData);
        if (save.storyModeData.currentMap < GameInformation.instance.StageShowAppUpdateInfo || updates.appUpdatePanelToShow == ApplicationUpdateData.APP_UPDATE_ENUM.NONE
            || !save.mailBoxData.listMails.Exists(mail => mail.kind == MailDetail.MailType.ContentUpdate))
            return null;
        updates.appUpdatePanelToShow = ApplicationUpdateData.APP_UPDATE_ENUM.NONE;
        DataManager.Save(true, false);
        PopupManager.Instance.CreatePopupDialog(
            Terms.Get("UpdateInfo/Update_v9_Title"), Terms.Get("UpdateInfo/Update_v9_Info2"), Terms.Get("UI/DETAILS"), "",
            () => Open<UIMailBox_Controller>("screens/mail").OpenMailWithType(MailDetail.MailType.ContentUpdate), hasXBtn: false, hasCancelBtn: false);
        return null;
    }

    /// <summary>Once a day, whether or not it is taken then.</summary>
    private Routine? ShowGift()
    {
        var save = DataManager.Instance;
        if (save.dailyLoginRewardData.IsReceivedLastestReward || save.dayCounts[DayCounts.GiftShown] > 0 || ScreenTable.Of(ScreenID.DailyGift) is not { IsOnHome: true, IsOpen: true })
            return null;
        save.dayCounts[DayCounts.GiftShown]++;
        ShowUnasked(ScreenID.DailyGift);
        return null;
    }

    /// <summary>Once when it comes, and once for each time that it is full.</summary>
    private Routine? ShowPiggyBank()
    {
        if (DataManager.Instance.metaEvent_20_Data is not { IsDueToShow: true } piggy || !CanGoTo(ScreenID.PiggyBank)
            || !StageUnlockFeatureController.Instance.IsUnlocked(UnlockFeatureType.Piggy_popup))
            return null;
        if (piggy.wasTold)
            HomePanelController.WILL_SHOW_PIGGY_UI = false;
        piggy.wasTold = true;
        ApplicationManager.enableSave = true;
        ShowUnasked(ScreenID.PiggyBank);
        return null;
    }

    /// <summary>After some lost battles of the story.</summary>
    private Routine? ShowChapterPacks()
    {
        var shop = DataManager.Instance.shopData;
        if (!ControlUIGameOver_StoryMode.justLose || !StageUnlockFeatureController.Instance.IsUnlocked(UnlockFeatureType.Chapter_pack_popup)
            || shop.loseBattleCountToShowChapterPack >= 1 || shop.GetCurrentChapterPacks().Count == 0)
            return null;
        shop.RefreshLoseBattleToShowChapterPack();
        return StartRoutine(WaitForAnswer(answered => PopupManager.Instance.OpenFeature<ChapterPackPopup>("popups/chapter-packs", answered)));
    }

    /// <summary>Each opens by itself once, at most one a day, never after a defeat nor on the first evening.</summary>
    private Routine? ShowStarterPack()
    {
        const int secondLogin = 2;
        var save = DataManager.Instance;
        if (save.loginCount < secondLogin || ControlUIGameOver_StoryMode.justLose || save.dayCounts[DayCounts.PackShown] > 0
            || ScreenTable.Of(ScreenID.StarterPack) is not { IsOnHome: true, IsOpen: true }
            || save.playerData.newStarterPackData.Unseen is not { } pack)
            return null;
        save.dayCounts[DayCounts.PackShown]++;
        return StartRoutine(WaitForAnswer(answered => PopupManager.Instance.OpenFeature<PopupNewStarterPack>("popups/offer-starter", answered, popup => popup.FirstKey = pack.nodeId)));
    }

    /// <summary>Once for each new set.</summary>
    private Routine? ShowSpecialOffers()
    {
        var offers = DataManager.Instance.specialOfferPackData;
        if (!HomePanelController.PAUSE_FEATURE_AUTO_POPUP_SPECIAL_PACKS && StageUnlockFeatureController.Instance.IsUnlocked(UnlockFeatureType.Special_offer_popup)
            && offers.specialOffers.Exists(offer => offer is { type: SpecialOfferPackType.Starter or SpecialOfferPackType.PlayGameOffer, CanPopup: true, HasGift: true }))
            ShowUnasked(ScreenID.Offers);
        return null;
    }

    private Routine? ShowWheel()
    {
        const int battlesToNextTime = 5;
        var wheel = DataManager.Instance.luckyWheelData;
        if (!wheel.IsDueToShow || ScreenTable.Of(ScreenID.LuckyWheel) is not { IsOnHome: true, IsOpen: true })
            return null;
        wheel.gameCountLeft = battlesToNextTime;
        ShowUnasked(ScreenID.LuckyWheel);
        return null;
    }

    private static IEnumerator WaitForAnswer(Action<Action> ask)
    {
        bool hasAnswered = false;
        ask(() => hasAnswered = true);
        while (!hasAnswered)
            yield return null;
    }

    private Routine Give(List<WSRewardData> rewards, Action? beforeSave, ResourceLogParams log, string title) =>
        PopupManager.Instance.CreatePopupRewardsSummary(Claim(rewards, beforeSave, log), null, title);

    private List<WSRewardData> Claim(List<WSRewardData> rewards, Action? beforeSave, ResourceLogParams log)
    {
        var given = ClaimRewardHelper.Instance.StartClaimReward(rewards, onlyReceive: false, beforeSave, log);
        PanelWillAppear();
        return Purse.Sum(given);
    }
}
