using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One kind of item that the player can take along into this battle.</summary>
public class ConsumableItemInGameController : Component, IHoverTarget
{
    public ConsumableItemInfo.Type myType;

    /// <summary>The kind of thing in the inventory; none for those that the player's record counts.</summary>
    public ItemInfo.ItemID item;

    public Image cell;
    public Image icon;
    public Text txtQuantity;
    public SceneObject selected;
    public Text txtKey;

    /// <summary>Hears of every tap, and of the mouse that comes here.</summary>
    public Action<ConsumableItemInGameController> Looked { get; set; }

    /// <summary>The words that say why this battle has no use for it; empty where it has.</summary>
    public string WhyUseless { get; set; } = "";

    private bool isUseless => WhyUseless != "";

    /// <summary>At most one for a battle.</summary>
    public int quantitySelected { get; private set; }

    public int quantity => myType switch
    {
        ConsumableItemInfo.Type.SpecialSkillPotion => Player.specialSkillItem,
        ConsumableItemInfo.Type.GlimmerkinExpBoost => Player.petDoubleExpItem,
        _ => Player.GetStackableItemNum(item),
    };

    private static PlayerData Player => DataManager.Instance.playerData;

    public void OnButtonBuyClicked()
    {
        if (quantity > 0 && !isUseless)
            quantitySelected = 1 - quantitySelected;
        Looked?.Invoke(this);
        Refresh();
    }

    public void OnPointerEnter(PointerEvent pointer) => Looked?.Invoke(this);

    public void OnPointerExit(PointerEvent pointer)
    {
    }

    public void Refresh()
    {
        icon.Picture = GameInformation.instance.GetConsumableItemInfo(myType)!.sprite;
        txtQuantity.Content = $"x{quantity - quantitySelected}";
        selected.Active = quantitySelected > 0;
        cell.Grey = icon.Grey = quantity > 0 && !isUseless ? 0 : 0.9f;
    }

    /// <summary>Takes the chosen one from the player.</summary>
    public void Spend()
    {
        if (myType == ConsumableItemInfo.Type.SpecialSkillPotion)
            Player.specialSkillItem--;
        else if (myType == ConsumableItemInfo.Type.GlimmerkinExpBoost)
            Player.petDoubleExpItem--;
        else
            Player.MinusStackableItemNum(item, 1);
        quantitySelected = 0;
    }
}

/// <summary>What the player takes along into a battle, chosen before the first touch. It shows when there is something to choose.</summary>
public class ConsumableItemPanelInGameController : HudPart
{
    public List<ConsumableItemInGameController> items = [];
    public Text explanation;

    /// <summary>What the player holds.</summary>
    public Text txtGoldInfo, txtDiamondInfo;

    /// <summary>The shield on the ship, in place of the skill's own fleece.</summary>
    public Template shield;

    /// <summary>Glows around a ship that was boosted.</summary>
    public Template boost;

    /// <summary>Percent of damage that each booster adds.</summary>
    public Dictionary<ConsumableItemInfo.Type, float> boosts = [];

    // Shown over the ship's bar as long as the battle lasts, grey when it is spent.
    public GameplayConsumableMiniIcon shieldIcon;
    public GameplayConsumableMiniIcon boostDmgIcon;

    /// <summary>The clip with which the cells jump up.</summary>
    public AudioClip clip;

    /// <summary>Seconds for which a press on such an icon says what it is.</summary>
    private const float TimeToRead = 3;

    private const float TimeToPop = 0.15f, PauseBetweenPops = 0.06f;

    /// <summary>Percent of damage that was taken along, and the ships that have it.</summary>
    private float boostTaken;

    private readonly List<IMountController> boosted = [];

    public override void Show(bool setNow = false)
    {
        Object.Active = items.Exists(item => item.quantity > 0);
        if (!Object.Active)
            return;
        for (int i = 0; i < items.Count; i++)
        {
            var item = items[i];
            item.txtKey.Content = $"{i + 1}";
            item.Looked = Explain;
            item.WhyUseless = WhyUseless(item.myType);
            item.Refresh();
        }
        // One alone needs no press to be explained.
        explanation.Content = items.FindAll(item => item.quantity > 0) is [var only] ? WordsOf(only) : "";
        RefreshGoldInfo();
        base.Show(setNow);
        if (!setNow)
            StartRoutine(Pop());
    }

    public void RefreshGoldInfo()
    {
        var player = DataManager.Instance.playerData;
        txtGoldInfo.Content = $"{Markup.Icon("gold")} {AbbrevationUtility.AbbreviateAmount(player.gold)}";
        txtDiamondInfo.Content = $"{Markup.Icon("diamond")} {AbbrevationUtility.AbbreviateAmount(player.diamond)}";
    }

    /// <summary>When the battle begins.</summary>
    public void UseSelectedItems()
    {
        var battle = GamePlayManager.Current;
        foreach (var item in items.Where(item => item.quantitySelected > 0 && item.quantity > 0))
        {
            item.Spend();
            battle.collectionInfo.AddConsumableItemUseInGame(item.myType, 1);
            DataManager.Instance.missionData.AddValueToOrderedMission(MissionInfomation.MissionValueType.UseConsumableItem, 1);
            Use(battle, item);
        }
        if (boostTaken <= 0)
            return;
        Boost(battle.Mount!);
        battle.playerManager.OnMountChanged += Boost;
    }

    protected override void OnStarted() => Hide(true);

    /// <summary>Keys 1 to 6 choose as well.</summary>
    protected override void OnFrame()
    {
        var input = World.Get<Input>();
        for (int i = 0; IsShown && i < items.Count; i++)
        {
            if (input.IsPressed(Key.D1 + i))
                items[i].OnButtonBuyClicked();
        }
    }

    private IEnumerator Pop()
    {
        foreach (var item in items)
            item.cell.Object.LocalScale = default;
        foreach (var item in items)
        {
            if (clip != null)
                AudioManager.PlaySound(clip);
            Tween.Scale(item.cell.Object, 1, TimeToPop).Eased(Ease.OutBack);
            yield return Wait.Seconds(PauseBetweenPops);
        }
    }

    private static void ShowIcon(GameplayConsumableMiniIcon icon, ConsumableItemInGameController item)
    {
        if (icon == null || icon.Object.Active)
            return;
        icon.Object.Active = true;
        icon.Load(item.item, item.myType);
        icon.Get<Hint>()!.Text = GameInformation.instance.GetConsumableItemInfo(item.myType)!.description;
        icon.SetShowInfoTooltipCb(static (_, frame) => frame.Object.Get<Hint>()!.ShowFor(TimeToRead));
    }

    private void Explain(ConsumableItemInGameController item) => explanation.Content = WordsOf(item);

    private static string WhyUseless(ConsumableItemInfo.Type type)
    {
        var battle = GamePlayManager.Current;
        return type switch
        {
            ConsumableItemInfo.Type.Shield when battle.Mount!.Object.GetInChildren<FleeceShield>() != null => "Battle/OwnFleece",
            ConsumableItemInfo.Type.GlimmerkinExpBoost when BattleMode.Current.Learners(battle.playerManager.listMountInBattle.SelectMany(static squad => new[] { squad.leftPet, squad.rightPet })).All(IsFull) => "Battle/DronesFull",
            _ => "",
        };

        static bool IsFull(PetDetail? drone) => drone == null || drone.level >= drone.levelCap;
    }

    private static string WordsOf(ConsumableItemInGameController item) =>
        Terms.Get(item.WhyUseless is { Length: > 0 } why ? why : GameInformation.instance.GetConsumableItemInfo(item.myType)!.description);

    private void Use(GamePlayManager battle, ConsumableItemInGameController item)
    {
        var ship = battle.Mount!;
        switch (item.myType)
        {
            case ConsumableItemInfo.Type.SpecialSkillPotion:
                battle.btnSkill?.CollectSpecialSkillItem();
                break;
            case ConsumableItemInfo.Type.GlimmerkinExpBoost:
                battle.collectionInfo.percentExpBonus += 100;
                break;
            case ConsumableItemInfo.Type.Shield:
                ShowIcon(shieldIcon, item);
                shield.Instantiate<FleeceShield>(ship.Object).JoinOnce(ship, () => shieldIcon?.SetDisable());
                break;
            default:
                ShowIcon(boostDmgIcon, item);
                boostTaken += boosts.GetValueOrDefault(item.myType);
                break;
        }
    }

    /// <summary>It lasts for the whole battle, whoever flies. A ship that comes back has it already.</summary>
    private void Boost(IMountController ship)
    {
        if (boosted.Contains(ship))
            return;
        boosted.Add(ship);
        boost.Instantiate(ship.Object);
        ship.parameterBonus.percentDamageBonusFromPowerUp += boostTaken;
        ship.InstallGun();
    }
}
