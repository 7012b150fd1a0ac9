using System.Globalization;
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

    /// <summary>Nothing for an empty place.</summary>
    public Action<PetDetail?>? callbackOnClick;

    private EmptyLook emptyLook;
    private UIPetScrollViewItemController cell;
    private SceneObject plus;
    private Image ghost;
    private SceneObject imageIcon;
    private Text textStar;

    public void Show(PetDetail main, PetDetail? drone)
    {
        cell.callbackOnClickPet ??= clicked => callbackOnClick?.Invoke(clicked.petDetail);
        cell.StartChange(drone);
        bool isEmpty = drone == null;
        plus.Active = isEmpty && emptyLook == EmptyLook.Plain;
        ghost.Object.Active = isEmpty && emptyLook == EmptyLook.SameDrone;
        ghost.Picture = main.GetCurrentModelInfo()?.icon;
        imageIcon.Active = isEmpty && emptyLook == EmptyLook.Stars;
        textStar.Content = main.levelEvolution.ToString(CultureInfo.InvariantCulture);
    }
}
