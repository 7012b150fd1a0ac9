using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The home screen's picture of something that hatches or opens. Rewards wait for it where it exists.</summary>
public interface IEggOpener
{
    bool IsShown { get; }

    void Show(Picture egg, bool hideTheNest);

    /// <summary>Calls back when it has played to its end.</summary>
    void Hide(Action onFinish, bool haveFinishAnimation);
}
