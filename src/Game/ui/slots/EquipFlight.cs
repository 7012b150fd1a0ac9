using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The picture of what is put on flies into its place; what is taken off falls out of it and fades.</summary>
public abstract class EquipFlight : Component
{
    private const float FlightTime = 0.25f;

    private Image dropImg;

    /// <summary>The place where the player has picked what flies next. Whoever comes anew has picked nothing yet.</summary>
    public Image? Picked { get; set; }

    protected abstract float DropTime { get; }

    protected abstract float DropDistance { get; }

    /// <summary>Without a picture to begin at it has landed at once.</summary>
    public void RunAnimEquip(Image? source, Image target, Action landed)
    {
        if (!source.Alive())
        {
            landed();
            return;
        }
        Take(source);
        Tween.Move(dropImg.Object, target.Object.Position, FlightTime).Eased(Ease.InOutSine).InRealTime().OnComplete(() =>
        {
            dropImg.Object.Active = false;
            landed();
        });
    }

    public void RunAnimUnEquip(Image view)
    {
        Take(view);
        Tween.Fade(dropImg, 0, DropTime).InRealTime();
        Tween.MoveLocal(dropImg.Object, dropImg.Object.LocalPosition - new Vector2(0, DropDistance), DropTime).Eased(Ease.InOutSine).InRealTime();
    }

    protected override void OnEnabled() => Picked = null;

    private void Take(Image source)
    {
        Tween.KillAll(dropImg.Object);
        Tween.KillAll(dropImg);
        dropImg.Object.Active = true;
        (dropImg.Picture, dropImg.Palette, dropImg.Color) = (source.Picture, source.Palette, Color.White);
        dropImg.Object.Position = source.Object.Position;
    }
}

public sealed class DroneEquipAnimHelper : EquipFlight
{
    protected override float DropTime => 1;

    protected override float DropDistance => 80;
}
