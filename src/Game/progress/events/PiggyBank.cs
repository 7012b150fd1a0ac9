namespace Cindertide.Game;

/// <summary>The piggy bank: it saves a share of the diamonds that the player spends, level by level.</summary>
public partial class MetaEvent_20_Data : IEventData
{
    public bool didBuyPiggyBank;

    public MetaEvent_20_Data() { }

    public MetaEvent_20_Data(WSEventData description) : base(description) { }

    public int OperatingSeason => 1;

    public override void Begin(WSEventData description)
    {
        DataManager.Instance.playerData.piggyLevelIndex = 0;
        DataManager.Instance.playerData.listPiggySpent = [];
    }

    public virtual int MaxPiggyLevel => Levels.Count;

    /// <summary>All levels are broken.</summary>
    public bool IsEventFinished => didBuyPiggyBank || DataManager.Instance.playerData.piggyLevelIndex >= MaxPiggyLevel;

    private static List<PiggyConfigData> Levels => GameInformation.instance.PiggyBankLevels;

    /// <summary>0 for a level that does not exist.</summary>
    public virtual float DiamondLimit(int levelIndex) => Levels.ElementAtOrDefault(levelIndex)?.diamondLimit ?? 0;

    /// <inheritdoc cref="DiamondLimit"/>
    public virtual float PercentOfDiamondSaved(int levelIndex) => Levels.ElementAtOrDefault(levelIndex)?.percentOfDiamondSaved ?? 0;
}
