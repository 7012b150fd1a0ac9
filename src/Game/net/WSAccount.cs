using System.Text.Json;

namespace Cindertide.Game.Drovemark;

public class WSCheckVersionResponse : WSBaseDataResponse
{
    /// <summary>Where the new version is.</summary>
    public string link { get; set; } = "";

    /// <summary>This version can't be played on.</summary>
    public bool forceUpdate { get; set; }

    /// <summary>Empty when there is no service at the moment.</summary>
    public string api { get; set; } = "";

    public string chatSocket { get; set; } = "";
    public string server { get; set; } = "";
    public string qv = "";

    /// <summary>0 for a service that needs patience.</summary>
    public int connectTimeOutConfig;
}

public class WSLoginResponse : WSBaseDataResponse
{
    public string qv = "";
    public string accessToken = "";
    public string guestToken = "";

    /// <summary>Hours.</summary>
    public float timezoneOffset;

    // The game that the service keeps of this player, if any.
    public string serverTime = "";
    public int stepByStepTutorialStage;
    public WSMountData mountData;
    public WSPetData petData;
    public WSStoryModeData storyModeData;
    public List<WSEventData> listEventData;
    public List<WSMail> listMails;
    public List<int> featuredMonsters;
    public List<IPetInfo.PetType> glimmerdex;
    public bool isPayingUser;

    // Sections in the form in which they are saved.
    public JsonElement? playerData, missionData, achievementData, shopData, inventoryData, treasureHuntData, videoAdData;
}

public class WSStoryModeData : WSBaseDataResponse
{
    public int currentMap;
    public List<int> stars = [];
    public List<int> highScore = [];
}

public class WSSelectNameResponse : WSBaseDataResponse
{
    public string? accessToken = "";
}

/// <summary>After the payment.</summary>
public class WSChangeNameResponse : WSBaseDataResponse
{
    public string? accessToken = "";
    public int diamond;
}
