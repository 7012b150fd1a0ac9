using Cindertide.Engine;
using Cindertide.Game;
using Cindertide.Game.Drovemark;

namespace Cindertide.Workshop;

// Drones hunt for treasure while the same ones are fed, merged and wanted beside the ship, and come home under the player's eyes.
internal sealed partial class AwayHunt
{
    private const int Deeds = 16, DeedsPerTeam = 8, MostProposed = 9;

    /// <summary>What goes on with what was begun.</summary>
    private static readonly string[] goingOn = ["Fill", "Fill up", "Merge", "Feed", "Send", "Collect", "Call back", "Ok", "Choose", "Take along", "Next", "Finish"];

    private static TreasureHuntV2Data Isles => DataManager.Instance.treasureHuntV2Data;

    private static PetData Drones => DataManager.Instance.petData;

    /// <summary>Everybody is in one place, and nobody who is away is given up. What the isles have told comes, once.</summary>
    private static IEnumerable<string> LookAfterDrones(World world, Random random)
    {
        var hand = new Hand(world);
        List<string> deeds = [];
        var start = new DateTime(2026, 3, 1 + random.Next(28), 16, 0, 0, DateTimeKind.Utc);
        world.Clock.Trusted = world.Clock.Device = () => start.AddSeconds(world.Clock.RealNow);
        new SceneObject("Player").Add(new SamplePlayer { map = random.Next(40, 100), moreDrones = random.Next(10, 80) });
        DateTimeHelper.Instance.StartCountdowns();
        ApplicationManager.SetServerDate(DateTimeHelper.Instance.GetTimeNow());
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        hand.Wait(1);
        Isles.CheckAndRefreshTreasureHuntIfNeeded();
        for (int i = 0; i < Deeds; i++)
        {
            if (i % DeedsPerTeam == 0)
                Isles.TreasureLandDatas.ForEach(Send);
            List<PetDetail> away = Drones.listPetDetail.FindAll(static drone => drone.IsAway);
            var told = Isles.TreasureLandDatas.Where(static land => land.IsHunting || land.IsOver).ToDictionary(static land => land, static land => GoldOf(land.Goods));
            int gold = DataManager.Instance.playerData.gold;
            bool isCollecting = Do(deeds, hand, world, random, away);
            if (Scenes.Current != Constant.SCENENAME_MainMenu || SceneLoader.Instance.isLoading)
                yield break;
            foreach (string fault in Misplaced().Concat(away.Where(static drone => drone.IsAway && !Drones.listPetDetail.Contains(drone)).Select(static drone => $"{drone.myInfo.petName} is away and was given up")))
                yield return $"{fault}, after {string.Join(", ", deeds)}";
            int due = told.Where(static isle => !Isles.TreasureLandDatas.Contains(isle.Key)).Sum(static isle => isle.Value), came = DataManager.Instance.playerData.gold - gold;
            if (isCollecting && came != due)
                yield return $"the isles told {due} gold, and {came} came, after {string.Join(", ", deeds)}";
        }
    }

    internal static void Send(TreasureLandV2Data land)
    {
        var team = new HuntTeam(land);
        team.FillUp();
        team.Send();
    }

    private static int GoldOf(IEnumerable<WSRewardData> goods) => goods.Sum(static thing => thing.item is { infoId: ItemInfo.ItemID.gold } gold ? gold.quantity : 0);

    /// <returns>Whether nothing but the isles can have brought gold.</returns>
    private static bool Do(List<string> deeds, Hand hand, World world, Random random, List<PetDetail> away)
    {
        var own = Drones.listPetDetail.FindAll(static drone => !drone.IsFood);
        bool isAtIsles = MainMenuScreenController.Current.Place == ScreenTable.Of(ScreenID.TreasureHunt) && !PopupManager.Instance.HasActivePopup;
        switch (random.Next(own.Count > 0 ? 6 : 4))
        {
            case 0:
                var turn = Isles.Next is { } next && random.Next(3) > 0 ? next : DateTimeHelper.Instance.CalculateNextDay();
                deeds.Add($"{turn:d HH:mm}");
                MovedClock.GoTo(turn.AddSeconds(-0.5));
                hand.Wait(1);
                return false;
            case 1:
                var place = random.Next(3) == 0 ? ScreenID.PetList : ScreenID.TreasureHunt;
                deeds.Add($"{place}");
                PopupManager.Instance.UnActiveAllPopups();
                MainMenuScreenController.Current.GoToScreen(place);
                hand.Wait(1);
                return false;
            case 2 or 3:
                var choices = Hand.Choices(world.Root).FindAll(static control => control.Object.Name != "Battle");
                if (choices.FindAll(static control => goingOn.Contains(control.Object.Name)) is { Count: > 0 } better && random.Next(4) > 0)
                    choices = better;
                if (choices.Count == 0)
                    return false;
                var pressed = choices[random.Next(choices.Count)].Object;
                deeds.Add(pressed.Name);
                hand.Click(pressed);
                hand.Wait(1.5f);
                return isAtIsles;
            default:
                // Those who are away are proposed first.
                var drone = away.Count > 0 && random.Next(2) == 0 ? away[random.Next(away.Count)] : own[random.Next(own.Count)];
                if (random.Next(2) == 0)
                    drone.level = drone.levelCap;
                deeds.Add($"grow {drone.myInfo.petName}");
                PopupManager.Instance.UnActiveAllPopups();
                DroneSteps.Grow(drone, [.. Drones.listPetDetail.Where(other => other != drone).OrderBy(static other => !other.IsAway).Take(MostProposed)]);
                hand.Wait(1);
                hand.Press(Key.Enter);
                hand.Wait(1.5f);
                return false;
        }
    }

    private static IEnumerable<string> Misplaced()
    {
        List<string> sent = [.. Isles.TreasureLandDatas.Where(static land => land.IsHunting).SelectMany(static land => land.Drones).Select(static drone => drone.ID)];
        if (sent.Distinct().Count() < sent.Count)
            yield return "a drone is on two hunts";
        foreach (string id in sent)
        {
            if (Drones.GetPetDetail(id) is not { } drone)
                yield return "somebody on a hunt is nobody's drone";
            else if (Drones.IsEquipped(drone))
                yield return $"{drone.myInfo.petName} is on a hunt and beside the ship";
        }
    }
}
