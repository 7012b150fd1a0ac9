using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>How many rewarded videos of each kind a day has, and what they give.</summary>
public partial class VideoAdInfo : DataAsset
{
    public int MaxPiggyAdsPerDay => FirebaseInit.GetValueRemoteConfig<int>("maxPiggyAdsPerDay");

    public int MaxPiggyStageAdsPerDay => FirebaseInit.GetValueRemoteConfig<int>("maxPiggyStageAdsPerDay");

    public int PiggyAdsEarn => FirebaseInit.GetValueRemoteConfig<int>("piggyAdsEarn");

    public int PiggyStageAdsEarn => FirebaseInit.GetValueRemoteConfig<int>("piggyStageAdsEarn");
}
