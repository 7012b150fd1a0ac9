using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A bubble that bursts when the ship has stayed near it for a while. Each five make survival pay better.</summary>
public sealed class ItemEventController : ItemController
{
    private const float PaceWhenFull = 2.5f;

    public Line line;
    public Sprite myRendererProgressBar;
    public Animator animator;

    /// <summary>Seconds near it to collect it.</summary>
    public float timeToCollectComplete = 1.2f;

    /// <summary>Seconds away from it in which a full ring empties.</summary>
    public float timeAwayToResetProgress = 4;

    private float progress;

    protected override ItemContainerController? Container => Battle?.itemContainer;

    protected internal override bool canBeDrawnIn => false;

    protected override string SoundOf(ListAudioInGamePlay sounds) => sounds.collectItemEvent;

    protected override void Give(IMountController ship) => GamePlayManager.Current.collectionInfo.totalEventItemCollected++;

    protected override void LookForShip()
    {
        var ship = Battle?.Mount;
        bool isNear = ship is { myMagnetAura: { } reach } && myCollider.IsOverLap(reach);
        // Once full it stays so until it can be taken.
        if (progress < 1)
            progress = Math.Clamp(progress + (isNear ? Time.Delta / timeToCollectComplete : -Time.Delta / timeAwayToResetProgress), 0, 1);
        Show(isNear ? ship : null);
        if (progress >= 1 && ship != null)
            HandleTakenItem(ship);
    }

    protected override void OnDespawned()
    {
        base.OnDespawned();
        progress = 0;
        Show(null);
    }

    /// <param name="near">The ship whose reach it is in.</param>
    private void Show(IMountController? near)
    {
        myRendererProgressBar.FillAmount = progress;
        animator.Speed = 1 + (PaceWhenFull - 1) * progress;
        line.Object.Active = near != null;
        if (near != null)
            line.Set(Object.Position, near.Object.Position);
    }
}
