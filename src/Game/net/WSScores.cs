namespace Cindertide.Game.Drovemark;

public class WSPostScoreStoryModeResponse : WSBaseDataResponse
{
    /// <summary>Granted by this battle; null when it gave none.</summary>
    public List<WSRewardData>? rewards;

    /// <summary>The map's best score before this battle.</summary>
    public float highScore;

    /// <summary>Of a level that the rewards brought; null without one.</summary>
    public List<StackableItemData>? levelUpRewards;

    /// <summary>The pack that sells the ship just flown on trial.</summary>
    public string promptIap = "";

    /// <summary>None when nothing was won, or no place is free.</summary>
    public ItemInfo.ItemID egg = ItemInfo.ItemID.none;
}

/// <summary>Of a map of an event; <see cref="WSPostScoreStoryModeResponse.highScore"/> is that of the map before this battle.</summary>
public class WSPostScoreDungeonEventResponse : WSPostScoreStoryModeResponse
{
    /// <summary>A new day has begun meanwhile; the score does not count on the event's board.</summary>
    public bool isDayEnded;
}

public class WSPostScoreShipDungeonV2Response : WSPostScoreStoryModeResponse
{
    /// <summary>Marks of the stage that the score has reached.</summary>
    public int stars;
}

public class WSPostScoreResponse : WSBaseDataResponse
{
    /// <summary>The best of this week before this battle.</summary>
    public float highScore;

    /// <summary>How far the gift box is, and what was in it when it is full.</summary>
    public WSEndlessModeRewardData rewardData = new();

    public ItemInfo.ItemID egg = ItemInfo.ItemID.none;
}

public class WSStartGameResponse : WSBaseDataResponse
{
    public string gameId = "";

    /// <summary>The player's own record, after the spend.</summary>
    public WSStaminaInfo staminaInfo;

    public int gold;
}

public class WSStartGameStoryModeResponse : WSStartGameResponse
{
    /// <summary>Friends whose squads can be called into the battle.</summary>
    public List<WSLeaderBoardItem> tempoFriendLeaderboard = [];
}
