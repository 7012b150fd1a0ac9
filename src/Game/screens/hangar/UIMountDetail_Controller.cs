using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The ship on the platform: which one it is, and what the player does to it.</summary>
public sealed class UIMountDetail_Controller : Component
{
    private UIMountDetailMain_Controller main;
    private NavyRank_ButtonOpen navyRank;
    private UIUpgradeScreen screen;
    private UIPetList_Controller petListController;

    private int comesFrom = 1;

    /// <summary>The stage, for pages that ask there which side is meant, or show what has grown.</summary>
    public UIMountDetailMain_Controller Main => main;

    public MountDetail mountDetail { get; private set; }

    private static DataManager Save => DataManager.Instance;

    public void StartShow(MountDetail newMountDetail, int direction = 1)
    {
        Put(newMountDetail, direction);
        StartRefresh();
    }

    /// <summary>The next refresh shows it.</summary>
    /// <param name="direction">From where it comes: 1 from the right.</param>
    public void Put(MountDetail newMountDetail, int direction = 1) => (mountDetail, comesFrom) = (newMountDetail, direction);

    public void StartRefresh()
    {
        mountDetail.isNew = false;
        main.StartRefresh(mountDetail, screen.Page, comesFrom);
        PanelController.Soon(RefreshPage);
    }

    private void RefreshPage()
    {
        petListController.RefreshSides();
        screen.RefreshPage(mountDetail);
        screen.ShowBadges();
        EventSystemServiceStatic.DispatchAll(GameConstant.REFRESH_CURRENCY);
    }

    public void OnChangeNextMount() => Step(1);

    public void OnChangePrevMount() => Step(-1);

    public void OnClickButtonSkills() => PopupManager.Instance.Open<UIPanelShipInfo_Controller>("popups/ship-skills", popup => popup.Init(mountDetail, () =>
    {
        if (mountDetail.hasSummoned)
            OnClickButtonCheckEvolve();
        else
            screen.ShowTab(UIUpgradeScreen.Tab.Ship);
    }));

    public void OnClickStars() => PopupManager.Instance.Open<PopupShipStarInfo>("popups/star-info", popup => popup.Init(mountDetail));

    public void OnClickSquadPower() => PopupManager.Instance.Open<ContentDetailTeamPower>("popups/team-power", popup => popup.Init(mountDetail));

    /// <summary>A battle with the ship at its best.</summary>
    public void OnClickButtonDemo() => ShipDemoController.Instance.Offer(mountDetail.mountType);

    /// <summary>Flies the ship, takes it, or leads to what wins it.</summary>
    public void OnClickButtonSelect()
    {
        if (!mountDetail.hasSummoned)
        {
            if (mountDetail.CanSummonV2())
                OnClickButtonSummon();
            else
                screen.ShowTab(UIUpgradeScreen.Tab.Ship);
            return;
        }
        Save.mountData.SetCurrentMount(mountDetail, () =>
        {
            AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.sfxEquipPetVsMount);
            StartRefresh();
            main.StartPlayFlashEffect();
        });
    }

    /// <summary>The rest of the level, for gold. False when something is missing, which the player is told.</summary>
    /// <param name="pressed">From here the point for the navy's rank flies.</param>
    public bool OnClickButtonFeed(SceneObject? pressed = null)
    {
        int price = mountDetail.expLimit - mountDetail.exp;
        if (!mountDetail.hasSummoned || mountDetail.IsMaxLevel)
            return false;
        // Nobody buys gold for a level that waits for crystals.
        if (!mountDetail.HasEnoughShardToUpgrade())
        {
            SayCrystalsLack(mountDetail.GetShardUpgrade());
            return false;
        }
        if (Save.playerData.gold < price)
        {
            ApplicationManager.PromptForOfferGold(mountDetail, price, preventDuplicate: true);
            return false;
        }
        int level = mountDetail.level;
        mountDetail.Feed(price);
        navyRank.CheckUpdateNavyRank(1, pressed ?? main.Ship);
        if (mountDetail.level == level)
            return false;
        ApplicationManager.LogEvent("upgrade_ship_level", ("ship_level", mountDetail.level));
        ApplicationManager.LogEvent("pombrel_level_up", ("level", mountDetail.level), ("ship_id", mountDetail.mountType), ("player_lv", Save.playerData.level));
        StartRefresh();
        main.StartPlayUpgradeEffect();
        return true;
    }

    /// <summary>The button of a ship that has reached its last level.</summary>
    public void OnClickButtonFeedDisable()
    {
        if (mountDetail.IsMaxLevelEvolution)
            Say("MountPetDetail/PombrelReachedMaxEvolution");
        else if (mountDetail.IsMaxLevel)
            PopupManager.Instance.CreatePopupDialog(Terms.Get("UI/Warning"), Terms.Get("UI/LevelCapPopUp"), Terms.Get("UI/Yes"), Terms.Get("UI/No"), onSubmit: OnClickButtonCheckEvolve)
                ?.SetEnableBackKey(true);
    }

    /// <summary>What the next star brings and takes.</summary>
    public void OnClickButtonCheckEvolve() =>
        PopupManager.Instance.Open<UIMountDetailUpgradeEvolution_Controller>("popups/evolve", popup => popup.Init(mountDetail, OnEvolve));

    /// <summary>Parts that fit every ship are only taken after a question.</summary>
    public void OnEvolve()
    {
        int missing = mountDetail.numSoulStoneNeedToEvolve - mountDetail.soulStone;
        if (!mountDetail.HasEnoughSoulStoneToEvolve())
            SayStonesLack();
        else if (!mountDetail.HasEnoughShardToEvolve())
            SayCrystalsLack(mountDetail.GetShardEvolve());
        else if (missing > 0)
            PopupManager.Instance.CreatePopupConfirmUseGenericShipShard(mountDetail, missing, Evolve);
        else
            Evolve();
    }

    /// <summary>The ship, or a step on the way to it.</summary>
    public void Win(Deal deal)
    {
        var ship = mountDetail;
        bool isForStones = deal.Price.Any(part => part.item.infoId == ship.mySoulStoneInfo.id);
        Purchase.Start(deal, given =>
        {
            if (given != null && ship.hasSummoned)
                Welcome(ship, isForStones);
            else
                StartRefresh();
        }, shows: false);
    }

    public void OnClickButtonSummon()
    {
        if (ShipWay.Of(mountDetail) is { IsReady: true } way)
            Win(way.Take);
        else
            Say("MountPetDetail/Can't summon Pombrel");
    }

    private static void Say(string term) => PopupManager.Instance.CreateToast(Terms.Get(term));

    private void SayCrystalsLack(WSRewardData price) =>
        ApplicationManager.PromptForItem(price.item.infoId, price.item.quantity - Purse.Of(price.item.infoId), mountDetail.myInfo.mountName);

    private void SayStonesLack() => PopupManager.Instance.CreateToast(FBUtils.SafeStringFormat(
        Terms.Get("MountPetDetail/Not enough soulstones"), mountDetail.numSoulStoneNeedToEvolve - mountDetail.SoulStoneCanUseToEvolve()));

    private void Evolve()
    {
        var (power, levelCap) = (mountDetail.GetShipPower(), mountDetail.levelMax);
        // The ship in its new light says it all; no toast lies over it.
        CalculateDps.ignoreCheckUpdate = true;
        try
        {
            mountDetail.Evolve(result => AfterEvolve(result, power, levelCap));
        }
        finally
        {
            CalculateDps.ignoreCheckUpdate = false;
        }
    }

    private void AfterEvolve(EvolveMountResult result, float powerBefore, int levelCapBefore)
    {
        if (result.status != EvolveMountResult.Status.Successful)
        {
            SayStonesLack();
            return;
        }
        ApplicationManager.LogEvent("pombrel_evolve", ("star", mountDetail.levelEvolution), ("ship_id", mountDetail.mountType),
            ("player_lv", Save.playerData.level), ("day_active", Save.playerData.DayActiveCount), ("session_count", Save.playerData.sessionCount));
        StartRefresh();
        // What told of the star before has nothing more to say.
        PopupManager.Instance.CloseAll();
        PopupManager.Instance.Open<PopupEvolveResult>("popups/evolved", popup => popup.Init(mountDetail, powerBefore, levelCapBefore));
    }

    private void Welcome(MountDetail ship, bool isForStones)
    {
        ApplicationManager.LogEvent("pombrel_summon", ("summon_type", isForStones ? 0 : 1), ("ship_id", ship.mountType),
            ("player_lv", Save.playerData.level), ("day_active", Save.playerData.DayActiveCount), ("session_count", Save.playerData.sessionCount));
        StartRefresh();
        // Its levels may bring a rank, which waits until the ship has been seen.
        PopupManager.Instance.CreatePopupShipRewardEvent(ship, () =>
        {
            // A weaker one waits at home: what comes next is for the ship that flies.
            if (mountDetail == ship && ship != Save.mountData.currentMountDetail && !ship.ShouldFly)
                StartShow(Save.mountData.currentMountDetail);
            else
                StartRefresh();
            navyRank.CheckUpdateNavyRank(ship.level, main.Ship);
        });
    }

    /// <summary>Among the player's own ships, those with the most stars first.</summary>
    private void Step(int direction)
    {
        var own = Save.mountData.listMountDetail.Where(other => other.hasSummoned).OrderByDescending(other => other.levelEvolution).ToList();
        int place = own.IndexOf(mountDetail);
        AudioManager.PlaySound("ui/ship-change");
        StartShow(own[place < 0 ? (direction > 0 ? 0 : own.Count - 1) : (place + direction + own.Count) % own.Count], direction);
    }
}
