/*
 * Draws a piece in two states, before and after an upgrade. Show remembers the piece and writes
 * its stat values into oldStatValues; ShowUpgradeResult reads the same object again and pops up
 * what is higher than remembered. So Show has to come first, and the upgrade must have changed
 * that very object by then. Both draw through Fill, which splits the stats into the growing one on
 * top and the others in rows.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A piece and its stats, what its next level brings, and after an upgrade what has come of it.</summary>
public sealed class GearEstimate : Component
{
    private const float PopTime = 0.4f;

    private RewardCellController_v2 estimateEquipment;
    private Text textEquipmentName;
    private Text textLevel;

    /// <summary>What each level raises, now and after the next one.</summary>
    private UIEstimateControllerNumber estimateStatPrimary;
    private Image imagePrimary;

    private Template statPrefab;
    private SceneObject statHolder;
    private readonly List<UIIconLabelController> listEstimateStatSecondary = [];

    private EquipmentItemData equipmentDetail;

    /// <summary>The values that the player has seen.</summary>
    private readonly Dictionary<EquipmentItemStatId, float> oldStatValues = [];

    /// <summary>
    /// When no stat is due to grow, the primary one takes the upper place.
    /// </summary>
    private EquipmentItemStatData Growing => equipmentDetail.GrowingStat ?? equipmentDetail.primaryStat;

    /// <summary>
    /// Primary first, then the substats, without the one shown on top. Row i belongs to entry i,
    /// which ShowUpgradeResult relies on.
    /// </summary>
    private List<EquipmentItemStatData> Others => [.. equipmentDetail.substats.Prepend(equipmentDetail.primaryStat).Where(stat => stat != Growing)];

    /// <summary>Where the piece's picture lies.</summary>
    public SceneObject Place => estimateEquipment.Picture.Object;

    public void Show(EquipmentItemData piece)
    {
        equipmentDetail = piece;
        var (least, most) = piece.NextValue;
        // With no growing stat there is no range to give, so the tag for something new stands
        // there instead. At the highest level the estimate stays empty.
        string next = piece.GrowingStat == null ? Terms.Get("UI/NewTag") : $"{Number(least)}–{Number(most)}";
        Fill(piece.IsLevelMax() ? Markup.Level(piece.level, EquipmentItemData.levelMax) : NextLevel(piece), ValueOf(Growing), piece.IsLevelMax() ? "" : next);
        // Values of the former piece must go, or a stat with the same id would be compared with
        // them.
        oldStatValues.Clear();
        foreach (var stat in piece.substats.Prepend(piece.primaryStat))
            oldStatValues[stat.id] = stat.value;
    }

    /// <summary>All that has grown pops up in its new value.</summary>
    public void ShowUpgradeResult()
    {
        // Read anew, so it is the growing stat as the piece stands after the upgrade. If it went
        // from 10 to 12, 10 stands as the value and 12 pops up as the estimate; if not, the value
        // stands alone. The remembered values are not renewed here.
        var main = Growing;
        bool hasGrown = HasGrown(main);
        Fill(Markup.Level(equipmentDetail.level, EquipmentItemData.levelMax), hasGrown ? GearStatRow.ValueOf(main.id, oldStatValues.GetValueOrDefault(main.id)) : ValueOf(main), hasGrown ? ValueOf(main) : "");
        if (hasGrown)
            Pop(estimateStatPrimary.textValueEstimate);
        var others = Others;
        for (int i = 0; i < others.Count; i++)
        {
            if (HasGrown(others[i]))
                Pop(listEstimateStatSecondary[i].textLabel);
        }
    }

    private static string NextLevel(EquipmentItemData piece) =>
        FBUtils.SafeStringFormat(Terms.Get("UI/LevelFromTo"), piece.level, Markup.Coloured($"{piece.level + 1}", Markup.Gain)) + (piece.NextLevelBringsStar ? " <icon=ui/marks/star-full>" : "");

    private static string ValueOf(EquipmentItemStatData stat) => GearStatRow.ValueOf(stat.id, stat.value);

    /// <summary>
    /// At most one decimal, and none for whole numbers: 12 stays 12, while 12.34 becomes 12.3, with
    /// the separator of the player's language.
    /// </summary>
    private static string Number(float value) => value.ToString("0.#", Terms.Culture);

    private static void Pop(Text text)
    {
        text.Color = Color.Parse(Markup.Gain);
        text.Object.LocalScale = new(0);
        Tween.Scale(text.Object, 1, PopTime).Eased(Ease.OutBack).InRealTime();
    }

    /// <summary>
    /// A stat that was not there before counts as 0, so a newly won one has grown too.
    /// </summary>
    private bool HasGrown(EquipmentItemStatData stat) => stat.value > oldStatValues.GetValueOrDefault(stat.id);

    private void Fill(string level, string primary, string estimate)
    {
        estimateEquipment.LoadEquipmentData(equipmentDetail);
        textEquipmentName.Content = equipmentDetail.myInfo.myName;
        textLevel.Content = level;
        imagePrimary.Picture = GearStatRow.InfoOf(Growing.id).icon;
        estimateStatPrimary.Show("", primary, estimate);
        var stats = Others;
        listEstimateStatSecondary.Show(stats.Count, statPrefab, statHolder, (row, i) =>
        {
            row.Show(GearStatRow.InfoOf(stats[i].id).icon, ValueOf(stats[i]));
            // Rows are used again, so the colour that Pop left on one has to be taken back.
            row.textLabel.Color = Color.White;
            row.Object.Get<Hint>()!.Text = ItemTooltip.OfStat(stats[i]);
        });
    }
}
