#nullable disable
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One drone of the grid, or an empty place.</summary>
public class UIPetScrollViewItemController : Component
{
    private const float fadeTime = 0.2f;

    /// <summary>Of drones that cannot be chosen.</summary>
    private const float faintAlpha = 0.5f;

    public Action<UIPetScrollViewItemController> callbackOnClickPet;

    /// <summary>The drones beside the ship cannot be chosen.</summary>
    public bool CheckBlockUsing = true;

    protected RewardCellController_v2 look;
    protected Button button;

    private CanvasGroup canvasGroup;
    private Image element;
    private SceneObject well;
    private SceneObject imageNew;
    private SceneObject imageLock;

    /// <summary>Covers a drone that is away.</summary>
    private SceneObject blockObject;
    private ShineSweep frameShiny;

    /// <summary>Stands here in place of a drone.</summary>
    private UIPetExpandButtonController head;

    /// <summary>Below 0 it still waits.</summary>
    private float shown = 1;
    private string sound;

    public PetDetail petDetail { get; private set; }

    public Image Picture => look.Picture;

    /// <param name="delay">Seconds until it fades in.</param>
    public void StartShow(PetDetail drone, float delay)
    {
        StartChange(drone);
        shown = -delay / fadeTime;
        canvasGroup.Alpha = 0;
    }

    /// <summary>At once.</summary>
    public void StartChange(PetDetail drone)
    {
        petDetail = drone;
        blockObject.Active = false;
        StartRefresh();
        shown = 1;
        canvasGroup.Alpha = FullAlpha;
    }

    /// <summary>Shows the drone as it is now.</summary>
    public virtual void StartRefresh()
    {
        bool isFilled = petDetail?.GetCurrentModelInfo() != null;
        look.Object.Active = isFilled && head == null;
        well.Active = !isFilled && head == null;
        button.Interactable = !CheckBlockUsing || petDetail == null || !DataManager.Instance.petData.IsEquipped(petDetail);
        if (!isFilled)
            return;
        look.LoadDroneData(petDetail);
        look.SetTextQuantity(petDetail.IsFood ? "" : Markup.ShortLevel(petDetail.level));
        imageNew.Active = petDetail.isNew;
        imageLock.Active = petDetail.isLocked;
        element.Picture = GameInformation.instance.commonSprites.IconOf(petDetail.element);
        element.Object.Active = element.Picture != null;
    }

    /// <summary>Covers the drone while it is on a treasure hunt or flies in the expedition.</summary>
    public void CheckHuntStatus() => blockObject.Active = petDetail != null && (IsOnExpedition || DataManager.Instance.treasureHuntV2Data.IsHunting(petDetail));

    /// <summary>Of the cover.</summary>
    public void OnClickWhenHunt() => PopupManager.Instance.CreateToast(
        FBUtils.SafeStringFormat(Terms.Get("UI/DroneBusy"), Terms.Get(IsOnExpedition ? "Events/EventInGame_Expedition_Name" : "UI/TreasureHunt")));

    public virtual void OnClick() => callbackOnClickPet?.Invoke(this);

    public void DoFlash() => frameShiny.Play();

    internal void ShowInstead(UIPetExpandButtonController newHead)
    {
        if (head != null && head != newHead && head.Object.Parent == Object)
            head.Object.Active = false;
        head = newHead;
        if (head == null)
            return;
        head.Object.SetParent(Object, keepWorldPlace: false);
        head.Object.Active = true;
    }

    protected override void OnCreated()
    {
        sound = button.Sound;
        EventSystemServiceStatic.AddListener(this, GameConstant.OnBeginChangePet, Mute);
        EventSystemServiceStatic.AddListener(this, GameConstant.EndChangePet, Unmute);
    }

    protected override void OnDestroyed()
    {
        EventSystemServiceStatic.RemoveListener(this, GameConstant.OnBeginChangePet, Mute);
        EventSystemServiceStatic.RemoveListener(this, GameConstant.EndChangePet, Unmute);
    }

    protected override void OnFrame()
    {
        if (shown >= 1)
            return;
        shown = Math.Min(1, shown + Time.Delta / fadeTime);
        if (shown > 0)
            canvasGroup.Alpha = Ease.InOutQuad.At(shown) * FullAlpha;
    }

    private float FullAlpha => button.Interactable ? 1 : faintAlpha;

    private bool IsOnExpedition => DataManager.Instance.eventExpeditionaryData is { isStillActive: true } && petDetail.IsExpeditionInUse;

    private void Mute(object[] args) => button.Sound = "";

    private void Unmute(object[] args) => button.Sound = sound;
}
