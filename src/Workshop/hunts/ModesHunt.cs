using System.Globalization;
using System.Text.RegularExpressions;
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>
/// Battles of all modes by their screens and buttons, and on from each result. Their ends are made, not flown. A price that is told is paid,
/// what is taken along works, what a result tells has come, and each way leads where it says, also when a day or a week turns meanwhile.
/// </summary>
internal sealed partial class ModesHunt : Hunt
{
    private const int Battles = 8, FlightsInARow = 3, MostPresses = 8;

    /// <summary>Each of them has a golden button that leads into a battle.</summary>
    private static readonly ScreenID[] doors = [ScreenID.Home, ScreenID.LeaderboardLeague, ScreenID.Dungeon, ScreenID.Wreck, ScreenID.SubmarineVolcano, ScreenID.Modes];

    private static readonly GamePlayMode[] events = [GamePlayMode.SurvivalDodging, GamePlayMode.InterChange, GamePlayMode.ElementalLand, GamePlayMode.TourDeSky];

    private static readonly ItemInfo.ItemID[] fuels = [ItemInfo.ItemID.stamina, ItemInfo.ItemID.STAMINA_EVENT_SUBMARINE_VOLCANO];

    /// <summary>They grow by themselves, or are told elsewhere.</summary>
    private static readonly string[] notInResult = ["exp", "stamina", "SeasonPoint", "medal"];

    private Rng dice = null!;
    private BattleSession session = null!;
    private Hand hand = null!;

    /// <summary>What the player had when the battle began.</summary>
    private Possessions before = null!;

    /// <summary>A new day brings letters of its own.</summary>
    private bool hasTurned;

    public override string Name => "modes";

    public override string Help => "battles of all modes from their screens to the result and on, with all that is told on the way";

    public override bool KnowsWindow => true;

    private static DataManager Save => DataManager.Instance;

    private static bool IsLoading => SceneLoader.Instance.isLoading;

    private static bool IsInBattle => !IsLoading && GamePlayManager.instance is { canShowScene: true };

    [GeneratedRegex("<icon=([^>]+)> ?(?:<[^>]+>)?([0-9.,]+)")]
    private static partial Regex Amounts();

    public override IEnumerable<string> Play(int seed)
    {
        dice = new(seed);
        using var world = Furnish(new World(seed), seed);
        (session, hand) = (new(world), new(world));
        var start = new DateTime(2026, 3, 1 + dice.Range(0, 28), 16, 0, 0, DateTimeKind.Utc);
        world.Clock.Trusted = world.Clock.Device = () => start.AddSeconds(world.Clock.RealNow);
        DataManager.Init();
        int map = dice.Range(1, 101);
        var player = new SamplePlayer { map = map, hasEvents = map > 12, isRich = dice.Chance(0.5f), decks = dice.Range(0, 10), eggs = dice.Range(0, 6) };
        if (map > 12)
            (player.floors, player.forgeDives, player.isles, player.sideStars) = (dice.Range(0, 12), dice.Range(0, 8), dice.Range(1, 6), dice.Range(0, 4));
        new SceneObject("Player").Add(player);
        if (map > 12)
            BattleSetup.OpenEvent(dice.Pick(events));
        if (dice.Chance(0.5f))
            Save.inventoryData.AddStackableItem(ItemInfo.ItemID.vipPoint, dice.Range(0, 20_000));
        world.Routines.Start(ApplicationManager.instance.StartServices());
        session.Until(static () => ApplicationManager.instance.isInited, 20);
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        session.Frames(60);
        for (int i = 0; i < Battles; i++)
        {
            session.Place = $"map {Save.storyModeData.currentMap}";
            hasTurned = false;
            Round();
        }
        return session.Faults;
    }

    /// <summary>From home into a battle, and on from its result, until the player is home again.</summary>
    private void Round()
    {
        if (Scenes.Current != Constant.SCENENAME_MainMenu)
            SceneLoader.Instance.LoadLevel(Constant.SCENENAME_MainMenu);
        session.Until(static () => !IsLoading, 60);
        Homecomer.ComeHome(session.World);
        FillStores();
        OpenDoor();
        Turn("card");
        bool isOn = WaysIntoBattle().FirstOrDefault() is { } way && Press(way);
        for (int flight = 0; isOn && flight < FlightsInARow; flight++)
            isOn = Fly() && GoOn();
    }

    private static void FillStores()
    {
        var player = Save.playerData;
        player.staminaInfo.stamina = Math.Max(player.staminaInfo.stamina, 60);
        if (Save.SubmarineVolcanoData is { } forge)
            forge.EventStamina.stamina = Math.Max(forge.EventStamina.stamina, 6);
        (player.specialSkillItem, player.petDoubleExpItem) = (5, 5);
        foreach (var item in (ItemInfo.ItemID[])[ItemInfo.ItemID.Shield_In_Gameplay, ItemInfo.ItemID.BoostDmg_In_Gameplay_1, ItemInfo.ItemID.BoostDmg_In_Gameplay_2])
            player.SetStackableItemNum(item, 5);
    }

    /// <summary>To a screen that leads into battles, or to the card of one.</summary>
    private void OpenDoor()
    {
        var menu = MainMenuScreenController.Current;
        int door = dice.Range(0, doors.Length + 4);
        var screen = door < doors.Length ? doors[door] : door < doors.Length + 2 ? ScreenID.StoryMode : ScreenID.Modes;
        session.Did($"{screen}");
        if (screen == ScreenID.Home)
            return;
        menu.GoToScreen(screen);
        hand.Wait(2.5f);
        for (int i = 0; i < 12 && (PopupManager.Instance.HasActivePopup || Dialogue_Manager.isShow); i++)
            Escape();
        if (screen == ScreenID.StoryMode && menu.Object.GetInChildren<UIStoryMode_Controller>() is { } map)
        {
            int newest = Math.Min(Save.storyModeData.currentMap, StoryModeData.TotalMaps - 1), place = dice.Chance(0.5f) ? newest : dice.Range(0, newest + 1);
            if (Save.storyModeData.ListExtraStage.Find(isle => isle.parentMapIndex == place) is { } isle)
                map.OnClickButtonShowMapExtra(place, Math.Min(isle.currentExtraStage, Save.storyModeData.KnownMap(place).MapExtraInfos.Count - 1));
            else
                map.OnClickButtonShowMap(place);
        }
        else if (door >= doors.Length)
        {
            var cards = new List<BattleButtonController>();
            menu.Object.GetAllInChildren(cards, includeInactive: false);
            if (cards.Count > 0)
                dice.Pick(cards).OnButtonClicked();
        }
        hand.Wait(1);
    }

    private void Escape()
    {
        hand.Press(Key.Escape);
        hand.Wait(0.5f);
    }

    /// <summary>Now and then a day is over, or a week.</summary>
    private void Turn(string where)
    {
        if (!dice.Chance(0.12f))
            return;
        int days = dice.Chance(0.3f) ? 7 : 1;
        session.Did($"{days} days at the {where}");
        hasTurned = true;
        MovedClock.GoTo(DateTimeHelper.Instance.GetTimeNow().Date.AddDays(days).AddSeconds(1));
        hand.Wait(1);
    }

    /// <summary>They tell what it costs.</summary>
    private IEnumerable<Button> WaysIntoBattle() => Hand.Choices(session.World.Root).OfType<Button>().Where(static button => PriceOf(button) > 0);

    private static int PriceOf(Button button) => Amounts().Matches(button.Caption ?? "").Where(static amount => fuels.Any(fuel => ItemInfo.Of(fuel).icon.Path == amount.Groups[1].Value))
        .Sum(static amount => int.Parse(amount.Groups[2].Value, NumberStyles.AllowThousands, CultureInfo.InvariantCulture));

    /// <summary>Of each kind.</summary>
    private static Dictionary<ItemInfo.ItemID, int> Fuel()
    {
        Save.playerData.reCaculateStamina();
        Save.SubmarineVolcanoData?.ReCaculateStamina();
        return fuels.ToDictionary(static fuel => fuel, Purse.Of);
    }

    /// <summary>Answers what comes on the way. False when the player stays.</summary>
    private bool Press(Button button)
    {
        int price = 0;
        var fuel = Fuel();
        Button? next = button;
        for (int i = 0; i < MostPresses && next != null && !IsLoading; i++)
        {
            session.Did($"\"{(next.Caption ?? next.Object.Name).Split('<')[0]}\"");
            (price, fuel) = (Math.Max(price, PriceOf(next)), Fuel());
            hand.Click(next.Object);
            hand.Until(static () => IsLoading, 1.2f);
            while (Dialogue_Manager.isShow && !IsLoading)
                Escape();
            next = PopupManager.Instance.HasActivePopup ? Hand.Choices(PopupManager.Instance.Object).OfType<Button>().OrderByDescending(static choice => choice.IsMain).FirstOrDefault() : null;
        }
        if (!IsLoading)
            return false;
        var left = Fuel();
        session.Until(static () => !IsLoading, 60);
        if (!IsInBattle)
            return false;
        int paid = fuel[BattleMode.Current.Fuel] - left[BattleMode.Current.Fuel];
        // A minute may have brought some.
        if (Math.Abs(paid - price) > 1)
            session.Tell($"takes {paid} fuel, told {price}");
        return true;
    }

    /// <summary>To its result; false when the player is home already.</summary>
    private bool Fly()
    {
        var battle = GamePlayManager.Current;
        session.Did($"{GameSetting.gamePlayMode} {battle.Promise.Place}");
        hand.Until(() => battle.Mount is { canTouch: true }, 20);
        if (dice.Chance(0.1f))
        {
            TurnBack();
            return false;
        }
        var taken = TakeAlong(battle);
        int learned = Learned();
        battle.Mount!.myCallbackManager.RaiseFirstTouch();
        taken?.Invoke();
        before = Possessions.Now([]);
        hand.Wait(dice.Range(1, 4));
        Turn("battle");
        if (battle.IsEnding)
            return false;
        var tally = battle.collectionInfo;
        bool hasHelpForDrones = tally.percentExpBonus >= 100;
        tally.score += dice.Chance(0.2f) ? 0 : dice.Range(100, 4000);
        tally.gold += dice.Range(0, 300);
        tally.numberOfAdditionalRewardChest = dice.Range(0, 4) == 0 ? 1 : 0;
        if (BattleMode.Current.Marks is { Count: > 0 } marks && dice.Chance(0.7f))
            tally.score = dice.Pick(marks) + 1;
        End(battle);
        if (!hand.Until(() => battle.panelResult!.IsAsking, 240, () =>
            {
                if (battle.panelAskForRevive is { IsShown: true } offer)
                    offer.OnButtonNext();
            }))
        {
            session.Tell("has no result");
            return false;
        }
        if (hasHelpForDrones && tally.score > 0 && Learned() == learned)
            session.Tell("what helps drones to learn is spent for nothing");
        return true;
    }

    private void End(GamePlayManager battle)
    {
        bool hasEnd = battle.currentGamePlayInfo.myType == GamePlayModeInfo.TypeGamePlay.Limited;
        int end = dice.Range(0, 6);
        session.Did(end == 0 ? "gives up" : end == 1 || !hasEnd ? "falls" : "wins");
        if (end == 0)
        {
            battle.OpenPauseScreen();
            hand.Wait(0.5f);
            battle.Quit();
        }
        else if (end == 1 || !hasEnd)
            battle.Mount!.ForceToDie(false);
        else
            battle.SetUpEndGame(true);
    }

    /// <summary>Before the first touch it costs nothing.</summary>
    private void TurnBack()
    {
        var fuel = BattleMode.Current.Fuel;
        int left = Fuel()[fuel], price = GamePlayManager.Current.Promise.Price?.quantity ?? 0;
        session.Did("turns back");
        hand.Press(Key.Escape);
        if (!session.Until(static () => !IsLoading && Scenes.Current == Constant.SCENENAME_MainMenu, 60))
            session.Tell("Escape does not lead back");
        else if (Fuel()[fuel] - left is var back && Math.Abs(back - price) > 1)
            session.Tell($"gives {back} fuel back, not {price}");
    }

    /// <summary>One thing of those that are offered. What is spent with the first touch has to work then.</summary>
    private Action? TakeAlong(GamePlayManager battle)
    {
        if (battle.consumableItems is not { IsShown: true, items: { Count: > 0 } items } || dice.Pick(items) is not { quantity: > 0 } item)
            return null;
        item.OnButtonBuyClicked();
        if (item.quantitySelected == 0)
            return null;
        session.Did($"takes {item.myType} along");
        float damage = battle.Mount!.currentActiveGun?.currentDamageOfBullet ?? 0;
        int charges = battle.btnSkill.totalQuantitySpecialSkillPotion;
        return () =>
        {
            bool works = item.myType switch
            {
                ConsumableItemInfo.Type.SpecialSkillPotion => battle.btnSkill.totalQuantitySpecialSkillPotion > charges,
                ConsumableItemInfo.Type.GlimmerkinExpBoost => battle.collectionInfo.percentExpBonus >= 100,
                ConsumableItemInfo.Type.Shield => battle.Mount!.CanProtectedByShield(),
                _ => battle.Mount!.currentActiveGun!.currentDamageOfBullet > damage,
            };
            if (!works)
                session.Tell($"{item.myType} is spent for nothing");
        };
    }

    private static int Learned() => Save.petData.listPetDetail.Sum(static drone => drone.exp + Enumerable.Range(1, drone.level - 1).Sum(PetData.ExpNeedToUpLevel));

    /// <summary>Looks at the result and leaves by one of its buttons. True when that leads into the next battle.</summary>
    private bool GoOn()
    {
        var battle = GamePlayManager.Current;
        var result = battle.panelResult!;
        // A chest can open by itself.
        hand.Wait(3);
        for (int press = 0; press < MostPresses; press++)
        {
            while (PopupManager.Instance.HasActivePopup || Dialogue_Manager.isShow)
                Escape();
            if (!result.IsAsking)
                break;
            Judge(result);
            Turn("result");
            Save.playerData.staminaInfo.stamina = Math.Max(Save.playerData.staminaInfo.stamina, 30);
            List<Button> ways = [.. new[] { result.btnMain, result.btnSecond, result.btnHome, result.btnPlace }.Where(static way => way.IsUsable && Hand.Reaches(way.Object))];
            var gifts = Hand.Choices(result.Object).OfType<Button>().Except(ways).ToList();
            if (gifts.Count > 0 && dice.Chance(0.3f))
            {
                // More of something; where it leads is another matter.
                hand.Click(dice.Pick(gifts).Object);
                hand.Wait(2);
            }
            else if (ways.Count > 0)
                Leave(battle, dice.Pick(ways));
            if (IsLoading || !battle.Alive())
                break;
        }
        session.Until(static () => !IsLoading, 60);
        if (!battle.Alive())
            return IsInBattle;
        session.Tell("the result has no way out");
        result.GoHome();
        return false;
    }

    private void Judge(IGameOverUIController result)
    {
        if (hasTurned)
            return;
        var came = Possessions.Now([]).Since(before).Split(", ", StringSplitOptions.RemoveEmptyEntries).Select(static thing => thing.Split(' '))
            .ToDictionary(static thing => thing[0], static thing => int.Parse(thing[1], CultureInfo.InvariantCulture));
        var told = result.panelReward.Rewards.GroupBy(static reward => reward.GetItemTypeStr).ToDictionary(static kind => kind.Key, static kind => kind.Sum(static reward => Math.Max(reward.GetItemQuantity, 1)));
        if (result.panelReward.BonusGold > 0)
            told["gold"] = told.GetValueOrDefault("gold") + result.panelReward.BonusGold;
        // Some gifts want diamonds.
        foreach (string name in told.Keys.Union(came.Keys).Except(notInResult).Where(name => came.GetValueOrDefault(name) >= 0))
        {
            if (told.GetValueOrDefault(name) != came.GetValueOrDefault(name))
                session.Tell($"the result tells of {told.GetValueOrDefault(name)} {name}, {came.GetValueOrDefault(name)} came");
        }
    }

    private void Leave(GamePlayManager battle, Button way)
    {
        string caption = (way.Caption ?? "").Split('<')[0], place = battle.Promise.Place;
        var back = MainMenuScreenController.OpensWith;
        bool isInBattle = Press(way);
        if (battle.Alive())
            return;
        string where = isInBattle ? GamePlayManager.Current.Promise.Place : MainMenuScreenController.instance?.Place?.Template ?? "home";
        bool isRight = caption == Terms.Get("UI/Again") ? isInBattle && where == place
            : caption == Terms.Get("Battle/NextStage") ? isInBattle && where != place
            : caption == Terms.Get("Battle/Home") ? where == "home"
            : caption != Terms.Get("Battle/Back") || where == (ScreenTable.Of(back)?.Template ?? "home");
        // On a new day home has news of its own.
        if (!isRight && (isInBattle || !hasTurned))
            session.Tell($"\"{caption}\" leads from {place} to {where}");
        if (isInBattle && BattleMode.Current.IsStory && caption == Terms.Get("Battle/NextStage") && Save.storyModeData.currentMapSelected != Save.storyModeData.currentMap)
            session.Tell($"\"{caption}\" leads back to {where}");
    }
}
