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
