using Cindertide.Engine;

namespace Cindertide.Game;

// The special skill. Nothing hurts the ship as long as it lasts.
public partial class IMountController
{
    public SkillVolleyController currentActiveSkill { get; set; }

    public MiniUltimateWeapon currentMiniUltiSkill { get; private set; }

    /// <summary>The button counts the charges.</summary>
    public void SetUpSkill()
    {
        if (!CheckLogicGamePlay.CanBeSetUpSkill(this))
            return;
        var tally = GamePlayManager.Current.collectionInfo;
        int killedBefore = tally.numMonstersKilledUsingSpecialSkill;
        // Alchemy needs what is in the air.
        if (currentActiveSkill is not { IsAlchemy: true })
            GamePlayManager.Current.callbackManager.callbackClearAllObject?.Invoke();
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

    /// <summary>Made when it is first called. It neither clears the field nor protects the ship.</summary>
    public void SetUpMiniUlti()
    {
        if (!currentMiniUltiSkill.Alive())
        {
            currentMiniUltiSkill = Assets.Load<Template>("battle/weapons/mini-ultimate")!.Instantiate<MiniUltimateWeapon>(Object);
            currentMiniUltiSkill.Join(this, new());
        }
        currentMiniUltiSkill.Call();
    }

    public void SetUpBeforeUsingSpecialSkill()
    {
        if (!isInstalled)
            return;
        Protect(Protection.Skill);
        Battle?.backgroundManager?.DimBG();
    }

    public void SetUpAfterUsingSpecialSkill()
    {
        if (!isInstalled)
            return;
        Unprotect(Protection.Skill);
        if (!IsGone)
        {
            SetUpFinishSilent(Silence.OfEnemies);
            foreach (var pet in myPets)
                pet.SetUpFinishSilent(Silence.OfEnemies);
        }
        Battle?.backgroundManager?.UnDimBG();
        Battle?.callbackManager.callbackActiveSkillFinished?.Invoke();
    }
}
