using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One drone of the grid, or an empty place.</summary>
public class UIPetScrollViewItemController : AppearingCell
{
    /// <summary>Of drones that cannot be chosen.</summary>
    private const float FaintAlpha = 0.5f;

    public Action<UIPetScrollViewItemController> callbackOnClickPet;

    /// <summary>The drones beside the ship cannot be chosen.</summary>
    public bool CheckBlockUsing = true;

    /// <summary>The drone is not what the player looks for.</summary>
    public bool IsPale;

    protected RewardCellController_v2 look;
    protected Button button;

    private Image element;
    private SceneObject well;
    private SceneObject imageNew;
    private SceneObject imageLock;

    /// <summary>Covers a drone that is away.</summary>
    private SceneObject blockObject;
    private ShineSweep frameShiny;

    private string sound;

    public PetDetail? petDetail { get; private set; }

    public Image Picture => look.Picture;

    /// <param name="delay">Seconds until it fades in.</param>
    public void StartShow(PetDetail? drone, float delay)
    {
        StartChange(drone);
        Appear(delay);
    }

    /// <summary>At once.</summary>
    public void StartChange(PetDetail? drone)
    {
        petDetail = drone;
        blockObject.Active = false;
        StartRefresh();
        Appear(-1);
    }

    /// <summary>Shows the drone as it is now.</summary>
    public virtual void StartRefresh()
    {
        bool isFilled = petDetail?.GetCurrentModelInfo() != null;
        look.Object.Active = isFilled && Head == null;
        well.Active = !isFilled && Head == null;
        button.Interactable = !CheckBlockUsing || petDetail == null || !DataManager.Instance.petData.IsEquipped(petDetail);
        if (!isFilled)
            return;
        look.LoadDroneData(petDetail);
        look.SetTextQuantity(petDetail!.IsFood || petDetail.isNew ? "" : Markup.Number(petDetail.level));
        imageNew.Active = petDetail.isNew;
        imageLock.Active = petDetail.isLocked;
        element.Picture = GameInformation.instance.commonSprites.IconOf(petDetail.element);
        element.Object.Active = element.Picture != null;
    }

    public void SetTick(bool isTicked) => look.SetTick(isTicked);

    /// <summary>Covers the drone while it is on a treasure hunt or flies in the expedition.</summary>
    public void CheckHuntStatus() => blockObject.Active = petDetail is { IsAway: true };

    /// <summary>Of the cover.</summary>
    public void OnClickWhenHunt() => PopupManager.Instance.CreateToast(DroneSteps.TellWhereIs(petDetail!));

    public virtual void OnClick() => callbackOnClickPet?.Invoke(this);

    public void DoFlash() => frameShiny.Play();

    protected override void OnCreated()
    {
        sound = button.Sound;
        EventSystemServiceStatic.AddListener(this, GameConstant.OnBeginChangePet, BeginChange);
        EventSystemServiceStatic.AddListener(this, GameConstant.EndChangePet, Unmute);
    }

    protected override void OnDestroyed()
    {
        EventSystemServiceStatic.RemoveListener(this, GameConstant.OnBeginChangePet, BeginChange);
        EventSystemServiceStatic.RemoveListener(this, GameConstant.EndChangePet, Unmute);
    }

    protected override float FullAlpha => button.Interactable && !IsPale ? 1 : FaintAlpha;

    /// <summary>One of them is about to be chosen.</summary>
    private void BeginChange(object[] args)
    {
        button.Sound = "";
        DoFlash();
    }

    private void Unmute(object[] args) => button.Sound = sound;
}
