using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What a player sees whose save cannot be read. Yield it: it ends when they want to try again.</summary>
public sealed class SaveFailureDialog : Component, IWaitable
{
    public bool IsDone => !this.Alive();

    public static SaveFailureDialog Show() => Assets.Load<Template>("app/save-failure").Instantiate<SaveFailureDialog>();

    public void Again() => Object.Destroy();

    public void Support() => DevUtils.SendSupportEmail();
}
