using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A place of the fireworks' board: what lies there, and how many of it are left.</summary>
public class Event_Firework_RewardView : Component
{
    private static readonly Color none = Color.Parse("#98A1C8"), some = Color.Parse("#DCD4FA");

    private RewardCellController_v2 cellController;
    private Text remainText;

    /// <summary>-1 for what was not seen yet.</summary>
    private int lastRemain = -1;

    protected RewardCellController_v2 Cell => cellController;

    protected SceneObject Count => remainText.Object;

    public virtual void Show(EventFireworksSlotData slot)
    {
        cellController.SetData(slot.Rewards[0]);
        cellController.SetGrayScale(slot.Remain < 1);
        remainText.Content = slot.Remain < 1 ? Terms.Get("Events/NoneLeft") : FBUtils.SafeStringFormat(Terms.Get("Events/Left"), slot.Remain);
        remainText.Object.Active = DataManager.Instance.metaEvent_Fireworks is not { IsEndless: true };
        remainText.Color = slot.Remain < 1 ? none : some;
        if (lastRemain >= 0 && lastRemain != slot.Remain)
            Pulse(remainText);
        lastRemain = slot.Remain;
    }

    public virtual void SetLit(bool isLit) => cellController.SetSelected(isLit);

    protected override void OnDisabled() => lastRemain = -1;

    protected static void Pulse(Text text)
    {
        Tween.KillAll(text.Object);
        text.Object.LocalScale = new(1.5f);
        Tween.Scale(text.Object, 1, 0.5f).Eased(Ease.OutElastic).InRealTime();
    }
}

/// <summary>The great prize: a ship in the middle of the sky, or its soul stones for who has it. Its chance grows while he looks.</summary>
public sealed class Event_Firework_RewardViewShip : Event_Firework_RewardView
{
    private const float CountTime = 1;

    private FormationPrefabHolder hull;
    private Image glow;
    private Text txtName;
    private Text percentText;
    private SceneObject lit;
    private float lastPercent = -1;

    public void Show(EventFireworksSlotData slot, float share)
    {
        Show(slot);
        var fireworks = DataManager.Instance.metaEvent_Fireworks!;
        var ship = DataManager.Instance.mountData.GetMountDetail(fireworks.MainMount);
        bool isWhole = slot.Ship != IMountInfo.MountType.None;
        // There is one ship, and nothing may lie over it.
        (hull.Object.Active, Cell.Object.Active, Count.Active) = (isWhole, !isWhole, !isWhole);
        if (isWhole)
            hull.Show(ship!.GetCurrentModelInfo());
        glow.Palette = ship?.element.ToString() ?? "";
        txtName.Content = ship == null ? fireworks.MainName : Markup.Named(ship.element, fireworks.MainName);
        float percent = share * 100;
        Tween.KillAll(percentText);
        if (slot.Remain < 1)
        {
            percentText.Content = Terms.Get("Events/NextBoard");
        }
        else if (lastPercent >= 0 && percent > lastPercent)
        {
            // First, as it ends all that moves there.
            Pulse(percentText);
            Tween.Value(lastPercent, percent, CountTime, ShowPercent).InRealTime().LinkTo(percentText);
        }
        else
        {
            ShowPercent(percent);
        }
        lastPercent = percent;
    }

    public override void SetLit(bool isLit) => lit.Active = isLit;

    protected override void OnDisabled()
    {
        base.OnDisabled();
        lastPercent = -1;
    }

    private void ShowPercent(float percent) => percentText.Content = FBUtils.SafeStringFormat(Terms.Get("Events/ChanceOf"), percent.ToString("0.00", Terms.Culture));
}
