namespace Cindertide.Game;

/// <summary>The dungeons of the three elements: a battle against time, judged by its score.</summary>
public class DungeonBattle : BattleMode
{
    public override string Rules => "battle/modes/dungeon";

    public override MapInfo Map => Save.storyModeData.mapInfoSelected;

    public override bool ShowsScoreOfKills => true;

    public override string LeaveButton => Constant.kQuit;

    public override object Result(DataManager save) => save.dataSubmitScoreShipDungeonV2;
}

/// <summary>A map beside the story, which leaves nothing behind.</summary>
public class SideStoryBattle : BattleMode
{
    public override string Rules => "battle/modes/story";

    public override MapInfo Map => Save.storyModeData.mapInfoSelected;

    public override bool LeavesStragglers => true;

    public override bool FollowsTheStory => true;
}

/// <summary>Where designers try a map.</summary>
public class TestBattle : SideStoryBattle
{
    public override bool HasPlannedWaves => true;

    public override bool FollowsTheStory => false;
}
