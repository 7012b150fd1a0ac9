#nullable disable
using System.Globalization;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A place for one drone that is given up.</summary>
public sealed class UIPetSelectionController : Component
{
    public enum EmptyLook
    {
        /// <summary>Any drone will do.</summary>
        Plain,

        /// <summary>How many stars it must have.</summary>
        Stars,

        /// <summary>It must be of the same kind: a faint copy of the drone that gets better.</summary>
        SameDrone,
    }

    private const float flightTime = 0.2f;

    public Action<PetDetail> callbackOnClick;

    private EmptyLook emptyLook;
    private RewardCellController_v2 look;
    private Image ghost;
    private SceneObject imageIcon;
    private Text textStar;

    public PetDetail petDetail { get; private set; }

    public void Show(PetDetail main, PetDetail drone)
    {
        petDetail = drone;
        bool isFilled = drone?.GetCurrentModelInfo() != null;
        Tween.KillAll(look.Object);
        (look.Object.LocalPosition, look.Object.LocalScale) = (Vector2.Zero, Vector2.One);
        look.Object.Active = isFilled;
        if (isFilled)
            look.LoadDroneData(drone);
        imageIcon.Active = !isFilled && emptyLook == EmptyLook.Stars;
        textStar.Content = main?.levelEvolution.ToString(CultureInfo.InvariantCulture) ?? "";
        ghost.Object.Active = !isFilled && emptyLook == EmptyLook.SameDrone;
        ghost.Picture = main?.GetCurrentModelInfo()?.icon;
    }

    public void OnClick() => callbackOnClick?.Invoke(petDetail);

    public Tween SacrificePet(RectFrame target)
    {
        look.Object.MoveToFront();
        return Tween.Sequence()
            .Append(Tween.Move(look.Object, target.WorldMiddle, flightTime).Eased(Ease.InOutSine))
            .Join(Tween.Scale(look.Object, 0.1f, flightTime).Eased(Ease.InOutSine))
            .Append(() => look.Object.Active = false)
            .LinkTo(look.Object);
    }
}
