using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A wave's member that talks and does not fight. It is done when its last line has been said.</summary>
public sealed class DialogDisplayerController : PeacefulMember
{
    public DataDialogueList dialogue;

    public override void Run()
    {
        base.Run();
        StartRoutine(Talk());
    }

    private IEnumerator Talk()
    {
        if (dialogue != null)
            yield return Dialogue_Manager.StartShowDialogueList(dialogue);
        End();
    }
}

/// <summary>Tells the speaker what to say.</summary>
public sealed class DialogueContainer : WaveContainer
{
    public DataDialogueList dialogue;

    public override IWaveController? InstallMonster(int hpLevel, int atkLevel, int index, SceneObject monster, WaveController wave)
    {
        var member = base.InstallMonster(hpLevel, atkLevel, index, monster, wave);
        if (member is DialogDisplayerController speaker)
            speaker.dialogue = dialogue;
        return member;
    }
}
