namespace Cindertide.Game.Drovemark;

/// <summary>The packs of the shop that run for a while, as the player has them.</summary>
public partial class WSGetCashShopDataResponse : WSBaseDataResponse, IResetOnNewDay
{
    /// <summary>One for each weekly pack on sale.</summary>
    public List<WSSpecialPack> specialPacks = [];

    /// <summary>What the player has not stopped begins again.</summary>
    public void ResetOnNewDay() => specialPacks.FindAll(pack => pack is { isSubscribed: true, IsRunning: false }).ForEach(pack => StoreGoods.Complete(pack.packageId));

    /// <summary>None runs longer than one that begins today.</summary>
    public void CheckAndFixDateTimeBug()
    {
        foreach (var pack in specialPacks.FindAll(pack => pack.expireTime > pack.LatestEnd))
            pack.expireTime = pack.LatestEnd;
    }

    public void InitSpecialPackIfNeeded()
    {
        var onSale = GameInformation.instance.cashShopInfo.weeklyPacks;
        specialPacks.RemoveAll(pack => pack.info == null);
        specialPacks.AddRange(onSale.Where(pack => !specialPacks.Exists(held => held.packageId == pack.packageId)).Select(pack => new WSSpecialPack { packageId = pack.packageId }));
    }
}

public class WSSpecialPack
{
    public string packageId = "";

    public DateTime expireTime;

    /// <summary>It comes again when it has ended.</summary>
    public bool isSubscribed;

    /// <summary>Of a picture for it; else the built-in one.</summary>
    public string backgroundUrl = "";

    /// <summary>Null for one that is not on sale any more.</summary>
    public WeeklyPackInfo? info => GameInformation.instance.cashShopInfo.weeklyPacks.Find(pack => pack.packageId == packageId);

    public bool IsRunning => expireTime > DateTimeHelper.Instance.GetTimeNow();

    /// <summary>Of one that begins today; packs end with a day.</summary>
    internal DateTime LatestEnd => DateTimeHelper.Instance.GetTimeNow().Date.AddDays(info?.durationInDay ?? 0);

    /// <summary>It runs to its end, and then it does not begin again.</summary>
    public Deal Stop => new("pack-stop", packageId)
    {
        Changes = [new("Offer/UntilStopped", () => isSubscribed ? 1 : 0, 0)], Left = () => isSubscribed ? 1 : 0, Mark = () => isSubscribed = false,
    };

    /// <summary>It is the player's from today on.</summary>
    public void FinishBoughtSpecialPack() => (expireTime, isSubscribed) = (LatestEnd, info?.renews ?? false);
}
