using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A word in the player's language at a place in the battle.</summary>
public sealed class BattleNotice : Component
{
    public string wordsTerm = "";
    public Label label;

    protected override void OnEnabled() => label.Text = Terms.Get(wordsTerm);
}
