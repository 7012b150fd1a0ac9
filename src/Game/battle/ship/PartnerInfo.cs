using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Another pilot's squad that can be called into a battle.</summary>
public class PartnerInfo
{
    public string myName = "";
    public string playerID = "";
    public string avatar = "";
    public bool canUseInGame = true;
    public MountDetail mountDetail;

    /// <summary>Who has no portrait is known by the ship.</summary>
    public void ShowFace(Image image) =>
        image.ShowFace(avatar, avatar == ListPartnerInfo.Mentor ? Assets.Load<Picture>("ui/speakers/pell") : mountDetail?.GetCurrentModelInfo()?.icon);

    public PetDetail? petOnLeftDetail;
    public PetDetail? petOnRightDetail;

    /// <summary>A friend's row. Null without a ship that this game knows: what comes from others may be of a newer game, or nonsense.</summary>
    public static PartnerInfo? Of(WSLeaderBoardItem row)
    {
        if (Read<WSMountDetail>(row.pombrelDetail) is not { } ship || DOListShip.Instance.GetMountInfo(ship.mountType) == null)
            return null;
        ship.levelEvolution = Math.Clamp(ship.levelEvolution, 1, MountData.levelEvolutionMax);
        ship.level = Math.Clamp(ship.level, 1, MountData.levelMax(ship.levelEvolution));
        return new()
        {
            myName = row.name, playerID = row.playerId, avatar = row.AvatarToGet, canUseInGame = row.canRequestHelp,
            mountDetail = new(ship) { cacheListWeapon = Pieces(row.weaponDetail), cacheListClothes = Pieces(row.hatDetail), cacheListJewelry = Pieces(row.jewelDetail) },
            petOnLeftDetail = Drone(row.leftPetDetail), petOnRightDetail = Drone(row.rightPetDetail),
        };
    }

    private static T? Read<T>(string json) where T : class => GameJson.TryRead(json, "the squad of a friend", out T? value) ? value : null;

    private static List<EquipmentItemData?> Pieces(string json) => (Read<List<EquipmentItemData?>>(json) ?? []).ConvertAll(piece => piece is { IsKnown: true } ? piece : null);

    private static PetDetail? Drone(string json)
    {
        if (Read<WSPetDetail>(json) is not { } drone || DOListPet.Instance.GetPetInfo(drone.petType) == null)
            return null;
        drone.levelEvolution = Math.Clamp(drone.levelEvolution, 1, DroneCatalogue.MaxStars);
        drone.level = Math.Clamp(drone.level, 1, PetData.levelMax);
        return new(drone, isNew: false);
    }
}

/// <summary>Who can be called in the next battle: friends, and a mentor who is always there.</summary>
public static class ListPartnerInfo
{
    public const string Mentor = "tolvik";

    private const IMountInfo.MountType ShipOfMentor = IMountInfo.MountType.Pombrel_05;
    private const IPetInfo.PetType LeftOfMentor = IPetInfo.PetType.Pet_03, RightOfMentor = IPetInfo.PetType.Pet_05;

    private sealed class Candidates
    {
        public List<PartnerInfo> All = [];
        public List<WSLeaderBoardItem> Friends = [];
        public PartnerInfo Trial;
    }

    /// <summary>Told by the service when a battle is paid for; it knows none where the game plays alone.</summary>
    public static List<WSLeaderBoardItem> Friends { set => World.Current.Get<Candidates>().Friends = value; }

    /// <summary>A developer's own, before all others.</summary>
    public static PartnerInfo Trial { get => World.Current.Get<Candidates>().Trial; set => World.Current.Get<Candidates>().Trial = value; }

    public static List<PartnerInfo> partnersInfo => World.Current.Get<Candidates>().All;

    public static PartnerInfo? masterTolvikInfo => partnersInfo.Find(partner => partner.playerID == Mentor);

    /// <summary>Usable ones first, then the strongest.</summary>
    public static void Init()
    {
        var candidates = World.Current.Get<Candidates>();
        candidates.All =
        [
            .. candidates.Trial == null ? Array.Empty<PartnerInfo>() : [candidates.Trial],
            .. candidates.Friends.Where(row => !row.isMe).Select(PartnerInfo.Of).OfType<PartnerInfo>().Append(MakeMentor()).OrderByDescending(partner => partner.canUseInGame)
                .ThenByDescending(partner => partner!.mountDetail.levelEvolution).ThenByDescending(partner => partner!.mountDetail.level),
        ];
    }

    public static void ClearList()
    {
        partnersInfo.Clear();
        Friends = [];
    }

    private static PartnerInfo MakeMentor() => new()
    {
        myName = Terms.Get("Names/MasterTolvik_Partner"), playerID = Mentor, avatar = Mentor,
        mountDetail = new(ShipOfMentor, 3) { level = 35, hasSummoned = true },
        petOnLeftDetail = new() { petType = LeftOfMentor, level = 30, levelEvolution = 3 },
        petOnRightDetail = new() { petType = RightOfMentor, level = 37, levelEvolution = 3 },
    };
}
