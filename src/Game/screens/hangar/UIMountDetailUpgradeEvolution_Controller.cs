using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Before a ship gets its next star: both shapes, what grows, what is new, and what it takes.</summary>
public sealed class UIMountDetailUpgradeEvolution_Controller : IPopupController
{
    private FormationPrefabHolder before;
    private FormationPrefabHolder after;
    private RectFrame arrow;
    private Image rays;
    private UIStarListV3 starsBefore;
    private UIStarListV3 starsAfter;
    private UIEstimateControllerNumber damageController;
    private UIEstimateControllerNumber levelCapController;
    private StarGiftView newSkillHolder;

    private Image imageStones;
    private Text textStones;
    private UIEstimateShipPartController progressShipPartController;
    private Text textMixed;

    private SceneObject pnlElemental;
    private Image imgElemental;
    private Text titleElemental;
    private Text txtElemental;
    private Slider barElemental;
    private Image fillElemental;

    private Button evolveButton;

    private MountDetail mountDetail;
    private Action submit;

    public void Init(MountDetail ship, Action callbackOnSubmit)
    {
        (mountDetail, submit) = (ship, callbackOnSubmit);
        UpdateEvolutionStatus();
        TakeBackKey("UIMountDetailUpgradeEvolution_Controller_Close", Close);
        Show();
    }

    /// <summary>Or to where there is more of what is missing.</summary>
    public void OnClickButtonSubmit()
    {
        if (!mountDetail.HasEnoughSoulStoneToEvolve() && mountDetail.FreeStones.IsOpen)
            PopupManager.Instance.Open<UIMountDetailQuickEarnShards_Controller>("popups/free-stones", popup => popup.Init(mountDetail, onChanged: UpdateEvolutionStatus));
        else if (!mountDetail.HasEnoughSoulStoneToEvolve())
            ApplicationManager.PromptForSoulStones(mountDetail, mountDetail.SoulStoneCanUseToEvolve(), mountDetail.numSoulStoneNeedToEvolve, evolves: true);
        else if (mountDetail.NextStar.Missing is { } missing)
            Purchase.PromptFor(missing, FBUtils.SafeStringFormat(Terms.Get("MountPetDetail/ForStar"), mountDetail.myInfo.mountName, mountDetail.levelEvolution + 1));
        else
            submit();
    }

    protected override void OnEnabled() => EventSystemServiceStatic.AddListener(this, GameConstant.REFRESH_CURRENCY, Refresh);

    protected override void OnDisabled() => EventSystemServiceStatic.RemoveListener(this, GameConstant.REFRESH_CURRENCY, Refresh);

    private static string Number(float value) => AbbrevationUtility.AbbreviateAmount((int)value);

    private static string Coloured(int held, int price) =>
        Markup.Coloured(Markup.Share(held, price), held >= price ? Markup.Gain : Markup.Lack);

    private void Refresh(object[] args)
    {
        if (IsOpen && !mountDetail.IsMaxLevelEvolution)
            UpdateEvolutionStatus();
    }

    private void UpdateEvolutionStatus() => mountDetail.CheckEvolve(StartRefresh);

    private void StartRefresh(EvolveMountResult result)
    {
        int stars = mountDetail.levelEvolution;
        ModelInfo now = mountDetail.GetModelInfo(stars), then = mountDetail.GetModelInfo(stars + 1);
        // One ship in the middle where the shape stays the same; then the arrow stands between the stars.
        bool isNewShape = now.lookPath != then.lookPath;
        before.Object.Parent!.Active = isNewShape;
        arrow.Y = isNewShape ? 24 : starsAfter.Object.Frame!.Y;
        before.Show(now);
        after.Show(then);
        after.Object.Parent!.Frame!.X = isNewShape ? 156 : 0;
        rays.Palette = mountDetail.element.ToString();
        starsBefore.StartShow(stars);
        starsAfter.StartShow(result.newLevelEvolution);
        damageController.Show(Terms.Get("MountPetDetail/Power"), Number(mountDetail.GetShipPower()), Number(mountDetail.PowerOfNextStar));
        levelCapController.Show(Terms.Get("MountPetDetail/TopLevel"), Number(mountDetail.levelMax), Number(result.newLevelCap));
        newSkillHolder.Show(result.listPassiveSkillUnlocked?.FirstOrDefault(), result.listBonusEffectUnlocked?.FirstOrDefault());
        ShowStones();
        ShowCrystals(mountDetail.GetShardEvolve().item);
        bool canEvolve = result.status == EvolveMountResult.Status.Successful;
        evolveButton.Caption = Terms.Get(canEvolve ? "MountPetDetail/Evolve"
            : result.status == EvolveMountResult.Status.NotEnoughSoulStone ? "MountPetDetail/FindStones" : "MountPetDetail/FindCrystals");
    }

    private void ShowStones()
    {
        int need = mountDetail.numSoulStoneNeedToEvolve, own = Math.Min(mountDetail.soulStone, need);
        string stone = $"soul-stone-{mountDetail.element}";
        imageStones.Picture = Assets.Load<Picture>("ui/icons/" + stone);
        textStones.Content = Coloured(mountDetail.SoulStoneCanUseToEvolve(), need);
        progressShipPartController.SetIndicatorForShipPartRequirement(mountDetail);
        int any = Math.Min(mountDetail.SoulStoneCanUseToEvolve(), need) - own;
        textMixed.Object.Active = any > 0;
        textMixed.Content = FBUtils.SafeStringFormat(Terms.Get("MountPetDetail/StonesOf"), own, mountDetail.myInfo.mountName)
            + $"  +  {Markup.Icon("soul-stone")} {FBUtils.SafeStringFormat(Terms.Get("MountPetDetail/OfAnyShip"), any)}";
    }

    private void ShowCrystals(StackableItemData price)
    {
        pnlElemental.Active = price.quantity > 0;
        if (!pnlElemental.Active)
            return;
        int held = DataManager.Instance.playerData.GetStackableItemNum(price.infoId);
        imgElemental.Picture = price.myInfo?.icon;
        titleElemental.Content = Terms.Get($"MountPetDetail/Crystals_{mountDetail.element}");
        txtElemental.Content = Coloured(held, price.quantity);
        fillElemental.Palette = mountDetail.element.ToString();
        barElemental.SetSilently(Math.Clamp(held / (float)price.quantity, 0, 1));
    }
}
