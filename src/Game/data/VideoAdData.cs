namespace Cindertide.Game;

/// <summary>How many rewarded videos of each kind were watched today, and when the next ones are due.</summary>
public partial class VideoAdData
{
    public int piggyRVCount;
    public int piggyStageRVCount;

    public void InitData()
    {
    }

    public void CheckAndFixDateTimeBug()
    {
    }

    public void OnFetchRemoteConfigComplete()
    {
    }
}
