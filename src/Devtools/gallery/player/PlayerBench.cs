using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>
/// Tries out everything that a player can own and change. Each child of the pages is a tab: add yours to the scene
/// gallery/player, and call <see cref="Refresh"/> after a change. The player is the one of the game, and is saved, until another page
/// of the gallery makes one up.
/// </summary>
public sealed class PlayerBench : Component
{
    private Template tab;
    private SceneObject tabs, pages;
    private Text gold, diamond, stamina, parts, summary;
    private Slider exp;

    /// <summary>Tells the shown page that something changed.</summary>
    public event Action Changed;

    protected override void OnCreated()
    {
        DataManager.Init();
        DateTimeHelper.Instance.StartCountdowns();
        ApplicationManager.SetServerDate(DateTimeHelper.Instance.GetTimeNow());
    }

    protected override void OnStarted()
    {
        foreach (var page in pages.Children)
        {
            var toggle = tab.Instantiate<Toggle>(tabs);
            toggle.Caption = page.Name;
            toggle.Changed = page.SetActiveEx;
            toggle.On = page == pages.Children[0];
        }
        Refresh();
        if (DataManager.savingSuspended)
            PopupManager.Instance.CreateToast("Another page has made this player up: nothing is saved");
    }

    public void Refresh()
    {
        var save = DataManager.Instance;
        var player = save.playerData;
        gold.Content = FBUtils.ConvertFloatToString(player.gold);
        diamond.Content = FBUtils.ConvertFloatToString(player.diamond);
        stamina.Content = $"{player.staminaInfo.stamina}/{player.maxStamina}";
        parts.Content = FBUtils.ConvertFloatToString(player.genericShipPart);
        exp.Value = GameInformation.instance.ShareOfLevel(player.level, player.exp);
        string rank = Terms.Get(NavyRankInfo.Instance.list[NavyRankData.GetCurrentRankIndex()].rankNameLocalizeId);
        summary.Content = $"Level {player.level}   VIP {player.vipData.vipLevel}   {rank}, {NavyRankData.GetCurrentPoint()} points   "
            + $"Power <b><color=#FFD97A>{FBUtils.ConvertFloatToString(CalculateDps.GetDpsTeam(save.mountData.currentMountDetail))}</color></b>";
        Changed?.Invoke();
    }

    private void NewPlayer()
    {
        DataManager.ResetToDefault();
        Refresh();
    }

    private void Enrich()
    {
        var save = DataManager.Instance;
        foreach (var item in new[] { ItemInfo.ItemID.gold, ItemInfo.ItemID.Shard_Fire, ItemInfo.ItemID.Shard_Water, ItemInfo.ItemID.Shard_Wood })
            save.inventoryData.AddStackableItem(item, 100_000);
        save.inventoryData.AddStackableItem(ItemInfo.ItemID.diamond, 1000);
        save.mountData.listMountDetail.ForEach(ship => ship.soulStone += 500);
        Refresh();
    }
}
