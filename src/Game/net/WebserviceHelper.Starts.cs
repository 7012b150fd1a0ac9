namespace Cindertide.Game;

// The starts of battles: they cost stamina, and some maps lend a ship.
public partial class WebserviceHelper
{
    /// <summary>The map that is selected in the story's record.</summary>
    public void StartGameStoryMode(ServiceAnswer<WSStartGameStoryModeResponse> answer)
    {
        var save = DataManager.Instance;
        var map = save.storyModeData.StageSelected;
        Player.ConsumeStamina(map?.staminaCost ?? 0);
        save.mountData.SetCurrentMountDetail(save.mountData.ShipFor(map));
        answer?.Invoke(true, null, new() { gameId = "StoryMode", staminaInfo = Player.staminaInfo });
    }

    /// <summary>Costs nothing.</summary>
    public void DemoGameStoryMode(ServiceAnswer<WSStartGameStoryModeResponse> answer)
    {
        ShipDemoController.Instance.Lend();
        answer?.Invoke(true, null, new() { gameId = "StoryMode", staminaInfo = Player.staminaInfo });
    }

    public void StartGame(ServiceAnswer<WSStartGameResponse> answer)
    {
        Player.ConsumeStamina(GameInformation.instance.endlessModeInfo.energyCost);
        answer?.Invoke(true, null, new() { gameId = "Endless", staminaInfo = Player.staminaInfo, gold = Player.gold });
    }
}
