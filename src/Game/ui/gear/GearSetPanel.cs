using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The set that a piece belongs to: its pieces, those that a ship wears in full colour, and what they give together.</summary>
public sealed class GearSetPanel : Component
{
    private Text setNameText;
    private Text textCount;
    private Template setRequirePrefab;
    private SceneObject setRequireHolder;
    private Template setStatPrefab;
    private SceneObject setStatHolder;
    private readonly List<EquipmentSetRequireText> createdSetRequireText = [];
    private readonly List<EquipmentSetStatText> createdSetStatText = [];

    /// <summary>Nothing is shown for a piece without a set.</summary>
    public void Show(EquipmentItemData piece, MountDetail ship)
    {
        var set = DOListEquipmentSetBonus.Instance.GetSetBonusFromEquipment(piece.infoId);
        Object.Active = set != null;
        if (set == null)
            return;
        var kinds = set.EquipmentRequired.Distinct().Select(DOListItem.Instance.GetItemInfo).OfType<ItemInfo>().ToList();
        var won = ship.SetBonusData.Find(bonus => bonus.setID == set.ID);
        bool fits = won != null || set.ElementRequired is ICharacterController.Element.unknown || set.ElementRequired == ship.element;
        setNameText.Content = $"{Markup.Icon("link")} {FBUtils.SafeStringFormat(Terms.Get("Gear/SetName"), set.myName)}";
        // Other ships get nothing of it.
        textCount.Content = fits ? FBUtils.SafeStringFormat(Terms.Get("UI/CountOf"), ship.CountWornOf(set), kinds.Count) : Terms.Get($"Gear/Only_{set.ElementRequired}");
        textCount.Color = Color.Parse(fits ? Markup.Gain : Markup.Lack);
        createdSetRequireText.Show(kinds.Count, setRequirePrefab, setRequireHolder, (row, i) => row.Load(ship.HasEquipment(kinds[i].id), kinds[i], isThis: kinds[i].id == piece.infoId));
        createdSetStatText.Show(set.bonusStats.Count, setStatPrefab, setStatHolder, (row, i) =>
        {
            var stat = set.bonusStats[i];
            var held = won?.Stats.Find(held => held.id == stat.id && !held.isDisable);
            // What counts has its own value; the others bring this at least.
            row.Load(held != null, FBUtils.SafeStringFormat(Terms.Get("Gear/SetPieces"), stat.numSetReq), ItemTooltip.OfStat(held ?? new() { id = stat.id, value = stat.rdValue.min }));
        });
    }
}

/// <summary>One kind of gear that a set asks for.</summary>
public sealed class EquipmentSetRequireText : Component
{
    private static readonly Color missing = Color.Parse("#FFFFFF45");

    private Image icon;
    private SceneObject here;
    private Hint hint;

    public void Load(bool activated, ItemInfo kind, bool isThis)
    {
        icon.Picture = kind.icon;
        icon.Color = activated || isThis ? Color.White : missing;
        icon.Grey = activated || isThis ? 0 : 0.8f;
        here.Active = isThis;
        hint.Text = kind.myName;
    }
}

/// <summary>What so many pieces of a set give.</summary>
public sealed class EquipmentSetStatText : Component
{
    private static readonly Color greyColor = Color.Parse("#B9B2E4");

    private Image mark;
    private Text pieces;
    private Text statText;

    public void Load(bool activated, string number, string content)
    {
        mark.Picture = Assets.Load<Picture>(activated ? "ui/marks/check" : "ui/marks/lock");
        pieces.Content = number;
        statText.Content = content;
        statText.Color = activated ? Color.White : greyColor;
    }
}
