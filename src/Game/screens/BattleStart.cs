using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// The one way from a screen into a battle. What it costs is paid here, once; who lacks something is told what, and stays.
/// </summary>
public static class BattleStart
{
    /// <summary>Seconds in which a second click counts for nothing.</summary>
    private const float Pause = 1;

    private sealed class State
    {
        public double LastStart = double.NegativeInfinity;
        public BattlePromise? Promise;
    }

    /// <param name="extra">A stage beside that map; -1 for the map itself.</param>
    public static bool Story(int map, int extra = -1) => PayStory(map, extra) && Go();

    /// <summary>A battle that was paid for and broken off by the end of the program. Whoever calls leads to it.</summary>
    public static void ResumeStory(int map)
    {
        var save = DataManager.Instance;
        save.storyModeData.Select(map);
        Note(new() { gameId = nameof(GamePlayMode.StoryMode), staminaInfo = save.playerData.staminaInfo }, GamePlayMode.StoryMode, price: null);
    }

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
        if (info == null || !HasShipFor(info) || !CanPay(info.staminaCost))
            return false;
        story.Select(map, extra);
        WebserviceHelper.Instance.StartGameStoryMode((_, _, reply) => NoteStory(reply, new(ItemInfo.ItemID.stamina, info.staminaCost)));
        return true;
    }

    /// <summary>With the squad of the <see cref="ShipDemoController"/>.</summary>
    public static bool Demo(int map) => PrepareDemo(map) && Go();

    /// <inheritdoc cref="Demo"/>
    public static bool PrepareDemo(int map)
    {
        if (IsTooSoon)
            return false;
        DataManager.Instance.storyModeData.Select(map);
        // Before it is noted: the next start has nothing to settle.
        GameSetting.IsDemoShip = true;
        WebserviceHelper.Instance.DemoGameStoryMode((_, _, reply) => NoteStory(reply, price: null));
        return true;
    }

    public static bool PayEndless()
    {
        if (!CanPay(GameInformation.instance.endlessModeInfo.energyCost))
            return false;
        var price = new StackableItemData(ItemInfo.ItemID.stamina, GameInformation.instance.endlessModeInfo.energyCost);
        WebserviceHelper.Instance.StartGame((_, _, reply) =>
        {
            DataManager.Instance.leaderboardDataV2.playIndex++;
            Note(reply, GamePlayMode.Endless, price);
        });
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

    /// <summary>For modes whose battles cost fuel and nothing else.</summary>
    public static bool PayStamina(GamePlayMode mode, int stamina, string gameId)
    {
        var fuel = BattleMode.Of(mode).Fuel;
        if (!CanPay(stamina, fuel))
            return false;
        Purse.Use(fuel, stamina);
        Note(new() { gameId = gameId }, mode, new(fuel, stamina));
        return true;
    }

    /// <summary>For the battle that begins: what was promised when it was paid for. Null where nobody has paid.</summary>
    public static BattlePromise? TakePromise(GamePlayMode mode)
    {
        var state = World.Current.Get<State>();
        var promise = state.Promise;
        state.Promise = null;
        return promise?.Mode == mode ? promise : null;
    }

    /// <summary>The program ends on the way into a battle: what was paid for it comes back.</summary>
    public static void CallOff()
    {
        var state = World.Current.Get<State>();
        var save = DataManager.Instance;
        if (state.Promise is { } promise && !save.isInGamePlayTutorial)
            BattleMode.Of(promise.Mode).GiveBack(promise);
        state.Promise = save.openBattle = null;
    }

    /// <summary>Paid for, and not there yet: it has the events of the moment in which it was paid for.</summary>
    public static bool IsOnTheWay => SceneLoader.Instance.isLoading && World.Current.Get<State>().Promise != null;

    private static bool IsTooSoon => Time.RealNow - World.Current.Get<State>().LastStart < Pause;

    /// <summary>Full stores keep nobody from flying: what then finds no room comes by mail.</summary>
    private static bool CanPay(int stamina, ItemInfo.ItemID fuel = ItemInfo.ItemID.stamina)
    {
        if (IsTooSoon)
            return false;
        DataManager.Instance.playerData.reCaculateStamina();
        if (fuel == ItemInfo.ItemID.stamina && Purse.Of(fuel) < stamina)
            UtilitiesForGamePlayManager.FillTankForUnseenLevel();
        if (Purse.Of(fuel) >= stamina)
            return true;
        Purchase.PromptFor(new(fuel, stamina));
        return false;
    }

    /// <summary>Some stages are for one ship alone.</summary>
    private static bool HasShipFor(MapInfo map)
    {
        if (map.ShipRequired == IMountInfo.MountType.None)
            return true;
        var ship = DataManager.Instance.mountData.ShipFor(map);
        return ship.hasSummoned
            || Refuse(FBUtils.SafeStringFormat(Terms.Get("UI/PleaseUseShipBonusStage"), "<color=yellow>", ship.myInfo.mountName, "</color>"), ship);
    }

    /// <summary>Says what is in the way, and leads to the ship. False.</summary>
    private static bool Refuse(string reason, MountDetail ship)
    {
        if (MainMenuScreenController.instance is not { } menu)
            PopupManager.Instance.CreatePopupMessage(Constant.kWarning, reason, Constant.kOk);
        else
            PopupManager.Instance.CreatePopupDialog(Constant.kWarning, reason, Terms.Get("UI/Hangar"), "", hasXBtn: true, hasCancelBtn: false, onSubmit: () => menu.GoToMountDetail(ship));
        return false;
    }

    private static void NoteStory(WSStartGameStoryModeResponse? reply, StackableItemData? price)
    {
        Note(reply, GamePlayMode.StoryMode, price);
        ListPartnerInfo.Friends = reply?.tempoFriendLeaderboard ?? [];
    }

    private static void Note(WSStartGameResponse? reply, GamePlayMode mode, StackableItemData? price)
    {
        var save = DataManager.Instance;
        var state = World.Current.Get<State>();
        state.LastStart = Time.RealNow;
        GameSetting.enterLevelStopWatch = System.Diagnostics.Stopwatch.StartNew();
        (save.gameId, save.startGameTime, save.startGameDateTime) = (reply?.gameId ?? "", (float)Time.RealNow, DateTimeHelper.Instance.GetTimeNow());
        GameSetting.gamePlayMode = mode;
        save.battleDefaultTab = BattleMode.Of(mode).Tab;
        save.InitEventInGameData();
        state.Promise = BattleMode.Of(mode).Promise with { Price = price };
        save.openBattle = GameSetting.IsDemoShip ? null : state.Promise;
        save.isFlying = !GameSetting.IsDemoShip;
        DataManager.Save(saveInBackground: true, forceSave: false);
    }

    private static bool Go()
    {
        SceneLoader.Instance.LoadLevel(Constant.SCENENAME_GamePlay);
        return true;
    }
}
