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

    /// <summary>From one word to the next above it.</summary>
    private const float LineHeight = 0.4f;

    public string wordsTerm = "";
    public Label label;

    /// <summary>The text for this time.</summary>
    public string Words
    {
        set => label.Text = value;
    }

    /// <summary>Those that are seen, the newest last.</summary>
    private List<BattleNotice> Others => World.Get<Notices>().Shown;

    protected override void OnEnabled()
    {
        label.Text = Terms.Get(wordsTerm);
        Others.Add(this);
    }

    protected override void OnDisabled() => Others.Remove(this);

    protected override void OnAfterFrame()
    {
        var place = Object.Position;
        place.Y = Math.Clamp(place.Y, RoomBelow - View.Height / 2, View.Height / 2 - RoomAbove);
        float half = label.Size.X / 2;
        float right = MathF.Max(View.Width / 2 - half - RoomAside, 0), left = -right;
        if (GamePlayManager.instance is { btnSkill: { IsShown: true, Object: { ActiveInScene: true } button } } && MathF.Abs(place.Y + Halfway - button.Position.Y) < ButtonHeight)
        {
            if (button.Position.X < 0)
                left = MathF.Min(button.Position.X + ButtonWidth + half, right);
            else
                right = MathF.Max(button.Position.X - ButtonWidth - half, left);
        }
        Object.Position = place with { X = Math.Clamp(place.X, left, right) };
        MakeRoom();
    }

    /// <summary>What two pickups say at nearly the same time is read one above the other: a new word lifts those that it would cover.</summary>
    private void MakeRoom()
    {
        for (int i = Others.Count - 1; Others[i] != this; i--)
        {
            var way = label.Object.Position - Others[i].label.Object.Position;
            if (MathF.Abs(way.X) < (label.Size.X + Others[i].label.Size.X) / 2 && way.Y is > -LineHeight and < LineHeight)
                Object.Position += new System.Numerics.Vector2(0, LineHeight - way.Y);
        }
    }

    private sealed class Notices
    {
        public readonly List<BattleNotice> Shown = [];
    }
}
