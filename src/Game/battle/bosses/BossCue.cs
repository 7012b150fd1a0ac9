using System.Collections;

namespace Cindertide.Game;

/// <summary>
/// A boss in a story that somebody else tells: in the tutorial he has come and waits until he is told to begin, and again after his
/// last deed. Everywhere else he needs nobody for that.
/// </summary>
public sealed class BossCue : BossSkill
{
    /// <summary>His last deed is done; he waits for what the story does with him.</summary>
    public Action? onEndOfScript;

    private bool mayAct;

    public override bool IsDue => !mayAct;

    public override bool IsOpen => false;

    public BossCue() => protects = true;

    public override void Install(IBossController boss)
    {
        base.Install(boss);
        mayAct = !BattleMode.Current.IsScripted;
        boss.isNeeded = BattleMode.Current.IsScripted;
        onEndOfScript = null;
    }

    public override IEnumerator Play()
    {
        while (!mayAct)
            yield return null;
    }

    /// <summary>The fight begins.</summary>
    public void Tutorial_ControlRoutine() => mayAct = true;

    public void EndScript()
    {
        mayAct = !BattleMode.Current.IsScripted;
        onEndOfScript?.Invoke();
    }

    /// <summary>Nothing in the story ends the ship.</summary>
    public static void ProtectShip()
    {
        if (BattleMode.Current.IsScripted)
            GamePlayManager.instance?.Mount?.Protect(IMountController.Protection.Scripted);
    }
}
