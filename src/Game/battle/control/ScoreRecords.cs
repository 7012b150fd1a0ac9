namespace Cindertide.Game;

/// <summary>The result of a battle on its way to the home scene, which shows it and forgets it.</summary>
public abstract class DataSubmitScore
{
    public MountDetail mainMountDetail;
    public PetDetail? mainPetLeftDetail;
    public PetDetail? mainPetRightDetail;

    /// <summary>The battle's own tally.</summary>
    public CollectionInfo gamePlayCollectInfo;

    /// <summary>The squad's drones are shown.</summary>
    public bool canShowPet;
}

/// <summary>The result of a map.</summary>
public abstract class DataSubmitScoreOfMap : DataSubmitScore
{
    public WSPostScoreStoryModeResponse response;
    public bool isWin;

    /// <summary>A replay.</summary>
    public bool hadClearedBefore;

    // The map's gift box fills from the start to the end, out of the limit.
    public int giftBoxStartPoint;
    public int giftBoxEndPoint;
    public int giftBoxLimitPoint;
}

public class DataSubmitScoreStoryMode : DataSubmitScoreOfMap;

public class DataSubmitScoreTowerOfTrials : DataSubmitScoreOfMap;

public class DataSubmitScoreSubmarineVolcano : DataSubmitScoreOfMap;

public class DataSubmitScoreExpedition : DataSubmitScoreOfMap;

public class DataSubmitScoreDungeonMode : DataSubmitScoreOfMap;

public class DataSubmitScoreEndlessMode : DataSubmitScore
{
    public WSPostScoreResponse response;

    /// <summary>Null without a better place.</summary>
    public WSRankChanged? leagueRankChanged;
}

public class DataSubmitScoreDungeonEvent : DataSubmitScore
{
    public WSPostScoreDungeonEventResponse response;

    /// <summary>Null without a better place on the event's board.</summary>
    public WSRankChanged? eventRankChanged;
}
