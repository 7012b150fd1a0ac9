/*
 * Draws a reward in a cell that can be filled again and again. SetData chooses a loader by the
 * kind of reward, and LoadItem does the same for items that stand for equipment or drones. Each
 * loader first calls Load, which stores CurrentItem and clears the marks of the previous reward,
 * and then adds its own stars, plate and marks. Name, the amount's prefix and the tap explanation
 * all depend on CurrentItem. Selection, tick and grey must therefore be set after the data, since
 * Load takes them away.
 */
using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Shows one reward of any kind: its picture on a plate that tells the rarity, the amount, and marks for stars, shards and slots.</summary>
public class RewardCellController_v2 : Component
{
    /// <summary>
    /// Paths for the plates 1 to 7, so plate n is at index n - 1.
    /// </summary>
    private static readonly string[] plates = [.. Enumerable.Range(1, 7).Select(rarity => $"ui/cells/cell-{rarity}")];

    /// <summary>From so many stars on a light turns behind the picture.</summary>
    private const int ShiningStars = 5;

    private Image borderImage;
    private Image mainIconImage;
    private Text rewardQuantityText;
    private UIStarListV3 stars;
    private SceneObject shardMark;
    private SceneObject highlight;
    private SceneObject goTicked;
    private Effect5Star star5Effect;

    /// <summary>The slot that a piece of equipment goes into. Missing where the player looks at nothing else.</summary>
    private Image? slotMark;

    /// <summary>Belongs to a set.</summary>
    private SceneObject setMark;

    /// <summary>
    /// Collected at the first call of SetGrayScale and kept from then on; null until then.
    /// </summary>
    [NotCopied] private List<Image> images;
    private bool isGrey;

    /// <summary>An <see cref="ItemInfo"/>, a <see cref="PetDetail"/>, an <see cref="EquipmentItemData"/>, a ship type, or the <see cref="TooltipText"/> of something else.</summary>
    public object? CurrentItem { get; private set; }

    /// <summary>
    /// Falls back to an empty text for an empty cell and where the info of the thing is not found.
    /// </summary>
    public string Name => CurrentItem switch
    {
        ItemInfo item => item.myName,
        PetDetail drone => drone.KnownInfo?.petName,
        EquipmentItemData equipment => DOListItem.Instance.GetItemInfo(equipment.infoId)?.myName,
        IMountInfo.MountType type => DOListShip.Instance.GetMountInfo(type)?.mountName,
        TooltipText text => text.Name,
        _ => null,
    } ?? "";

    public Image Picture => mainIconImage;

    /// <summary>Of the plate, 1 to 7.</summary>
    public int Rarity { get; private set; }

    /// <summary>
    /// Load hides the stars without resetting their amount, so a hidden list counts as 0.
    /// </summary>
    public int Stars => stars.Object.Active ? stars.amount : 0;

    /// <summary>One cell for each reward.</summary>
    public static void ShowAll(IReadOnlyList<WSRewardData> rewards, List<RewardCellController_v2> cells, Template cellPrefab, SceneObject holder) =>
        cells.Show(rewards.Count, cellPrefab, holder, (cell, i) => cell.SetData(rewards[i]));

    public virtual void SetData(WSRewardData? rewardData)
    {
        if (rewardData == null)
        {
            Load(null, null);
            return;
        }
        switch (rewardData.type)
        {
            case WSRewardData.RewardType.pet:
                LoadDroneData(new PetDetail(rewardData.pet, isNew: true));
                break;
            case WSRewardData.RewardType.mount:
                LoadShipData(rewardData.rewardMount, rewardData.extendData);
                break;
            case WSRewardData.RewardType.equipment when rewardData.equipment != null:
                LoadEquipmentData(rewardData.equipment);
                break;
            case WSRewardData.RewardType.item:
                LoadItem(rewardData.item);
                break;
        }
        // Comes after the loaders, because Load writes the amount into the same text and would
        // wipe the range.
        ShowRange(rewardData);
    }

    public void LoadStackableItemData(ItemInfo itemInfo, int quantity)
    {
        var id = itemInfo.id;
        // A perk passes 0, which leaves the amount empty. Load has to come first, since the lines
        // below replace its picture and plate and turn on marks that it clears.
        Load(itemInfo, itemInfo.icon, itemInfo.borderRarity, ItemInfo.IsItemAPerk(id) ? 0 : quantity);
        if (ItemInfo.IsShipShardItem(id) && GameInformation.instance.GetMountInfoByItemId(id) is { } ship)
        {
            // The cell looks like the ship, with its picture and rarity, while CurrentItem stays
            // the shard.
            mainIconImage.Picture = ship.GetBigAvatar();
            LoadBorderRarity((ItemInfo.BorderRarity)ship.basicRarity);
        }
        else if (ItemInfo.IsItemRandomShipShard(id))
        {
            // These ids run downwards from Random_ShipShard_R: that one gives rarity 0 and plate
            // 1, the id below it rarity 1 and plate 3.
            LoadBorderRarity((ItemInfo.BorderRarity)(ItemInfo.ItemID.Random_ShipShard_R - id));
        }
        else if (itemInfo.ItemType == ItemType.PetShard && DOListPet.Instance.GetPetInfo(ItemInfo.PetTypeFromItemId(id)) is { Icon: { } drone })
        {
            mainIconImage.Picture = drone;
        }
        shardMark.Active = ItemInfo.IsShipShardItem(id) || ItemInfo.IsShipShardNotIdentifyItem(id) || ItemInfo.IsItemRandomShipShard(id)
            || ItemInfo.IsItemRandomDroneShard(id) || itemInfo.ItemType == ItemType.PetShard;
        // Drone shards count down, the other two kinds up: id 12518 gives 1 star and 12514 gives
        // 5, while Random_Equipment_1_Star + 2 gives 3. The plate stays as it was.
        if (ItemInfo.IsItemRandomDroneShard(id))
            ShowStars(12519 - (int)id);
        else if (ItemInfo.IsItemRandomEquipment(id))
            ShowStars(id - ItemInfo.ItemID.Random_Equipment_1_Star + 1);
        else if (ItemInfo.IsItemRandomDrone(id))
            ShowStars(id - ItemInfo.ItemID.Random_Drone_1_Star + 1);
    }

    public void LoadDroneData(PetDetail? petDetail)
    {
        Load(petDetail, petDetail!.GetCurrentModelInfo()?.icon);
        ShowStars(petDetail.levelEvolution);
        // Food keeps its stars, but also the normal plate from Load, and gets no light.
        if (petDetail.IsFood)
            return;
        ShowPlate(petDetail.levelEvolution);
        Active5StarEffect(petDetail.levelEvolution);
    }

    public void LoadEquipmentData(EquipmentItemData equipment)
    {
        var info = DOListItem.Instance.GetItemInfo(equipment.infoId);
        Load(equipment, info?.icon);
        // The rarity counts from 0, stars and plates from 1: rarity 4 shows 5 stars on plate 5,
        // with the light.
        ShowStars((int)equipment.rarity + 1);
        ShowPlate((int)equipment.rarity + 1);
        Active5StarEffect((int)equipment.rarity + 1);
        // Where the cell has no slot mark, both assignments are skipped and no picture is loaded.
        // Any type other than clothes and jewelry gets the weapon.
        slotMark?.Object.Active = true;
        slotMark?.Picture = Assets.Load<Picture>(info?.ItemType switch
        {
            ItemType.Clothes => "ui/icons/clothes",
            ItemType.Jewelry => "ui/icons/jewel",
            _ => "ui/icons/weapon",
        });
        setMark.Active = info is EquipmentInfo { isSetEquipment: true };
    }

    /// <param name="extendData">Its stars, if it has more than a new one.</param>
    public void LoadShipData(IMountInfo.MountType mountType, string? extendData = null)
    {
        var ship = DOListShip.Instance.GetMountInfo(mountType);
        // A ship without info gets no picture and rarity 0, which is plate 1.
        Load(mountType, ship?.GetBigAvatar(), (ItemInfo.BorderRarity)(ship?.basicRarity ?? 0));
        ShowStars(DataHelper.ReadInt(extendData, ship?.basicLevelEvolution ?? 0), isShip: true);
    }

    /// <summary>What is no reward of the game: a picture and two texts.</summary>
    public void LoadOther(Picture? icon, string name, string description, int count = 0) => Load(new TooltipText(name, Description: description), icon, quantity: count);

    /// <summary>
    /// Spreads the border rarities over the odd plates: 0, 1, 2 and 3 become 1, 3, 5 and 7.
    /// Anything higher is held at 7 by ShowPlate.
    /// </summary>
    public void LoadBorderRarity(ItemInfo.BorderRarity rarity) => ShowPlate(1 + 2 * (int)rarity);

    public void SetTextQuantity(string text) => rewardQuantityText.Content = text;

    public void SetSelected(bool isSelected) => highlight.Active = isSelected;

    public void SetGrayScale(bool isGrayScale)
    {
        isGrey = isGrayScale;
        if (images == null)
        {
            // Inactive images are collected too, so a mark that appears later is already grey. The
            // tick is taken out and keeps its colour.
            Object.GetAllInChildren(images = [], includeInactive: true);
            images.RemoveAll(image => image.Object == goTicked);
        }
        foreach (var image in images)
            image.Grey = isGrayScale ? 1 : 0;
    }

    /// <param name="isShip">Ships have so many that they come in groups.</param>
    public void ShowStars(int count, bool isShip = false)
    {
        stars.Object.Active = count > 0;
        stars.UseOldStarDisplay = !isShip;
        stars.StartShow(count);
    }

    /// <summary>Without its plate, until it is told to have one again.</summary>
    public void SetDisableBorder(bool isDisable) => borderImage.Enabled = !isDisable;

    public void SetTick(bool ticked) => goTicked.Active = ticked;

    public void Active5StarEffect(int star)
    {
        star5Effect.Object.Active = star >= ShiningStars;
        if (star >= ShiningStars)
            star5Effect.Load(star);
    }

    protected void ShowQuantity(int quantity, bool showsZero = false)
    {
        // What goes into a purse is an amount, everything else comes in pieces.
        string prefix = CurrentItem is TooltipText or ItemInfo { id: < ItemInfo.ItemID.SoulStone_Pombrel_00 } ? "" : "x";
        // An amount of 0 or less leaves the text empty unless a zero is asked for. Five pieces of
        // equipment would read x5.
        SetTextQuantity(quantity > 0 || showsZero ? prefix + AbbrevationUtility.AbbreviateAmount(quantity) : "");
    }

    /// <summary>In place of an amount that is not drawn yet.</summary>
    protected void ShowRange(WSRewardData rewardData)
    {
        // Both ends must be set; otherwise the amount that is already there stays.
        if (rewardData.minMaxValue is { min: not 0, max: not 0 } bounds)
            SetTextQuantity(string.Create(CultureInfo.InvariantCulture, $"{bounds.min} ~ {bounds.max}"));
    }

    /// <summary>Drones and equipment travel as items too.</summary>
    private void LoadItem(StackableItemData item)
    {
        if (ItemInfo.IsEquipmentItem(item.infoId))
        {
            // The extent holds stars from 1, the enum starts at 0: an extent of 3 becomes rarity
            // 2, which LoadEquipmentData shows as 3 stars again.
            LoadEquipmentData(new EquipmentItemData(item.infoId, (Rarity)(DataHelper.ReadInt(item.extent, 1) - 1)));
        }
        else if (ItemInfo.IsRewardPetItem(item.infoId))
        {
            var type = ItemInfo.PetTypeFromRewardItemId(item.infoId);
            if (DOListPet.Instance.GetPetInfo(type) is { } drone)
                LoadDroneData(new PetDetail(type, "", DataHelper.ReadInt(item.extent, drone.rarityValue), isNew: true));
        }
        else if (DOListItem.Instance.GetItemInfo(item.infoId) is { } info)
        {
            LoadStackableItemData(info, item.quantity);
        }
        else
        {
            // An id without info empties the cell, so that it does not go on showing the previous
            // reward.
            Load(null, null);
        }
    }

    protected void Load(object? shown, Picture? icon, ItemInfo.BorderRarity rarity = ItemInfo.BorderRarity.Normal, int quantity = 0)
    {
        // Set before ShowQuantity, which reads it to decide on the prefix.
        CurrentItem = shown;
        // A reused cell would otherwise show its new reward in grey.
        if (isGrey)
            SetGrayScale(false);
        mainIconImage.Picture = icon;
        ShowQuantity(quantity);
        slotMark?.Object.Active = false;
        stars.Object.Active = shardMark.Active = setMark.Active = highlight.Active = goTicked.Active = star5Effect.Object.Active = false;
        LoadBorderRarity(rarity);
    }

    private void ShowPlate(int number)
    {
        // Numbers outside the plates go to the nearest one, 0 to 1 and 9 to 7, and Rarity reports
        // the plate that is really shown.
        Rarity = Math.Clamp(number, 1, plates.Length);
        borderImage.Picture = Assets.Load<Picture>(plates[Rarity - 1]);
    }
}
