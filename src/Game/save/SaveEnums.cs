namespace Cindertide.Game;

public enum PositionOfButtonSkillInGame
{
    BottomLeft,
    MiddleLeft,
    BottomRight,
    MiddleRight,
}

public enum BattleDefaultTab
{
    Story,
    Endless,
    TowerOfTrial,
    Dungeon,
    SubmarineVolcano,
    Expeditionary,
}

/// <summary>What a new player has before him until home opens for the first time.</summary>
public enum FirstSteps
{
    Done,
    Battle,

    /// <summary>Somebody leaves an old game behind: a name and a ship, then the battle.</summary>
    Introduction,
}

/// <summary>The steps of the first run. <see cref="None"/> is also the end of it.</summary>
public enum StepByStepTutorialStageV2
{
    None,
    GoToBattle1,
    PlayStage1_1,
    FeedPombrel2,
    PlayStage1_2,
    EquipPet3,
    StarterMission,
    FinalizeTutorialInterim,
    FinalizeTutorial,
    END,
    EndBattlePass,
    ShowBattlePass,
    FeedAndEquipPet,
}
