namespace Cindertide.Game;

// The special skill. Nothing hurts the ship as long as it lasts.
public partial class IMountController
{
    public IPombrelSkillController currentActiveSkill { get; set; }

    /// <summary>The button counts the charges.</summary>
    public virtual void SetUpSkill()
    {
        if (!CheckLogicGamePlay.CanBeSetUpSkill(this))
            return;
        var tally = Battle.collectionInfo;
        int killedBefore = tally.numMonstersKilledUsingSpecialSkill;
        Battle.callbackManager.callbackClearAllObject?.Invoke();
        if (currentActiveSkill == null)
            return;
        SetUpBeforeUsingSpecialSkill();
        currentActiveSkill.onFinished = () =>
        {
            SetUpAfterUsingSpecialSkill();
            int killed = tally.numMonstersKilledUsingSpecialSkill - killedBefore;
            tally.numMonstersKilledWith1SpecialSkillMax = Math.Max(tally.numMonstersKilledWith1SpecialSkillMax, killed);
        };
        currentActiveSkill.SetUpShot();
    }

    public virtual void SetUpBeforeUsingSpecialSkill()
    {
        if (!isInstalled)
            return;
        Protect(Protection.Skill);
        Battle?.backgroundManager?.DimBG();
    }

    public virtual void SetUpAfterUsingSpecialSkill()
    {
        if (!isInstalled)
            return;
        Unprotect(Protection.Skill);
        if (!IsGone)
        {
            SetUpFinishSilent();
            foreach (var pet in myPets)
                pet.SetUpFinishSilent();
        }
        Battle?.backgroundManager?.UnDimBG();
        Battle?.callbackManager.callbackActiveSkillFinished?.Invoke();
    }
}
