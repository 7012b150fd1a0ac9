using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The drones are back. They drag a chest up, its lid flies, and what is in it lies below.</summary>
public sealed class PopupHuntFound : Celebration
{
    private const float DragTime = 0.9f;
    private const float Depth = 620;

    /// <summary>Seconds and degrees: what is in it wants out.</summary>
    private const float ShakeTime = 0.3f, Shake = 6;

    private Image title;
    private Text txtTitle;
    private HuntDrones drones;
    private Image chest;

    /// <summary>The chest with all who drag it.</summary>
    private SceneObject load;

    private Picture shut;
    private Picture open;
    private SceneObject finds;
    private Template cell;
    private SceneObject holder;
    private readonly List<RewardCellController_v2> cells = [];
    private float place;

    protected override string Fanfare => "ui/drone-back";

    public void Init(TreasureLandV2Data land, List<WSRewardData> found)
    {
        txtTitle.Content = land.Location.DisplayName;
        title.Palette = land.Location.Palette;
        drones.Show([.. land.Drones.Select(drone => drone.ToShow())]);
        cells.Show(found.Count, cell, holder, (view, i) => view.SetData(found[i]));
        chest.Picture = shut;
        finds.Active = false;
        Lift(-Depth);
        Begin("PopupHuntFound");
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        place = load.Frame!.AnchoredPosition.Y;
    }

    protected override IEnumerator Move()
    {
        AudioManager.PlaySound("ui/chest-drag");
        yield return Tween.Value(-Depth, 0, DragTime, Lift).Eased(Ease.OutBack).InRealTime().LinkTo(load);
        AudioManager.PlaySound("ui/chest-shake");
        Tween.Value(0, 1, ShakeTime, share => chest.Object.Rotation = MathF.Sin(share * MathF.Tau * 3) * Shake * (1 - share)).InRealTime().LinkTo(chest.Object);
        yield return Wait.RealSeconds(ShakeTime);
        AudioManager.PlaySound("ui/chest-open");
        chest.Picture = open;
        Spring(chest.Object);
        yield return Wait.RealSeconds(0.25f);
        finds.Active = true;
        Moment.Play("cells-pop", holder);
        yield return Wait.RealSeconds(0.4f);
    }

    protected override void Settle()
    {
        Tween.KillAll(load);
        Lift(0);
        chest.Picture = open;
        finds.Active = true;
    }

    private void Lift(float height) => load.Frame!.AnchoredPosition = load.Frame.AnchoredPosition with { Y = place + height };
}
