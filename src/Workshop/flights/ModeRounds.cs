using System.Globalization;
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>Every mode of battle from the home screen and back, once with a strong ship and once with a weak one.</summary>
internal static class ModeRounds
{
    private const float LongestBattle = 900, LongestWayHome = 2;

    /// <summary>A strong ship meets what a beginner meets, a weak one what waits for veterans.</summary>
    private const int StrongShip = 160, WeakShip = 1, EarlyMap = 6, LateMap = 20, LateStage = 9;

    /// <summary>Nobody chooses them.</summary>
    public static readonly GamePlayMode[] WithoutPlayers = [GamePlayMode.Tutorial, GamePlayMode.TestGamePlay, GamePlayMode.SubStoryMap];

    /// <summary>0 when every battle ends, pays once and leads home.</summary>
    public static int Run(int seed, string only)
    {
        int missed = 0;
        Console.WriteLine($"{"mode",-18}{"wanted",-8}{"ended",-8}{"seconds",8}{"wave",6}{"score",9}{"gold",7}{"rewards",9}{"home",7}  marks");
        foreach (var mode in BattleMode.Known.Except(WithoutPlayers).Where(mode => $"{mode}".Contains(only, StringComparison.OrdinalIgnoreCase)))
        {
            foreach (bool wantsWin in (bool[])[true, false])
            {
                var (row, marks) = Play(mode, wantsWin, seed);
                Console.WriteLine($"{mode,-18}{(wantsWin ? "won" : "lost"),-8}{row}  {(marks == "" ? "ok" : "MISS " + marks)}");
                missed += marks == "" ? 0 : 1;
            }
        }
        Console.WriteLine($"{missed} missed their marks");
        return missed > 0 ? 1 : 0;
    }

    private static (string Row, string Marks) Play(GamePlayMode mode, bool wantsWin, int seed)
    {
        using var player = new TemporaryPlayer();
        using var world = new World(seed);
        var hand = new Hand(world);
        var faults = new List<string>();
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        hand.Wait(0.5f);
        var save = DataManager.Instance;
        // Where the enemies never end, a record is what can be won, and a strong ship would only take its time.
        bool hasEnd = Assets.Load<GamePlayModeInfo>(BattleMode.Of(mode).Rules)!.myType == GamePlayModeInfo.TypeGamePlay.Limited;
        BattleSetup.Story(wantsWin ? EarlyMap : LateMap, level: WeakShip);
        // With the drones and the gear that players have by then: the bare ship is a matter of luck.
        if (wantsWin && hasEnd)
            PlayersSquads.Instance.WithLevel(StrongShip, seed).Board();
        BattleSetup.OpenEvents();
        BattleSetup.OpenEvent(mode);
        ShipDungeonV2Storage.Instance.Data.CurrentDungeonStageIndex = wantsWin ? 0 : LateStage;
        save.playerData.staminaInfo.stamina = 99;
        // First maps of an event are as weak as the squad.
        if (!wantsWin && BattleMode.Of(mode) is EventMapBattle { Run: { } run })
        {
            run.Prepare();
            run.currentMap = run.listMapId.Count - 1;
        }

        GamePlayManager? battle = null;
        if (!BattleStart.Play(mode))
            faults.Add("does not begin");
        else if (!hand.Until(() => (battle = GamePlayManager.instance) is { canShowScene: true } && !SceneLoader.Instance.isLoading, 60))
            faults.Add("is not there");
        if (battle == null || faults.Count > 0)
            return End("-");

        if (!hasEnd && !wantsWin)
        {
            save.bestScoreInWeek2 = float.MaxValue;
            save.currentDungeonEventData?.highScore = float.MaxValue;
        }
        if (wantsWin)
            world.Get<AutoPilot>();
        else
        {
            battle.Mount!.myCallbackManager.RaiseFirstTouch();
            // Some waves of a dive leave a ship alone that stays where it is.
            battle.Mount.hp = 1;
        }
        int gold = save.playerData.gold;
        if (!hand.Until(HasResult, LongestBattle))
            faults.Add($"no end in {Fight.Standing(battle)}");
        var tally = battle.collectionInfo;
        bool isWon = hasEnd ? battle.isWin : tally.hasBestScore;
        if (isWon != wantsWin)
            faults.Add(isWon ? "won" : "lost");
        var record = BattleMode.Current.Result(save);
        if (record == null)
            faults.Add("no result");
        // The league fills a gift box, which opens at once.
        var rewards = (record as DataSubmitScoreOfMap)?.response?.rewards ?? (record as DataSubmitScoreEndlessMode)?.response?.rewardData?.rewards ?? [];
        int paid = save.playerData.gold - gold, due = tally.gold + rewards.Sum(reward => reward.item is { infoId: ItemInfo.ItemID.gold } item ? item.quantity : 0);
        if (paid != due)
            faults.Add($"paid {paid} gold, not {due}");
        string row = string.Create(CultureInfo.InvariantCulture, $"{(isWon ? "won" : "lost"),-8}{battle.SecondsPlayed,8:0}{battle.waveManager.indexWave,6}{tally.score,9:0}{paid,7}{rewards.Count,9}");

        long left = world.Clock.FrameNumber;
        battle.panelResult!.GoHome();
        if (!hand.Until(() => Scenes.Current == Constant.SCENENAME_MainMenu && !SceneLoader.Instance.isLoading, 60))
            faults.Add("never home");
        float way = (world.Clock.FrameNumber - left) * Clock.FrameLength;
        if (way > LongestWayHome)
            faults.Add("slow way home");
        int atHome = save.playerData.gold;
        hand.Wait(2);
        if (save.playerData.gold != atHome)
            faults.Add("paid again at home");
        return End(row + string.Create(CultureInfo.InvariantCulture, $"{way,7:0.0}"));

        // Who does not steer and takes no help falls soon.
        bool HasResult()
        {
            if (battle.panelAskForRevive is { IsShown: true } offer)
                offer.OnButtonNext();
            return battle.panelResult!.IsAsking;
        }

        (string Row, string Marks) End(string told) => (told, string.Join(", ", faults.Concat(world.Log.Errors.Distinct().Take(3))));
    }
}
