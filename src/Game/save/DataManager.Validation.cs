namespace Cindertide.Game;

// A save can come from an earlier version or another device, with dates of a clock that was wrong.
public partial class DataManager
{
    /// <summary>
    /// Repairs and completes all sections. Once in a run, unless forced. A section that cannot be repaired is reported and
    /// stops none of the others.
    /// </summary>
    public void ValidateDataAfterLoading(bool forceValidate)
    {
        if (_isValidatedAfterLoading && !forceValidate)
            return;
        // Some sections tell former players what is new.
        CheckForVersionCode();
        bool wasIgnored = CalculateDps.ignoreRecord;
        CalculateDps.ignoreRecord = true;
        try
        {
            // By the right day, where it is known already.
            if (DateTimeHelper.Instance.IsDateKnown == true)
                ApplicationManager.SettleDay(this);
            Repair(TakeFormerCounts);
            // Ships look for their gear in it.
            Repair(() => inventoryData.ValidateData());
            Repair(() => mountData.ValidateData());
            Repair(() => petData.ValidateData());
            Repair(() => glimmerdexData.CheckForNewPet());
            Repair(() => storyModeData.ValidateData());
            Repair(() => shopData.ValidateData());
            Repair(() => luckyWheelData.ValidateData());
            Repair(() => storyModeData.CheckWhenLogin());
            Repair(() => dungeonTowerOfTrialsData.CheckWhenLogin());
            Repair(() => SubmarineVolcanoData?.CheckWhenLogin());
            Repair(() => eventExpeditionaryData?.CheckWhenLogin());

            BringBackDates();
            Repair(() => inventoryData.eggStoreData.ValidateData());
            Repair(() => ShipPatrolStorage.Instance.Data.ValidateData());
            Repair(() => missionData.ValidateData());

            Repair(ValidatePreSeasonPassData);
            Repair(() => playerData.FixMissingPetShardThalvane());
            Repair(() => playerData.ValidateData());
            Repair(() => achievementData.ValidateData());
            Repair(() => metaEvent_NewbieQuest?.ValidateData());
            Repair(() => appUpdateData.ValidateData());
            Repair(() => mailBoxData.ValidateData());
            Repair(() => treasureHuntV2Data.CheckAndRefreshTreasureHuntIfNeeded());
            Repair(() => metaEvent_20_Data?.ValidateData());
            Repair(() => (metaEvent_PiggyBankStages ??= []).ForEach(stage => stage.ValidateData()));
            Repair(FillStarterMissions);
            // In earlier versions the name alone said it, and to a service it still does.
            if (!playerData.hasCreatedAccount && firstSteps == FirstSteps.Done)
                firstSteps = FirstSteps.Battle;
            if (totalBattleEnter == 0)
                totalBattleEnter = storyModeData.currentMap;
        }
        finally
        {
            CalculateDps.ignoreRecord = wasIgnored;
        }
        _isValidatedAfterLoading = true;
    }

    /// <inheritdoc cref="IHasDates"/>
    public void BringBackDates()
    {
        foreach (var part in Sections<IHasDates>().Concat(EventRecords).Concat(StorageHelper.ListAllStorage.Select(static storage => storage.Content).OfType<IHasDates>()).Distinct().ToList())
            Repair(part.CheckAndFixDateTimeBug);
        Repair(CheckAndFixDateTimeBug);
    }

    /// <summary>What a calendar lacked in which all of this began: what runs out for the player himself has as much time left as he has seen.</summary>
    public void MakeUpFor(TimeSpan lack)
    {
        playerData.MakeUpFor(lack);
        metaEvent_NewbieQuest?.startEventTime += lack;
        if (playerData.seasonPassData is { IsStarterSeasonPass: true })
            nextSeasonPassDate += lack;
        else if (endedSeasonPass is { IsStarterSeasonPass: true })
            endOfEndedSeasonPass += lack;
        foreach (var letter in mailBoxData.Received.Where(static letter => letter.expireIn > DateTime.MinValue))
            letter.expireIn += lack;
    }

    /// <summary>The place for steps from one format to the next.</summary>
    public static void CheckForVersionCode()
    {
        if (Instance is not { } save)
            return;
        if (save.saveVersionCode is > 0 and < LATEST_VERSION_CODE)
            OldUserUpdateNewVersion = true;
        save.saveVersionCode = Math.Max(save.saveVersionCode, LATEST_VERSION_CODE);
    }

    public void CheckAndFixDateTimeBug()
    {
        // It once stood for the copy that was seen, too.
        if (knownCopies.Count == 0 && lastSaveTime != default)
            knownCopies.Add(lastSaveTime);
        var now = DateTimeHelper.Instance.GetTimeNow();
        if (lastSaveTime > now)
            lastSaveTime = now;
    }

    /// <summary>As it stood at its end; null while the player's first one runs.</summary>
    public SeasonPassData? LastSeason => endedSeasonPass;

    /// <summary>Starts the season pass that is due.</summary>
    public void ValidatePreSeasonPassData()
    {
        if (playerData.seasonPassData == null)
            return;
        TakeBackSeasonPass();
        var pass = playerData.seasonPassData;
        pass.ValidateData();
        bool neverStarted = pass.dateStart == DateTime.MinValue;
        // It waits for a newcomer who has not come so far, and its end for a clock that was ahead.
        if (pass.IsStarterSeasonPass)
            nextSeasonPassDate = missionData.enableSeasonPass ? nextSeasonPassDate.WithinCalendar(SeasonPassData.SecondsOfStarterPass) : pass.GetNextSeasonPassResetTime(isStarter: true);
        if (pass.ShouldGenerateStarterSeasonPass)
        {
            pass.Reset(true, null, ApplicationManager.AddUnclaimedRewards, () => pass.StarterPassStatus = 1, true);
        }
        else if (pass.IsOutDate())
        {
            if (DateTimeHelper.Instance.GetInternetTimeNow() > nextSeasonPassDate)
            {
                if (endedSeasonPass != null)
                    earlierSeasons.LayAside(new() { pass = endedSeasonPass, end = endOfEndedSeasonPass, weeks = missionData.endedWeeklyMissions });
                (endedSeasonPass, endOfEndedSeasonPass) = (pass.Copy(), nextSeasonPassDate);
            }
            pass.StarterPassStatus = 2;
            ApplicationManager.ResetSeasonPass(neverStarted);
        }
        else if (!pass.paid && !pass.paidSuperPremium)
        {
            playerData.ResetAllPerks();
        }
        pass.FillMissingRewards();
    }

    /// <summary>Before the end of a pass that has ended the clock was wrong. What the player gained since counts for the pass.</summary>
    private void TakeBackSeasonPass()
    {
        while (endedSeasonPass != null && DateTimeHelper.Instance.GetInternetTimeNow() <= endOfEndedSeasonPass)
        {
            endedSeasonPass.Continue(playerData.seasonPassData);
            (playerData.seasonPassData, nextSeasonPassDate) = (endedSeasonPass, endOfEndedSeasonPass);
            playerData.seasonPassData.rewards.ForEach(static step => step.ReturnPerks());
            // The one before may have ended there as well.
            var earlier = earlierSeasons.LastOrDefault() ?? new();
            earlierSeasons.Remove(earlier);
            (endedSeasonPass, endOfEndedSeasonPass) = (earlier.pass, earlier.end);
            missionData.ContinueWeeks(earlier.weeks);
        }
    }

    /// <summary>The date is known: what has ended before the last season did so for good.</summary>
    public void ForgetEarlierSeasons() => earlierSeasons.Clear();

    private static void Repair(Action section) => Safely.Do(section);

    private void FillStarterMissions()
    {
        if (!missionData.finishedMainMission && missionData.AllStarterMissions.Count == 0)
            missionData.AllStarterMissions = [.. missionData.currentMissions.Select(mission => new WSOrderedMissionDetail(mission.missionId) { currentValue = mission.currentValue })];
    }
}
