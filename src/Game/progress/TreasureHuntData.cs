namespace Cindertide.Game;

public partial class TreasureHuntData
{
    public void InitData()
    {
    }

    public void CheckAndFixDateTimeBug()
    {
    }
}

public partial class TreasureHuntV2Data
{
    public void Initialize()
    {
    }

    public void CheckAndFixDateTimeBug()
    {
    }

    public void CheckAndRefreshTreasureHuntIfNeeded()
    {
    }

    public void RefreshNewTreasureLandsIfNeeded(bool callEvents)
    {
    }
}
