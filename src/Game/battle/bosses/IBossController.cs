namespace Cindertide.Game;

/// <summary>Base of bosses and mini-bosses: entry, phases, ultimate, rage, death.</summary>
public abstract class IBossController : IEnemyController
{
    /// <summary>From 1; only ever raised.</summary>
    public int phase = 1;

    public override bool isBoss => true;

    /// <summary>Starts the boss's own skills, or lets them go on.</summary>
    public abstract void PlaySkill();

    public abstract void PlayUltiSkill();

    public abstract void StopAllSkills();
}
