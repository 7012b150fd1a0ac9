/*
 * Loops without end over the values of IN_GAME_NOTI except NONE and hands one over every four
 * seconds, so a value added to the enum joins the round by itself.
 */
using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Every notice of the home scene, one after the other.</summary>
public sealed class NoticeShow : Component
{
    protected override void OnStarted() => StartRoutine(Run());

    private IEnumerator Run()
    {
        while (true)
        {
            foreach (var kind in Enum.GetValues<IN_GAME_NOTI>().Where(kind => kind != IN_GAME_NOTI.NONE))
            {
                // The two piggy kinds get two numbers, the others a text with two numbers.
                object[] args = kind is IN_GAME_NOTI.PIGGY or IN_GAME_NOTI.PIGGY_STAGE ? [640, 900] : ["Win 5 battles", 5, 5];
                ApplicationManager.ShowOrQueueInGameNoti(kind, args);
                yield return Wait.Seconds(4);
            }
        }
    }
}
