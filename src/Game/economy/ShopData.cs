namespace Cindertide.Game;

/// <summary>What the shop remembers. Its chests keep their guarantees; there are no daily goods yet.</summary>
public partial class ShopData : IHomeFeature
{
    public void InitData(Random randomizer) => ValidateGuarantee();

    public void ValidateData()
    {
        ValidateGuarantee();
        GameInformation.instance.shopInfo.SyncRemoteConfig();
    }

    public void CheckAndFixDateTimeBug()
    {
    }
}
