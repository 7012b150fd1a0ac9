using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Pictures of the world: turned over, put in front, played to their end, and copied onto a screen.</summary>
public sealed class PicturesShow : Component
{
    public SimpleSpriteAnimation book;
    public OrderChanger group;
    public SceneObject drone;
    public Animator dancer;
    public Label told;

    /// <summary>Of the screen.</summary>
    public SceneObject plate;

    private bool isLifted, isInFront;

    /// <summary>Twice as fast, and back.</summary>
    public void Hurry() => book.speedMultiplier = 3 - book.speedMultiplier;

    /// <summary>The whole group, and back.</summary>
    public void Lift()
    {
        isLifted = !isLifted;
        if (isLifted)
            group.ChangeToNewOrder();
        else
            group.ResetToOrigin();
    }

    /// <summary>To the layer in front of the wall, and back.</summary>
    public void Front()
    {
        isInFront = !isInFront;
        drone.SetSortingLayer(isInFront ? "Player" : "Enemy", isInFront ? 2 : -2);
    }

    public void Dance() => StartRoutine(DanceOnce());

    /// <summary>As it is at this moment.</summary>
    public void Copy()
    {
        plate.ClearChildren(isDestroyImmediate: true);
        new SceneObject("Copy", plate).CopyAsImage(dancer.Object);
        plate.Children[0].LocalPosition = default;
    }

    private IEnumerator DanceOnce()
    {
        dancer.Trigger("Dance");
        told.Text = "dances";
        yield return dancer.WaitForFinish("Dance");
        told.Text = "is done";
    }
}
