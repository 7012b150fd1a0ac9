namespace Cindertide.Game;

// Levels, bought with gold and with shards of the ship's element.
public partial class MountDetail
{
    /// <summary>Of the current level; -1 above the last one.</summary>
    public int expLimit => MountData.ExpNeedToUpLevel(level);

    public int goldNeedToUpLevel => MountData.GoldNeedToUpLevel(level);

    public int goldNeedToUpManyLevel(int fromLevel, int amount)
    {
        int sum = 0;
        for (int i = 0; i < amount; i++)
            sum += Math.Max(MountData.GoldNeedToUpLevel(fromLevel + i), 0);
        return sum;
    }

    /// <summary>The shards that the next level takes.</summary>
    public WSRewardData GetShardUpgrade() =>
        new(new StackableItemData(DataHelper.ConvertToShardElementItem(element), GameInformation.instance.evolveUpgradeCostData.GetUpgradeShardCost(level + 1)));

    public bool HasEnoughShardToUpgrade() => Purse.Holds(GetShardUpgrade());

    public bool HasEnoughMaterialToUpgrade() => expLimit <= DataManager.Instance.playerData.gold && HasEnoughShardToUpgrade();

    /// <summary>What the next level adds to the attack that the screens show.</summary>
    public float AttackOfNextLevel
    {
        get
        {
            float now = CalculateDps.GetDisplayMountStats(this).atk;
            level++;
            float then = CalculateDps.GetDisplayMountStats(this).atk;
            level--;
            return then - now;
        }
    }

    /// <summary>How many of its next levels this gold brings: as far as the stars allow, and the crystals that are there.</summary>
    public int LevelsFor(int gold)
    {
        int levels = 0, crystals = Purse.Of(GetShardUpgrade().item.infoId);
        for (long left = (long)gold + exp; level + levels < levelMax; levels++)
        {
            left -= MountData.ExpNeedToUpLevel(level + levels);
            crystals -= GameInformation.instance.evolveUpgradeCostData.GetUpgradeShardCost(level + levels + 1);
            if (left < 0 || crystals < 0)
                break;
        }
        return levels;
    }

    /// <summary>Where gold alone can bring it.</summary>
    public int LevelWithinReach => level + LevelsFor(int.MaxValue);

    /// <summary>Its power if this gold went into levels.</summary>
    public float PowerFor(int gold)
    {
        int now = level;
        level += LevelsFor(gold);
        float power = GetShipPower();
        level = now;
        return power;
    }

    /// <summary>Whether the gold for the rest of the level is there.</summary>
    public bool CanFeedToUpLevel() => hasSummoned && !IsMaxLevel && expLimit > 0 && DataManager.Instance.playerData.gold >= expLimit - exp;

    /// <summary>Its next level can be had now: gold and crystals are there.</summary>
    public bool CanLevelUp => CanFeedToUpLevel() && HasEnoughShardToUpgrade();

    /// <summary>What the hangar offers in gold can be had now: a level, or a star for a ship at its last one.</summary>
    public bool CanTakeNextStep => IsMaxLevel ? CanFeedToEvolve() : CanLevelUp;

    /// <summary>
    /// Adds experience; a point costs one gold. What is left over at the level cap is lost, and paid for. Whoever calls asks
    /// <see cref="HasEnoughShardToUpgrade"/> first.
    /// </summary>
    public void Feed(int expBonus, Action<FeedMountResult>? result = null)
    {
        CalculateDps.Record();
        int rank = NavyRankData.GetCurrentRankIndex();
        var rankEffects = NavyRankData.GetAvailableBonusEffect();
        float oldPower = CalculateDps.currentTeamDps;
        var save = DataManager.Instance;

        var refusal = !hasSummoned ? FeedMountResult.Status.NotBeSummonedYet
            : IsMaxLevel ? FeedMountResult.Status.MaxLevel
            : save.playerData.gold < expBonus ? FeedMountResult.Status.NotEnoughGold
            : FeedMountResult.Status.Successful;
        if (refusal != FeedMountResult.Status.Successful)
        {
            Answer(refusal);
            return;
        }

        int oldLevel = level;
        var shards = GetShardUpgrade().item;
        AddExp(expBonus);
        DataHelper.UpdateBalance(PriceInfo.Currency.gold, -expBonus, "ship_detail", "null", "feed", "null");
        save.playerData.MinusStackableItemNum(shards.infoId, shards.quantity);
        Purse.Report(shards.infoId, shards.quantity, new("ship_detail", "null", "feed", "null"));
        Answer(FeedMountResult.Status.Successful);
        if (level > oldLevel)
            ReportToMissions(save.missionData, level - oldLevel);
        EventSystemServiceStatic.DispatchAll(GameConstant.OnLevelUpShip);

        int newRank = NavyRankData.GetCurrentRankIndex();
        if (newRank <= rank)
        {
            CalculateDps.CheckUpdate(false, true);
            return;
        }
        CalculateDps.HoldBackNavyRank(oldPower, CalculateDps.GetDpsTeamWithBonusEffect(save.mountData.currentMountDetail, rankEffects));

        void Answer(FeedMountResult.Status status)
        {
            var answer = new FeedMountResult();
            answer.Init(status, level, exp, null);
            result?.Invoke(answer);
        }
    }

    private void AddExp(int gained)
    {
        while (gained > 0 && !IsMaxLevel && expLimit > 0)
        {
            int missing = expLimit - exp;
            if (gained < missing)
            {
                exp += gained;
                return;
            }
            gained -= missing;
            exp = 0;
            level++;
            ReportLevel();
        }
    }

    private static void ReportLevel()
    {
        DataManager.Instance.achievementData.ValidateDataForMount();
        EventSystemServiceStatic.DispatchAll(GameConstant.MOUNT_DATA_CHANGED);
    }

    private void ReportToMissions(MissionData missions, int levels)
    {
        missions.AddValueToOrderedMission(MissionInfomation.MissionValueType.FeedPombrelTillUpLevel, levels);
        missions.AddValueToOrderedMission(MissionInfomation.MissionValueType.LevelUpPombrel, 1);
        if (level == 10)
            missions.AddValueToOrderedMission(MissionInfomation.MissionValueType.Pombrel10Level, 1);
        else if (level == 30)
            missions.AddValueToOrderedMission(MissionInfomation.MissionValueType.Pombrel30Level, 1);
    }
}
