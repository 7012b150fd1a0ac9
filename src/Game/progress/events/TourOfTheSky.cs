namespace Cindertide.Game;

/// <summary>Tour of the Sky: the same squad for everybody.</summary>
public sealed class DungeonEvent_03_Data : FlightEventData
{
    [NotSaved] public MountDetail? mount;

    [NotSaved] public PetDetail? leftPet, rightPet;

    public DungeonEvent_03_Data()
    {
    }

    public DungeonEvent_03_Data(WSEventData description) : base(description)
    {
    }

    public override int stageUnlocked => GameInformation.instance.tourTheSkyUnlockLevel;

    public override void InitDataFromJsonString()
    {
        var settings = ReadData<WSDungeonEvent_03_Data>();
        Take(settings);
        mount = settings?.mount is { } ship ? new(ship) : null;
        leftPet = Drone(settings?.leftPet);
        rightPet = Drone(settings?.rightPet);
    }

    private static PetDetail? Drone(WSPetDetail? lent) => lent == null ? null : new(lent, isNew: false);
}
