using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A wave's member that talks and does not fight. It is done when its last line has been said.</summary>
public sealed class DialogDisplayerController : Component, IWaveController
{
    public DataDialogueList dialogue;

    public bool LookAtTarget { get; set; }

    public WaveExtraData WaveExtraData { get; set; }

    public Action<IWaveController> OnFinished { get; set; }

    public Action<SceneObject> OnReachedDestination { get; set; }

    public Action<IWaveController> OnReachedEndPosMovePath { get; set; }

    public bool syncReachEndPosIntroPath { get; set; }

    public bool startMoveIdlePath { get; set; }

    public bool didCountMoveIdlePath { get; set; }

    public int syncGroupID { get; set; }

    public void Install(int hpLevel, int atkLevel, int index)
    {
    }

    public void Run()
    {
        Object.Active = true;
        StartRoutine(Talk());
    }

    public void Retreat() => End();

    private IEnumerator Talk()
    {
        if (dialogue != null)
            yield return Dialogue_Manager.StartShowDialogueList(dialogue);
        End();
    }

    private void End()
    {
        var finished = OnFinished;
        OnFinished = null;
        finished?.Invoke(this);
        Object.Despawn();
    }
}

/// <summary>Tells the speaker what to say.</summary>
public sealed class DialogueContainer : WaveContainer
{
    public DataDialogueList dialogue;

    public override IWaveController InstallMonster(int hpLevel, int atkLevel, int index, SceneObject monster, WaveController wave)
    {
        var member = base.InstallMonster(hpLevel, atkLevel, index, monster, wave);
        if (member is DialogDisplayerController speaker)
            speaker.dialogue = dialogue;
        return member;
    }
}
