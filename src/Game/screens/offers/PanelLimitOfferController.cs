using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One ship from the store, offered for a while: with what it can do at the stars that it comes with.</summary>
public sealed class PanelLimitOfferController : IPopupController
{
    private FormationPrefabHolder formationUiLoader;
    private Image rays, glow;
    private Text txtName, txtDesc, vipPointText;
    private UIStarListV3 imgStars;

    /// <summary>By the operators' layout: skills and bonuses in one row (1), in two frames (2), or not at all.</summary>
    private SceneObject horOptionObject, vertOptionObject, horLayout, vertSkillLayout, vertBonusLayout;

    private Template detailItemTemplate;
    private readonly List<UIItemSimple> skills = [], bonuses = [];

    private MountDetail shipDetail;
    private int levelIndex;
    private Action<bool>? callbackResult;

    /// <param name="shipProduct">Of the store.</param>
    /// <param name="level">At which it is offered, for reports.</param>
    /// <param name="result">Whether the player has the ship now.</param>
    public static void Offer(string shipProduct, int level, Action<bool>? result = null)
    {
        var ship = DataManager.Instance.mountData.listMountDetail.Find(ship => shipProduct != "" && ship.myInfo.iapProductID == shipProduct);
        if (ship is not { hasSummoned: false, myInfo: { supportUnlockByAds: false, supportTokenEvent: false } } || StoreGoods.Find(shipProduct) is not { IsOpen: true })
            result?.Invoke(false);
        else
            PopupManager.Instance.Open<PanelLimitOfferController>("popups/ship-offer", popup => popup.Init(ship, level, result), otherwise: () => result?.Invoke(false));
    }

    public void OnButtonBuyClicked()
    {
        if (isClosing || StoreGoods.Find(shipDetail.myInfo.iapProductID) is not { } deal)
            return;
        Purchase.Start(deal, given =>
        {
            if (given == null)
                return;
            Report("level_ship_offer_complete", shipDetail.myInfo.mountName);
            var (ship, result) = (shipDetail, callbackResult);
            callbackResult = null;
            Close();
            PopupManager.Instance.CreatePopupShipRewardEvent(ship, () => result?.Invoke(true));
        }, shows: false);
    }

    protected override void OnClosed()
    {
        if (callbackResult is not { } result)
            return;
        callbackResult = null;
        Report("level_ship_offer_complete", "None");
        result(false);
    }

    private void Init(MountDetail ship, int level, Action<bool>? result)
    {
        var info = ship.myInfo;
        (shipDetail, levelIndex, callbackResult) = (ship, level, result ?? (_ => { }));
        formationUiLoader.Show(ship.GetCurrentModelInfo());
        rays.Palette = glow.Palette = ship.element.ToString();
        txtName.Content = Markup.Named(ship.element, info.mountName);
        imgStars.StartShow(info.basicLevelEvolution);
        txtDesc.Content = FBUtils.SafeStringFormat(Terms.Get("UI/LimitedOfferDesc"), info.mountName);
        int points = GameInformation.instance.GetShipVipPoint(ship.mountType);
        vipPointText.Content = points > 0 ? FBUtils.SafeStringFormat(Terms.Get("Offer/BringsPoints"), Markup.Amount(ItemInfo.ItemID.vipPoint, points)) : "";
        ShowSkills(info, RemoteTables.Read(FirebaseRemoteConfigKey.kLimitOfferLayout, 2));
        Report("level_ship_offer_popup", info.mountName);
        TakeBackKey("PanelLimitOfferController_Close", Close);
        Show();
    }

    private void ShowSkills(IMountInfo info, int layout)
    {
        (horOptionObject.Active, vertOptionObject.Active) = (layout == 1, layout == 2);
        List<(Picture? Icon, string Name, string About)> abilities =
        [
            .. info.activeSkill.skillsInfo.Where(IsThere).Select(skill => (skill.info.spriteAvatar, skill.info.myName, skill.info.description)),
            .. info.passiveSkill.skillsInfo.Where(IsThere).Select(skill => (skill.info.avatar, skill.info.myName, skill.info.description)),
        ];
        List<(Picture? Icon, string Name, string About)> effects = [.. info.bonusEffectData.effectsInfo.Where(IsThere)
            .Select(effect => (effect.info.Avatar, effect.info.Name, effect.info.Description))];
        if (layout == 1)
            ShowRow(skills, [.. abilities, .. effects], horLayout);
        else if (layout == 2)
        {
            ShowRow(skills, abilities, vertSkillLayout);
            ShowRow(bonuses, effects, vertBonusLayout);
        }

        bool IsThere<T>(StackInfo<T> entry) where T : DataAsset => entry.levelEvolutionCanBeUnlocked <= info.basicLevelEvolution;
    }

    private void ShowRow(List<UIItemSimple> row, List<(Picture? Icon, string Name, string About)> things, SceneObject holder) =>
        row.Show(things.Count, detailItemTemplate, holder, (item, i) => item.SetValue(things[i].Icon, 0, name: things[i].Name, description: things[i].About));

    private void Report(string name, string ship) => ApplicationManager.LogEvent(name, ("ship", ship), ("level", levelIndex));
}
