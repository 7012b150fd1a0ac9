using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A gift of the Super Bonus: a card that can lie on its face.</summary>
public sealed class SuperBonusPanelRewardCellController : Component
{
    // Seconds: half a turn, and how long a card is on its way to the middle.
    private const float TimeToTurn = 0.2f, TimeToMove = 0.2f;

    private RewardCellController_v2 rewardCellController;

    /// <summary>Its back; pressed while one is to be chosen.</summary>
    private Button btnBack;

    private SceneObject receivedContainer;

    /// <summary>Tells the chance that it comes next. Gone once the cards are mixed.</summary>
    private Text txtChance;

    public RewardCellController_v2 Gift => rewardCellController;

    public bool IsReceived { get; private set; }

    public void SetData(SuperBonusRewardData data, double chance, Action clicked)
    {
        IsReceived = data.isReceived;
        rewardCellController.SetData(data.rewardData);
        rewardCellController.Object.GetOrAdd<CanvasGroup>().Alpha = IsReceived ? 0.4f : 1;
        receivedContainer.Active = IsReceived;
        btnBack.Click = clicked;
        txtChance.Object.Active = !IsReceived;
        txtChance.Content = PopupOdds.Percent(chance);
    }

    /// <summary>At once, for a popup that was left in the middle.</summary>
    public void Show(bool isFaceDown)
    {
        Tween.KillAll(Object);
        Object.LocalScale = System.Numerics.Vector2.One;
        Turned(isFaceDown);
    }

    public Tween Turn(bool isFaceDown) => Tween.Sequence()
        .Append(Tween.Scale(Object, new System.Numerics.Vector2(0, 1.1f), TimeToTurn).Eased(Ease.InSine))
        .Append(() => Turned(isFaceDown))
        .Append(Tween.Scale(Object, System.Numerics.Vector2.One, TimeToTurn).Eased(Ease.OutSine))
        .InRealTime().LinkTo(Object);

    public Tween MoveTo(System.Numerics.Vector2 place) => Tween.MoveLocal(Object, place, TimeToMove).Eased(Ease.InOutSine).InRealTime();

    private void Turned(bool isFaceDown)
    {
        btnBack.Object.Active = isFaceDown;
        txtChance.Object.Active &= !isFaceDown;
        rewardCellController.Object.Active = !isFaceDown;
    }
}
