using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>
/// The story for who does things in another order: flies back for stars, leaves gates closed, loses again and again, learns alone, stays away.
/// Between two whims he does what the screen suggests, and that has to lead on. The ends of battles are made, not flown.
/// </summary>
internal sealed class StoryHunt : Hunt
{
    private const int Battles = 12, LongestWay = 3 * 60 * Clock.FramesPerSecond;

    private static readonly string[] languages = ["en", "es", "pt", "vi", "ja", "ko", "zh-CN"];

    private Rng dice = null!;
    private BattleSession session = null!;
    private Hand hand = null!;
    private FirstEvening way = null!;

    /// <summary>Of this player: how often he wins, and with how many stars at most.</summary>
    private float skill;

    private bool isCareful;

    public override string Name => "story";

    public override string Help => "the story in another order than the golden buttons have it, between which they lead on";

    public override bool KnowsWindow => true;

    private static DataManager Save => DataManager.Instance;

    private static StoryModeData Story => Save.storyModeData;

    public override IEnumerable<string> Play(int seed)
    {
        dice = new(seed);
        using var world = Furnish(new World(seed), seed);
        (session, hand, way) = (new(world), new(world), new(world));
        var start = new DateTime(2026, 1, 1, 16, 0, 0, DateTimeKind.Utc).AddHours(dice.Range(0, 365 * 24));
        world.Clock.Trusted = world.Clock.Device = () => start.AddSeconds(world.Clock.RealNow);
        DataManager.Init();
        (skill, isCareful) = (dice.Pick<float>([0.2f, 0.8f, 0.95f]), dice.Chance(0.5f));
        if (dice.Chance(0.3f))
            BeginAnew();
        else
            new SceneObject("Player").Add(new SamplePlayer { map = dice.Range(1, 97), sideStars = dice.Range(0, 4) });
        // He has looked at the map before.
        Save.currentDialogStoryMode = Math.Max(Story.currentMap, Save.currentDialogStoryMode) + (Story.subCurrentMap == 0 && Story.currentMap > 0 ? 1 : 0);
        session.Place = $"from {FBUtils.StageLabel(Story.currentMap)}";
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        for (int i = 0; i < Battles && Story.currentMap < StoryModeData.TotalMaps && FindBattle(); i++)
            Fight();
        foreach (string fault in way.Faults)
            session.Tell(fault);
        return session.Faults;
    }

    /// <summary>He has made the first flight.</summary>
    private static void BeginAnew()
    {
        DataManager.ResetToDefault();
        (Save.playerData.name, Save.playerData.Gold) = ("Maro", 100);
        Save.petData.AddNewPetCheckNull(IPetInfo.PetType.Pet_06, 1, 1);
    }

    /// <summary>A whim first, perhaps; then on as the screen suggests.</summary>
    private bool FindBattle()
    {
        bool hasBeenHome = false;
        var before = GamePlayManager.instance;
        long end = session.World.Clock.FrameNumber + LongestWay;
        while (SceneLoader.Instance.isLoading || GamePlayManager.instance is not { canShowScene: true, Mount: not null } now || now == before)
        {
            if (!hasBeenHome && Scenes.Current == Constant.SCENENAME_MainMenu && Homecomer.IsFree && MainMenuScreenController.instance is { completedStartIe: true })
            {
                (hasBeenHome, way.Chosen) = (true, -1);
                if (dice.Chance(0.5f))
                    FollowWhim();
                end = session.World.Clock.FrameNumber + LongestWay;
            }
            Save.playerData.staminaInfo.stamina = Math.Max(Save.playerData.staminaInfo.stamina, 30);
            way.Step();
            session.Frames(1);
            if (SceneLoader.Instance.isLoading)
                Thread.Sleep(1);
            if (session.World.Clock.FrameNumber < end && !way.IsStuck)
                continue;
            session.Tell($"nothing leads on from {MainMenuScreenController.instance?.Place?.Name ?? Scenes.Current}");
            return false;
        }
        // The way looks at it, too.
        way.Step();
        session.Frames(1);
        session.Did($"{Story.currentMapSelected / 5 + 1}-{Story.currentMapSelected % 5 + 1}");
        return true;
    }

    private void Fight()
    {
        var battle = GamePlayManager.Current;
        hand.Wait(1);
        battle.Mount!.myCallbackManager.RaiseFirstTouch();
        var tally = battle.collectionInfo;
        bool wins = dice.Chance(skill);
        (tally.score, tally.gold, tally.mountLostHp) = (100_000, 60, !isCareful || dice.Chance(0.3f));
        battle.IEnemyControllerOnSpawned("");
        if (isCareful)
            battle.IEnemyControllerOnDied("");
        session.Did(wins ? "won" : "lost");
        battle.SetUpEndGame(wins);
        // Who is in a hurry leaves what would make him stronger.
        if (!dice.Chance(0.5f) || !session.Until(() => battle.panelResult!.IsAsking, 30))
            return;
        hand.Wait(1);
        if (new[] { battle.panelResult!.btnMain, battle.panelResult.btnSecond }.FirstOrDefault(static way => way.IsUsable && way.Caption.StartsWith(Terms.Get("Battle/NextStage"), StringComparison.Ordinal)) is { } next)
        {
            hand.Click(next.Object);
            // Nobody presses anything else meanwhile.
            session.Until(() => SceneLoader.Instance.isLoading, 5);
        }
    }

    private void FollowWhim()
    {
        var menu = MainMenuScreenController.Current;
        switch (dice.Range(0, 6))
        {
            case < 2 when Story.currentMap > 0:
                menu.GoToScreen(ScreenID.StoryMode);
                hand.Wait(6);
                for (int i = 0; i < 8 && (PopupManager.Instance.HasActivePopup || Dialogue_Manager.isShow); i++)
                {
                    hand.Press(Key.Escape);
                    hand.Wait(1);
                }
                session.Did("flies back");
                way.Chosen = dice.Range(0, Story.currentMap);
                menu.Object.GetInChildren<UIStoryMode_Controller>()?.OnClickButtonShowMap(way.Chosen);
                break;
            case 2:
                int days = dice.Range(1, 12);
                session.Did($"stays away for {days} days");
                MovedClock.GoTo(DateTimeHelper.Instance.GetTimeNow().AddDays(days));
                break;
            case 3:
                session.Did("learns alone");
                Save.mountData.currentMountDetail.level++;
                menu.GoHome();
                break;
            case 4:
                string language = dice.Pick(languages);
                session.Did($"speaks {language}");
                Languages.Choose(language);
                break;
            default:
                var place = dice.Pick(Enum.GetValues<ScreenID>().Where(static id => ScreenTable.Of(id) is { Exists: true }).ToArray());
                session.Did($"looks at {place}");
                menu.GoToScreen(place);
                hand.Wait(2);
                Homecomer.ComeHome(session.World);
                break;
        }
        hand.Wait(1);
    }
}
