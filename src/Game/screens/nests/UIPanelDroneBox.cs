using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>All nests, and one egg large: how long it still needs, what may be in it, what can be done with it.</summary>
public sealed class UIPanelDroneBox : PanelController, IScreenPlaces
{
    private EggDetailController eggDetail;
    private List<EggController> eggs = [];

    /// <summary>How many hatch now, and how many can.</summary>
    private Text slotText;

    private SceneObject moreRoom;

    private EggSlotData? chosen;

    /// <summary>With which it opens; else with the foremost one.</summary>
    private EggSlotData? wanted;

    private bool wantsRoom;

    /// <summary>Its number; -1 without any egg.</summary>
    internal int ChosenNest => chosen == null ? -1 : Store.slots.IndexOf(chosen);

    private static EggStoreData Store => DataManager.Instance.inventoryData.eggStoreData;

    public void GoTo(ScreenID place, bool forceSetTab) => wantsRoom = place == ScreenID.TimeboxSlotDetail;

    /// <summary>Which egg is meant; call it before the screen appears.</summary>
    public void Choose(EggSlotData nest) => wanted = nest;

    public override void PanelWillOpen()
    {
        base.PanelWillOpen();
        (chosen, wanted) = (wanted, null);
    }

    public override void PanelWillAppear()
    {
        base.PanelWillAppear();
        Store.CheckAndFixDateTimeBug();
        Refresh();
        if (wantsRoom)
            OnClickGetMoreSlot();
        wantsRoom = false;
    }

    protected override void ShowChanges() => Refresh();

    public void ButtonCloseOnClick() => MainMenuScreenController.Current.GoBack();

    public void OnClickGetMoreSlot() => PopupManager.Instance.Open<EggGetSlotControllerV2>("popups/nest-room", popup => popup.Init(Refresh));

    /// <summary>After whatever has happened to an egg or to the room.</summary>
    public void Refresh()
    {
        Store.ReCalculateHatchTime();
        if (chosen is not { status: not EggStatus.Empty })
            chosen = Store.Foremost(Store.slots);
        bool canHatch = Store.canHatchEgg;
        for (int i = 0; i < eggs.Count; i++)
        {
            var nest = Store.slots[i];
            eggs[i].SetData(nest, canHatch, () => Press(nest), () => Act(nest), Refresh);
            eggs[i].SetSelected(nest == chosen);
        }
        // What has begun goes on where a place was hired and is no longer.
        slotText.Content = FBUtils.SafeStringFormat(Terms.Get("EggDetail/HatchingAtOnce"), Store.numberOfHatchingEgg, Math.Max(Store.numberOfHatchingEgg, Store.maxNumberOfHatchingEgg));
        Object.GetOrAdd<NoticeBadgeManager>().Mark(moreRoom.Frame, Store.Gifts.Any(static nest => nest.IsGift), NoticeBadgeType.Still);
        eggDetail.Show(chosen);
    }

    protected override void OnCreated() => eggDetail.Window = this;

    private void Press(EggSlotData nest)
    {
        if (nest.status == EggStatus.Empty)
        {
            eggs[Store.slots.IndexOf(nest)].Explain();
            return;
        }
        chosen = nest;
        Refresh();
    }

    /// <summary>Its button says "Open" or "Hatch".</summary>
    private void Act(EggSlotData nest)
    {
        chosen = nest;
        if (nest.status == EggStatus.Hatched)
        {
            EggSteps.OpenAllLike(nest, Refresh);
            return;
        }
        // Where a hired place has ended since the last look, the egg now says that it has to wait.
        EggSteps.Hatch(nest);
        Refresh();
    }
}
