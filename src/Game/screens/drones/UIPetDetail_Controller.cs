using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One drone on a stage of its own, and all that the player does with it. Out of its shards it is still a dark shape, and can be built here.</summary>
public sealed class UIPetDetail_Controller : PanelController
{
    /// <summary>Seconds in which the price of a sold drone is seen to arrive.</summary>
    private const float TimeToPartWith = 0.9f;

    // As large as its stars make it.
    private const float Smallest = 0.7f;
    private const float Growth = 0.06f;

    private UIMountDetailBackground_Controller background;
    private PanelNameTagController nameTag;
    private FormationPrefabHolder avatar;
    private GrowingNumber power;
    private SceneObject arrows;

    private Button btnLock;
    private Image signLock;
    private Button btnSell;

    private UIPetDetailStatus_Controller statusController;

    /// <summary>Levels, and a star where they are full.</summary>
    private Button btnFeed;

    private Button btnUse;
    private Button btnSummon;

    public PetDetail petDetail;

    /// <summary>The drones to whom the arrows lead.</summary>
    public List<PetDetail> row = [];

    private bool isParting;

    private static PetData Drones => DataManager.Instance.petData;

    private static MainMenuScreenController Menu => MainMenuScreenController.Current;

    private bool IsFlying => petDetail.isSummoned && Drones.IsEquipped(petDetail);

    private bool CanEvolve => PetData.CanEvolve(petDetail.levelEvolution, petDetail.level);

    public override void PanelWillOpen()
    {
        base.PanelWillOpen();
        statusController.BeginAnew();
    }

    public override void PanelWillAppear()
    {
        base.PanelWillAppear();
        canvasGroup.TakesTouches = true;
        isParting = false;
        StartRefresh(isAnimated: false);
    }

    protected override void ShowChanges()
    {
        if (!isParting)
            StartRefresh(isAnimated: false);
    }

    public override void PanelDidAppear()
    {
        base.PanelDidAppear();
        // It was given up elsewhere, to make room.
        if (petDetail.isSummoned && !Drones.listPetDetail.Contains(petDetail))
            Menu.GoBack();
    }

    public void ButtonCloseOnClick() => Menu.GoBack();

    public void OnClickNext() => Step(1);

    public void OnClickPrevious() => Step(-1);

    public void OnClickButtonLock() => petDetail.SetLockStatus(() =>
    {
        PopupManager.Instance.CreateToast(Terms.Get(petDetail.isLocked ? "MountPetDetail/PetLocked" : "MountPetDetail/PetUnlocked"));
        StartRefresh(isAnimated: true);
    });

    public void OnClickButtonSell() => PopupManager.Instance.CreatePopupDialog(
        Constant.kWarning, FBUtils.SafeStringFormat(Terms.Get("MountPetDetail/SellPet"), Constant.FormatMoneyDisplay(petDetail.GetSalePrice())),
        Terms.Get("UI/Sell"), Constant.kCancel, okayBtnType: "red",
        onSubmit: () => Purchase.Start(petDetail.Sale(), given =>
        {
            if (given != null)
                PartWith(given);
        }, shows: false))?.SetEnableBackKey(true);

    public void OnClickButtonFeed() => DroneSteps.Grow(petDetail);

    public void OnClickButtonSkillReroll() => DroneSteps.ChangeSkills(petDetail);

    /// <summary>Beside the ship, or back home.</summary>
    public void OnClickButtonUse()
    {
        if (!IsFlying)
            DroneSteps.TakeAlong(petDetail);
        else if (Drones.currentPetOnLeftDetail == petDetail)
            Drones.SetUnEquipPetOnLeft(Menu.GoBack);
        else
            Drones.SetUnEquipPetOnRight(Menu.GoBack);
    }

    /// <summary>Beside the ship at once, without the hangar's question and without a service. Food stays at home.</summary>
    /// <param name="index">-1 for the left, 1 for the right.</param>
    public void OnClickButtonUsePetFake(int index)
    {
        if (index == -1 && !petDetail.IsFood)
            Drones.SetPetOnLeftSlot(petDetail, isFakeService: true);
        else if (index == 1 && !petDetail.IsFood)
            Drones.SetPetOnRightSlot(petDetail, isFakeService: true);
        Menu.GoBack();
    }

    public void OnClickButtonSummon() => PopupManager.Instance.WithRoom(WSRewardData.RewardType.pet, Summon, PetData.Summon(petDetail.myInfo));

    private void Summon() => Purchase.Start(PetData.Summon(petDetail.myInfo), given =>
    {
        if (given == null || Drones.GetPetDetail(given[0].pet.id) is not { } made)
            return;
        ApplicationManager.LogEvent("pet_summon_shard", ("pet_type", made.petType.ToString()), ("player_lv", DataManager.Instance.playerData.level));
        (petDetail, row) = (made, [made]);
        EventSystemServiceStatic.DispatchAll(GameConstant.OnCraftPet);
        PopupManager.Instance.ShowOpening(new(given), () =>
        {
            AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.sfxMountEvolution);
            StartRefresh(isAnimated: true);
            avatar.Flash();
        });
    }, shows: false);

    private void Step(int direction)
    {
        petDetail = row[(row.IndexOf(petDetail) + direction + row.Count) % row.Count];
        AudioManager.PlaySound("ui/ship-change");
        StartRefresh(isAnimated: true);
    }

    /// <summary>Its place is empty, the gold goes to its purse, and the player is back where he came from.</summary>
    private void PartWith(List<WSRewardData> price)
    {
        isParting = true;
        canvasGroup.TakesTouches = false;
        GoodsFlight.Play(price, avatar.Object, GoodsFlight.PursesBeside(avatar.Object));
        avatar.Show(null);
        Tween.Call(TimeToPartWith, () =>
        {
            if (isParting && isVisible)
                Menu.GoBack();
        }).InRealTime().LinkTo(this);
    }

    private void StartRefresh(bool isAnimated)
    {
        bool isOwn = petDetail.isSummoned, isFood = petDetail.IsFood;
        if (petDetail.isNew)
        {
            petDetail.isNew = false;
            ApplicationManager.enableSave = true;
        }
        background.StartSwitch(petDetail.element, isAnimated);
        nameTag.SetData(petDetail);
        if (isOwn)
            avatar.Show(petDetail.GetCurrentModelInfo());
        else
            avatar.ShowUnknown(petDetail.GetCurrentModelInfo());
        avatar.Object.LocalScale = new(Smallest + Growth * petDetail.levelEvolution);
        power.Object.Parent!.Active = !isFood;
        power.Show(CalculateDps.GetDps(petDetail), isAnimated);
        // Some may have been given up meanwhile, for this one too.
        row.RemoveAll(drone => !Drones.listPetDetail.Contains(drone));
        arrows.Active = row.Count > 1;
        btnLock.Object.Active = btnSell.Object.Active = isOwn;
        btnLock.Caption = Terms.Get(petDetail.isLocked ? "MountPetDetail/UnLock" : "MountPetDetail/Lock");
        signLock.Picture = Assets.Load<Picture>(petDetail.isLocked ? "ui/marks/lock" : "ui/icons/lock-open");
        btnSell.Interactable = petDetail.IsFree;
        statusController.StartShow(petDetail, isAnimated);
        ShowButtons(isOwn, isFood);
        EventSystemServiceStatic.DispatchAll(GameConstant.OnSeePet);
    }

    private void ShowButtons(bool isOwn, bool isFood)
    {
        btnFeed.Object.Active = isOwn && !isFood && !PetData.IsMaxLevel(petDetail.level);
        btnFeed.Caption = Terms.Get(CanEvolve ? "MountPetDetail/Merge" : "MountPetDetail/Feed");
        btnUse.Object.Active = isOwn && !isFood;
        btnUse.Caption = Terms.Get(IsFlying ? "MountPetDetail/StayHere" : "MountPetDetail/TakeAlong");
        btnUse.Interactable = IsFlying || !petDetail.IsAway;
        string whyNot = petDetail.IsAway ? DroneSteps.TellWhereIs(petDetail)
            : FBUtils.SafeStringFormat(Terms.Get(IsFlying ? "MountPetDetail/DroneFlies" : "MountPetDetail/DroneIsLocked"), petDetail.myInfo.petName);
        foreach (var button in (Button[])[btnUse, btnSell])
            button.Get<ShowPopUpIfButtonIsDisable>()!.message = whyNot;
        // The next star first, then the way into the squad for whom it needs. Nothing is golden for which no other drone can be given.
        bool feedsFirst = btnFeed.Object.Active && (CanEvolve ? Drones.CanMerge(petDetail) : IsFlying && Drones.listPetDetail.Exists(static other => other.IsFree));
        SetMain(btnFeed, feedsFirst);
        SetMain(btnUse, !feedsFirst && !IsFlying && Drones.MakesStronger(petDetail));
        btnSummon.Object.Active = !isOwn;
        if (isOwn)
            return;
        var info = petDetail.myInfo;
        int missing = info.shardRequired - Purse.Of(ItemInfo.ItemIdFromPetType(info.petType));
        if (missing > 0)
        {
            btnSummon.ShowPrice(FBUtils.SafeStringFormat(Terms.Get("MountPetDetail/FindMore"), missing), "", true);
            return;
        }
        int gold = DataManager.Instance.playerData.gold;
        btnSummon.ShowPrice(Terms.Get("MountPetDetail/Summon"), Markup.Price("gold", info.summonPrice, gold), info.summonPrice <= gold);
    }

    private static void SetMain(Button button, bool isMain)
    {
        button.IsMain = isMain;
        button.Role = isMain ? "primary" : "secondary";
    }
}
