using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A booster on the field.</summary>
public class ItemBoosterDrop : ItemController
{
    public EBoosterType BoosterType;
    public Sprite mainRenderer;

    protected string extendData = "";

    protected override ItemContainerController? Container => Battle?.itemContainer;

    protected override string SoundOf(ListAudioInGamePlay sounds) => sounds.collectPowerUp;

    /// <summary>Called by who drops it.</summary>
    public virtual void SetBoosterType(EBoosterType type, string extendData = "")
    {
        (BoosterType, this.extendData) = (type, extendData);
        if (ListBoosterConfig.Instance.Find(type) is { icon: { } icon })
            mainRenderer.Picture = icon;
    }

    protected override void Give(IMountController ship) => GamePlayManager.Current.boosterManager.ApplyBooster(BoosterType, extendData);
}

/// <summary>All monsters in sight turn to gold.</summary>
public class AlchemyBooster : ItemBoosterDrop
{
    protected override void Give(IMountController ship)
    {
        base.Give(ship);
        GamePlayManager.Current.waveManager.TurnAllMonstersToGold();
    }
}

/// <summary>One of the player's other drones, which joins the squad.</summary>
public class ItemBoosterDrop_Drone : ItemBoosterDrop
{
    private const float SizeOfDrone = 0.62f;

    /// <summary>The drone in its bubble.</summary>
    public Sprite drone;

    public Template effectSummonPet;

    /// <summary>Null when there was none left to bring.</summary>
    public PetDetail? petDetail { get; private set; }

    public override void SetBoosterType(EBoosterType type, string extendData = "")
    {
        petDetail = GamePlayManager.Current.GetCanSpawnPetDetail();
        if (petDetail == null)
            return;
        base.SetBoosterType(type, string.Create(CultureInfo.InvariantCulture, $"{(int)petDetail.petType}:{petDetail.levelEvolution}:{petDetail.level}"));
        drone.Picture = petDetail.GetCurrentModelInfo()?.icon;
        drone.Size = new(SizeOfDrone);
    }

    protected override void Give(IMountController ship)
    {
        // Another pickup may have brought it meanwhile.
        if (petDetail == null || !GamePlayManager.Current.OnCollectPetDetailFromBoosterDropDrone(petDetail))
            return;
        base.Give(ship);
        if (GamePlayManager.Current.playerManager.AddPetFromDropDroneItem(petDetail) is not { } joined)
            return;
        GamePlayManager.Current.effectManager?.CreateEffect(effectSummonPet, joined.Object.Position);
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.sfxEquipmentUpgradeSuccessfull);
    }

    protected override void OnDespawned()
    {
        base.OnDespawned();
        petDetail = null;
    }
}
