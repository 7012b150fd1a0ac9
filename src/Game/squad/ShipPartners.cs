namespace Cindertide.Game;

/// <summary>What brings a ship and its favourites closer to the next level of their skill.</summary>
public enum PartnerStep
{
    /// <summary>There is no next level.</summary>
    None,

    /// <summary>All of them are good enough, but apart.</summary>
    FlyTogether,

    /// <summary>It takes a drone that is on a hunt.</summary>
    AwaitDrone,

    WinShip,
    EvolveShip,
    FindDrone,
    MergeDrone,
    TrainDrone,
}

/// <summary>A ship with its favourite drones: while they fly together they have a skill, which grows as they do.</summary>
public sealed record ShipPartners(MountDetail Ship, BonusCollectionDataByLevel Collection)
{
    private static DataManager Save => DataManager.Instance;

    /// <summary>What each level of the skill asks for, from the first.</summary>
    public List<BonusCollectionData> Levels => Collection.dataLevels;

    /// <summary>By the squad that flies now.</summary>
    public int Reached => Levels.FindLastIndex(level => level.IsReachedBy(Save.mountData.currentMountDetail, Save.petData.currentPetOnLeftDetail, Save.petData.currentPetOnRightDetail)) + 1;

    /// <summary>If they flew together. Who is away cannot.</summary>
    public int WithinReach => ReachOf(static wanted => Nearest(wanted, isAtHome: true));

    public bool CanFlyTogether => WithinReach > Reached;

    /// <summary>Null for a ship without favourites.</summary>
    public static ShipPartners? Of(MountDetail ship) =>
        GameInformation.instance.bonusCollectionDataSO.datas
            .Find(collection => collection.dataLevels.Exists(level => level.mountDataRequire?.mountType == ship.mountType)) is { } found ? new(ship, found) : null;

    /// <summary>The player's best one of a kind; one that is away only where none is at home.</summary>
    public static PetDetail? Best(IPetInfo.PetType kind) => Own(kind)
        .OrderBy(drone => drone.IsAway).ThenByDescending(drone => CalculateDps.GetDps(drone)).FirstOrDefault();

    /// <summary>Without this one the ship that flies now has a favourite less.</summary>
    public static bool Needs(PetDetail drone) =>
        Of(Save.mountData.currentMountDetail) is { } partners && partners.Levels[0].petDataRequire.Exists(wanted => wanted.petType == drone.petType) && Best(drone.petType) == drone;

    /// <summary>Whoever is nearest to what is asked of the kind, at home or not.</summary>
    public static PetDetail? Best(BonusCollectionPetData wanted) => Nearest(wanted, isAtHome: false);

    public PassiveSkillDetail SkillAt(int level) => Collection.GetPassiveSkillDetailForMount(Ship.myInfo, level);

    public bool IsMet(BonusCollectionMountData wanted) => Ship.hasSummoned && Ship.levelEvolution >= wanted.star;

    public bool IsMet(BonusCollectionPetData wanted) => Fits(Best(wanted), wanted);

    /// <param name="of">Who is meant, of the drones.</param>
    public PartnerStep NextStep(out BonusCollectionPetData? of)
    {
        of = null;
        if (CanFlyTogether)
            return PartnerStep.FlyTogether;
        if (ReachOf(Best) is var later && later > Reached)
        {
            of = Levels[later - 1].petDataRequire.Find(drone => Best(drone) is { IsAway: true });
            return PartnerStep.AwaitDrone;
        }
        if (Levels.ElementAtOrDefault(WithinReach) is not { } next)
            return PartnerStep.None;
        if (!IsMet(next.mountDataRequire))
            return Ship.hasSummoned ? PartnerStep.EvolveShip : PartnerStep.WinShip;
        of = next.petDataRequire.Find(drone => !IsMet(drone))!;
        return Best(of) is not { } own ? PartnerStep.FindDrone : own.IsAway ? PartnerStep.AwaitDrone : own.levelEvolution < of.star ? PartnerStep.MergeDrone : PartnerStep.TrainDrone;
    }

    public void FlyTogether()
    {
        if (Levels[Math.Max(WithinReach, 1) - 1].petDataRequire.ConvertAll(static wanted => Nearest(wanted, isAtHome: true)) is not [{ } left, { } right] || !Ship.hasSummoned)
            return;
        CalculateDps.Record();
        // The power is told once, for all three.
        CalculateDps.ignoreRecord = CalculateDps.ignoreCheckUpdate = true;
        try
        {
            Save.mountData.SetCurrentMount(Ship);
            Save.petData.SetPetOnLeftSlot(left);
            Save.petData.SetPetOnRightSlot(right);
        }
        finally
        {
            CalculateDps.ignoreRecord = CalculateDps.ignoreCheckUpdate = false;
        }
        CalculateDps.CheckUpdate(false, true);
    }

    private int ReachOf(Func<BonusCollectionPetData, PetDetail?> who) =>
        Levels.FindLastIndex(level => IsMet(level.mountDataRequire) && level.petDataRequire.TrueForAll(wanted => Fits(who(wanted), wanted))) + 1;

    private static bool Fits(PetDetail? drone, BonusCollectionPetData wanted) => drone != null && drone.levelEvolution >= wanted.star && drone.level >= wanted.level;

    /// <summary>That need not be the strongest. Of two alike the one at home.</summary>
    private static PetDetail? Nearest(BonusCollectionPetData wanted, bool isAtHome) => Own(wanted.petType).Where(drone => !isAtHome || !drone.IsAway)
        .OrderByDescending(drone => Math.Min(drone.levelEvolution, wanted.star)).ThenByDescending(drone => Math.Min(drone.level, wanted.level))
        .ThenBy(drone => drone.IsAway).ThenByDescending(drone => CalculateDps.GetDps(drone)).FirstOrDefault();

    private static IEnumerable<PetDetail> Own(IPetInfo.PetType kind) => Save.petData.listPetDetail.Where(drone => drone.petType == kind);
}
