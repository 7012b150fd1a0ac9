using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What operators say of the worth of a gift: "+50%". It is away where they say nothing.</summary>
public sealed class WorthTag : Component
{
    private Text txtWorth;

    public void Show(string words)
    {
        Object.Active = words != "";
        txtWorth.Content = words;
    }
}
