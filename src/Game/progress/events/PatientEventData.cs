using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>An event that opens eggs or chests of its own: a few things get likelier with each one that holds none of them.</summary>
public abstract class PatientEventData : NamedEventData
{
    /// <summary>Eggs or chests for each player.</summary>
    public const int limitMax = 10;

    /// <summary>One of the event's own is being opened: only those take part.</summary>
    [NotSaved] public bool available;

    protected PatientEventData() { }

    protected PatientEventData(WSEventData description) : base(description) { }

    public int Left => Math.Max(limitMax - Bought, 0);

    /// <summary>What gets likelier.</summary>
    public abstract List<WSRewardData> Wanted { get; }

    /// <summary>That the very next one holds one of them: 0 to 1.</summary>
    public float Chance => ChanceAfter(misses: 0);

    /// <summary>By how many percent a miss would raise the number that the player reads.</summary>
    public int Growth => Percent(ChanceAfter(misses: 1)) - Percent(Chance);

    public Deal Opening => new(Kind, eventId)
    {
        Price = [new(ItemInfo.ItemID.diamond, Cost)],
        Goods = Possible,
        Draw = Open,
        Left = () => IsEventActive ? Left : 0,
        Mark = CountOne,
    };

    /// <summary>All that can come, by its stars.</summary>
    protected abstract List<WSRewardData> Possible { get; }

    /// <summary>The item that is opened.</summary>
    public abstract ItemInfo.ItemID Egg { get; }

    public override bool IsDone => Left == 0;

    protected override string OwnSlogan => IsDone ? Terms.Get("Events/NoneLeft") : eventSlogan == "" ? FBUtils.SafeStringFormat(Terms.Get("Events/HatcherChance"), Percent(Chance)) : eventSlogan;

    protected override object[] RuleNumbers => [limitMax];

    protected abstract string Kind { get; }

    protected abstract int Cost { get; }

    protected abstract int Bought { get; }

    /// <summary>The counts of what is wanted now.</summary>
    protected abstract IEnumerable<DropRateStat> Stats { get; }

    /// <summary>Of all else that can come.</summary>
    protected abstract float OtherWeight { get; }

    public static int Percent(float chance) => (int)MathF.Round(chance * 100);

    /// <summary>One more is bought.</summary>
    protected abstract void CountOne();

    private List<WSRewardData> Open()
    {
        available = true;
        try
        {
            return UtilitiesForWebserviceOffline.CreateRewardsWhenBuyEgg(Egg, DataManager.Instance.randomProvider.GetOrCreateNewRandomObject(Kind), useGuarantee: false);
        }
        finally
        {
            available = false;
        }
    }

    private float ChanceAfter(int misses)
    {
        float wanted = Stats.Sum(stat => stat.GetWeight(misses));
        return wanted <= 0 ? 0 : wanted / (wanted + OtherWeight);
    }
}
