using System.Collections;
using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A piggy bank: what is in it, how it got there, and the button that opens it. The one that saves and those that battles fill look alike.</summary>
public sealed class PiggyBankUIController : PanelController, IScreenPlaces
{
    private const float FillTime = 1.3f;
    private const float SmallScale = 0.84f;

    /// <summary>That the buttons come up where no other banks stand above them.</summary>
    private const float Raised = 130;

    private const float HopTime = 0.5f, HopHeight = 70;

    /// <summary>Of one bank after the other.</summary>
    private static readonly string[] palettes = ["confirm", "danger", "primary"];

    private Text txtTitle, textDiamond, textDescription, txtTime;
    private Image piggyIcon;

    /// <summary>Glows behind a full one.</summary>
    private SceneObject glowDiamond;

    private WorthTag worth;

    private Slider diamondSlider;
    private Button btnBreak;

    /// <summary>Small ones can stand side by side.</summary>
    private Button btnPrevious, btnNext;

    private RvAdButton btnRV;
    private Template piggyPrefab;
    private SceneObject piggies;
    private readonly List<PiggyView> views = [];

    private readonly Countdown countdown = new();
    private float floor, floorOfButtons;
    private bool isSmall;
    private IPiggyBank? bank;

    private static DataManager Save => DataManager.Instance;

    public void GoTo(ScreenID place, bool forceSetTab) => (isSmall, bank) = (place == ScreenID.SmallPiggy, null);

    public override void PanelWillAppear()
    {
        base.PanelWillAppear();
        bank ??= isSmall ? MetaEvent_PiggyBank_Stage.Shown.FirstOrDefault() : Save.metaEvent_20_Data;
        if (bank == null)
        {
            StartRoutine(Leave());
            return;
        }
        DotNotifyManager.AddWatched(isSmall ? RewardAd_Type.PiggyBank_Stage : RewardAd_Type.PiggyBank);
        HomePanelController.HAS_READ_PIGGY_BANK = true;
        ShowBank();
    }

    protected override void ShowChanges() => Refresh();

    public void OnCloseClicked() => MainMenuScreenController.Current.GoBack();

    public void OnBreakClick()
    {
        if (bank == null || StoreGoods.Find(bank.Product) is not { } deal)
            return;
        Purchase.Start(deal, given =>
        {
            if (given == null)
                return;
            AudioManager.PlaySound("ui/piggy-open");
            GoodsFlight.Play(given, piggyIcon.Object, GoodsFlight.PursesBeside(Object));
            Refresh();
        }, shows: false);
    }

    public void OnPreviousClicked() => Turn(-1);

    public void OnNextClicked() => Turn(1);

    private void Turn(int step)
    {
        if (Beside(step) is not { } other)
            return;
        bank = other;
        ShowBank();
    }

    /// <summary>There is none on some days of the week.</summary>
    private IEnumerator Leave()
    {
        yield return null;
        PopupManager.Instance.CreateToast(Terms.Get("UI/NoEventUnlockShip"));
        OnCloseClicked();
    }

    private void ShowBank()
    {
        diamondSlider.SetSilently(0);
        Refresh();
        countdown.Start(this, bank!.Ends, _ => { }, OnCloseClicked);
    }

    /// <summary>Null where there is none.</summary>
    private MetaEvent_PiggyBank_Stage? Beside(int step) => bank is MetaEvent_PiggyBank_Stage here
        ? MetaEvent_PiggyBank_Stage.Shown.Where(other => Math.Sign(other.myType - here.myType) == step).MinBy(other => step * (other.myType - here.myType)) : null;

    protected override void OnCreated() => (floor, floorOfButtons) = (piggyIcon.Object.Frame!.Y, btnBreak.Object.Parent!.Frame!.Y);

    private void OnWatchRVClick() => Purchase.Start(IPiggyBank.GiftOf(bank!), given =>
    {
        if (given == null)
            return;
        AudioManager.PlaySound("ui/piggy-coin");
        Refresh();
    });

    /// <summary>It cannot eat any more.</summary>
    private void Hop()
    {
        AudioManager.PlaySound("ui/piggy-hop");
        var place = piggyIcon.Object.Frame!;
        Tween.Value(0, 1, HopTime, way => place.Y = floor + HopHeight * MathF.Sin(way * MathF.PI)).LinkTo(piggyIcon);
    }

    /// <summary>That come with the diamonds.</summary>
    private string VipPoints => StoreGoods.Find(bank!.Product)?.Goods.Find(good => good.item?.infoId == ItemInfo.ItemID.vipPoint) is { } points
        ? $"<size=62%>  +{Markup.Amount(ItemInfo.ItemID.vipPoint, points.item.quantity)}</size>" : "";

    private void Refresh()
    {
        if (bank == null)
            return;
        txtTitle.Content = bank.Title;
        (btnPrevious.Object.Active, btnNext.Object.Active) = (Beside(-1) != null, Beside(1) != null);
        int place = Math.Min(bank.Place, bank.Limits.Count - 1), look = bank is MetaEvent_PiggyBank_Stage small ? small.myType - IEventData.Type.MetaEvent_PiggyBankStage_1 : place;
        piggyIcon.Palette = palettes[Math.Min(look, palettes.Length - 1)];
        piggyIcon.Object.LocalScale = new(bank is MetaEvent_PiggyBank_Stage ? SmallScale : 1);
        if (bank.IsFull && !glowDiamond.Active)
            Hop();
        glowDiamond.Active = bank.IsFull;
        textDiamond.Content = bank.IsOver
            ? Terms.Get("Events/PiggyThanks")
            : string.Create(CultureInfo.InvariantCulture,
                $"<icon=ui/icons/diamond> {bank.Told}<size=62%><color=#DCD4FA> {FBUtils.SafeStringFormat(Terms.Get("Events/PiggyOf"), bank.Limit)}</color></size>{VipPoints}");
        worth.Show(!bank.IsOver && bank.Worth > 1 ? $"x{bank.Worth.ToString("0.#", Terms.Culture)}" : "");
        diamondSlider.Object.Active = !bank.IsOver;
        Tween.KillAll(diamondSlider);
        Tween.Value(diamondSlider.NormalizedValue, bank.IsOver ? 0 : bank.Saved / bank.Limit, FillTime, share => diamondSlider.NormalizedValue = share).Eased(Ease.InOutQuart).LinkTo(diamondSlider);
        textDescription.Content = bank.IsOver ? Terms.Get("Events/PiggyAllOpen") : bank.IsFull ? Terms.Get("Events/PiggyBank_Full") : bank.How;
        txtTime.Content = FBUtils.SafeStringFormat(Terms.Get("Events/PiggyUntil"), FBUtils.MomentText(bank.Ends));
        txtTime.Object.Active = !bank.IsOver;
        piggies.Active = bank.Limits.Count > 1;
        btnBreak.Object.Parent!.Frame!.Y = floorOfButtons + (piggies.Active ? 0 : Raised);
        views.Show(bank.Limits.Count > 1 ? bank.Limits.Count : 0, piggyPrefab, piggies, (view, i) => view.Show(bank.Limits[i], i - bank.Place, palettes[Math.Min(i, palettes.Length - 1)]));
        btnBreak.Object.Active = !bank.IsOver;
        btnBreak.Interactable = bank.IsFull;
        btnBreak.Caption = bank.IsFull ? Terms.Get("Events/PiggyOpen") : Markup.Priced(Terms.Get("Events/PiggyOpen"), Terms.Get("Events/PiggyWhenFull"));
        btnRV.Object.Active = !bank.IsOver && !bank.IsFull;
        btnRV.Load(bank.Gift, OnWatchRVClick, () => IPiggyBank.GiftOf(bank), () => Markup.Times($"+{bank.GiftSize} {Markup.Icon("diamond")}", bank.GiftsAtOnce));
    }
}

/// <summary>One of the banks that follow each other.</summary>
public sealed class PiggyView : Component
{
    private Image picture;
    private Text txtLimit;
    private SceneObject tick, here;

    /// <param name="turn">Below 0 it is open, at 0 it fills, above it is still to come.</param>
    public void Show(int limit, int turn, string palette)
    {
        picture.Palette = palette;
        picture.Color = Color.White.Faded(turn > 0 ? 0.33f : 1);
        txtLimit.Content = Constant.FormatMoneyDisplay(limit);
        (tick.Active, here.Active) = (turn < 0, turn == 0);
    }
}
