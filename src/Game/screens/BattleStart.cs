using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// The one way from a screen into a battle. What it costs is paid here, once; who lacks something is told what, and stays.
/// </summary>
public static class BattleStart
{
    /// <summary>Seconds in which a second click counts for nothing.</summary>
    private const float pause = 1;

    private sealed class State
    {
        public double LastStart = double.NegativeInfinity;
    }

    public static bool Story(int map) => PayStory(map) && Go();

    public static bool Endless() => PayEndless() && Go();

    /// <summary>For whoever leads to the battle's scene by itself. False when nothing was paid.</summary>
    /// <param name="extra">A stage beside that map; -1 for the map itself.</param>
    public static bool PayStory(int map, int extra = -1)
    {
        var save = DataManager.Instance;
        var story = save.storyModeData;
        var info = story.MapInfoAt(map);
        if (extra >= 0)
            info = info?.MapExtraInfos.ElementAtOrDefault(extra);
        if (info == null || !CanPay(info.staminaCost))
            return false;
        story.Select(map);
        story.currentExtraMapSelected = extra;
        WebserviceHelper.Instance.StartGameStoryMode((_, _, reply) => Note(reply, GamePlayMode.StoryMode));
        return true;
    }

    public static bool PayEndless()
    {
        if (!CanPay(GameInformation.instance.endlessModeInfo.energyCost))
            return false;
        WebserviceHelper.Instance.StartGame((_, _, reply) => Note(reply, GamePlayMode.Endless));
        return true;
    }

    /// <summary>The next battle of a mode, at its own price.</summary>
    public static bool Play(GamePlayMode mode)
    {
        var before = GameSetting.gamePlayMode;
        GameSetting.gamePlayMode = mode;
        if (BattleMode.Current.Pay())
            return Go();
        GameSetting.gamePlayMode = before;
        return false;
    }

    /// <summary>For modes whose battles cost stamina and nothing else.</summary>
    public static bool PayStamina(GamePlayMode mode, int stamina, string gameId)
    {
        if (!CanPay(stamina))
            return false;
        var player = DataManager.Instance.playerData;
        player.ConsumeStamina(stamina);
        Note(new() { gameId = gameId, staminaInfo = player.staminaInfo }, mode);
        return true;
    }

    private static bool CanPay(int stamina)
    {
        var save = DataManager.Instance;
        if (Time.RealNow - World.Current.Get<State>().LastStart < pause)
            return false;
        if (save.petData.totalPetSlotsEmpty < 1)
        {
            PopupManager.Instance.CreatePopupMessage(Constant.kWarning, Terms.Get("Error/FullPetSlot"), Constant.kOk);
            return false;
        }
        save.playerData.reCaculateStamina();
        if (save.playerData.staminaInfo.stamina >= stamina)
            return true;
        ApplicationManager.PromptForBuyStamina(stamina);
        return false;
    }

    private static void Note(WSStartGameResponse reply, GamePlayMode mode)
    {
        var save = DataManager.Instance;
        World.Current.Get<State>().LastStart = Time.RealNow;
        (save.gameId, save.startGameTime, save.startGameDateTime) = (reply.gameId, (float)Time.RealNow, DateTimeHelper.Instance.GetTimeNow());
        GameSetting.gamePlayMode = mode;
        save.battleDefaultTab = BattleMode.Of(mode).IsLeague ? BattleDefaultTab.Endless : BattleDefaultTab.Story;
        DataManager.Save(saveInBackground: true, forceSave: false);
    }

    private static bool Go()
    {
        GameSetting.enterLevelStopWatch = System.Diagnostics.Stopwatch.StartNew();
        SceneLoader.Instance.LoadLevel(Constant.SCENENAME_GamePlay);
        return true;
    }
}
