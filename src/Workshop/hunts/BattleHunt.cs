using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>
/// Some battles in a row, by the buttons of their results or from home, while whatever players and battles can do happens at any moment.
/// Now and then the first flight of a new player instead.
/// </summary>
internal sealed class BattleHunt : Hunt
{
    private const int BattlesInARow = 3, RoundsToFirstFlight = 6;

    private static readonly GamePlayMode[] modes = [.. BattleMode.Known.Except(ModeRounds.WithoutPlayers)];

    public override string Name => "battle";

    public override string Help => "pickups, skills, hits, falls, pauses and lost focus at any moment of a battle, then the next battle";

    public override IEnumerable<string> Play(int seed)
    {
        using var world = new World(seed);
        var dice = new Rng(seed);
        if (seed % RoundsToFirstFlight == 0)
            return new FirstFlight(world, dice).Play();
        var session = new BattleSession(world);
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        session.Frames(60);
        bool isThere = false;
        for (int i = 0; i < BattlesInARow; i++)
        {
            if (!isThere && !Begin(session, dice) || !session.Until(IsReady, 60))
            {
                session.Tell("does not begin");
                break;
            }
            Fly(session, dice);
            if (GamePlayManager.instance?.panelResult is not { IsAsking: true } result)
            {
                session.Tell("has no end", GamePlayManager.instance is { } battle ? $"in {Fight.Standing(battle)}" : "");
                break;
            }
            isThere = GoOn(session, dice, result);
        }
        return session.Faults;
    }

    private static bool IsReady() => GamePlayManager.instance is { canShowScene: true, Mount.canTouch: true } && !SceneLoader.Instance.isLoading;

    /// <summary>Half of them belong to the story.</summary>
    private static bool Begin(BattleSession session, Rng dice)
    {
        var save = DataManager.Instance;
        var roster = Assets.Load<Roster>("roster")!;
        var (ships, drones) = (roster.Ships.ToList(), roster.Drones.ToList());
        var mode = dice.Chance(0.5f) ? GamePlayMode.StoryMode : dice.Pick(modes);
        int map = dice.Range(0, 95);
        // Behind the last map of a chapter lie gold and bonus stages.
        if (dice.Chance(0.3f))
            map = map / 5 * 5 + 4;
        var ship = (IMountInfo.MountType)dice.Pick(ships).Type;
        int level = Math.Clamp((int)(StorySheet.Instance.FittingLevel(map) * dice.Range(0.9f, 2)), 1, 200);
        save.storyModeData.currentMap = map;
        BattleSetup.Story(map, ship, level, (IPetInfo.PetType)dice.Pick(drones).Type, (IPetInfo.PetType)dice.Pick(drones).Type);
        BattleSetup.OpenEvents();
        BattleSetup.OpenEvent(mode);
        Fill(save);
        if (mode == GamePlayMode.TowerOfTrials)
        {
            save.dungeonTowerOfTrialsData.Prepare();
            save.dungeonTowerOfTrialsData.currentMap = dice.Range(0, save.dungeonTowerOfTrialsData.listMapId.Count);
        }
        ShipDungeonV2Storage.Instance.Data.CurrentDungeonStageIndex = dice.Range(0, 10);
        session.Place = $"{mode}{(mode == GamePlayMode.StoryMode ? $" {map + 1}" : "")}, {ship} level {level}";
        return mode == GamePlayMode.StoryMode ? BattleStart.Story(map) : BattleStart.Play(mode);
    }

    private static void Fill(DataManager save)
    {
        save.playerData.staminaInfo.stamina = 99;
        save.playerData.diamond = 5000;
        save.SubmarineVolcanoData?.EventStamina.stamina = 99;
        save.eventExpeditionaryData?.EventStamina.stamina = 99;
    }

    private static void Fly(BattleSession session, Rng dice)
    {
        const int longest = 60 * 60 * 15;
        var battle = GamePlayManager.Current;
        var pilot = session.World.Get<AutoPilot>();
        var mischief = new Mischief(session, battle, dice);
        var watch = new BattleWatch(session, battle);
        for (int frame = 0; frame < longest && battle.Alive() && !battle.panelResult!.IsAsking; frame++)
        {
            pilot.TakesFreeReturns = dice.Chance(0.5f);
            session.Frames(1);
            if (!battle.Alive())
                return;
            watch.Look();
            mischief.Go();
        }
        watch.End();
    }

    /// <summary>By one of the result's buttons, or home. True when that leads into the next battle.</summary>
    private static bool GoOn(BattleSession session, Rng dice, IGameOverUIController result)
    {
        session.Frames(60 + dice.Range(0, 120));
        Fill(DataManager.Instance);
        var buttons = new[] { result.btnMain, result.btnSecond }.Where(static button => button.Object.ActiveInScene).ToList();
        if (dice.Chance(0.7f))
            dice.Pick(buttons).Click!();
        for (int i = 0; i < 10 && result.Alive() && result.IsAsking; i++)
        {
            PopupManager.Instance.CloseAll();
            session.Frames(20);
        }
        if (result.Alive())
            result.GoHome();
        session.Until(() => !result.Alive() && !SceneLoader.Instance.isLoading, 60);
        if (Scenes.Current == Constant.SCENENAME_GamePlay)
        {
            session.Place += ", then on";
            return true;
        }
        session.Frames(90);
        if (Scenes.Current != Constant.SCENENAME_MainMenu)
            session.Tell($"leads to {Scenes.Current}");
        if (Time.Scale != 1)
            session.Tell($"time runs at {Time.Scale} at home");
        foreach (var sub in PoolManagerForGamePlay.PoolsOfBattles.SelectMany(static name => Pools.Of(name).SubPools).Where(static sub => sub.Spawned.Count > 0))
            session.Tell($"{sub.Template.Path} is still there at home");
        for (int i = 0; i < 20 && PopupManager.Instance.CloseAll(); i++)
            session.Frames(30);
        return false;
    }
}
