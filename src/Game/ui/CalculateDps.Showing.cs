using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

// Telling the player how the squad's power has changed.
public static partial class CalculateDps
{
    /// <summary>Seconds that the first part of a rise is shown.</summary>
    private const float LongestHold = 2.5f;

    public static void CheckUpdate(bool forceUseOverlayCanvas, bool showToast) => CheckUpdate((former, current) =>
    {
        if (showToast)
            CanvasDps.Instance?.Show(former, current, forceUseOverlayCanvas);
    });

    /// <summary>The difference is shown at this place.</summary>
    public static void CheckUpdate(Vector2 screenPosition) =>
        CheckUpdate((former, current) => CanvasDps.Instance?.ShowWithTargetPos(former, current, screenPosition.X, screenPosition.Y));

    /// <summary>Shows a change that was worked out elsewhere.</summary>
    public static void ForceRunAnim(float oldDps, float newDps) =>
        Announce(oldDps, newDps, (former, current) => CanvasDps.Instance?.Show(former, current, false));

    /// <summary>
    /// Shows the power without the bonus of the new navy rank. The popup that tells of the rank brings the rest with
    /// <see cref="FinishNavyRankUp"/>; when none comes, it is shown a moment later all the same.
    /// </summary>
    public static void HoldBackNavyRank(float oldDps, float dpsWithoutRank)
    {
        ignoreRecord = isBlockByNavyRank = true;
        ApplicationManager.enableSave = true;
        ForceRunAnim(oldDps, dpsWithoutRank);
        World.Current.Routines.Start(FinishLater());

        static IEnumerator FinishLater()
        {
            do
                yield return Wait.RealSeconds(LongestHold);
            while (isBlockByNavyRank && PopupManager.Instance.HasActivePopup);
            if (isBlockByNavyRank)
                FinishNavyRankUp();
        }
    }

    /// <summary>The new navy rank was shown: now its bonus counts, and the rest of the difference is shown.</summary>
    public static void FinishNavyRankUp()
    {
        ignoreRecord = isBlockByNavyRank = false;
        CheckUpdate(false, true);
    }

    private static void CheckUpdate(Action<float, float> show)
    {
        ApplicationManager.enableSave = true;
        if (!ignoreRecord && !ignoreCheckUpdate)
            Announce(currentTeamDps, GetDpsTeam(CurrentShip), show);
    }

    private static void Announce(float former, float current, Action<float, float> show)
    {
        currentTeamDps = current;
        if (former == current)
            return;
        show(former, current);
        EventSystemServiceStatic.DispatchAll(GameConstant.OnChangeDps);
    }
}
