using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>How often the player did what partners count: each milestone is reported once.</summary>
public class CountAdjustStorage : UserStorage<CountAdjusteventData>
{
    public static CountAdjustStorage Instance => World.Current.Get<CountAdjustStorage>();

    public override string FileName3 => "CountAdjustEventData3";

    protected override bool IsMissed => false;

    /// <summary>Whoever begins anew on the same device has seen adverts and eggs before: those milestones are reported once.</summary>
    protected override void ResetToDefaultValue()
    {
        Data.countIAPTransaction = Data.countAdComplete = Data.countAdInterstitialShow = Data.countLeagueGameStart = 0;
        Data.countLoginReward = Data.countGachaDrone = Data.countGachaEquipment = 0;
    }
}

public class CountAdjusteventData
{
    public int countIAPTransaction;
    public int countAdComplete;
    public int countAdInterstitialShow;
    public int countLeagueGameStart;
    public int countLoginReward;
    public int countGachaDrone;
    public int countGachaEquipment;
    public int countAdClick;
    public int countLuckyWheelSpin;
    public int countPresentOffer;
    public int countEggHatching;
    public int countRwShow;
    public int countRwClose;
    public int countRwFail;
    public int countRwReward;
    public int countInterstitialShow;
    public int countInterstitialClose;
    public int countInterstitialFail;
}
