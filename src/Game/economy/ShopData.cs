namespace Cindertide.Game;

/// <summary>The daily shop, the chests with their free openings, and what was bought there.</summary>
public partial class ShopData
{
    public void InitData(Random randomizer) => ValidateGuarantee();

    public void ValidateData() => ValidateGuarantee();

    public void CheckAndFixDateTimeBug()
    {
    }
}
