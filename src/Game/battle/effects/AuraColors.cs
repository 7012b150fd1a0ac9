using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The colours of an aura, from its middle outwards.</summary>
public sealed class AuraColors
{
    public Color orb = Color.White, glow = Color.White, main = Color.White, ring1 = Color.White, ring2 = Color.White;
}

/// <summary>Turns a flat look about its upright axis, so many degrees with each frame.</summary>
public sealed class RotateParticles : Component
{
    public float mprSpeed = 1.75f;

    private float angle;

    protected override void OnFrame()
    {
        angle = (angle + mprSpeed) % 360;
        Object.LocalScale = Object.LocalScale with { X = MathF.Cos(angle * MathF.PI / 180) };
    }
}

/// <summary>Leads to the animator of something that is made of several parts.</summary>
public sealed class VantorAnimatorManager : Component
{
    public Animator? _mainAnimator;
}

/// <summary>The ring that tells which element the ship has turned to.</summary>
public sealed class ElementRing : Component
{
    public Dictionary<ICharacterController.Element, AuraColors> colours = [];
    public VantorAnimatorManager? animators;
    public Sprite? main, glow, ring1, ring2, orb;

    /// <summary>It has been seen long enough.</summary>
    public Action? onElementSwitch;

    public void Show(ICharacterController.Element element)
    {
        main!.Picture = Assets.Load<Picture>("battle/aura-" + element.Palette());
        if (colours.GetValueOrDefault(element) is { } aura)
            (main.Color, glow!.Color, ring1!.Color, ring2!.Color, orb!.Color) = (aura.main, aura.glow, aura.ring1, aura.ring2, aura.orb);
        Object.Active = true;
        animators!._mainAnimator!.Play("Appear");
    }
}
