using System.Numerics;
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>
/// Battles of all modes in all languages, with the panels that stand over them and all that pickups, bosses and results have to say: it finds
/// room, and nothing is said over something else.
/// </summary>
internal sealed class WordsHunt : Hunt
{
    private const int FramesToLook = 10, LongestBattle = 10 * 60 * Clock.FramesPerSecond;

    /// <summary>Seconds for which words may pass over each other.</summary>
    private const float Passing = 0.4f;

    /// <summary>World units: edges of letters may touch.</summary>
    private const float Edge = 0.09f;

    /// <summary>Fainter words are on their way in or out.</summary>
    private const float LeastAlpha = 0.3f;

    /// <summary>What lies below them is not read.</summary>
    private static readonly string[] veils = ["pause-panel", "revive-panel", "popup-manager", "dialogues"];

    private static readonly GamePlayMode[] modes = [.. BattleMode.Known.Except(ModeRounds.WithoutPlayers)];

    private readonly Dictionary<(string, string), float> covered = [];
    private readonly List<Text> texts = [];
    private readonly List<BattleNotice> notices = [];
    private BattleSession session = null!;

    public override string Name => "words";

    public override string Help => "what is said in battles of all modes, in all languages: it finds room, and nothing stands over it";

    public override bool KnowsWindow => true;

    public override IEnumerable<string> Play(int seed)
    {
        var dice = new Rng(seed);
        using var world = Furnish(new World(seed), seed);
        session = new(world);
        covered.Clear();
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        session.Frames(60);
        var languages = LanguageList.Instance.languages;
        string language = languages[seed % languages.Count].code;
        var mode = modes[seed % modes.Length];
        int map = dice.Range(5, 100);
        new SceneObject("Player").Add(new SamplePlayer { map = map, hasEvents = true, isRich = true, decks = 9, floors = dice.Range(0, 12), isles = dice.Range(1, 6), sideStars = dice.Range(0, 3) });
        Languages.Speak(language);
        BattleSetup.OpenEvent(mode);
        PlayersSquads.Instance.At(map, seed).Board();
        DataManager.Instance.playerData.specialSkillItem = 5;
        session.Place = $"{mode} in {language}, map {map + 1}";
        bool isPaid = mode == GamePlayMode.StoryMode ? BattleStart.Story(dice.Range(0, map)) : BattleStart.Play(mode);
        if (!isPaid || !session.Until(static () => GamePlayManager.instance is { canShowScene: true } && !SceneLoader.Instance.isLoading, 60))
            session.Tell("does not begin");
        else
            Fly(GamePlayManager.Current, dice);
        return session.Faults;
    }

    private void Fly(GamePlayManager battle, Rng dice)
    {
        Read(240);
        battle.Mount!.myCallbackManager.RaiseFirstTouch();
        Read(120);
        LookAtPanels(battle);
        session.World.Get<AutoPilot>().TakesFreeReturns = true;
        var mischief = new Mischief(session, battle, dice);
        for (int frame = 0; frame < LongestBattle && battle.Alive() && !battle.panelResult!.IsAsking; frame++)
        {
            Read(1);
            if (battle.Alive())
                mischief.Go();
        }
        Read(300);
    }

    /// <summary>The pause, its settings and its question, then the offer to come back.</summary>
    private void LookAtPanels(GamePlayManager battle)
    {
        battle.OpenPauseScreen();
        Read(40);
        battle.panelPause.OnButtonSettingClicked();
        Read(40);
        battle.panelPause.OnButtonCloseSetting();
        battle.panelPause.OnButtonQuitClicked();
        Read(60);
        PopupManager.Instance.CloseAll();
        Read(40);
        battle.ClosePauseScreen();
        for (int i = 0; i < 10 && !battle.IsEnding && !battle.panelAskForRevive.IsShown; i++)
        {
            if (battle.Mount is { currentState: IMountController.State.fly, immortal: false } ship)
            {
                ship.hp = 1;
                ship.SetUpHitByEnemy();
            }
            Read(60);
        }
        if (battle.panelAskForRevive.IsShown)
            Read(420);
    }

    private void Read(int frames)
    {
        for (int i = 0; i < frames; i++)
        {
            session.Frames(1);
            if (session.World.Clock.FrameNumber % FramesToLook == 0)
                Look();
        }
    }

    private void Look()
    {
        texts.Clear();
        session.World.Root.GetAllInChildren(texts);
        texts.RemoveAll(static text => !text.IsRunning || !text.Content.Any(char.IsLetter) || AlphaOf(text.Object) * text.Color.A < LeastAlpha);
        // The display lies below the result.
        if (GamePlayManager.instance is { panelResult.IsAsking: true })
            texts.RemoveAll(static text => text.Object.GetInParents<HudPart>() is not (null or IGameOverUIController));
        foreach (var text in texts.Where(static text => !text.Fits))
            session.Tell($"\"{text.Content}\" finds no room in {PlaceOf(text.Object)}");
        Compare([.. texts.Select(static text => (PlaceOf(text.Object), text.Content, RoomOf(text)))]);
        // They rise past whatever else is said.
        notices.Clear();
        session.World.Root.GetAllInChildren(notices);
        Compare([.. notices.Where(static notice => notice.IsRunning && notice.label.Color.A >= LeastAlpha)
            .Select(static notice => (notice.Object.Name, notice.label.Text, Bounds.Around(notice.label.Object.Position, notice.label.Size * notice.label.Object.LocalScale)))]);
    }

    private void Compare(List<(string Place, string Words, Bounds Room)> said)
    {
        for (int i = 0; i < said.Count; i++)
        {
            for (int j = i + 1; j < said.Count; j++)
            {
                var (one, other) = (said[i], said[j]);
                var common = one.Room.Overlap(other.Room).Size;
                // What lies side by side in one part is laid out together.
                if (common.X < Edge || common.Y < Edge || VeilOf(one.Place) != VeilOf(other.Place) || PartOf(one.Place) == PartOf(other.Place))
                    continue;
                var pair = ($"\"{one.Words}\" ({one.Place})", $"\"{other.Words}\" ({other.Place})");
                float lasted = covered[pair] = covered.GetValueOrDefault(pair) + FramesToLook * Clock.FrameLength;
                if (lasted > Passing)
                    session.Tell($"{pair.Item1} and {pair.Item2} stand over each other");
            }
        }
    }

    private static string? VeilOf(string place) => Array.Find(veils, place.Contains);

    private static string PartOf(string place) => place.Contains('/') ? place[..place.LastIndexOf('/')] : place + "#";

    private static string PlaceOf(SceneObject thing) => thing.Parent is { Parent: not null } above ? $"{PlaceOf(above)}/{thing.Name}" : thing.Name;

    private static float AlphaOf(SceneObject? place) => place == null ? 1 : (place.Get<CanvasGroup>()?.Alpha ?? 1) * AlphaOf(place.Parent);

    /// <summary>Of its letters, not of the whole frame.</summary>
    private static Bounds RoomOf(Text text)
    {
        var (frame, align) = (text.Frame, (int)text.Align);
        var size = Vector2.Min(new(text.Ask(0).Preferred, text.Ask(1).Preferred), frame.Size);
        var corner = frame.Min + (frame.Size - size) * new Vector2(align % 3 / 2f, 1 - align / 3 / 2f);
        return new Bounds(corner, corner + size).Moved(text.Object.Matrix);
    }
}
