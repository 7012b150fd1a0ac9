namespace Cindertide.Game;

public static class ElementColors
{
    /// <summary>The element's name as a palette of pictures; empty, the neutral one, for none.</summary>
    public static string Palette(this ICharacterController.Element element) => element switch
    {
        ICharacterController.Element.fire => "fire",
        ICharacterController.Element.wood => "wood",
        ICharacterController.Element.water => "water",
        _ => "",
    };

    /// <summary>For who changes from one to the next: fire, water, wood. Without an element it begins as fire.</summary>
    public static ICharacterController.Element Next(this ICharacterController.Element element) => element switch
    {
        ICharacterController.Element.water => ICharacterController.Element.wood,
        ICharacterController.Element.wood => ICharacterController.Element.fire,
        _ => ICharacterController.Element.water,
    };

    /// <summary>For signs that have no neutral colours.</summary>
    public static string PaletteOfSign(this ICharacterController.Element element) => element.Palette() is not "" and var palette ? palette : "fire";
}
