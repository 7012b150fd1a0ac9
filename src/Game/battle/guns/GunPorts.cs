using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Muzzles at the ship's sides that open once the gun has grown.</summary>
public sealed class GunPorts : GunPart
{
    public List<SceneObject> ports = [];

    /// <summary>The level, counted from 1, at which the gun begins to use them.</summary>
    public int fromLevel = 4;

    public override void LevelChanged()
    {
        foreach (var port in ports)
            port.Active = Level + 1 >= fromLevel;
    }

    protected override void OnStarted()
    {
        foreach (var port in ports)
            port.Get<Sprite>()!.Palette = gun.currentElementOfBullet.Palette();
    }
}
