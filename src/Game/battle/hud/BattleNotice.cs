using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A word in the player's language at a place in the battle. It keeps clear of the edges, of the bar above and of the buttons below.</summary>
public sealed class BattleNotice : Component
{
    /// <summary>The bar, and the way that the word rises.</summary>
    private const float RoomAbove = 2.25f;

    private const float RoomBelow = 1.6f;
    private const float RoomAside = 0.1f;

    /// <summary>From the middle of a button at the side, while the word rises past it.</summary>
    private const float ButtonHeight = 1.3f, ButtonWidth = 0.7f;

    /// <summary>Where the word is halfway, above its place.</summary>
    private const float Halfway = 1;

    public string wordsTerm = "";
    public Label label;

    /// <summary>The text for this time.</summary>
    public string Words
    {
        set => label.Text = value;
    }

    protected override void OnEnabled() => label.Text = Terms.Get(wordsTerm);

    protected override void OnAfterFrame()
    {
        var place = Object.Position;
        place.Y = Math.Clamp(place.Y, RoomBelow - View.Height / 2, View.Height / 2 - RoomAbove);
        float half = label.Size.X / 2;
        float right = MathF.Max(View.Width / 2 - half - RoomAside, 0), left = -right;
        if (GamePlayManager.instance is { btnSkill: { canBeTouched: true, Object: var button } } && MathF.Abs(place.Y + Halfway - button.Position.Y) < ButtonHeight)
        {
            if (button.Position.X < 0)
                left = MathF.Min(button.Position.X + ButtonWidth + half, right);
            else
                right = MathF.Max(button.Position.X - ButtonWidth - half, left);
        }
        Object.Position = place with { X = Math.Clamp(place.X, left, right) };
    }
}
