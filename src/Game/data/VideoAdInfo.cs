using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>How many rewarded videos of each kind a day has, and what they give.</summary>
public partial class VideoAdInfo : DataAsset
{
    public int MaxPiggyAdsPerDay => FirebaseInit.GetValueRemoteConfig<int>(FirebaseRemoteConfigKey.kMaxPiggyAdsPerDay);

    public int MaxPiggyStageAdsPerDay => FirebaseInit.GetValueRemoteConfig<int>(FirebaseRemoteConfigKey.kMaxPiggyStageAdsPerDay);

    public int PiggyAdsEarn => FirebaseInit.GetValueRemoteConfig<int>(FirebaseRemoteConfigKey.kPiggyAdsEarn);

    public int PiggyStageAdsEarn => FirebaseInit.GetValueRemoteConfig<int>(FirebaseRemoteConfigKey.kPiggyStageAdsEarn);
}
