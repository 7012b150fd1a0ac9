using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What a player sees whose save cannot be read. Yield it: it ends when they want to try again, or when a new game has begun.</summary>
public sealed class SaveFailureDialog : Component, IWaitable
{
    private Text txtHelp;

    /// <summary>Asks before anything is begun anew.</summary>
    private SceneObject question;

    public bool IsDone => !this.Alive();

    public static SaveFailureDialog Show() => Assets.Load<Template>("app/save-failure").Instantiate<SaveFailureDialog>();

    public void Again() => Object.Destroy();

    /// <summary>Who has no mail program finds the address and the folder on the screen.</summary>
    public void Support() => DevUtils.SendSupportEmail();

    public void AskToBeginAnew() => question.Active = true;

    public void KeepTrying() => question.Active = false;

    public void BeginAnew()
    {
        DataManager.Init(beginAnew: true);
        Object.Destroy();
    }

    protected override void OnCreated() =>
        txtHelp.Content = string.Format(CultureInfo.InvariantCulture, Terms.Get("Error/SaveHelp"), Constant.LINK_EMAIL["mailto:".Length..], ProgramFolders.Data);
}
