namespace Cindertide.Game.Drovemark;

/// <summary>What the player bought in the shop for real money, pack by pack. Nothing is sold for money yet.</summary>
public partial class WSGetCashShopDataResponse : WSBaseDataResponse
{
    public void Init()
    {
    }

    public void CheckAndFixDateTimeBug()
    {
    }

    /// <summary>Keeps one record for each weekly pack on sale.</summary>
    public void InitSpecialPackIfNeeded()
    {
    }
}
