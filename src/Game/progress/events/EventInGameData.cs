using static Cindertide.Game.IEnemyController;

namespace Cindertide.Game;

/// <summary>What the events that run change in the next battle.</summary>
public sealed class EventInGameData
{
    /// <summary>Guests of an event.</summary>
    public List<TypeSpecialEnemyAppearDetail> listTypeSpecialEnemyAppear = [];

    /// <summary>Enemies that an event counts.</summary>
    public List<TypeEnemy> listTypeEnemyCheckToAddEventCurrency = [];

    // What comes on top, in percent.
    public float percentTimePartnerActiveBonus, percentPetExpBonus, percentNumGoldItemDropBonusFromBoss;

    /// <summary>Its letters drop; empty for none.</summary>
    public string wordEvent = "";

    // 0 to 100.
    public float percentDropRateWordEventFromMagicChest, percentDropRateWordEventFromBoss;

    /// <summary>Null while magic chests drop what they always do.</summary>
    public WeightDropPowerUpData? weightDropPowerUpInfoOfMagicChest;

    public EventInGameData(IEnumerable<IEventData> events)
    {
        foreach (var record in events.Where(record => record.IsEventActive))
            record.ChangeBattle(this);
    }

    public bool haveEventCollectWord => wordEvent != "";

    public bool haveEventSummonSpecialMonster => listTypeSpecialEnemyAppear.Count > 0;

    /// <summary>For developers: something of each.</summary>
    public static EventInGameData ForTest() => new([])
    {
        listTypeSpecialEnemyAppear = [new() { typeEnemy = TypeEnemy.EventMonster_01, summonRate = 100 }],
        listTypeEnemyCheckToAddEventCurrency = [TypeEnemy.Monster_01],
        percentTimePartnerActiveBonus = 50,
        wordEvent = "LANTERN",
        percentDropRateWordEventFromMagicChest = 100,
        percentDropRateWordEventFromBoss = 100,
        weightDropPowerUpInfoOfMagicChest = new() { weightDropPowerUp_AttackPowerUp = 100 },
    };
}

/// <summary>An enemy that comes as a guest, and in how many of a hundred battles.</summary>
public sealed class TypeSpecialEnemyAppearDetail
{
    public TypeEnemy typeEnemy;
    public int summonRate;
}

/// <summary>What magic chests drop while an event runs.</summary>
public sealed class WeightDropPowerUpData
{
    /// <summary>An attack is one of many; the others stand alone.</summary>
    private const float Alone = 9;

    public float weightDropPowerUp_SpecialSkill, weightDropPowerUp_AttackPowerUp, weightDropPowerUp_DoubleScore, weightDropPowerUp_LevelUp;

    /// <param name="usual">For what no event knows.</param>
    public float Of(TypePowerUp type, float usual) => type switch
    {
        TypePowerUp.DualGun => 0,
        TypePowerUp.DoubleScore => weightDropPowerUp_DoubleScore * Alone,
        TypePowerUp.PombrelSpecialSkill => weightDropPowerUp_SpecialSkill * Alone,
        TypePowerUp.TeamLevelUp => weightDropPowerUp_LevelUp * Alone,
        >= TypePowerUp.ThunderBall and <= TypePowerUp.FlyingLeaf => weightDropPowerUp_AttackPowerUp,
        _ => usual,
    };
}
