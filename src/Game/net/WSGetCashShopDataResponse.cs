namespace Cindertide.Game.Drovemark;

/// <summary>The packs of the shop that run for a while, as the player has them.</summary>
public partial class WSGetCashShopDataResponse : WSBaseDataResponse, IResetOnNewDay, IHasDates
{
    /// <summary>One for each weekly pack on sale.</summary>
    public List<WSSpecialPack> specialPacks = [];

    /// <summary>What the player has not stopped begins again.</summary>
    public void ResetOnNewDay()
    {
        foreach (var pack in specialPacks.FindAll(static pack => pack is { isSubscribed: true, IsRunning: false }))
        {
            var end = pack.expireTime;
            StoreGoods.Complete(pack.packageId);
            pack.formerEnd = end;
        }
    }

    public void CheckAndFixDateTimeBug() => specialPacks.ForEach(static pack => pack.BringBack());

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

    /// <summary>Of the one before it, if it has come again by itself.</summary>
    public DateTime formerEnd;

    /// <summary>It comes again when it has ended.</summary>
    public bool isSubscribed;

    /// <summary>Of a picture for it; else the built-in one.</summary>
    public string backgroundUrl = "";

    /// <summary>Null for one that is not on sale any more.</summary>
    public WeeklyPackInfo? info => GameInformation.instance.cashShopInfo.weeklyPacks.Find(pack => pack.packageId == packageId);

    public bool IsRunning => expireTime > DateTimeHelper.Instance.GetTimeNow();

    /// <summary>Of one that begins today; packs end with a day.</summary>
    private DateTime EndFromToday => DateTimeHelper.Instance.GetTimeNow().Date + Duration;

    private TimeSpan Duration => TimeSpan.FromDays(info?.durationInDay ?? 0);

    /// <summary>It runs to its end, and then it does not begin again.</summary>
    public Deal Stop => new("pack-stop", packageId)
    {
        Changes = [new("Offer/UntilStopped", () => isSubscribed ? 1 : 0, 0)], Left = () => isSubscribed ? 1 : 0, Mark = () => isSubscribed = false,
    };

    /// <summary>It is the player's from today on.</summary>
    public void FinishBoughtSpecialPack() => (expireTime, formerEnd, isSubscribed) = (EndFromToday, default, info?.renews ?? false);

    /// <summary>None runs longer than one that begins today, or that has come too early and follows the one before it.</summary>
    internal void BringBack()
    {
        var latest = EndFromToday;
        if (expireTime > latest)
            expireTime = formerEnd <= latest && formerEnd + Duration > latest ? formerEnd + Duration : latest;
    }
}
