using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>How many rewarded videos of each kind a day has, and what they give. Delays are in seconds.</summary>
public class VideoAdInfo : DataAsset
{
    public int maxEggDestroyPerDay;
    public int maxEarnGoldPerDay;
    public int maxEarnWingPerDay;
    public int maxEarnDiamondPerDay;
    public int maxEarnLuckyWheelPerDay;
    public int goldEarnedPerVideo;
    public string goldEarnPerVideoOffset = "";
    public int goldEarnPerVideoStageRatio = 1;
    public int wingEarnedPerVideo;
    public int diamondEarnedPerVideo;

    public int DelayEarnGold => Number(FirebaseRemoteConfigKey.kRemainTimeRewardGold);

    public int DelayEarnWing => Number(FirebaseRemoteConfigKey.kRemainTimeRewardMana);

    public int DelayEggDestroy => Number(FirebaseRemoteConfigKey.kRemainTimeRewardEggDestroy);

    public int DelayEarnDiamond => Number(FirebaseRemoteConfigKey.kRemainTimeRewardDiamond);

    public int DelayEarnLuckyWheel => Number(FirebaseRemoteConfigKey.kRemainTimeRewardLuckyWheel);

    public int MaxCoinDropTimeStoryMode => Number(FirebaseRemoteConfigKey.kMaxCoinDropTimeStoryMode);

    public int CoinDropStoryModeMultiplier => Number(FirebaseRemoteConfigKey.kCoinDropStoryModeMultiplier);

    public int CoinDropExtraStageStoryModeMultiplier => Number(FirebaseRemoteConfigKey.kCoinDropExtraStageStoryModeMultiplier);

    public int MaxTimeSpeedUpPatrol => Number(FirebaseRemoteConfigKey.kMaxTimeSpeedUpPatrol);

    public int MaxDurationSpeedUpPatrol => Number(FirebaseRemoteConfigKey.kMaxDurationSpeedUpPatrol);

    public int MaxPiggyAdsPerDay => Number(FirebaseRemoteConfigKey.kMaxPiggyAdsPerDay);

    public int MaxPiggyStageAdsPerDay => Number(FirebaseRemoteConfigKey.kMaxPiggyStageAdsPerDay);

    public int PiggyAdsEarn => Number(FirebaseRemoteConfigKey.kPiggyAdsEarn);

    public int PiggyStageAdsEarn => Number(FirebaseRemoteConfigKey.kPiggyStageAdsEarn);

    public bool EnablePiggyRV => RemoteTables.IsOn(FirebaseRemoteConfigKey.kEnablePiggyRV);

    public bool EnablePiggyStageRV => RemoteTables.IsOn(FirebaseRemoteConfigKey.kEnablePiggyStageRV);

    public int MaxEarnGoldPerDay => maxEarnGoldPerDay + RewardAdHelper.GetCurrentRule().addGoldTurn;

    public int MaxEarnWingPerDay => maxEarnWingPerDay + RewardAdHelper.GetCurrentRule().addEnergyTurn;

    public int MaxEarnDiamondPerDay => maxEarnDiamondPerDay + RewardAdHelper.GetCurrentRule().addGemTurn;

    public int MaxEarnLuckyWheelPerDay => maxEarnLuckyWheelPerDay + RewardAdHelper.GetCurrentRule().addLuckyWheelTurn;

    public string goldEarnPerVideoOffsetRemote =>
        RemoteTables.Read(FirebaseRemoteConfigKey.kGoldEarnPerVideoOffset, goldEarnPerVideoOffset);

    /// <summary>Grows with the story.</summary>
    public int goldEarnedPerVideoFinal => (int)MathF.Floor(OffsetByStage.At(goldEarnPerVideoOffsetRemote, goldEarnPerVideoStageRatio) + goldEarnedPerVideo);

    private static int Number(string key) => RemoteTables.Read<int>(key);
}
