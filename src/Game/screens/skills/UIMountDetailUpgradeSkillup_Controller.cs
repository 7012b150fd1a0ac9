using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A skill of a ship now and with its next level, and what that takes. What is missing has its places below.</summary>
public sealed class UIMountDetailUpgradeSkillup_Controller : IPopupController
{
    private Text textTitle;
    private Image imageIcon;
    private UIEstimateControllerNumber levelController;
    private UIEstimateControllerNumber statController;
    private CostRow soulStoneController;
    private CostRow goldController;

    /// <summary>Leads to where there are more soul stones.</summary>
    private WayRows ways;
    private Button buttonFreeStones;
    private Button buttonSubmit;

    private MountDetail mountDetail;
    private Func<ShipSkillView> skill;
    private bool isUpgrading;

    /// <param name="newSkill">As it is whenever it is asked.</param>
    public void Init(MountDetail ship, Func<ShipSkillView> newSkill)
    {
        (mountDetail, skill, isUpgrading) = (ship, newSkill, false);
        Refresh();
        TakeBackKey("UIMountDetailUpgradeSkillup_Controller_Close", Close);
        Show();
    }

    public void OnClickButtonSubmit()
    {
        if (isUpgrading)
            return;
        isUpgrading = true;
        Purchase.Start(skill().NextLevel, paid =>
        {
            isUpgrading = paid != null;
            if (isUpgrading)
                performance.Restart(this, ShowUpgrade());
        }, shows: false);
    }

    public void OnClickButtonFreeStones() => PopupManager.Instance.Open<UIMountDetailQuickEarnShards_Controller>(
        "popups/free-stones", popup => popup.Init(mountDetail, skill().Name, skill().NextLevel.Price[0].item.quantity, RefreshEarnShards));

    protected override void OnEnabled() => EventSystemServiceStatic.AddListener(this, GameConstant.REFRESH_CURRENCY, OnPurseChanged);

    protected override void OnDisabled() => EventSystemServiceStatic.RemoveListener(this, GameConstant.REFRESH_CURRENCY, OnPurseChanged);

    private void OnPurseChanged(object[] args) => RefreshEarnShards();

    private void RefreshEarnShards()
    {
        if (IsOpen && !isUpgrading)
            Refresh();
    }

    private IEnumerator ShowUpgrade()
    {
        var now = skill();
        ApplicationManager.LogEvent("pombrel_skill_up", ("level", now.Level), ("skill_id", now.Kind), ("ship_id", mountDetail.mountType), ("player_lv", DataManager.Instance.playerData.level));
        yield return Moment.Play("skill-raised", imageIcon.Object, ShowSkill, from: [soulStoneController.Picture], pictures: [mountDetail.mySoulStoneInfo.icon]);
        isUpgrading = false;
        Close();
    }

    private void Refresh()
    {
        ShowSkill();
        var price = skill().NextLevel is { IsOpen: true } next ? next.Price[0].item : null;
        bool hasStones = price != null && mountDetail.soulStone >= price.quantity;
        ways.Object.Active = price != null && !hasStones;
        if (ways.Object.Active)
            ways.Show(price!.infoId);
        buttonFreeStones.Object.Active = ways.Object.Active && mountDetail.FreeStones.IsOpen;
        // Gold that is missing has a prompt of its own, behind the button.
        buttonSubmit.Interactable = buttonSubmit.IsMain = hasStones;
        buttonSubmit.Caption = Terms.Get(price == null ? "MountPetDetail/Complete" : "MountPetDetail/Upgrade");
    }

    /// <summary>All that changes while it is raised: the popup keeps its size.</summary>
    private void ShowSkill()
    {
        var view = skill();
        var next = view.NextLevel;
        textTitle.Content = view.Name;
        imageIcon.Picture = view.Icon;
        levelController.Show(Terms.Get("MountPetDetail/LevelCount"), Markup.Number(view.Level), next.IsOpen ? Markup.Number(view.Level + 1) : "");
        statController.Show(view.StatName, view.ValueAt(view.Level), next.IsOpen ? view.ValueAt(view.Level + 1) : "");
        var coins = ItemInfo.Of(ItemInfo.ItemID.gold);
        int PriceOf(int part) => next.IsOpen ? next.Price[part].item.quantity : 0;
        soulStoneController.Show(mountDetail.mySoulStoneInfo.icon, Terms.Get("MountPetDetail/ShipPartName"), mountDetail.soulStone, PriceOf(0), mountDetail.element.ToString());
        goldController.Show(coins.icon, coins.myName, DataManager.Instance.playerData.gold, PriceOf(1));
    }
}
