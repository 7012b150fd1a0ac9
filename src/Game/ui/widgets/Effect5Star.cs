using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The light behind rewards of five stars and more. Its animator has a state for each number of stars.</summary>
public sealed class Effect5Star : Component
{
    private const int MostStars = 7;

    private Animator animatorRef;

    [NotCopied] private int currentStar;

    public void Load(int star)
    {
        currentStar = Math.Min(star, MostStars);
        animatorRef.Play(currentStar.ToString(CultureInfo.InvariantCulture));
    }

    protected override void OnCreated() => Object.MoveToBack();

    protected override void OnEnabled()
    {
        if (currentStar != 0)
            Load(currentStar);
    }
}
