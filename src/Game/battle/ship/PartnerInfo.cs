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

    /// <summary>The mentor's own, a ship's for everybody else.</summary>
    public Picture Portrait => avatar == ListPartnerInfo.Mentor ? Assets.Load<Picture>("ui/speakers/pell") : mountDetail?.GetCurrentModelInfo()?.icon;

    public PetDetail petOnLeftDetail;
    public PetDetail petOnRightDetail;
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
    }

    public static List<PartnerInfo> partnersInfo => World.Current.Get<Candidates>().All;

    public static PartnerInfo masterTolvikInfo => partnersInfo.Find(partner => partner.playerID == Mentor);

    /// <summary>Usable ones first, then the strongest.</summary>
    public static void Init(IEnumerable<PartnerInfo> friends)
    {
        World.Current.Get<Candidates>().All =
        [
            .. friends.Where(IsSound).Append(MakeMentor()).OrderByDescending(partner => partner.canUseInGame)
                .ThenByDescending(partner => partner.mountDetail.levelEvolution).ThenByDescending(partner => partner.mountDetail.level),
        ];
    }

    public static void ClearList() => partnersInfo.Clear();

    /// <summary>What comes from others may be of a newer game, or nonsense.</summary>
    private static bool IsSound(PartnerInfo partner)
    {
        if (partner.mountDetail is not { } ship || DOListShip.Instance.GetMountInfo(ship.mountType) == null)
            return false;
        ship.levelEvolution = Math.Clamp(ship.levelEvolution, 1, MountData.levelEvolutionMax);
        ship.level = Math.Clamp(ship.level, 1, MountData.levelMax(ship.levelEvolution));
        return true;
    }

    private static PartnerInfo MakeMentor() => new()
    {
        myName = Terms.Get("Names/MasterTolvik_Partner"), playerID = Mentor, avatar = Mentor,
        mountDetail = new(ShipOfMentor, 3) { level = 35, hasSummoned = true },
        petOnLeftDetail = new() { petType = LeftOfMentor, level = 30, levelEvolution = 3 },
        petOnRightDetail = new() { petType = RightOfMentor, level = 37, levelEvolution = 3 },
    };
}
