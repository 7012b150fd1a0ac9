using Cindertide.Engine;
using Source = Cindertide.Game.EggStoreData.ESOURCE_INCREASE_SLOT;

namespace Cindertide.Game;

/// <summary>Where the room to hatch several eggs at the same time comes from, and where there is more.</summary>
public sealed class EggGetSlotControllerV2 : IPopupController
{
    private static readonly Source[] forGood = [Source.IAP_01, Source.IAP_02, Source.IAP_03];

    private Text titleText;

    /// <summary>One for each source, in the order of the list.</summary>
    private List<RowSlotTimeBox> SlotIncreaseOpener = [];

    /// <summary>Shows the new place in large before it flies to its row.</summary>
    private UnlockItemAnimation newPlace;

    private Action changed;

    private static EggStoreData Store => DataManager.Instance.inventoryData.eggStoreData;

    /// <param name="changed">There is more room now.</param>
    public void Init(Action changed)
    {
        this.changed = changed;
        RefreshData();
        TakeBackKey("EggGetSlotController", Close);
        Show();
    }

    protected override void ShowChanges() => RefreshData();

    /// <summary>Of those that stay for good, only the next one is on offer.</summary>
    private void RefreshData()
    {
        titleText.Content = FBUtils.SafeStringFormat(Terms.Get("EggDetail/WarmPlaces"), Store.maxNumberOfHatchingEgg, EggStoreData.MAX_SLOT);
        var next = Array.Find(forGood, source => !Store.IsActiveExtraSource(source));
        foreach (var row in SlotIncreaseOpener)
        {
            row.Object.Active = row.IsActive || row.CanCome && (!forGood.Contains(row.Source) || row.Source == next);
            row.RefreshSlot(RefreshData, PlayAnimUnlock);
        }
    }

    private void PlayAnimUnlock(RowSlotTimeBox row)
    {
        RefreshData();
        changed();
        newPlace.PlayAnimUnlock(row.Icon.Picture, Terms.Get("UI/TimedBoxSlot") + " +1", row.Icon.Object.Frame);
    }
}

/// <summary>One place to hatch.</summary>
public sealed class RowSlotTimeBox : Component
{
    private Image icon;
    private Text txtDesc;

    /// <summary>A term: what it is like, until the player has it.</summary>
    private string about = "";

    private Button btnGo;
    private ShopBuyButton btnBuy;

    /// <summary>Ticks a place that is there.</summary>
    private SceneObject goActive;

    private CDTimeView cdTimer;

    public Source Source { get; private set; }

    public Image Icon => icon;

    public bool IsActive => Store.IsActiveExtraSource(Source);

    /// <summary>Now or later the player can have it.</summary>
    public bool CanCome => Place switch
    {
        ScreenID.BattlePass => MainMenuScreenController.CanGoTo(ScreenID.BattlePass) && DataManager.Instance.playerData.seasonPassData.HasPerkIncreaseTimeBoxSlot(),
        { } place => MainMenuScreenController.CanGoTo(place),
        null => true,
    };

    private static EggStoreData Store => DataManager.Instance.inventoryData.eggStoreData;

    /// <summary>Who has it elsewhere.</summary>
    private ScreenID? Place => Source switch
    {
        Source.PREMIUM_CARD or Source.SUPER_PREMIUM_CARD => ScreenID.Premium,
        Source.BATTLE_PASS_PERK => ScreenID.BattlePass,
        _ => null,
    };

    private DateTime? Ends => Source switch
    {
        Source.HIRE_SLOT => DateTimeHelper.Instance.ShownEnd(Store.HiredUntil),
        Source.PREMIUM_CARD => DataHelper.GetPremiumCardData(DataManager.Instance, GameConstant.CARD_PREMIUM_ID)?.DisplayExpireDate,
        Source.SUPER_PREMIUM_CARD => DataHelper.GetPremiumCardData(DataManager.Instance, GameConstant.CARD_SUPER_PREMIUM_ID)?.DisplayExpireDate,
        Source.BATTLE_PASS_PERK => DateTimeHelper.Instance.ShownEnd(DataManager.Instance.nextSeasonPassDate),
        _ => null,
    };

    private string Product => Config.IAPPacks.Find(pack => pack.source == Source)?.PackID ?? "";

    /// <summary>Null for a place that comes from elsewhere.</summary>
    private Deal? Offer => Source == Source.HIRE_SLOT ? Store.Hire : Product != "" ? StoreGoods.Find(Product) : null;

    private static TimeBoxConfig Config => DOTimeBoxConfig.Instance.GetConfig();

    /// <param name="changed">A place has come to its end.</param>
    /// <param name="got">The player has got this one.</param>
    public void RefreshSlot(Action changed, Action<RowSlotTimeBox> got)
    {
        bool isActive = IsActive;
        goActive.Active = isActive;
        btnGo.Object.Active = !isActive && Place != null;
        btnGo.Click = () => MainMenuScreenController.instance?.GoToScreen(Place!.Value);
        btnBuy.Object.Active = !isActive && Offer != null;
        if (btnBuy.Object.Active)
            btnBuy.Load(Offer!, () => Purchase.Start(Offer!, given =>
            {
                if (given != null)
                    got(this);
            }, shows: false));
        cdTimer.Object.Active = isActive && Ends != null;
        txtDesc.Object.Active = !cdTimer.Object.Active;
        txtDesc.Content = About(isActive);
        if (!cdTimer.Object.Active)
            return;
        cdTimer.Load(Ends!.Value, changed);
        cdTimer.Play();
    }

    private string About(bool isActive)
    {
        if (isActive)
            return Terms.Get("UI/Default");
        int chapter = StoreTable.Instance.Find(Product)?.chapter ?? 0;
        return DataManager.Instance.storyModeData.currentStage + 1 < chapter
            ? FBUtils.SafeStringFormat(Terms.Get("EggDetail/FromChapter"), chapter)
            : FBUtils.SafeStringFormat(Terms.Get(about), Config.dayHireSlot);
    }
}
