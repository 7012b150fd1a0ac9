using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// A drone beside the ship. What a kind does beyond following and firing is a behaviour on its template, not a class of its
/// own.
/// </summary>
public class IPetController : ICharacterController
{
    public IMountController host { get; set; }

    public Animator myAnimator;
    public CharactorParameterBonus parameterBonus = new();

    public PetDetail petDetail { get; set; }

    public bool IsLeftPet;

    /// <summary>0 left, 1 right, then the places of dropped drones.</summary>
    public int slotIndex;

    /// <summary>Its body hurts whom it touches.</summary>
    public bool canMakeDamage;

    /// <summary>Off while it is away from its place.</summary>
    public bool canFollow = true;

    public SceneObject objFollow;

    public virtual void Install(PetDetail detail, IMountController host)
    {
        if (isInstalled)
            return;
        petDetail = detail;
        this.host = host;
        isInstalled = true;
    }

    public virtual void InstallPassiveSkill()
    {
    }

    public virtual void InstallGun()
    {
    }

    public virtual void InitCollectionBonus(MountDetail mount, PetDetail left, PetDetail right)
    {
    }

    public virtual void SetUpFollow(SceneObject place) => objFollow = place;

    /// <summary>The battle begins.</summary>
    public virtual void SetUpFly()
    {
    }

    public virtual void SetUpSilent()
    {
    }

    public virtual void SetUpFinishSilent()
    {
    }

    public virtual void HideAndWaitToRevive()
    {
    }

    public virtual void SetUpRevive()
    {
    }

    public virtual void GetItemLevelUp()
    {
    }

    public virtual void ResetData() => isInstalled = false;

    public virtual void SelfDestruction()
    {
        ResetData();
        Object.Active = false;
    }
}
