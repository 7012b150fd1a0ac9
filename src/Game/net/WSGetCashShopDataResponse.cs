namespace Cindertide.Game.Drovemark;

/// <summary>The packs of the shop that run for a while, as the player has them.</summary>
public partial class WSGetCashShopDataResponse : WSBaseDataResponse
{
    /// <summary>One for each weekly pack on sale.</summary>
    public List<WSSpecialPack> specialPacks = [];

    public void Init()
    {
    }

    public void CheckAndFixDateTimeBug()
    {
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

    /// <summary>It goes on by itself.</summary>
    public bool isSubscribed;

    public DateTime expireTime;

    /// <summary>Of a picture for it; else the built-in one.</summary>
    public string backgroundUrl = "";

    /// <summary>Null for one that is not on sale any more.</summary>
    public WeeklyPackInfo? info => GameInformation.instance.cashShopInfo.weeklyPacks.Find(pack => pack.packageId == packageId);

    /// <summary>Seconds.</summary>
    public int duration => info?.duration ?? 0;

    public int durationInDays => info?.durationInDay ?? 0;

    /// <summary>Seconds from now.</summary>
    public float timeLeft { set => expireTime = DateTimeHelper.Instance.GetTimeNow().AddSeconds(value); }
}
