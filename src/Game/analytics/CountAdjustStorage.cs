using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>How often the player did what partners count: each milestone is reported once.</summary>
public class CountAdjustStorage : UserStorage<CountAdjusteventData>
{
    public static CountAdjustStorage Instance => World.Current.Get<CountAdjustStorage>();

    public override string FileName3 => "CountAdjustEventData3";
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
