namespace Cindertide.Game.Drovemark;

/// <summary>The packs of the shop that run for a while, as the player has them.</summary>
public partial class WSGetCashShopDataResponse : WSBaseDataResponse
{
    /// <summary>One for each weekly pack on sale.</summary>
    public List<WSSpecialPack> specialPacks = [];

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

    /// <summary>Of a picture for it; else the built-in one.</summary>
    public string backgroundUrl = "";

    /// <summary>Null for one that is not on sale any more.</summary>
    public WeeklyPackInfo? info => GameInformation.instance.cashShopInfo.weeklyPacks.Find(pack => pack.packageId == packageId);

    public bool IsRunning => expireTime > DateTimeHelper.Instance.GetTimeNow();

    /// <summary>Of one that begins today; packs end with a day.</summary>
    internal DateTime LatestEnd => DateTimeHelper.Instance.GetTimeNow().Date.AddDays(info?.durationInDay ?? 0);

    /// <summary>It is the player's from today on.</summary>
    public void FinishBoughtSpecialPack() => expireTime = LatestEnd;
}
