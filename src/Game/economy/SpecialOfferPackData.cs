namespace Cindertide.Game;

public partial class SpecialOfferPackData
{
    public void CheckAndFixDateTimeBug()
    {
    }
}
