using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Uninvited Guests, Shell Thieves, Good Company, Drone School, Heavy Pockets, Loaded Chests: each changes one thing in battles. The save keeps none of them.
/// </summary>
public sealed class BattleRuleEventData : IEventData
{
    private BattleRuleEventValue settings = new();

    public BattleRuleEventData(WSEventData description) : base(description) { }

    /// <summary>Thieves carry what other events drop: without one there is nothing to steal.</summary>
    public override bool IsEventUnlocked => myType != Type.EventInGame_01 || Robbed.Any();

    private static IEnumerable<IEventData> Robbed => DataManager.Instance.EventRecords
        .Where(record => record is not BattleRuleEventData && record.IsEventActive && record.Drops.Any(drop => drop is { GamePlayMode: GamePlayMode.StoryMode, DropConfig.magicChestDropPercent: > 0 }));

    /// <summary>Nobody is sent after thieves who carry nothing more today.</summary>
    public override IReadOnlyList<EventLine> Lines => myType == Type.EventInGame_01 && !Robbed.Any(static record => record.HasDropsLeft)
        ? [new(Terms.Get("Events/ShellsFound"), Info?.eventIcon)] : base.Lines;

    /// <summary>What changes by some percent says by how many.</summary>
    public override string Headline => settings.percentTimePartnerActiveBonus + settings.percentPetExpBonus + settings.percentNumGoldItemDropBonusFromBoss is > 0 and var percent
        ? FormattableString.Invariant($"+{percent:0}%") : "";

    public override void InitDataFromJsonString() => settings = ReadData<BattleRuleEventValue>() ?? new();

    public override void ChangeBattle(EventInGameData battle)
    {
        switch (myType)
        {
            case Type.EventInGame_00:
                battle.listTypeSpecialEnemyAppear = settings.listTypeSpecialEnemyAppear;
                break;
            case Type.EventInGame_01:
                battle.listTypeEnemyCheckToAddEventCurrency = settings.listTypeEnemyCheckToAddEventCurrency;
                break;
            case Type.EventInGame_02:
                battle.percentTimePartnerActiveBonus = settings.percentTimePartnerActiveBonus;
                break;
            case Type.EventInGame_03:
                battle.percentPetExpBonus = settings.percentPetExpBonus;
                break;
            case Type.EventInGame_06:
                battle.percentNumGoldItemDropBonusFromBoss = settings.percentNumGoldItemDropBonusFromBoss;
                break;
            case Type.EventInGame_07:
                battle.weightDropPowerUpInfoOfMagicChest = settings.weightDropPowerUpInfoOfMagicChest;
                break;
        }
    }
}

/// <summary>The text of each holds one of these.</summary>
public sealed class BattleRuleEventValue : FireBase_Event_Value
{
    public List<TypeSpecialEnemyAppearDetail> listTypeSpecialEnemyAppear = [];
    public List<IEnemyController.TypeEnemy> listTypeEnemyCheckToAddEventCurrency = [];
    public float percentTimePartnerActiveBonus, percentPetExpBonus, percentNumGoldItemDropBonusFromBoss;
    public WeightDropPowerUpData? weightDropPowerUpInfoOfMagicChest;
}
