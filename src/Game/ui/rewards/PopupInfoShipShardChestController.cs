/*
 * Lists the shards a chest can give, each with its chance, and shows how far the chest's
 * guarantees have counted. Init picks the reward table, builds the rows and stores the chest.
 * While the popup is enabled, two events make it read the counters again from the shop data. They
 * touch only the guarantee text, as the rows are built in Init alone.
 */
#nullable disable
using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Every ship whose shards a chest can hold, with its chance, and what the chest is sure to bring soon.</summary>
public sealed class PopupInfoShipShardChestController : IPopupController
{
    private Text txtName;
    private Text txtYouHaveValue;
    private Text guaranteeText;
    private Template rowTemplate;
    private SceneObject listHolder;
    private List<RectFrame> rows = [];
    private ItemInfo.ItemID chest;

    public void Init(ItemInfo.ItemID chestId, TooltipText text)
    {
        // Stored before UpdateGuaranteeText runs, which takes the chest from this field both here
        // and when an event arrives.
        chest = chestId;
        txtName.Content = text.Name;
        txtYouHaveValue.Content = text.Description;
        var tables = GameInformation.instance.listResourceInfo;
        var table = chest == ItemInfo.ItemID.event01ShipShardChest ? tables.event01ShipChestRewardInfo.event01ShipChestInfo : tables.shipShardChest1RewardInfo.shipShardItem;
        // Rows with a rate of 0 are left out. The sort is stable, so ships of equal rarity keep
        // the order of the table, and a row for which no ship is found has a null rarity and comes
        // last.
        ShowRows([.. table.rewards.Where(row => row.rate > 0).OrderByDescending(row => GameInformation.instance.GetMountInfoByItemId(row.itemId)?.basicRarity)]);
        UpdateGuaranteeText();
        TakeBackKey("PopupInfoController_Close", Close);
        Show();
    }

    protected override void OnEnabled()
    {
        EventSystemServiceStatic.AddListener(this, GameConstant.OnUpdateChestShipShardGuarantee, OnGuaranteeChanged);
        EventSystemServiceStatic.AddListener(this, GameConstant.OnUpdateEventShipShardGuarantee, OnGuaranteeChanged);
    }

    protected override void OnDisabled()
    {
        EventSystemServiceStatic.RemoveListener(this, GameConstant.OnUpdateChestShipShardGuarantee, OnGuaranteeChanged);
        EventSystemServiceStatic.RemoveListener(this, GameConstant.OnUpdateEventShipShardGuarantee, OnGuaranteeChanged);
    }

    private void ShowRows(List<RewardEvent01ShipChestInfoRow> shards)
    {
        // Rates are weights, not percentages, so each is divided by the sum of the rows shown.
        // Rates of 1, 3 and 4 give 12.50%, 37.50% and 50.00%.
        float sum = shards.Sum(row => row.rate);
        rows.Show(shards.Count, rowTemplate, listHolder, (row, i) =>
        {
            row.Object.GetInChildren<RewardCellController_v2>().SetData(new(new StackableItemData(shards[i].itemId, shards[i].quantity)));
            row.Object.Find("Chance").Get<Text>().Content = string.Create(CultureInfo.InvariantCulture, $"{shards[i].rate * 100 / sum:0.00}%");
        });
    }

    private void OnGuaranteeChanged(object[] args) => UpdateGuaranteeText();

    private void UpdateGuaranteeText()
    {
        bool isOn = RemoteTables.IsOn(FirebaseRemoteConfigKey.kEnableGuaranteeEvent01ShipShardChest);
        // Without a chest or with the switch off there are no lines, and the empty text then hides
        // its object below.
        var lines = isOn && chest != default
            ? DataManager.Instance.shopData.GetGuaranteeData(chest).Select(entry => $"{Terms.Get("Item/GuaranteeRarity")} <color=#FFDC00>{entry.currentCounter} / {entry.openNeed}</color>")
            : [];
        guaranteeText.Content = string.Join("<br>", lines);
        guaranteeText.Object.Active = guaranteeText.Content != "";
    }
}
