using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The squad of a battle: makes the ship and its drones from the save, arms them, and says where the player is.</summary>
public class PlayerManager : Component
{
    public Vector2 startPos = new(0, -7);

    public MountDetail mainMountDetail { get; set; }

    public PetDetail mainPetLeftDetail { get; set; }

    public PetDetail mainPetRightDetail { get; set; }

    public IMountController mountController;
    public List<IPetController> petControllers = [];

    /// <summary>Decoys: enemies shoot at the nearest of them instead of the ship.</summary>
    public List<PuppetController> listPuppet { get; set; } = [];

    public bool isInstalled { get; protected set; }

    public virtual IEnumerator Install()
    {
        isInstalled = true;
        yield break;
    }

    public virtual void SetUpIntro(Action onFinished)
    {
        if (isInstalled)
            mountController?.SetUpIntro(onFinished);
    }

    /// <summary>The drones that fly with the present ship.</summary>
    public virtual List<IPetController> GetCurrentPetDetail() => petControllers;

    /// <summary>The ship's object while it is in play, else null.</summary>
    public SceneObject GetMount() => mountController.Alive() && mountController.Object.ActiveInScene ? mountController.Object : null;
}

/// <summary>A decoy that draws the enemies' fire.</summary>
public class PuppetController : Component
{
    public Vector2 size = Vector2.One;
}
