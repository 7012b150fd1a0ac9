using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What the battle brought home, one cell for each kind of thing, and the chest that can still be opened.</summary>
public class PanelItemCollectedController : Component
{
    private const float PauseBetweenCells = 0.07f;
    private static readonly ResourceLogParams log = new("additional-chest", "null", "claim-reward");

    /// <summary>Units that the row has.</summary>
    public float room = 656;

    public float cellWidth = 147;
    public SceneObject content;
    public Template cellPrefab;
    public Template additionChestPrefab;

    /// <summary>Shown where nothing was won.</summary>
    public SceneObject panelTextEmpty;

    /// <summary>Called when a gift on the result has brought something; the player owns it already.</summary>
    public Action? whenMoreCame;

    private readonly List<RewardCellController_v2> cells = [];
    private readonly List<WSRewardData> rewards = [];
    private Button chest;
    private ItemInfo.ItemID eggWithoutPlace;

    /// <summary>All that the cells show, but for letters and <see cref="BonusGold"/>.</summary>
    public IReadOnlyList<WSRewardData> Rewards => rewards;

    /// <summary>Gold that squad and pilot have added to what was picked up.</summary>
    public int BonusGold { get; private set; }

    /// <summary>Of the event's word, in one cell.</summary>
    private string letters = "";

    private int Count => rewards.Count + (letters != "" ? 1 : 0);

    /// <summary>It waits to be opened.</summary>
    public bool HasChest => chest != null && chest.Object.Active;

    /// <param name="onAdditionChestClicked">The player looks at the chest.</param>
    public void Install(CollectionInfo tally, Action onAdditionChestClicked)
    {
        rewards.Clear();
        eggWithoutPlace = ItemInfo.ItemID.none;
        Collect(tally);
        if (chest != null)
            chest.Object.Active = false;
        if (tally.numberOfAdditionalRewardChest > 0)
        {
            chest ??= additionChestPrefab.Instantiate<Button>(content);
            chest.Object.Active = true;
            chest.Click = onAdditionChestClicked;
        }
        Refresh();
        // Until their turn comes.
        foreach (var cell in cells)
            cell.Object.LocalScale = new(0);
        if (HasChest)
            chest!.Object.LocalScale = new(0);
    }

    /// <summary>What has come meanwhile; the player owns it already.</summary>
    public void Add(List<WSRewardData> more)
    {
        int shown = Count;
        more.ForEach(Add);
        Refresh();
        for (int i = shown; i < Count; i++)
            Pop(cells[i]);
        whenMoreCame?.Invoke();
    }

    /// <summary>The cells drop in one by one.</summary>
    public IEnumerator Show()
    {
        for (int i = 0; i < Count; i++)
        {
            Pop(cells[i]);
            yield return Wait.Seconds(PauseBetweenCells);
        }
        if (HasChest)
            Pop(chest);
    }

    /// <summary>Its rewards are the player's, and saved, before the first one is shown.</summary>
    public void OpenAdditionalChest()
    {
        if (!HasChest)
            return;
        chest.Object.Active = false;
        var save = DataManager.Instance;
        var design = GameInformation.instance.gamePlayAdditionalRewardInfo;
        var given = ClaimRewardHelper.Instance.StartClaimReward(design!.GenerateRewards(GoldOfBattle), onlyReceive: true, null, log);
        save.gamePlayAdditionalRewardData.LogReceivedReward();
        save.missionData.AddValueToOrderedMission(MissionInfomation.MissionValueType.OpenVideoGiftBox, 1);
        DataManager.Save(true, false);
        PopupManager.Instance.CreatePopupRewardsSummary(given, () => Add(given), Terms.Get("Battle/ExtraChest"));
    }

    public int GoldOfBattle { get; private set; }

    private void Collect(CollectionInfo tally)
    {
        var save = DataManager.Instance;
        GoldOfBattle = tally.basicGold;
        BonusGold = tally.gold - tally.basicGold;
        letters = save.eventInGame_04_Data is { IsEventActive: true } ? tally.wordEventCollected : "";
        Add(ItemInfo.ItemID.gold, tally.basicGold);
        Add(ItemInfo.ItemID.diamond, tally.diamond);
        var egg = BattleMode.Current.EggOf(save);
        Add(egg, 1);
        if (egg == ItemInfo.ItemID.none && tally.numberOfEgg > 0)
            Add(eggWithoutPlace = tally.eggType, 1);
        foreach (var (token, count) in tally.DictEventTokenCollected)
            Add(token, count);
        BattleMode.Current.RewardsOf(save).ForEach(Add);
    }

    private void Add(WSRewardData reward)
    {
        if (reward.type == WSRewardData.RewardType.item)
            Add(reward.item.infoId, reward.item.quantity, reward.item.extent);
        else
            rewards.Add(reward);
    }

    private void Add(ItemInfo.ItemID item, int quantity, string? extent = null)
    {
        // Experience has its own line, and the tokens of an event that is over buy nothing.
        if (quantity <= 0 || item is ItemInfo.ItemID.none or ItemInfo.ItemID.exp
            || ItemInfo.IsEventToken(item) && !DataManager.Instance.ActiveEvents.Any(run => run.Token == item))
            return;
        // Of drones and equipment the extent tells the stars.
        bool hasStars = ItemInfo.IsRewardPetItem(item) || ItemInfo.IsEquipmentItem(item);
        if (!hasStars && rewards.Find(reward => reward.item?.infoId == item) is { } same)
            same.item.quantity += quantity;
        else
            rewards.Add(new(new StackableItemData(item, quantity, extent)));
    }

    private void Refresh()
    {
        cells.Show(Count, cellPrefab, content, Fill);
        // What can still be pressed stands behind what is there.
        if (HasChest)
            chest.Object.MoveToFront();
        float width = (Count + (HasChest ? 1 : 0)) * cellWidth;
        content.LocalScale = new(MathF.Min(1, room / MathF.Max(width, 1)));
        panelTextEmpty.Active = width == 0;
    }

    private void Fill(RewardCellController_v2 cell, int place)
    {
        var item = place < rewards.Count ? rewards[place].item : null;
        if (place < rewards.Count)
            cell.SetData(rewards[place]);
        else
            cell.LoadOther(Assets.Load<Picture>("ui/icons/letter-tile"), DataManager.Instance.eventInGame_04_Data?.Name ?? "", string.Join(' ', letters.Order()), letters.Length);
        // There was no nest free for it.
        bool isFull = item?.infoId == eggWithoutPlace && eggWithoutPlace != ItemInfo.ItemID.none;
        cell.Object.Find("New")!.Active = isFull;
        cell.Object.Get<RewardCellClickController>()!.OverwriteOnClicked = isFull ? OfferEgg : null;
        var bonus = cell.Object.Find("Bonus")!.Get<Text>();
        bonus!.Content = item?.infoId == ItemInfo.ItemID.gold && BonusGold > 0 ? $"+{AbbrevationUtility.AbbreviateAmount(BonusGold)}" : "";
    }

    /// <summary>It can be opened at once; what was in it takes its place.</summary>
    private void OfferEgg()
    {
        if (GameInformation.instance.GetEggInfo(eggWithoutPlace) is not { } egg)
            return;
        PopupManager.Instance.Open<EggDetailController_OpenNowOnly>("popups/full-egg", popup => popup.Init(egg, given =>
        {
            rewards.RemoveAll(reward => reward.item?.infoId == eggWithoutPlace);
            eggWithoutPlace = ItemInfo.ItemID.none;
            Add(given);
        }));
    }

    private static void Pop(Component part)
    {
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.soundRewardAppear);
        part.Object.LocalScale = new(0);
        Tween.Scale(part.Object, 1, 0.2f).Eased(Ease.OutBack);
    }
}
