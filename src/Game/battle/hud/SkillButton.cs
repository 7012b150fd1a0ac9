using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A button for what the ship can do besides shooting.</summary>
public abstract class SkillButton : BattleButton
{
    /// <summary>Of the face while it waits.</summary>
    private const float GreyWhileWaiting = 0.85f;

    public Image imgProgress;
    public Image face;

    /// <summary>Shown while a press does something.</summary>
    public SceneObject fullManaParticle;

    private bool? glows;

    /// <summary>Full, and there is something to use.</summary>
    protected abstract bool IsReady { get; }

    /// <summary>A press does something now: nothing happens in a dash, between two stages or after a fall.</summary>
    public bool Glows => glows == true;

    protected override void OnFrame()
    {
        bool isUseful = IsReady && GamePlayManager.instance?.Mount is { } ship && CheckLogicGamePlay.CanBeSetUpSkill(ship);
        if (isUseful == glows)
            return;
        glows = fullManaParticle.Active = isUseful;
        face.Grey = isUseful ? 0 : GreyWhileWaiting;
    }
}
