namespace Cindertide.Game;

// Each kind of product: what is in it, whether it is on offer, and its mark. The first kind that knows a product has it.
public sealed partial class StoreGoods
{
    /// <summary>All that have a name in one of the tables.</summary>
    public static IEnumerable<string> Products =>
    [
        .. Tables.cashShopInfo.diamondPacks.Select(pack => pack.packageId),
        .. PremiumCards.Select(card => card.IapPackId),
        .. passes.Select(pass => pass.Product),
        .. DOTimeBoxConfig.Instance.GetConfig().IAPPacks.Select(nest => nest.PackID),
        .. Tables.GetchapterPackInfos().Select(pack => pack.Product),
        .. NewStarterPackMeta.Current.nodeDatas.Select(node => node.androidPackId),
        .. Tables.cashShopInfo.weeklyPacks.Select(pack => pack.packageId),
        .. Tables.specialOfferInfo.specialOfferItems.Select(item => item.packageId),
        .. TokenPacks.Select(pack => pack.packageId),
        .. Save.EventRecords.SelectMany(record => record.PackInfo?.levels ?? []).Where(level => level.IAPPackId != "").Select(level => level.IAPPackId),
        .. Save.metaEvent_Fireworks?.RemoteConfig.eventPackInfo.Where(pack => pack.listPrices == "").Select(pack => pack.packId) ?? [],
        .. Tables.PiggyBankLevels.Select(level => level.packId),
        .. Save.metaEvent_PiggyBankStages.Select(bank => bank.iapPackId),
    ];

    private static readonly (string Product, bool IsStarter, bool IsSuper)[] passes =
        [("seasonpass", false, false), ("rookie.seasonpass", true, false), ("seasonpass2", false, true), ("rookie.seasonpass2", true, true)];

    private static List<PremiumCardInfo> PremiumCards => Tables.PremiumCardInfo.CardInfos;

    private static IEnumerable<WSDiamondPack> TokenPacks => Tables.cashShopInfo is var shop
        ? shop.EventSVTokenPacks.Concat(shop.EventGiftedRoadTokenPacks).Concat(shop.EventExpeditionTokenPacks).Where(pack => !pack.packageId.Contains("ads", StringComparison.OrdinalIgnoreCase)) : [];

    private static Pack? SeasonPass(string product)
    {
        var (_, isStarter, isSuper) = Array.Find(passes, pass => pass.Product == product);
        if (!Array.Exists(passes, pass => pass.Product == product))
            return null;
        var pass = Save.playerData.seasonPassData;
        int points = (isSuper ? Tables.GetCurrentSeasonRewardList()?.vipPointSeasonPassSuper : Tables.GetCurrentSeasonRewardList()?.vipPointSeasonPass) ?? 0;
        return new("season-pass", [.. isSuper ? Array.Empty<WSRewardData>() : [new(ItemInfo.ItemID.battlePass, 1)], new(ItemInfo.ItemID.vipPoint, points)])
        {
            IsThere = () => pass.IsStarterSeasonPass == isStarter && !IsPaid(),
            // A starter's pass never comes again.
            Next = !IsPaid() ? default : isStarter ? DateTime.MaxValue : DateTimeHelper.Instance.ShownEnd(Save.nextSeasonPassDate),
            Changes = isSuper ? [new("UI/Battle Pass", () => IsPaid() ? 1 : 0, 1)] : [],
            Mark = () =>
            {
                if (isSuper)
                    pass.paidSuperPremium = true;
                ApplicationManager.LogEvent(isSuper ? "battle_pass_super_purchased" : "battle_pass_purchased",
                    ("battle_pass_season_id", pass.ID), ("player_pay_type", Save.IsPayingUser), ("battle_pass_lv", pass.currentStep), ("player_lv", Save.playerData.level),
                    ("item_id", isStarter ? "rookie" : "veteran"));
            },
        };

        bool IsPaid() => isSuper ? pass.paidSuperPremium : pass.paid;
    }

    /// <summary>The daily diamonds come by mail. A card that is held has to end first.</summary>
    private static Pack? PremiumCard(string product)
    {
        if (PremiumCards.Find(card => card.IapPackId == product) is not { } card)
            return null;
        var log = new ResourceLogParams("premium-cards", "null", "purchase-iap", "null");
        return new("premium-cards", [.. card.Rewards.Where(reward => reward.itemId is ItemInfo.ItemID.diamond or ItemInfo.ItemID.vipPoint)
            .Select(reward => new WSRewardData(reward.itemId, reward.quantity))])
        {
            IsThere = () => !IsHeld(),
            Next = Save.PremiumCardData.PurchasedCards.Find(held => held.cardId == card.CardId)?.ExpiredDate ?? default,
            Changes = [new(card.LocalizedName, () => IsHeld() ? 1 : 0, 1)],
            Mark = () =>
            {
                // The store has none for who holds one. A letter can bring it all the same: its days are added.
                var left = IsHeld() ? DataHelper.GetPremiumCardData(Save, card.CardId)!.ExpiredDate - DateTimeHelper.Instance.GetTimeNow().Date.AddDays(1) : default;
                DataHelper.PurchasePremiumCard(Save, card.CardId);
                DataHelper.GetPremiumCardData(Save, card.CardId)!.ExpiredDate += left;
                var end = DateTimeHelper.Instance.GetTimeNow().AddSeconds(card.ActiveDuration) + left;
                foreach (var perk in card.Rewards.Where(reward => reward.itemId is not (ItemInfo.ItemID.diamond or ItemInfo.ItemID.vipPoint)))
                    Save.inventoryData.AddStackableItem(perk.itemId, perk.quantity, log, perk.itemId == ItemInfo.ItemID.DailyDiamond ? [end, card.CardId] : []);
                ApplicationManager.LogPremiumCard(card);
            },
        };

        bool IsHeld() => DataHelper.IsPurchasedCardAndAvailable(Save, card.CardId);
    }

    private static Pack? Nest(string product)
    {
        if (DOTimeBoxConfig.Instance.GetConfig().IAPPacks.Find(nest => nest.PackID == product) is not { } nest)
            return null;
        var held = Save.inventoryData.eggStoreData.ExtraOpenerSources;
        return new("egg-nest", [])
        {
            IsThere = () => !held.Contains(nest.source.ToString()),
            Next = held.Contains(nest.source.ToString()) ? DateTime.MaxValue : default,
            Changes = [new("UI/Egg Nest", () => held.Count, held.Count + 1)],
            Mark = () => held.Add(nest.source.ToString()),
        };
    }

    private static Pack? ChapterPack(string product)
    {
        if (Tables.GetchapterPackInfos().Find(pack => pack.Product == product) is not { } pack)
            return null;
        var shop = Save.shopData;
        return new("chapter-pack", pack.Rewards)
        {
            IsThere = () => Save.storyModeData.currentStage >= pack.chapter && !shop.BoughtChapterPack(pack.chapter),
            Next = shop.BoughtChapterPack(pack.chapter) ? DateTime.MaxValue : default,
            Mark = () => shop.AddBoughtChapterPack(pack.chapter),
        };
    }

    private static Pack? StarterPack(string product)
    {
        var held = Save.playerData.newStarterPackData;
        // Several can name the same product, as one that comes once more.
        if ((held.GetAvailablesPacks().Find(IsMeant) ?? NewStarterPackMeta.Current.nodeDatas.Find(IsMeant)) is not { } node)
            return null;
        return new("starter-pack", node.GetReward()) { IsThere = () => held.GetAvailablesPacks().Contains(node), Mark = () => held.OnBuyNode(node.nodeId) };

        bool IsMeant(NewStarterPackNodeDesign node) => node.androidPackId == product;
    }

    /// <summary>An event can add to its diamonds, and the first one of a kind can count twice.</summary>
    private static Pack? DiamondPack(string product)
    {
        if (Tables.cashShopInfo.diamondPacks.Find(pack => pack.packageId == product) is not { } pack)
            return null;
        bool isDouble = DataHelper.DoubleFirstBuyDiamond(product);
        float percent = Save.metaEvent_18_Data is { hasStarted: true, isStillActive: true } rain ? 100 + rain.percentDiamondBonus : 100;
        return new("diamond-pack", PercentEventData.WithMorePoints(pack.rewards).ConvertAll(reward => reward.item is { infoId: ItemInfo.ItemID.diamond, quantity: var diamonds }
            ? new(ItemInfo.ItemID.diamond, (int)MathF.Ceiling(percent * diamonds / 100) * (isDouble ? 2 : 1)) : reward))
        {
            Mark = () =>
            {
                if (isDouble)
                    Save.metaEvent_DoubleFirstBuyDiamond?.BoughtPack(product);
            },
        };
    }

    /// <summary>Of the event that is played with them.</summary>
    private static Pack? TokenPack(string product) =>
        TokenPacks.FirstOrDefault(pack => pack.packageId == product) is { } pack ? Of(Save.EventRecords.FirstOrDefault(record => record.Token == pack.rewards[0].item?.infoId), pack.rewards) : null;

    /// <summary>One of those that follow each other while an event runs, or a pack of the fireworks.</summary>
    private static Pack? EventPack(string product)
    {
        foreach (var record in Save.EventRecords)
        {
            if (record is { PackInfo.levels: var levels, PackData: { } progress } && levels.FindIndex(level => level.IAPPackId == product) is >= 0 and var place)
                return Of(record, levels[place].rewards) with { IsThere = () => record.IsEventActive && progress.currentLevel == place, Mark = () => progress.OnBuy(product) };
        }
        return Save.metaEvent_Fireworks is { } fireworks && fireworks.RemoteConfig.eventPackInfo.Find(pack => pack.packId == product && pack.listPrices == "") is { } rockets
            ? Of(fireworks, fireworks.GoodsOf(rockets)) with { Mark = () => fireworks.purchasedPackIds.Add(product) } : null;
    }

    private static Pack Of(IEventData? record, List<WSRewardData> rewards) =>
        new("event-pack", rewards) { IsThere = () => record is { IsEventActive: true }, Occasion = record?.eventId ?? "" };

    /// <summary>Its diamonds come by mail, one letter for each day. The next one can be had when it has ended.</summary>
    private static Pack? WeeklyPack(string product)
    {
        if (Save.cashShopData.specialPacks.Find(pack => pack.packageId == product) is not { info: { } info } running)
            return null;
        return new("diamond-pack", [.. PercentEventData.WithMorePoints(info.rewards).SelectMany(reward => Enumerable.Repeat(reward, IsDaily(reward) ? info.durationInDay : 1))])
        {
            IsThere = () => !running.IsRunning,
            // One that renews itself is not for sale again.
            Next = running.isSubscribed ? DateTime.MaxValue : running.expireTime,
            IsSent = IsDaily,
            Changes = info.cans > 0 ? [new("UI/FreeRefillPacks:", () => Save.playerData.staminaPackCount, Save.playerData.staminaPackCount + info.cans)] : [],
            Mark = () =>
            {
                running.FinishBoughtSpecialPack();
                Save.playerData.staminaPackCount += info.cans;
            },
        };

        static bool IsDaily(WSRewardData reward) => reward.item?.infoId == ItemInfo.ItemID.diamond;
    }

    private static Pack? PiggyBank(string product)
    {
        int level = Tables.PiggyBankLevels.FindIndex(level => level.packId == product);
        if (level < 0)
            return null;
        var player = Save.playerData;
        return new("piggy-bank", [new(ItemInfo.ItemID.diamond, (int)player.CurrentPiggyBankSpent), new(ItemInfo.ItemID.vipPoint, Tables.PiggyBankLevels[level].vipPoint)])
        {
            IsThere = () => player.IsPiggyBankActive && player.piggyLevelIndex == level && player.IsPiggyBankFull,
            Mark = player.OnPurchasePiggyBankSuccess,
        };
    }

    /// <summary>One of those that fill with the story's battles.</summary>
    private static Pack? PiggyBankOfStages(string product)
    {
        if ((MetaEvent_PiggyBank_Stage.Shown.FirstOrDefault(IsMeant) ?? Save.metaEvent_PiggyBankStages.Find(IsMeant)) is not { } bank)
            return null;
        return new("piggy-bank", [new(ItemInfo.ItemID.diamond, (int)bank.diamondAdded), new(ItemInfo.ItemID.vipPoint, bank.vipPoint)])
        {
            IsThere = () => bank.canShow && bank.IsFull(),
            Mark = () => Save.playerData.OnPurchasePiggyBankStageSuccess(bank.myType),
        };

        bool IsMeant(MetaEvent_PiggyBank_Stage bank) => bank.iapPackId == product;
    }

    private static Pack? SpecialOffer(string product)
    {
        if (Tables.specialOfferInfo.specialOfferItems.Find(item => item.packageId == product) is not { } item)
            return null;
        item.UpdateGoldReward();
        var offer = Save.specialOfferPackData.specialOffers.Find(offer => offer.packs.Exists(pack => pack.packageId == item.PackageIdFull));
        return new("special-pack", PercentEventData.WithMorePoints(item.rewards))
        {
            Film = item.isAds ? "special_offer" : null,
            // Another offer may bring it again, this one does not.
            Next = offer?.IsBoughtPack(item.PackageIdFull) == true ? DateTime.MaxValue : default,
            IsThere = () => offer?.expireTime > DateTimeHelper.Instance.GetTimeNow() && !offer.IsBoughtPack(item.PackageIdFull),
            Mark = () =>
            {
                if (offer == null)
                    return;
                offer.countLeft--;
                offer.boughtPacksId.Add(item.PackageIdFull);
            },
        };
    }

    private static Pack? Ship(string product) =>
        DOListShip.Instance.ListShipData.Find(ship => KeyOf(ship.iapProductID) == product && product != "") is { } ship
            ? new("ship", [UtilitiesForWebserviceOffline.CreateRewardMount(ship.mountType, ""), new(ItemInfo.ItemID.vipPoint, Tables.GetShipVipPoint(ship.mountType))]) : null;
}
