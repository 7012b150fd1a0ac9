namespace Cindertide.Game;

/// <summary>The tower: one map after the other, whose bosses are drawn for each floor.</summary>
public class TowerOfTrialsModeInfo : LimitedModeInfo
{
    /// <summary>They stand as long as the story's guardians do where the player is now.</summary>
    public override float toughnessOfBoss =>
        base.toughnessOfBoss * StorySheet.At(StoryMapSheet.Instance.toughnessOfGuardians, Math.Max(DataManager.Instance.storyModeData.currentMap - 1, 0));
}

/// <summary>A wreck: some elements hit harder on its decks.</summary>
public class ShipDungeonModeInfo : StoryModeInfo
{
    public override float GetDamageBoost(IGunController gun) =>
        (DungeonBattle.Stage?.AttackModifier ?? []).Where(effect => effect.Element == gun.currentElementOfBullet).Sum(effect => effect.Percent) / 100;
}

/// <summary>Maps whose enemies follow the squad's strength and drop the tokens of the event.</summary>
public abstract class EventMapModeInfo : LimitedModeInfo
{
    /// <summary>Tokens of monsters.</summary>
    public int LimitMonsterDropPerWave;

    /// <summary>The operators say how strong the enemies are for a squad of some power.</summary>
    public override int GetWaveHpLevelInWaveManager(int indexWave, float totalTeamPower)
    {
        if (myMapDetail == null)
            return base.GetWaveHpLevelInWaveManager(indexWave, totalTeamPower);
        float ofOperators = RemoteTables.Read(FirebaseRemoteConfigKey.kSubmarineVolcanoModeInfoCoefficient, 0);
        return endlessHpLevel.At(indexWave, totalTeamPower, GamePlayManager.instance?.Mount?.CurrentLevelGun ?? 0, ofOperators);
    }
}

public class SubmarineVolcanoModeInfo : EventMapModeInfo;

public class ExpanditionModeInfo : EventMapModeInfo
{
    /// <summary>One strong squad among weak ones does not make the whole way hard.</summary>
    public override float GetTotalTeamPowerInWaveManager() =>
        BattleMode.Current.WaitingSquads is { Count: > 0 } squads ? TeamPower.OfSquads(squads) : base.GetTotalTeamPowerInWaveManager();

    public override bool canSetInterChange => true;
}

/// <summary>Nothing from outside helps here.</summary>
public class ElementalLandModeInfo : UnLimitedModeInfo
{
    /// <summary>Unknown where all of them come.</summary>
    public ICharacterController.Element elementOfEnemies;

    public override IReadOnlyList<ICharacterController.Element> ElementsOfEnemies =>
        elementOfEnemies == ICharacterController.Element.unknown ? base.ElementsOfEnemies : [elementOfEnemies];

    public override bool canDropEgg => false;

    public override bool canSummonPartner => false;

    public override bool canBuyConsumableItem => false;

    public override bool canAddEventSetting => false;
}

/// <summary>One ship after the other, and none comes back.</summary>
public class InterChangeModeInfo : ElementalLandModeInfo
{
    public override bool canRevive => false;

    public override bool canSetInterChange => true;
}

/// <summary>Who lasts longest; the same for every squad.</summary>
public class SurvivalDodgingModeInfo : UnLimitedModeInfo
{
    private const float PowerOfAnySquad = 10000;

    public override bool canSummonBoss => false;

    public override bool canAddScoreBytime => true;

    public override float GetTotalTeamPowerInWaveManager() => PowerOfAnySquad;

    public override int GetWaveAttackLevelInWaveManager(int indexWave) => (int)MathF.Round(38 * MathF.Log10(indexWave) + 50);
}

public class TourTheSkyModeInfo : UnLimitedModeInfo;

/// <summary>The first battle goes the same way for everybody.</summary>
public class TutorialModeInfo : UnLimitedModeInfo
{
    public int waveHPLevel = 1000;
    public int waveAttackLevel = -22;
    public int teamPower = 6000;

    public override bool canSummonBoss => false;

    public override float GetTotalTeamPowerInWaveManager() => teamPower;

    public override int GetWaveAttackLevelInWaveManager(int indexWave) => waveAttackLevel;

    public override int GetWaveHpLevelInWaveManager(int indexWave, float totalTeamPower) => waveHPLevel;
}
