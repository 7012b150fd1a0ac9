using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>
/// Somebody chooses who flies, on the screens where that is done, and sets out. The ship and the drones that he has chosen come to the battle, and to the
/// next one, unless the map lends a ship or is for one alone. At home the squad is his again, and the save knows it.
/// </summary>
internal sealed class SquadHunt : TriesHunt
{
    private const int Presses = 8, PressesOnResult = 3;

    private static readonly ScreenID[] places = [ScreenID.PombrelDetail, ScreenID.PombrelDetailEquipment, ScreenID.PetList, ScreenID.TreasureHunt, ScreenID.Relay];

    /// <summary>Of the buttons that say who flies, or lead there.</summary>
    private static readonly string[] deeds = ["Select", "Fly", "Join", "Change", "Use", "Next", "Previous", "Send", "Submit", "drone", "Ships", "Partners", "Wear", "Main"];

    public override string Name => "squad";

    public override string Help => "who was chosen to fly, on any screen, against who comes to battle, comes home and is saved";

    protected override int Tries => 8;

    private static DataManager Save => DataManager.Instance;

    private static SquadData Squad => new() { mountDetail = Save.mountData.currentMountDetail, leftPet = Save.petData.currentPetOnLeftDetail, rightPet = Save.petData.currentPetOnRightDetail };

    protected override SamplePlayer MakePlayer() => new() { map = Random.Next(8, 100), isRich = Random.Next(4) > 0, moreDrones = Random.Next(25) };

    protected override IEnumerable<string> Try()
    {
        if (!ComeHome())
            return [];
        Choose();
        if (!ComeHome())
            return [];
        string chosen = NameOf(Squad);
        return [.. Look(), .. Fly(), .. ComeHome() ? Look().Concat(Differs("at home", NameOf(Squad), chosen)) : []];
    }

    /// <summary>Words can lead into a battle.</summary>
    private bool ComeHome()
    {
        for (Settle(); Dialogue_Manager.isShow; Settle())
            Hand.Press(Key.Escape);
        if (!GoHome())
            return false;
        Homecomer.LeaveAll(World);
        return IsHome;
    }

    private void Choose()
    {
        var place = places[Random.Next(places.Length)];
        if (!MainMenuScreenController.CanGoTo(place))
            return;
        Steps.Add($"[{place}]");
        Home.GoToScreen(place, forceSetTab: true);
        Settle();
        for (int left = Presses; left > 0 && IsHome; left--)
            Press(static name => Array.Exists(deeds, deed => name.Contains(deed, StringComparison.Ordinal)));
    }

    private void Press(Predicate<string> suits)
    {
        if (Hand.Choices(World.Root).FindAll(control => suits(NameOf(control))) is { Count: > 0 } choices)
        {
            // A list has many cells.
            var kinds = choices.GroupBy(static control => control.Object.Name).ToList();
            var kind = kinds[Random.Next(kinds.Count)].ToList();
            var control = kind[Random.Next(kind.Count)];
            Steps.Add(NameOf(control));
            Hand.Click(control.Object);
        }
        else
            Hand.Press(Key.Escape);
        Settle();
    }

    private List<string> Fly()
    {
        var (own, story) = (Squad, Save.storyModeData);
        Save.playerData.ResetStaminaInfo();
        int[] maps = [.. Enumerable.Range(0, story.currentMap + 1)], special = [.. maps.Where(map => IsSpecial(story.KnownMap(map)))];
        if (special.Length > 0 && Random.Next(2) == 0)
            maps = special;
        int map = maps[Random.Next(maps.Length)];
        bool isDemo = Random.Next(5) == 0;
        Steps.Add(isDemo ? "[a ship is tried]" : $"[map {map + 1}]");
        if (!(isDemo ? ShipDemoController.Instance.PlayLevel(map, Save.mountData.listMountDetail[Random.Next(Save.mountData.listMountDetail.Count)].mountType) : BattleStart.Story(map)))
            return [];
        var faults = Compare(own);
        if (GamePlayManager.instance is not { } battle)
            return faults;
        battle.SetUpEndGame(Random.Next(2) == 0);
        Hand.Until(() => IsLoading || battle.panelResult is { IsAsking: true }, LongestLoad);
        for (int left = PressesOnResult; left > 0 && !IsLoading && GamePlayManager.instance == battle; left--)
            Press(static name => name.Contains("Main", StringComparison.Ordinal) || name.Contains("Second", StringComparison.Ordinal));
        return [.. faults, .. Compare(own)];
    }

    private static bool IsSpecial(MapInfo map) => map.ShipRequired != IMountInfo.MountType.None || Save.mountData.CanLend(map.ShipTrialType);

    /// <summary>Of the battle that comes, if one does.</summary>
    private List<string> Compare(SquadData own)
    {
        WaitForScene();
        if (Scenes.Current != Constant.SCENENAME_GamePlay || GameSetting.IsDemoShip || !Hand.Until(static () => GamePlayManager.instance is { playerManager.isInstalled: true }, LongestLoad))
            return [];
        var (squad, map) = (GamePlayManager.Current.playerManager, Save.storyModeData.StageSelected!);
        var lent = map.ShipRequired != IMountInfo.MountType.None ? map.ShipRequired : map.ShipTrialType;
        var ship = squad.mainMountDetail;
        return [.. Differs("in battle", NameOf(new() { mountDetail = ship.mountType == lent ? own.mountDetail : ship, leftPet = squad.mainPetLeftDetail, rightPet = squad.mainPetRightDetail }), NameOf(own))];
    }

    private static IEnumerable<string> Look()
    {
        var (ships, drones, squad) = (Save.mountData, Save.petData, Squad);
        if (!ships.listMountDetail.Contains(squad.mountDetail) || !squad.mountDetail.hasSummoned)
            yield return $"{squad.mountDetail.mountType} flies, and is not the player's";
        foreach (var drone in new[] { squad.leftPet, squad.rightPet }.OfType<PetDetail>().Where(drone => drone.IsFood || drone.IsAway || !drones.listPetDetail.Contains(drone)))
            yield return $"{drone.petType} flies, and is food, away or gone";
        if (squad.leftPet != null && squad.leftPet == squad.rightPet)
            yield return "one drone flies on both sides";
        foreach (string fault in Differs("in the save", $"{ships.currentMountType} {drones.petOnLeftId} {drones.petOnRightId}", NameOf(squad)))
            yield return fault;
    }

    private static string NameOf(SquadData squad) => $"{squad.mountDetail.mountType} {squad.leftPet?.id ?? "-1"} {squad.rightPet?.id ?? "-1"}";

    private static IEnumerable<string> Differs(string where, string real, string due) => real == due ? [] : [$"{where} it is {real}, not {due}"];
}
