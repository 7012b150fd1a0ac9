using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Other pieces are given up to raise one by a level. Price and chance are told before; all of it is gone even if it fails.</summary>
public sealed class UIMountDetailEquipmentUpgrade_Controller : PanelController
{
    /// <summary>Set before it opens.</summary>
    public EquipmentItemData equipmentDetail;

    /// <summary>Pieces that are given up at first, if the player agrees. Set before it opens.</summary>
    public List<EquipmentItemData> proposed = [];

    private GearEstimate upgradeEstimate;

    /// <summary>What is given up.</summary>
    private List<UIMountDetailEquipmentListScrollviewRowItem_Controller> upgradeSelectedList = [];

    /// <summary>The list of what could be given up.</summary>
    private UIMountDetailEquipmentListScrollviewController upgradeScrollview;

    private List<UseUpgradeTicketButton> upgradeTicketButtons = [];

    // The chance without tickets lies over the chance with them.
    private Slider barChance;
    private Slider barWithTickets;
    private Text textSuccessRate;
    private Text textUpgradeGuide;
    private Button buttonSubmit;

    private readonly List<EquipmentItemData> listEquipmentDetail = [];
    private bool isUpgrading;

    private List<ItemInfo.ItemID> Tickets => [.. upgradeTicketButtons.Where(button => button.IsOn).Select(button => button.Item)];

    private Deal NextLevel => equipmentDetail.NextLevel([.. listEquipmentDetail], Tickets);

    public override void PanelWillOpen()
    {
        base.PanelWillOpen();
        ChooseNothing();
    }

    public override void PanelWillAppear()
    {
        base.PanelWillAppear();
        isUpgrading = false;
        upgradeEstimate.Show(equipmentDetail);
        RefreshLists(appears: true);
        foreach (var piece in Candidates().FindAll(proposed.Contains).Take(EquipmentItemData.mostSacrifices))
            Add(piece);
        proposed = [];
    }

    protected override void ShowChanges()
    {
        if (!isUpgrading)
            RefreshLists(appears: false);
    }

    public override void PanelDidAppear()
    {
        base.PanelDidAppear();
        // It was given up elsewhere, to make room.
        if (!DataManager.Instance.inventoryData.equipments.Contains(equipmentDetail))
            MainMenuScreenController.Current.GoBack();
    }

    public void OnClickButtonUpgrade()
    {
        if (isUpgrading)
            return;
        if (NextLevel.Missing is { } missing && !equipmentDetail.IsLevelMax() && listEquipmentDetail.Count > 0)
        {
            Purchase.PromptFor(missing, closed: RefreshChance);
            return;
        }
        var given = listEquipmentDetail.ConvertAll(piece => piece.myInfo.icon);
        int level = equipmentDetail.level;
        // The new power would tell the end before it is seen.
        CalculateDps.ignoreCheckUpdate = true;
        try
        {
            Purchase.Start(NextLevel, paid =>
            {
                if (paid != null)
                    StartRoutine(ShowUpgrade(given, isWon: equipmentDetail.level > level));
            }, shows: false);
        }
        finally
        {
            CalculateDps.ignoreCheckUpdate = false;
        }
    }

    public void ButtonBackOnClicked()
    {
        if (!isUpgrading)
            MainMenuScreenController.Current.GoBack();
    }

    protected override void OnCreated()
    {
        upgradeScrollview.Chosen = listEquipmentDetail;
        upgradeScrollview.callbackOnClickEquipment = piece =>
        {
            if (listEquipmentDetail.Contains(piece))
                TakeBack(piece);
            else
                Add(piece);
        };
        foreach (var button in upgradeTicketButtons)
            button.onChangeCb = () => Use(button);
        foreach (var place in upgradeSelectedList)
            place.callbackOnClick = Choose;
    }

    private IEnumerator ShowUpgrade(List<Picture> given, bool isWon)
    {
        isUpgrading = true;
        // Who went elsewhere now would never be told whether it has held.
        using var touches = ScreenOverlayCanvasManager.Instance.HoldTouches(this);
        List<SceneObject> places = [.. upgradeSelectedList.Take(given.Count).Select(place => place.Place)];
        var show = Moment.Play(isWon ? "gear-won" : "gear-lost", upgradeEstimate.Place, () =>
        {
            upgradeEstimate.ShowUpgradeResult();
            Say(isWon ? "UI/UpgradeSuccessfully" : "UI/UpgradeFailed", isWon ? Markup.Gain : Markup.Lack);
            CalculateDps.CheckUpdate(false, true);
        }, from: places, pictures: given);
        ChooseNothing();
        RefreshLists(appears: false);
        if (isWon)
        {
            ApplicationManager.LogEvent("equipment_upgrade", ("equipment_type", equipmentDetail.infoId), ("level", equipmentDetail.level), ("player_lv", DataManager.Instance.playerData.level));
        }
        yield return show;
        isUpgrading = false;
    }

    private void ChooseNothing()
    {
        listEquipmentDetail.Clear();
        upgradeTicketButtons.ForEach(button => button.DoReset());
    }

    private void Add(EquipmentItemData piece)
    {
        if (isUpgrading)
            return;
        string? refusal = equipmentDetail.IsLevelMax() ? "Error/MaxLevel"
            : NextLevel is { IsOpen: true, Changes: [{ Chance: >= 1 }] } ? "Error/NoMoreEquipmentNeeded"
            : listEquipmentDetail.Count >= EquipmentItemData.mostSacrifices ? "Error/CantAddMoreEquipment" : null;
        if (refusal != null)
        {
            PopupManager.Instance.CreateToast(Terms.Get(refusal));
            return;
        }
        listEquipmentDetail.Add(piece);
        upgradeEstimate.Show(equipmentDetail);
        RefreshLists(appears: false);
    }

    /// <summary>What would be used up for nothing goes back.</summary>
    private void TakeBackNeedless()
    {
        if (NextLevel is not { IsOpen: true, Price: var price })
            return;
        listEquipmentDetail.RemoveAll(piece => !price.Exists(part => part.equipment == piece));
        upgradeTicketButtons.FindAll(button => button.IsOn && !price.Exists(part => part.item?.infoId == button.Item)).ForEach(button => button.DoReset());
    }

    /// <summary>One that makes nothing likelier goes back at once.</summary>
    private void Use(UseUpgradeTicketButton ticket)
    {
        bool isWanted = ticket.IsOn;
        RefreshLists(appears: false);
        if (isWanted && !ticket.IsOn)
            PopupManager.Instance.CreateToast(Terms.Get("Gear/CannotFail"));
    }

    /// <summary>A piece goes back; an empty place takes the weakest there is.</summary>
    private void Choose(UIMountDetailEquipmentListScrollviewRowItem_Controller place)
    {
        if (place.equipmentDetail is { } piece)
            TakeBack(piece);
        else if (Candidates().Find(other => !listEquipmentDetail.Contains(other)) is { } weakest)
            Add(weakest);
        else if (!isUpgrading)
            PopupManager.Instance.CreateToast(Terms.Get("UI/NoEquipmentAvailable"));
    }

    private void TakeBack(EquipmentItemData piece)
    {
        if (isUpgrading)
            return;
        listEquipmentDetail.Remove(piece);
        RefreshLists(appears: false);
    }

    private List<EquipmentItemData> Candidates()
    {
        var wearers = DataManager.Instance.mountData.Wearers();
        return DataManager.Instance.inventoryData.equipments
            .FindAll(piece => piece != equipmentDetail && !wearers.ContainsKey(piece.id)).In(GearOrder.WeakestFirst);
    }

    private void RefreshLists(bool appears)
    {
        // Some may have gone elsewhere meanwhile, and tickets may have come.
        var inventory = DataManager.Instance.inventoryData.equipments;
        listEquipmentDetail.RemoveAll(piece => !inventory.Contains(piece));
        upgradeTicketButtons.ForEach(button => button.Refresh());
        TakeBackNeedless();
        upgradeScrollview.Show(Candidates(), appears: appears);
        for (int i = 0; i < upgradeSelectedList.Count; i++)
            upgradeSelectedList[i].Show(i < listEquipmentDetail.Count ? listEquipmentDetail[i] : null);
        RefreshChance();
    }

    private void RefreshChance()
    {
        bool isComplete = equipmentDetail.IsLevelMax(), isReady = !isComplete && listEquipmentDetail.Count > 0;
        float chance = isReady ? equipmentDetail.UpgradeSuccessRate(listEquipmentDetail) : 0;
        float total = isReady ? Math.Min(100, chance + EquipmentItemData.ExtraSuccessRate(Tickets)) : 0;
        barChance.NormalizedValue = chance / 100;
        barWithTickets.NormalizedValue = total / 100;
        textSuccessRate.Content = isReady ? string.Create(Terms.Culture, $"{total:0.#}%") : "";
        textSuccessRate.Color = Color.Parse(total > chance ? Markup.Gain : "#FFF3D6");
        Say(isComplete ? "Error/MaxLevel" : !isReady ? "Gear/UpgradeGuide" : total < 100 ? "Gear/UpgradeWarning" : "Gear/UpgradeSure", "#DCD4FA");
        buttonSubmit.Interactable = isReady;
        buttonSubmit.Get<ShowPopUpIfButtonIsDisable>()!.message = isComplete ? "Error/MaxLevel" : "Error/NotEnoughEquipmentSacrifice";
        string words = Terms.Get(isComplete ? "MountPetDetail/Complete" : isReady ? "MountPetDetail/Upgrade" : "Gear/ChoosePieces");
        buttonSubmit.ShowPrice(words, isReady ? string.Join("  ", PriceParts()) : "", NextLevel.Missing == null);
    }

    private void Say(string term, string colour)
    {
        textUpgradeGuide.Content = Terms.Get(term);
        textUpgradeGuide.Color = Color.Parse(colour);
    }

    /// <summary>Gold and diamonds; the pieces and tickets lie there to see.</summary>
    private IEnumerable<string> PriceParts() =>
    [
        Markup.Price("gold", equipmentDetail.GoldNeedToUpgrade(), DataManager.Instance.playerData.gold),
        Markup.Price("diamond", equipmentDetail.DiamondNeedToUpgrade(), DataManager.Instance.playerData.diamond),
    ];
}
