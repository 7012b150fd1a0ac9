namespace Cindertide.Devtools;

/// <summary>Whom developers send into a battle: a ship with two drones, and a partner who can be called. Kept from one flight to the next.</summary>
public sealed class TestSquad
{
    public const int Left = 0, Right = 1, PartnersLeft = 2, PartnersRight = 3;

    private const int Plenty = 9_999_999;

    public MountDetail Ship { get; set; } = New(BattleSetup.DefaultShip);

    public MountDetail Partner { get; set; } = New(BattleSetup.DefaultShip);

    /// <summary>By their places; null where none flies.</summary>
    public PetDetail?[] Drones { get; } = [null, null, New(IPetInfo.PetType.Pet_00), New(IPetInfo.PetType.Pet_01)];

    public static MountDetail New(IMountInfo.MountType type) => new(type, -1) { hasSummoned = true };

    public static PetDetail New(IPetInfo.PetType type) => new(type, "", 1, isNew: false);

    /// <summary>Flies with the player's save in memory; the file stays as it is for the rest of this run.</summary>
    public void TakeOff(GamePlayMode mode)
    {
        Prepare(mode);
        SceneLoader.Instance.LoadLevel(mode == GamePlayMode.Tutorial ? Constant.SCENENAME_GamePlay_Tutorial : Constant.SCENENAME_GamePlay);
    }

    /// <summary>For a scene that is a battle itself.</summary>
    public void Prepare(GamePlayMode mode)
    {
        DataManager.SuspendSaving(this);
        GameSetting.isTestMode = true;
        GameSetting.gamePlayMode = mode;
        var save = DataManager.Instance;
        // An option may have locked it since the last flight.
        Ship.hasSummoned = true;
        save.mountData.listMountDetail.RemoveAll(ship => ship.mountType == Ship.mountType);
        save.mountData.listMountDetail.Add(Ship);
        save.mountData.currentMountDetail = Ship;
        save.petData.listPetDetail.Clear();
        foreach (var drone in Drones.OfType<PetDetail>())
            save.petData.AddNewPet(drone, null);
        (save.petData.currentPetOnLeftDetail, save.petData.currentPetOnRightDetail) = (Drones[Left], Drones[Right]);
        ListPartnerInfo.Trial = new() { myName = Partner.myInfo.mountName, mountDetail = Partner, petOnLeftDetail = Drones[PartnersLeft], petOnRightDetail = Drones[PartnersRight] };
        (save.playerData.Gold, save.playerData.Diamond) = (Plenty, Plenty);
        save.stepByStepTutorialStageV2 = StepByStepTutorialStageV2.None;
    }
}
