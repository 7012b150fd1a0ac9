using Cindertide.Engine;

namespace Cindertide.Game;

// Offers come and go by the calendar. They are looked at with each new day, and whenever the player comes home.
public partial class SpecialOfferPackData : IResetOnNewDay, IHasDates
{
    /// <summary>Those of the last weeks: this week's comes back when the clock was ahead, however many others it has seen since.</summary>
    private List<WSSpecialOfferPack> formerWeeks = [];

    private static DataManager Save => DataManager.Instance;

    private static SpecialOfferPackInfos Tables => GameInformation.instance.specialOfferInfo;

    private static DateTime Now => DateTimeHelper.Instance.GetTimeNow();

    /// <summary>In the player's calendar: a day that comes again brings no other packs.</summary>
    private static DateTime Today => DateTimeHelper.Instance.GetTimeNow().Date;

    private static DateTime ThisWeek => Constant.GetFirstDayOfWeek(Today);

    public void ResetOnNewDay() => GenerateSpecialOffer();

    public void GenerateSpecialOffer()
    {
        if (!StageUnlockFeatureController.Instance.IsUnlocked(UnlockFeatureType.Special_offer_icon))
            return;
        if (InfoOf(SpecialOfferPackType.Starter) is { } starter)
            RenewStarter(starter);
        if (InfoOf(SpecialOfferPackType.PlayGameOffer) is { } afterBattles)
            RenewAfterBattles(afterBattles);
        if (InfoOf(SpecialOfferPackType.DailyOffer) is { } daily && !(Of(SpecialOfferPackType.DailyOffer)?.createdDate >= Today))
            Put(daily, Today, Today.AddDays(1), FirebaseRemoteConfigKey.freeDailyOffer, Tables.dailyFreeItems);
        if (InfoOf(SpecialOfferPackType.WeeklyOffer) is { } weekly && !(Of(SpecialOfferPackType.WeeklyOffer)?.createdDate >= ThisWeek))
            Put(weekly, ThisWeek, ThisWeek.AddDays(7), FirebaseRemoteConfigKey.freeWeeklyOffer, Tables.weeklyFreeItems);
    }

    /// <summary>Offers of a clock that was ahead are of today.</summary>
    public void CheckAndFixDateTimeBug()
    {
        foreach (var offer in specialOffers.Where(static offer => offer.type is SpecialOfferPackType.Starter or SpecialOfferPackType.PlayGameOffer))
        {
            if (InfoOf(offer.type) is { } info && offer.expireTime > Now.AddSeconds(info.duration))
                offer.expireTime = Now.AddSeconds(info.duration);
        }
        if (Of(SpecialOfferPackType.WeeklyOffer)?.createdDate > ThisWeek && formerWeeks.Find(static former => former.createdDate == ThisWeek) is { } thisWeek)
        {
            specialOffers.RemoveAll(static offer => offer.type == SpecialOfferPackType.WeeklyOffer);
            specialOffers.Add(thisWeek);
            formerWeeks.Remove(thisWeek);
        }
        foreach (var offer in specialOffers)
        {
            var (latest, days) = offer.type switch
            {
                SpecialOfferPackType.WeeklyOffer => (ThisWeek, 7),
                SpecialOfferPackType.DailyOffer => (Today, 1),
                _ => (Today, 0),
            };
            if (offer.createdDate <= latest)
                continue;
            offer.createdDate = latest;
            if (days > 0)
                offer.expireTime = latest.AddDays(days);
        }
    }

    private static SpecialOfferPackInfo? InfoOf(SpecialOfferPackType type) => Tables.specialOfferPacks.Find(info => info.type == type);

    /// <summary>For some hours, then again after some days, until it is used up. Who has paid for anything needs no start.</summary>
    private void RenewStarter(SpecialOfferPackInfo info)
    {
        if (Save.loginCount < RemoteTables.Read(FirebaseRemoteConfigKey.kLoginpackShowAt, info.loginCondition))
            return;
        var offer = Of(SpecialOfferPackType.Starter);
        if (offer == null)
            offer = Put(info, Today, Today, FirebaseRemoteConfigKey.freeStarterOffer, Tables.starterFreeItems);
        else if (offer.countLeft < 1 || offer.expireTime.Date.AddDays(RemoteTables.Read(FirebaseRemoteConfigKey.kLoginpackDelay, info.showDelay)) > Today)
            return;
        if (!Save.isPayingUser)
            Activate(offer, info);
    }

    /// <summary>With each day, and again after some battles for who has not looked at it: the day can have begun while he was away.</summary>
    private void RenewAfterBattles(SpecialOfferPackInfo info)
    {
        var offer = Of(SpecialOfferPackType.PlayGameOffer);
        if (!(offer?.createdDate >= Today))
            offer = Put(info, Today, Today, FirebaseRemoteConfigKey.freeSpecialOffer, Tables.specialFreeItems);
        else if (!offer.CanPopup || offer.expireTime > Now || Save.todayGamePlayCount < gamePlayOfferAppearAt)
            return;
        int least = RemoteTables.Read(FirebaseRemoteConfigKey.kPlaygameofferMinRequired, info.minCondition),
            most = RemoteTables.Read(FirebaseRemoteConfigKey.kPlaygameofferMaxRequired, info.maxCondition);
        gamePlayOfferAppearAt = Save.todayGamePlayCount + World.Current.Random.Range(least, Math.Max(most, least) + 1);
        Activate(offer, info);
    }

    private static void Activate(WSSpecialOfferPack offer, SpecialOfferPackInfo info) => (offer.expireTime, offer.canPopUp) = (Now.AddSeconds(info.duration), true);

    /// <summary>In the place of the one before.</summary>
    private WSSpecialOfferPack Put(SpecialOfferPackInfo info, DateTime created, DateTime expires, string freeFlag, List<SpecialOfferPackItemInfo> free)
    {
        var packs = Tables.specialOfferItems.FindAll(item => item.packageId.StartsWith(info.Family, StringComparison.Ordinal));
        if (info.type != SpecialOfferPackType.Starter)
            packs = UtilitiesForWebserviceOffline.Draw(packs, info.numberOfPack, null);
        if (RemoteTables.IsOn(freeFlag) && free.Count > 0)
            packs = [free.GetRandom(), .. packs];
        packs.ForEach(pack => pack.UpdateGoldReward());
        var offer = new WSSpecialOfferPack
        {
            type = info.type, countLeft = info.maxCount, maxCount = info.maxCount, createdDate = created, expireTime = expires,
            packs = packs.ConvertAll(pack => new WSSpecialOfferPackItem { packageId = pack.PackageIdFull, rewards = pack.rewards.ConvertAll(FBUtils.DeepClone)! }),
        };
        if (info.type == SpecialOfferPackType.WeeklyOffer && Of(info.type) is { } former)
            formerWeeks.LayAside(former);
        specialOffers.RemoveAll(other => other.type == info.type);
        specialOffers.Add(offer);
        ApplicationManager.enableSave = true;
        return offer;
    }
}
