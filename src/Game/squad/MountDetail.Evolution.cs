using Cindertide.Engine;

namespace Cindertide.Game;

// Winning the ship, and its stars.
public partial class MountDetail
{
    public int numSoulStonesNeedToSummon => MountData.NumShardNeedToUnlock(mountType, levelEvolution);

    public int goldNeedToSummon => Enumerable.Range(0, Math.Max(levelEvolution, 0)).Sum(MountData.GoldNeedToEvolve);

    /// <summary>For the next star; -1 when there is none.</summary>
    public int numSoulStoneNeedToEvolve => MountData.NumSoulStonesNeedToEvolve(mountType, levelEvolution);

    public int goldNeedToEvolve => MountData.GoldNeedToEvolve(levelEvolution);

    private static PlayerData Player => DataManager.Instance.playerData;

    private bool HasModelForNextStar => myInfo.models.Count > levelEvolution;

    public bool CanSummon()
    {
        if (hasSummoned)
            return false;
        if (myInfo.supportUnlockByAds)
            return DataHelper.CanSummonAdsMount(this);
        return numSoulStonesNeedToSummon >= 0 && soulStone >= numSoulStonesNeedToSummon && Player.gold >= goldNeedToSummon;
    }

    /// <summary>A ship with a condition of its own is summoned by that condition.</summary>
    public bool CanSummonV2() => GetUnlockShipData() is { } unlock
        ? !hasSummoned && unlock.CanUnlock() && (!unlock.IsCombineShip || FromOthers.Missing == null)
        : CanSummon() && (!myInfo.supportTokenEvent || myInfo.supportTokenEventAndShard);

    public UnlockShipData? GetUnlockShipData() => GameInformation.instance.unlockShipDataSO.GetMergeShipData(mountType);

    public bool CanUnlockFromUnlockShipData() => !hasSummoned && GetUnlockShipData() is { } unlock && unlock.CanUnlock();

    public bool CanAssembledByShardNow
    {
        get
        {
            if (hasSummoned || numSoulStonesNeedToSummon <= 0)
                return false;
            bool isOnlyWonOtherwise = (myInfo.supportUnlockByAds || myInfo.supportTokenEvent)
                && !myInfo.supportTokenEventAndShard && !myInfo.supportUnlockShards && string.IsNullOrEmpty(myInfo.iapProductID);
            return !isOnlyWonOtherwise && soulStone >= numSoulStonesNeedToSummon;
        }
    }

    public bool CanAssembledByAds => !hasSummoned && myInfo.supportUnlockByAds;

    public bool CanAssembledByIAP => !hasSummoned && myInfo is { supportUnlockByAds: false, supportTokenEvent: false, iapProductID: not (null or "") };

    /// <summary>For ships that are given away.</summary>
    public void ForcedSummon()
    {
        CalculateDps.Record();
        SetHasSummoned();
        CalculateDps.CheckUpdate(false, true);
    }

    public void SetHasSummoned()
    {
        if (!hasSummoned)
            level = LevelToComeAt;
        isNew |= !hasSummoned;
        hasSummoned = true;
        DataManager.Instance.achievementData.ValidateDataForMount();
        DataManager.Instance.metaEvent_Fireworks?.LeaveOwnedShips();
        EventSystemServiceStatic.DispatchAll(GameConstant.OnLevelUpShip);
        EventSystemServiceStatic.DispatchAll(GameConstant.MOUNT_DATA_CHANGED);
    }

    /// <summary>
    /// The level at which it comes, and by which it is judged until then. What the story brings shoots as hard as the ship in play:
    /// gold that was put into that one keeps its worth, and the next gold has a use for either.
    /// </summary>
    internal int LevelToComeAt
    {
        get
        {
            int reached = level;
            if (!myInfo.supportUnlockByStage || DataManager.Instance.mountData.currentMountDetail is not { } own || own == this)
                return reached;
            for (float wanted = CalculateDps.GetBaseDps(own); reached < levelMax - ShipCatalogue.LevelsToBuy && CalculateDps.GetBaseDpsAt(this, reached) < wanted;)
                reached++;
            return reached;
        }
    }

    /// <summary>For soul stones.</summary>
    public void Summon(Action<SummonMountResult>? result = null)
    {
        var refusal = hasSummoned ? SummonMountResult.Status.HasSummoned
            : numSoulStonesNeedToSummon < 0 || goldNeedToSummon < 0 ? SummonMountResult.Status.Unknown
            : soulStone < numSoulStonesNeedToSummon ? SummonMountResult.Status.NotEnoughSoulStone
            : Player.gold < goldNeedToSummon ? SummonMountResult.Status.NotEnoughGold
            : SummonMountResult.Status.Successfull;
        if (refusal != SummonMountResult.Status.Successfull)
        {
            Answer(result, refusal);
            return;
        }
        CalculateDps.Record();
        WebserviceHelper.Instance.SummonMount(mountType, (isSuccess, error, reply) =>
        {
            if (isSuccess && reply != null)
            {
                ReportSpent("summon_ship", reply.gold, reply.soulStone);
                Player.Gold = reply.gold;
                soulStone = reply.soulStone;
                AnnounceSummoned();
            }
            Answer(result, isSuccess ? SummonMountResult.Status.Successfull : SummonMountResult.Status.ErrorFromServer, error);
            CalculateDps.CheckUpdate(false, true);
        });
    }

    /// <summary>Charges nothing: the caller has done so, or a condition was met.</summary>
    public void QuickSummon(Action<SummonMountResult>? result = null)
    {
        CalculateDps.Record();
        AnnounceSummoned();
        Answer(result, SummonMountResult.Status.Successfull);
        DataManager.Save(true, true);
        CalculateDps.CheckUpdate(false, true);
    }

    /// <summary>Parts that fit every ship pay for stars only.</summary>
    public int SoulStoneCanUseToEvolve() => DataHelper.Sum(soulStone, Player.genericShipPart);

    public bool HasEnoughSoulStoneToEvolve() => !IsMaxLevelEvolution && SoulStoneCanUseToEvolve() >= numSoulStoneNeedToEvolve;

    /// <summary>The shards of its element that the next star takes.</summary>
    public WSRewardData GetShardEvolve() => new(new StackableItemData(DataHelper.ConvertToShardElementItem(element),
        GameInformation.instance.evolveUpgradeCostData.GetEvolveeShardCost(levelEvolution + 1)));

    public bool HasEnoughShardToEvolve() => Purse.Holds(GetShardEvolve());

    public bool CanEvolve() => hasSummoned && HasEnoughSoulStoneToEvolve() && HasEnoughShardToEvolve() && Player.gold >= goldNeedToEvolve;

    public bool CanFeedToEvolve(Action<EvolveMountResult.Status>? result = null)
    {
        var status = !hasSummoned ? EvolveMountResult.Status.NotBeSummonedYet
            : !HasModelForNextStar || numSoulStoneNeedToEvolve < 0 || goldNeedToEvolve < 0 ? EvolveMountResult.Status.Unknown
            : PriceOfEvolution();
        result?.Invoke(status);
        return status == EvolveMountResult.Status.Successful;
    }

    /// <summary>Tells of missing soul stones only.</summary>
    public bool CanFeedToEvolveWithOutGold(Action<EvolveMountResult.Status>? result = null) => CanFeedToEvolve(status => result?.Invoke(
        status is EvolveMountResult.Status.NotEnoughGold or EvolveMountResult.Status.NotEnoughElementShard ? EvolveMountResult.Status.Unknown : status));

    /// <summary>Its power with one more star and all that it brings.</summary>
    public float PowerOfNextStar
    {
        get
        {
            var then = new MountDetail(new WSMountDetail { mountType = mountType, level = level, levelEvolution = levelEvolution + 1, hasSummoned = true, levelSkills = [.. levelSkills] });
            then.WearSameAs(this);
            return then.GetShipPower();
        }
    }

    /// <summary>What the next star would bring, and whether it can be had now.</summary>
    public void CheckEvolve(Action<EvolveMountResult> result)
    {
        var preview = new EvolveMountResult();
        if (!hasSummoned)
        {
            World.Current.Log.Error("Not summoned yet!");
            preview.Init(EvolveMountResult.Status.NotBeSummonedYet, 0, 0, null, null, 0, null);
        }
        else if (!HasModelForNextStar && !IsMaxLevelEvolution)
        {
            World.Current.Log.Error("The model of the next evolution level is missing!!!");
            preview.Init(EvolveMountResult.Status.Unknown, levelEvolution, currentAtkPower, null, null, levelMax, null);
        }
        else if (IsMaxLevelEvolution)
        {
            preview.Init(EvolveMountResult.Status.MaxLevelEvolution, levelEvolution, currentAtkPower, null, null, levelMax, null);
        }
        else
        {
            int next = levelEvolution + 1;
            preview.Init(PriceOfEvolution(), next, MountData.GetAtkPowerOfMountAtLevel(this, level, next), GetListPassiveSkillCanBeUnlocked(next),
                GetListBonusEffectCanBeUnlocked(next), MountData.levelMax(next), null);
        }
        result?.Invoke(preview);
    }

    public List<PassiveSkillDetail>? GetListPassiveSkillCanBeUnlocked(int levelEvolution) =>
        AllPassiveSkills() is { Count: > 0 } skills ? skills.FindAll(skill => skill.CanUnlock(levelEvolution)) : null;

    public List<BonusEffectDetail>? GetListBonusEffectCanBeUnlocked(int levelEvolution) =>
        AllBonusEffects() is { Count: > 0 } effects ? effects.FindAll(effect => effect.CanUnlock(levelEvolution)) : null;

    /// <summary>The next star. Callers ask <see cref="CanFeedToEvolve"/> first.</summary>
    public void Evolve(Action<EvolveMountResult>? result = null)
    {
        CalculateDps.Record();
        WebserviceHelper.Instance.EvolveMount(mountType, (isSuccess, error, reply) =>
        {
            var answer = new EvolveMountResult();
            if (!isSuccess || reply == null)
            {
                answer.Init(EvolveMountResult.Status.ErrorFromServer, levelEvolution, currentAtkPower, [], [], levelMax, error);
                result?.Invoke(answer);
                return;
            }
            var shards = GetShardEvolve().item;
            ReportSpent("evolve_ship", reply.gold, reply.soulStone, (shards.infoId, shards.quantity), (ItemInfo.ItemID.GenericShipPart, Player.genericShipPart - reply.genericShipPart));
            Player.MinusStackableItemNum(shards.infoId, shards.quantity);
            levelEvolution = reply.levelEvolution;
            Player.Gold = reply.gold;
            Player.genericShipPart = reply.genericShipPart;
            soulStone = reply.soulStone;
            ReportToMissions();
            DataManager.Instance.achievementData.AddValueToAchievement(AchievementValueType.EvolveShip, 1);
            DataManager.Instance.achievementData.ValidateDataForMount();

            var skills = GetListPassiveSkillCanBeUnlocked(levelEvolution);
            skills?.ForEach(skill => skill.Unlock(levelEvolution));
            var effects = GetListBonusEffectCanBeUnlocked(levelEvolution);
            effects?.ForEach(effect => effect.Unlock(levelEvolution));
            answer.Init(EvolveMountResult.Status.Successful, levelEvolution, currentAtkPower, skills, effects, levelMax, null);
            EventManager.OnShipEvolve();
            result?.Invoke(answer);
            CalculateDps.CheckUpdate(false, true);
        });
    }

    private static void Answer(Action<SummonMountResult>? result, SummonMountResult.Status status, WSError? error = null)
    {
        var answer = new SummonMountResult();
        answer.Init(status, error);
        result?.Invoke(answer);
    }

    private EvolveMountResult.Status PriceOfEvolution() =>
        !HasEnoughSoulStoneToEvolve() ? EvolveMountResult.Status.NotEnoughSoulStone
        : Player.gold < goldNeedToEvolve ? EvolveMountResult.Status.NotEnoughGold
        : !HasEnoughShardToEvolve() ? EvolveMountResult.Status.NotEnoughElementShard
        : EvolveMountResult.Status.Successful;

    /// <summary>Before the new balances are in force.</summary>
    private void ReportSpent(string reason, int goldLeft, int soulStonesLeft, params ReadOnlySpan<(ItemInfo.ItemID Item, int Amount)> others)
    {
        var log = new ResourceLogParams("ship_detail", "null", reason, "null");
        Purse.Report(ItemInfo.ItemID.gold, Player.gold - goldLeft, log);
        Purse.Report(SoulStone, soulStone - soulStonesLeft, log);
        foreach (var (item, amount) in others)
            Purse.Report(item, amount, log);
    }

    private void AnnounceSummoned()
    {
        SetHasSummoned();
        ReportToMissions();
        EventManager.OnShipSummon();
        EventSystemServiceStatic.DispatchAll(GameConstant.OnSummonShip);
    }

    private static void ReportToMissions() => DataManager.Instance.missionData.AddValueToOrderedMission(MissionInfomation.MissionValueType.SummonOrEvolvePombrel, 1);
}
