/*
 * Wraps the player's stored fields in properties whose setters also inform the rest of the game:
 * analytics, listeners to events and, for gold and diamonds, the request to save. Assigning a
 * field directly skips all of that. Experience turns into levels in AddExp, and the level in turn
 * feeds the stamina maximum. Stamina is not ticked: timeToRegainStamina holds when the next point
 * is due, zeroTime means that no clock runs, and reCaculateStamina books what has come due.
 * ValidateData fills the gaps of an older save.
 */
using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

// Identity, level, money and stamina.
public partial class PlayerData
{
    public bool isGuest => string.IsNullOrEmpty(socialId);

    /// <summary>
    /// Changes from the device's identifier to the social one as soon as socialId is set.
    /// </summary>
    public string userId => isGuest ? DeviceInfo.UniqueIdentifier : socialId;

    public bool hasCreatedAccount => !string.IsNullOrEmpty(name);

    /// <summary>For analytics; drawn when it is first needed.</summary>
    public string TallyhiveUUID => string.IsNullOrEmpty(tallyhiveUUID) ? tallyhiveUUID = GenerateTallyhiveUUID() : tallyhiveUUID;

    /// <summary>Of any name, wherever it comes from.</summary>
    public const int LongestName = 12;

    /// <summary>
    /// Length counts UTF-16 units while MayBeRead looks at whole runes, so a character outside the
    /// basic plane takes two of the twelve places. The length is tested first, and a null name
    /// throws.
    /// </summary>
    public static bool MayBeCalled(string name) => name.Length >= Languages.Current.shortestName && name.Length <= LongestName && MayBeRead(name);

    /// <summary>By others, and by the player: a letter that no font has would leave a gap.</summary>
    public static bool MayBeRead(string name) => WordCensor.IsClean(name) && name.EnumerateRunes().All(GlyphSource.Current.CanWrite);

    public string PlayerName
    {
        get => name;
        set
        {
            // The name shares the avatar's event, so listeners to that event must expect a change
            // of either.
            name = value;
            TallyHiveController.Instance.SetProperty("player_name", value);
            EventSystemServiceStatic.DispatchAll(GameConstant.OnChangedPlayerAvatar);
        }
    }

    /// <summary>The portrait that the player chose, else the one of the social account, else any.</summary>
    public string CurrentSelectingAvatar
    {
        get
        {
            // Reading may write: the choice is stored so that a random portrait stays the same at
            // the next read. With neither a social portrait nor a table the result is empty, and
            // the next read tries again. No event is sent from here.
            if (string.IsNullOrEmpty(currentSelectingAvatar))
            {
                currentSelectingAvatar = !string.IsNullOrEmpty(avatarUrl) ? avatarUrl
                    : GameInformation.instance.PlayerAvatarSO is { Avatars.Count: > 0 } table ? table.Avatars.PickRandom().Id : "";
            }
            return currentSelectingAvatar;
        }
        set
        {
            currentSelectingAvatar = value;
            EventSystemServiceStatic.DispatchAll(GameConstant.OnChangedPlayerAvatar);
        }
    }

    public bool DoneFirstTimeSyncSocialAvatar { get => _doneFirstTimeSyncSocialAvatar; set => _doneFirstTimeSyncSocialAvatar = value; }

    public int Level
    {
        get => level;
        set
        {
            level = value;
            TallyHiveController.Instance.SetProperty("player_level", value);
        }
    }

    public int Gold
    {
        get => gold;
        set
        {
            // An unchanged balance causes neither a save nor an event.
            if (gold == value)
                return;
            gold = value;
            ApplicationManager.enableSave = true;
            TallyHiveController.Instance.SetProperty("balance_coin", value);
            EventSystemServiceStatic.DispatchAll(GameConstant.OnChangeGold);
        }
    }

    /// <summary>Write the balance only here: spending feeds the piggy bank and the missions.</summary>
    public int Diamond
    {
        get => diamond;
        set
        {
            // The former balance is needed for the difference. The new one is stored before
            // OnDiamondsSpent runs, so code called from there already sees it. A rise is marked
            // for the gacha wheel only once DataManager is inited.
            int former = diamond;
            diamond = value;
            ApplicationManager.enableSave = true;
            if (value < former)
                OnDiamondsSpent(former - value);
            else if (value > former && DataManager.isInited)
                DataManager.Instance.GachaWheelData.DoesBuyDiamondInThisSession = true;
            TallyHiveController.Instance.SetProperty("balance_diamond", value);
        }
    }

    /// <summary>
    /// Counts from zero: the first active day gives 0, the second 1.
    /// </summary>
    public int DayActiveCountForTallyhive => Math.Max(DayActiveCount - 1, 0);

    /// <summary>Months of 30 days played, begun ones included.</summary>
    public int MonthActiveCount => DayActiveCount / 30 + (DayActiveCount % 30 > 0 ? 1 : 0);

    public WSStaminaInfo staminaInfo
    {
        get => _staminaInfo ??= new();
        set
        {
            // Null becomes an empty record, so readers never meet null. A positive
            // timeForNextStamina is seconds from now and resets the regain clock; otherwise the
            // clock stays as it was.
            _staminaInfo = value ?? new();
            if (_staminaInfo.timeForNextStamina > 0)
                timeToRegainStamina = DateTimeHelper.Instance.GetTimeNow().AddSeconds(_staminaInfo.timeForNextStamina);
        }
    }

    public int maxStamina
    {
        get
        {
            var table = GameInformation.instance.levelUpInfos;
            // Level 1 gets no increase. With a base of 30, a bonus of 5 and 2 per level, level 4
            // gives 30 + 5 + 2 * 3 = 41. The table's maximum caps the bonuses, too.
            return Math.Clamp(table.baseStamina + bonusMaxStamina + table.staminaIncreasePerLevel * (level - 1), 0, table.maxStamina);
        }
    }

    /// <summary>Events with fuel of their own grant it, too.</summary>
    public int bonusMaxStamina => (vipData?.GetCurrentLevelInfo()?.staminaLimitBonus ?? 0) + bonusMaxStaminaFromMonthlyCard;

    /// <summary>
    /// Cards add up, but only the first BonusMaxFuel reward of each counts. A card without a
    /// description or such a reward adds 0.
    /// </summary>
    public int bonusMaxStaminaFromMonthlyCard => allPremiumCardIds
        .Where(cardId => DataHelper.IsPurchasedCardAndAvailable(DataManager.Instance, cardId))
        .Sum(cardId => GameInformation.instance.GetCardInfo(cardId)?.Rewards.Find(reward => reward.itemId == ItemInfo.ItemID.BonusMaxFuel)?.quantity ?? 0);

    /// <summary>A new player.</summary>
    public void InitData()
    {
        Level = 1;
        exp = 50;
        name = "";
        vipData = new();
        staminaPackCount = 0;
        // Must come last: the maximum it works with depends on the level and vipData set above.
        reCaculateStamina();
    }

    public void CheckAndFixDateTimeBug()
    {
        // DateTime is a value, so each result has to be assigned back. Offers also hand over the
        // duration from their design.
        lastTimeBuyLevelShipOffer = lastTimeBuyLevelShipOffer.WithinCalendar();
        lastTimeClickCloseBannerButton = lastTimeClickCloseBannerButton.WithinCalendar();
        firstLoginTime = firstLoginTime.WithinCalendar();
        firstLoginDate_version_newStaterPack = firstLoginDate_version_newStaterPack.WithinCalendar();
        listPurchasedIAP?.ForEach(static purchase => purchase.purchasedDate = purchase.purchasedDate.WithinCalendar());
        currentLevelShipOffer?.ForEach(static offer => offer.endTime = offer.endTime.WithinCalendar(DOOfferLevelupDesign.Instance.durationTime));
        currentEvolveShipOffer?.ForEach(static offer => offer.endTime = offer.endTime.WithinCalendar(DOOfferEvolveDesign.Instance.durationTime));
        newStarterPackData?.CheckAndFixDateTimeBug();
    }

    /// <inheritdoc cref="DataManager.MakeUpFor"/>
    public void MakeUpFor(TimeSpan lack)
    {
        // Each call shifts the dates again, so it must run once for each lack. Both dates move
        // alike and keep their distance.
        firstLoginTime += lack;
        firstLoginDate_version_newStaterPack += lack;
        newStarterPackData?.MakeUpFor(lack);
    }

    /// <summary>Completes what an older save lacks. Once in a run; later calls do nothing.</summary>
    public void ValidateData()
    {
        if (IsValidatedData)
            return;
        var now = DateTimeHelper.Instance.GetTimeNow();
        stackableItemNums ??= [];
        unlockedFeatured ??= [];
        // A DateTime has no null, so a flag of its own tells whether the date was ever set.
        if (!settedFirstLoginTime)
        {
            firstLoginTime = now;
            settedFirstLoginTime = true;
        }
        if (!setted_firstLoginDate_version_newStaterPack)
        {
            firstLoginDate_version_newStaterPack = now;
            setted_firstLoginDate_version_newStaterPack = true;
        }
        // Moves the old single balance into the list as one entry. Setting it to zero keeps it
        // from being moved twice.
        if (piggyBank > 0)
        {
            (listPiggySpent ??= []).Add(new() { piggySpent = piggyBank });
            piggyBank = 0;
        }
        newStarterPackData ??= new();
        currentEvolveShipOffer ??= [];
        currentLevelShipOffer ??= [];
        vipData?.ValidateData();
        // The read is made for its effect: it creates and stores the id if there is none.
        _ = TallyhiveUUID;
        // Set last, so that a call which throws halfway can be repeated.
        IsValidatedData = true;
    }

    /// <summary>Two shards of the season pass once named a drone that was not meant.</summary>
    public void FixMissingPetShardThalvane()
    {
        // Replaces only the id and leaves the rest of the reward alone. Running it again finds
        // nothing to change.
        const ItemInfo.ItemID wrong = (ItemInfo.ItemID)2048, right = (ItemInfo.ItemID)2046;
        foreach (var step in seasonPassData?.rewards ?? [])
        {
            foreach (var reward in new[] { step.freeReward, step.premiumReward })
            {
                if (reward?.reward == wrong)
                    reward.reward = right;
            }
        }
    }

    /// <summary>
    /// Each call gives a new id and stores nothing; the TallyhiveUUID property is what keeps one.
    /// </summary>
    public string GenerateTallyhiveUUID() =>
        FBUtils.CalculateMD5(string.Create(CultureInfo.InvariantCulture, $"{Guid.NewGuid()}_{DateTimeHelper.Instance.GetTimeNow().Ticks}"));

    /// <summary>
    /// Sums the need of each level from the current one up to the last but one, less what is
    /// already held. At level 8 of 10, with needs of 100 and 120 and 30 held, 190 remain.
    /// </summary>
    public int ExpToLastLevel => GameInformation.instance is var tables && !tables.isLevelMaxed(level)
        ? Enumerable.Range(level, tables.maxLevel - level).Sum(tables.GetExpForLevel) - exp : 0;

    /// <summary>Raises as many levels as the experience pays for. At the highest level none is kept.</summary>
    public void AddExp(int exp)
    {
        this.exp = DataHelper.Sum(this.exp, exp);
        var tables = GameInformation.instance;
        // One gain can pay for several levels. At level 3 with 80 held, a gain of 150 makes 230; a
        // need of 100 leads to level 4 with 130 left, and a need of 200 then ends the loop.
        // Raising through the Level property reports each step to analytics.
        while (!tables.isLevelMaxed(level))
        {
            int needed = tables.GetExpForLevel(level);
            if (this.exp < needed)
                return;
            this.exp -= needed;
            Level++;
        }
        this.exp = 0;
    }

    /// <summary>Experience, at the highest level: nobody promises it.</summary>
    public bool HasNoUseFor(WSRewardData thing) => thing.item?.infoId == ItemInfo.ItemID.exp && GameInformation.instance.isLevelMaxed(level);

    /// <summary>What the levels after this one bring.</summary>
    public List<StackableItemData> LevelRewardsSince(int before) => [.. Enumerable.Range(before + 1, Math.Max(level - before, 0))
        .SelectMany(reached => GameInformation.instance.levelUpInfos.GenerateLevelUpReward(reached, DataManager.Instance.mountData.originalMountType))];

    /// <summary>The level before those that have brought so many rewards.</summary>
    public int LevelBefore(int rewards)
    {
        // Steps back until the levels after it bring enough. At level 10 with two rewards a level,
        // four rewards give 8. The search stops at 1 even if the rewards do not suffice.
        int before = level - 1;
        while (before > 1 && LevelRewardsSince(before).Count < rewards)
            before--;
        return before;
    }

    /// <summary>Adds the points that are due.</summary>
    public void reCaculateStamina() =>
        Regain.Update(ref staminaInfo.stamina, maxStamina, ref timeToRegainStamina, Math.Max(GameInformation.instance.levelUpInfos.timeFor1Stamina, 1), zeroTime, "regain");

    /// <summary>Zero when it is there, or never comes by itself.</summary>
    public TimeSpan TimeUntilStamina(int wanted)
    {
        // A wish above the maximum is cut to it, since regaining is reckoned only up to there.
        int missing = Math.Min(wanted, maxStamina) - staminaInfo.stamina;
        if (missing <= 0 || timeToRegainStamina == zeroTime)
            return TimeSpan.Zero;
        // The first missing point comes when the clock says, the others a full interval apart: 3
        // missing, the next in 60 seconds and 300 per point give 660 seconds. Points already due
        // but not booked are not deducted, so call reCaculateStamina first.
        return timeToRegainStamina - DateTimeHelper.Instance.GetTimeNow() + TimeSpan.FromSeconds((missing - 1) * GameInformation.instance.levelUpInfos.timeFor1Stamina);
    }

    /// <summary>
    /// Goes through AddStamina so that spending from a full store starts the clock. Whether there
    /// is enough is not checked here.
    /// </summary>
    public void ConsumeStamina(int quantity) => AddStamina(-quantity);

    /// <summary>What lies above the maximum stays.</summary>
    public void AddStamina(int quantity)
    {
        staminaInfo.stamina = DataHelper.Sum(staminaInfo.stamina, quantity);
        // A running clock is left alone, which keeps the progress towards the next point.
        if (timeToRegainStamina == zeroTime)
            timeToRegainStamina = DateTimeHelper.Instance.GetTimeNow().AddSeconds(GameInformation.instance.levelUpInfos.timeFor1Stamina);
    }

    /// <summary>Full again.</summary>
    public void ResetStaminaInfo()
    {
        // Stops the clock; the next call of AddStamina starts it again.
        timeToRegainStamina = zeroTime;
        staminaInfo.stamina = maxStamina;
    }

    private void OnDiamondsSpent(int spent)
    {
        // Before DataManager is inited, a falling balance counts for neither the piggy bank nor
        // the missions.
        if (!DataManager.isInited)
            return;
        // The bank's level sets the share: 250 diamonds at 10 percent pass on 25. An inactive bank
        // gets nothing, while the mission below still counts the full amount.
        if (IsPiggyBankActive)
            UpdatePiggyBalance(spent * PiggyBank!.PercentOfDiamondSaved(piggyLevelIndex) / 100);
        justBoughtIAPPackage = false;
        DataManager.Instance.missionData.AddValueToOrderedMission(MissionInfomation.MissionValueType.SpendDiamond, spent);
    }
}
