using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A skill in battle: the ship's special one, or one that a passive skill or a piece of equipment adds.</summary>
public class IPombrelSkillController : Component
{
    public List<PrefabNeedToCreateInPool> listPrefabNeedToCreateInPool = [];

    /// <summary>Seconds.</summary>
    public float cooldown;

    public bool isInstalled;

    /// <summary>Set by who fires the skill; called once when that run ends.</summary>
    public Action onFinished;

    public virtual void SetUpShot()
    {
    }

    public virtual void SetUpStopShot()
    {
    }

    public virtual void SetUpPauseShot()
    {
    }

    public virtual void SetUpResumeShot()
    {
    }

    public virtual void CreatePrefabInPoolFirst() => PrefabNeedToCreateInPool.Preload(listPrefabNeedToCreateInPool);

    /// <summary>Ends a run: whoever waits for it goes on.</summary>
    protected void Finish()
    {
        var finished = onFinished;
        onFinished = null;
        finished?.Invoke();
    }
}
