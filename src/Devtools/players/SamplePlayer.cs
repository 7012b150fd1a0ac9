using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Somebody who has come as far as a map of the story: won it all, with ships and drones that fit.</summary>
public sealed class SamplePlayer : Component
{
    private static readonly IPetInfo.PetType[] drones =
        [IPetInfo.PetType.Pet_00, IPetInfo.PetType.Pet_03, IPetInfo.PetType.Pet_12, IPetInfo.PetType.Pet_13, IPetInfo.PetType.Pet_04, IPetInfo.PetType.Pet_10, IPetInfo.PetType.Pet_11];

    /// <summary>The next one to play, counted from 0.</summary>
    public int map;

    /// <summary>On which it is played, as "2026-01-12": events come by the calendar. Empty for today.</summary>
    private string day = "";

    /// <summary>All events run.</summary>
    public bool hasEvents;

    /// <summary>The operators call for the season's missions of each week.</summary>
    private bool hasWeeks;

    /// <summary>No event has introduced itself yet.</summary>
    private bool isNewToEvents;

    /// <summary>Of each event that runs.</summary>
    private int tokens;

    /// <summary>Of the best endless flight of the week.</summary>
    private float endlessScore;

    /// <summary>What the home scene opens with.</summary>
    private ScreenID screen;

    /// <summary>That were won on each map, at most.</summary>
    private int mostStars = 3;

    /// <summary>Of gear, once there is any: more than fit in, if you like.</summary>
    private int pieces = 18;

    /// <summary>Won in each wreck, with fewer stars the deeper they lie.</summary>
    public int decks;

    /// <summary>All dives of the day are behind him.</summary>
    public bool hasDived;

    /// <summary>Any drones, besides the first ones.</summary>
    public int moreDrones;

    /// <summary>In the nests. One has hatched, the next ones do.</summary>
    public int eggs;

    /// <summary>All that a season's pass gives while it runs.</summary>
    private bool hasPerks;

    /// <summary>Floors won in the tower.</summary>
    public int floors;

    /// <summary>Won in the region of the Deep Forge; it has to run on that day.</summary>
    public int forgeDives;

    private int vipPoints;

    /// <summary>Besides the first one.</summary>
    private int moreShips;

    /// <summary>Won in the expedition, which no calendar opens.</summary>
    public int isles;

    /// <summary>On each stage beside a map.</summary>
    public int sideStars;

    /// <summary>Owns every other ship, and can pay for whatever makes them better.</summary>
    public bool isRich;

    /// <summary>Of the first week that are over; below 0 it is not for him any more.</summary>
    public int weekDays = -1;

    /// <summary>Of the first steps, the one that is next.</summary>
    private StepByStepTutorialStageV2 lesson;

    /// <summary>The last battle was won a moment ago: its stars and its chapter's gate are still to be shown.</summary>
    private bool hasJustWon;

    protected override void OnCreated()
    {
        MovedClock.GoTo(day == "" ? null : DateTime.Parse(day, CultureInfo.InvariantCulture).AddHours(15));
        MainMenuScreenController.OpensWith = screen;
        FirebaseInit.FakeDefaultKey(FirebaseRemoteConfigKey.kEnableWeeklyMissions, hasWeeks ? "1" : "0");
        DataManager.ResetToDefault();
        CalculateDps.ignoreRecord = true;
        var save = DataManager.Instance;
        // The day turns here, too.
        DateTimeHelper.Instance.StartCountdowns();
        save.lastLogedInDate = DateTimeHelper.Instance.GetTimeNow().Date;
        ApplicationManager.SetServerDate(save.lastLogedInDate);
        var player = save.playerData;
        (player.name, player.Level, player.exp, player.Gold, player.Diamond) = ("Maro", 3 + map, 240, 12_800, 640);
        player.ResetStaminaInfo();
        player.ConsumeStamina(7);
        BattleSetup.Story(map, level: Assets.Load<StorySheet>("story")!.FittingLevel(map));
        save.firstSteps = FirstSteps.Done;
        // Not the first time today.
        save.loginCount = 7;
        save.dayCounts[DayCounts.GiftShown]++;
        save.dayCounts[DayCounts.PackShown]++;
        save.didShowDialogueIntroduceStarterMission = true;
        save.luckyWheelData.gameCountLeft = 3;
        (save.bestScoreInWeek2, save.needShowEndlessModeTutorial) = (endlessScore, endlessScore <= 0);
        var story = save.storyModeData;
        story.lastCurrentStage = story.currentStage;
        for (int i = 0; i < map; i++)
        {
            story.listStarData[i] = new(Math.Min(mostStars, 3 - i % 4 / 3));
            story.stars[i] = story.listStarData[i].CountTotalStar();
        }
        if (story.subCurrentMap == 0 && !story.CanUnlockStage(story.currentStage))
            story.lastCurrentStage--;
        for (int i = 0; i < map && sideStars > 0; i++)
        {
            if (story.IsExtraStageUnlocked(i, 0) && story.IsContainExtraMap(i))
                story.ListExtraStage.Find(record => record.parentMapIndex == i)!.extraStageStarsData = [new(sideStars)];
        }
        if (hasJustWon)
        {
            story.lastCurrentStage = story.GetStageIndexByMapIndex(map - 1);
            (story.oldMapSelected, story.numChangeStar) = (map - 1, story.stars[map - 1]);
            World.Get<UIStoryMode_Controller.Memory>().MarkerAt = map - 1;
        }
        save.stepByStepTutorialStageV2 = lesson;
        if (weekDays >= 0)
            BeginWeek(save);
        if (save.missionData.enableSeasonPass)
        {
            save.missionData.Init();
            save.playerData.seasonPassData.AddPoints(25 * map, dispatchChanged: false);
            save.playerData.seasonPassData.ShownPoints = int.MaxValue;
        }
        save.mountData.currentMountDetail.soulStone = 90;
        if (isRich)
            MakeRich(save);
        save.videoAdData.begun = default;
        for (int i = 0; i < drones.Length; i++)
            save.petData.AddNewPetCheckNull(drones[i], 1, 4 + 3 * i);
        save.petData.currentPetOnLeftDetail = save.petData.listPetDetail[2];
        save.petData.currentPetOnRightDetail = save.petData.listPetDetail[3];
        GiveDrones(save);
        if (StageUnlockFeatureController.Instance.IsUnlocked(UnlockFeatureType.Gear))
            GiveGear(save);
        foreach (var perk in DOListItem.Instance.ListItemData.Where(item => hasPerks && ItemInfo.IsItemAPerk(item.id)))
            player.UnlockPerk(perk.id);
        save.inventoryData.AddStackableItem(ItemInfo.ItemID.vipPoint, vipPoints);
        LayEggs(save.inventoryData.eggStoreData);
        if (hasEvents)
        {
            BattleSetup.OpenEvents();
            BattleSetup.OpenEvent(GamePlayMode.SurvivalDodging);
        }
        ApplicationManager.StartSeasons();
        foreach (var record in save.EventRecords.OfType<IGreatEvent>())
            record.HasWelcomed = !isNewToEvents;
        foreach (var token in save.ActiveEvents.Select(record => record.Token).Where(token => tokens > 0 && token != ItemInfo.ItemID.none))
            player.SetStackableItemNum(token, tokens);
        save.metaEvent_20_Data?.wasTold = true;
        if (screen == ScreenID.Mail)
        {
            player.vipData.vipLevel = 4;
            Write(save);
        }
        if (decks > 0)
            Dive(ShipDungeonV2Storage.Instance.Data);
        if (forgeDives > 0)
            Dive();
        foreach (var ship in save.mountData.listMountDetail.Where(ship => !ship.hasSummoned).Take(moreShips))
        {
            ship.ForcedSummon();
            ship.level = 12 + 7 * (int)ship.mountType % 40;
        }
        if (isles > 0)
            SetOut(save);
        if (floors > 0)
        {
            save.dungeonTowerOfTrialsData.Prepare();
            save.dungeonTowerOfTrialsData.currentMap = floors;
        }
        save.achievementData.Init();
        CalculateDps.ignoreRecord = false;
    }

    /// <summary>With half of the missions done, and half of those claimed.</summary>
    private void BeginWeek(DataManager save)
    {
        var week = save.metaEvent_NewbieQuest = new();
        week.Init();
        week.startEventTime = week.startEventTime.AddDays(-weekDays).AddHours(-3);
        foreach (var (i, mission) in week.daySaveData!.Take(weekDays + 1).SelectMany(day => day.missionDetail).Index().ToList())
        {
            mission.currentValue = i % 2 == 0 ? mission.GetRealTargetValue() : mission.GetRealTargetValue() / 3;
            mission.isClaimedReward = i % 4 == 0;
        }
        save.inventoryData.AddStackableItem(ItemInfo.ItemID.EVENT_TOKEN_NEWBIE_QUEST, 35 * (weekDays + 1));
    }

    /// <summary>And shards of some that are still to come.</summary>
    private void GiveDrones(DataManager save)
    {
        var random = new Random(9);
        List<IPetInfo> kinds = [.. DOListPet.Instance.ListPetData.Where(info => info.rarityValue > 0).OrderBy(_ => random.Next())];
        for (int i = 0; i < moreDrones; i++)
        {
            var drone = save.petData.AddNewPetCheckNull(kinds[i % kinds.Count].petType, Math.Min(kinds[i % kinds.Count].rarityValue + random.Next(3), PetData.levelEvolutionMax), random.Next(1, 40));
            drone!.isNew = i % 9 == 4;
            drone.isLocked = i % 9 == 6;
        }
        for (int i = 0; i < 6; i++)
            save.inventoryData.AddStackableItem(ItemInfo.ItemIdFromPetType(kinds[^(i + 1)].petType), i == 2 ? kinds[^(i + 1)].shardRequired : 4 + 7 * i);
        save.inventoryData.AddStackableItem(ItemInfo.ItemID.Wishful_DroneShard_Fire, 6);
    }

    private void LayEggs(EggStoreData nests)
    {
        ItemInfo.ItemID[] kinds = [ItemInfo.ItemID.MagicalEgg, ItemInfo.ItemID.goldEgg, ItemInfo.ItemID.silverEgg, ItemInfo.ItemID.SuperMagicalEgg];
        for (int i = 0; i < eggs; i++)
        {
            nests.AddEgg(kinds[i % kinds.Length], IMountInfo.MountType.Pombrel_00);
            if (i > 0 && !nests.canHatchEgg)
                continue;
            nests.HatchEgg(i);
            nests.slots[i].endTime = DateTimeHelper.Instance.GetTimeNow().AddSeconds(i * 0.72 * nests.slots[i].HatchTime);
            nests.ReCalculateHatchTime();
        }
    }

    /// <summary>The first ones are of a set, and worn.</summary>
    private void GiveGear(DataManager save)
    {
        var random = new Random(5);
        var set = DOListEquipmentSetBonus.Instance.ListDefines.Find(set => set.ElementRequired == save.mountData.currentMountDetail.element);
        List<ItemInfo.ItemID> kinds = [.. set!.EquipmentRequired, .. DOListItem.Instance.ListItemData.OfType<EquipmentInfo>().Select(info => info.id).OrderBy(_ => random.Next())];
        for (int i = 0; i < pieces; i++)
        {
            var piece = UtilitiesForWebserviceOffline.CreateNewEquipmentDetail(kinds[i % kinds.Count], (Rarity)(i < 6 ? i % 4 : random.Next(1 + i % 5)), random);
            for (int level = i < 6 ? 3 + i : random.Next(3); level > 0; level--)
                piece!.GainLevel();
            piece!.isNew = i % 7 == 6;
            save.inventoryData.AddEquipment(piece, null);
            if (i is 0 or 2 or 4)
                save.mountData.currentMountDetail.EquipEquipment(piece, true, false);
        }
    }

    private void Dive(ShipDungeonV2Data data)
    {
        data.CheckForRefreshDungeonOnNewDay();
        data.ListDungeon = [.. GameInformation.instance.ShipDungeonV2Info.ListDungeonTypeInfo.Select(wreck => new ShipDungeonV2DungeonData
        {
            CurrentClearedStageIndex = decks,
            listStage = [.. wreck.ListStageDetail.Take(decks).Select((deck, place) => Won(deck, Math.Max(3 - place / 3, 1)))],
        })];
        if (hasDived)
            data.TodayAttempt = 0;

        static ShipDungeonV2DungeonStageData Won(DOShipDungeonV2StageDetail deck, int stars)
        {
            var record = new ShipDungeonV2DungeonStageData { Star = stars };
            deck.MeetKinds(record);
            record.highScore = deck.StarChallenge[stars - 1] * 1.04f;
            return record;
        }
    }

    private void Dive()
    {
        ApplicationManager.StartSeasons();
        var forge = DataManager.Instance.SubmarineVolcanoData!;
        forge.Prepare();
        (forge.currentMap, forge.givedFirstReward, forge.currentKey, forge.EventStamina.stamina) = (forgeDives, true, 2, 6);
        forge.EventMissions[1].currentValue = forge.EventMissions[1].GetRealTargetValue();
        DataManager.Instance.playerData.SetStackableItemNum(ItemInfo.ItemID.EVENT_TOKEN_01, 640);
    }

    /// <summary>With three squads; one ship and one drone have fallen.</summary>
    private void SetOut(DataManager save)
    {
        BattleSetup.OpenEvents();
        var run = save.eventExpeditionaryData!;
        run.playedTutorialEvent = true;
        run.listSquadInterchange.Clear();
        run.Prepare();
        run.AutoAssignSquadIfNot();
        run.currentMap = isles;
        for (int i = 0; i < isles; i++)
            run.listStarData[i].AddWin(withoutHit: i % 3 != 1, killedMost: true);
        // Chests are open beside the last isle and a former one, and goods lie there.
        run.claimedChestIndex = [3, isles - 1];
        DataHelper.ResetNodeStatus(run);
        save.playerData.SetStackableItemNum(ItemInfo.ItemID.EVENT_TOKEN_03, 500);
        // The last battle was lost in the middle: "Fly" goes on from there.
        run.listStarData[isles].MapProgress = 0.42f;
        run.MapResumeData = new() { MapId = isles, LastWave = 6 };
        foreach (var state in new[] { run.listSquadInterchange[2].mountDetail?.ExpeditionData, run.listSquadInterchange[1].rightPet?.ExpeditionData })
        {
            state?.IsDie = true;
            state?.NextRepair = DateTimeHelper.Instance.GetTimeNow().AddMinutes(160);
        }
        if (run.listSquadInterchange[1].leftPet is { } drone)
            DataHelper.DiscardDrone(run, drone, null);
    }

    /// <summary>Letters of several kinds.</summary>
    internal static void Write(DataManager save)
    {
        var box = save.mailBoxData;
        box.CreateAndAddNewMail(Constant.productName, MailDetail.MailType.ContentUpdate, "Mail/ContentUpdate_Text", "", 0);
        box.CreateAndAddNewMail(MailDetail.Titled("Mail/SeasonPassReward_Title", 1), MailDetail.MailType.SeasonPassReward, Gift(ItemInfo.ItemID.SoulStone_Pombrel_02, 12), 21 * 86400);
        box.CreateAndAddNewMail("localize:NavyRankInfo/Rank_05", MailDetail.MailType.NavyRank, NavyRankInfo.Instance.list[4].firstTimeRewards, 3 * 86400);
        box.CreateAndAddNewMail(Constant.productName, MailDetail.MailType.Person, Gift(ItemInfo.ItemID.MagicalEgg, 1), 0);
        if (save.inventoryData.totalEquipmentSlotsEmpty < 1)
            box.CreateAndAddNewMail(Constant.productName, MailDetail.MailType.Event,
                UtilitiesForWebserviceOffline.CreateRewardEquipment(ItemInfo.ItemID.Equipment_Weapon_13, Rarity.Rare, new Random(1)), 0);
        box.CreateAndAddNewMail(MailDetail.Titled("Mail/VipDaily_Title", 4), MailDetail.MailType.VipDaily, Gift(ItemInfo.ItemID.gold, 8000), 86400);
        box.CreateAndAddNewMail("localize:Events/EventInGame_Fireworks_Name", MailDetail.MailType.Event, Gift(ItemInfo.ItemID.diamond, 60), 0);
        box.CreateAndAddNewMail("localize:Leaderboard/League_Paladin_II", MailDetail.MailType.League, LeaguePrize.Of(SeasonV2PrizeInfos.Instance.prizes[5]), 0);
        box.listMails[^1].hasSeen = true;

        static WSRewardData Gift(ItemInfo.ItemID item, int quantity) => new(new StackableItemData(item, quantity));
    }

    private static void MakeRich(DataManager save)
    {
        (save.playerData.Gold, save.playerData.Diamond, save.playerData.genericShipPart) = (1_200_000, 3_410, 300);
        foreach (var shard in (ItemInfo.ItemID[])[ItemInfo.ItemID.Shard_Fire, ItemInfo.ItemID.Shard_Wood, ItemInfo.ItemID.Shard_Water])
            save.playerData.AddStackableItemNum(shard, 900, true, null);
        var ships = save.mountData.listMountDetail;
        for (int i = 0; i < ships.Count; i++)
        {
            ships[i].soulStone = 40 * (i + 1);
            if (i % 2 == 1 && !ships[i].hasSummoned)
                ships[i].ForcedSummon();
            ships[i].isNew = i == 3;
            if (ships[i].hasSummoned && ships[i] != save.mountData.currentMountDetail)
                (ships[i].levelEvolution, ships[i].level) = (Math.Max(ships[i].levelEvolution, 1 + i % 7), 1 + 9 * i % 50);
        }
        // One cannot grow any more, one only by its next star.
        var others = ships.FindAll(ship => ship.hasSummoned && ship != save.mountData.currentMountDetail);
        others[0].levelEvolution = ShipCatalogue.MaxStars;
        foreach (var ship in others.Take(2))
            ship.level = ship.levelMax;
    }
}
