using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One drone: what it can do, on which side it flies, and the way to make it better.</summary>
public sealed class UIPetDetail_Controller : IPopupController
{
    private PanelNameTagController nameTag;
    private Image imgAvatar;
    private Text txtLevel;
    private Slider progressLeveling;
    private UIEstimateControllerNumber attack;
    private Text txtAbout;
    private Button btnLeft;
    private Button btnRight;
    private SceneObject btnRemove;
    private Button btnUpgrade;

    private PetDetail petDetail;
    private Action onChanged;

    private static PetData Drones => DataManager.Instance.petData;

    public void Init(PetDetail drone, Action callbackOnChanged)
    {
        (petDetail, onChanged) = (drone, callbackOnChanged);
        StartRefresh();
        TakeBackKey("UIPetDetail_Controller_OnClickButtonClose", Close);
        Show();
    }

    public void OnClickUseLeft() => Drones.SetPetOnLeftSlot(petDetail, Leave);

    public void OnClickUseRight() => Drones.SetPetOnRightSlot(petDetail, Leave);

    public void OnClickButtonRemove()
    {
        if (Drones.currentPetOnLeftDetail == petDetail)
            Drones.SetUnEquipPetOnLeft(Leave);
        else
            Drones.SetUnEquipPetOnRight(Leave);
    }

    public void OnClickButtonFeed() => PopupManager.Instance.Open<UIPetDetailUpgrade_Controller>("popups/drone-upgrade", popup => popup.Init(petDetail, () =>
    {
        StartRefresh();
        onChanged();
    }));

    private void StartRefresh()
    {
        nameTag.SetData(petDetail);
        imgAvatar.Picture = petDetail.GetCurrentModelInfo()?.modelSprite;
        txtLevel.Content = Markup.Level(petDetail.level, petDetail.levelCap);
        progressLeveling.SetSilently(petDetail.expLimit > 0 ? petDetail.exp / (float)petDetail.expLimit : 1);
        attack.Show(Terms.Get("MountPetDetail/Attack"), AbbrevationUtility.AbbreviateAmount((int)CalculateDps.GetDisplayPetStats(petDetail).atk));
        txtAbout.Content = petDetail.myInfo.basicAttackInfo?.description ?? petDetail.myInfo.description;
        bool isEquipped = Drones.IsEquipped(petDetail);
        btnLeft.Object.Active = btnRight.Object.Active = !isEquipped && !petDetail.IsFood;
        // A place beside the ship that nobody has taken comes before any upgrade.
        bool joinsLeft = !isEquipped && Drones.currentPetOnLeftDetail == null, joinsRight = !isEquipped && !joinsLeft && Drones.currentPetOnRightDetail == null;
        btnLeft.Role = joinsLeft ? "primary" : "secondary";
        btnRight.Role = joinsRight ? "primary" : "secondary";
        btnUpgrade.Role = joinsLeft || joinsRight ? "secondary" : "primary";
        btnRemove.Active = isEquipped;
        btnUpgrade.Object.Active = !petDetail.IsFood;
        btnUpgrade.Caption = Terms.Get(PetData.CanEvolve(petDetail.levelEvolution, petDetail.level) ? "MountPetDetail/Evolve" : "MountPetDetail/LevelUp");
    }

    private void Leave()
    {
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.sfxEquipPetVsMount);
        onChanged();
        Close();
    }
}
