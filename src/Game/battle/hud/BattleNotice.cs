using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A word in the player's language at a place in the battle. It keeps clear of the edges, of the bar above and of the buttons below.</summary>
public sealed class BattleNotice : Component
{
    /// <summary>The bar, and the way that the word rises.</summary>
    private const float RoomAbove = 2.25f;

    private const float RoomBelow = 1.6f;
    private const float RoomAside = 0.1f;

    public string wordsTerm = "";
    public Label label;

    /// <summary>For this time.</summary>
    public string Words
    {
        set => label.Text = value;
    }

    protected override void OnEnabled() => label.Text = Terms.Get(wordsTerm);

    protected override void OnAfterFrame()
    {
        var place = Object.Position;
        float aside = MathF.Max(View.Width / 2 - label.Size.X / 2 - RoomAside, 0);
        Object.Position = new Vector2(Math.Clamp(place.X, -aside, aside), Math.Clamp(place.Y, RoomBelow - View.Height / 2, View.Height / 2 - RoomAbove));
    }
}
