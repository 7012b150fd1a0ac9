/*
 * Shows and hides the glows that mark a fighter's passing states. AuraController and its two
 * subclasses share SetVisible, Hide for a soft end and SetDisable for a sudden one, and differ in
 * how the soft end runs: a fading sprite, an animator clip, or a wait for the last particles.
 * AuraInfo creates an aura on a ship, switched off. AuraOfPcPlayer holds one ship's set, which
 * Load has to fill before anything can glow, and remembers which attack aura is in use.
 */
using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A ring or glow around a fighter that shows what holds for it. This one fades out as a picture.</summary>
public class AuraController : Component
{
    private const float FadeTime = 0.2f;

    public Sprite? mySprite;
    private Tween fade;
    /// <summary>
    /// The alpha that the sprite had when created; each fade is undone to this value.
    /// </summary>
    private float baseAlpha = 1;
    private readonly List<ParticleEmitter> emitters = [];

    public virtual void SetVisible()
    {
        StopFading();
        Object.Active = true;
    }

    public virtual void Hide()
    {
        // A second call during the fade is ignored, so the fade does not start over.
        if (fade.IsRunning || !Object.Active)
            return;
        // Without a sprite there is nothing to fade, so the aura goes at once.
        if (mySprite == null)
        {
            SetDisable();
            return;
        }
        fade = Tween.Fade(mySprite, 0, FadeTime).OnComplete(SetDisable);
        // The emitters take as long as the sprite, so nothing is cut off when SetDisable ends the
        // fade.
        foreach (var emitter in emitters)
            emitter.FadeOut(FadeTime);
    }

    /// <summary>At once.</summary>
    public virtual void SetDisable()
    {
        StopFading();
        Object.Active = false;
    }

    protected override void OnCreated()
    {
        baseAlpha = mySprite?.Color.A ?? 1;
        Object.GetAllInChildren(emitters, includeInactive: true);
    }

    private void StopFading()
    {
        // Asked before the fade is killed, because a running fade is the sign that Hide has sent
        // the emitters out and they must play again.
        if (fade.IsRunning)
            emitters.ForEach(static emitter => emitter.Play(withChildren: false));
        fade.Kill();
        // A fade leaves the sprite partly or wholly transparent; without this the aura would come
        // back too faint to see.
        if (mySprite != null)
            mySprite.Color = mySprite.Color with { A = baseAlpha };
    }
}

/// <summary>Comes and goes with the clips "Show" and "Hide"; the second one ends with <see cref="HideFinished"/>.</summary>
public class AuraAttackPowerUpController : AuraController
{
    public Animator myAnimator;
    /// <summary>
    /// Set from Hide until the next SetVisible, so it tells whether the end of a "Hide" clip still
    /// counts.
    /// </summary>
    private bool isHiding;

    public override void SetVisible()
    {
        isHiding = false;
        Object.Active = true;
        myAnimator.Play("Show");
    }

    public override void Hide()
    {
        if (!Object.ActiveInScene || isHiding)
            return;
        isHiding = true;
        myAnimator.Play("Hide");
    }

    public void HideFinished()
    {
        // If the aura was shown again meanwhile, a late end of the old clip must not switch it
        // off.
        if (isHiding)
            SetDisable();
    }
}

/// <summary>Its last particles live out their time.</summary>
public class AuraParticleController : AuraController
{
    public ParticleEmitter myParticleSystem;
    private RoutineSlot actionHide;

    public override void SetVisible()
    {
        // A wait left over from Hide would otherwise switch off the aura that has just been shown
        // again.
        actionHide.Stop();
        Object.Active = true;
        myParticleSystem.Play();
    }

    public override void Hide()
    {
        if (!Object.ActiveInScene || actionHide.IsRunning)
            return;
        // Stop comes before the wait, so that no new particles outlast it.
        myParticleSystem.Stop();
        actionHide.Restart(this, FadeOut());
    }

    public override void SetDisable()
    {
        // FadeOut calls this as its last step; a call from elsewhere cuts the wait short.
        actionHide.Stop();
        Object.Active = false;
    }

    private IEnumerator FadeOut()
    {
        // The longest life a particle can have, counted from the stop, so even the youngest one
        // has run out.
        yield return Wait.Seconds(myParticleSystem.Life.Max);
        SetDisable();
    }
}

/// <summary>Where an aura comes from.</summary>
public class AuraInfo
{
    public Template auraPrefab;
    public System.Numerics.Vector2 positionLocal;

    /// <summary>Null for a ship without one.</summary>
    public T? Create<T>(SceneObject ship) where T : AuraController
    {
        // An AuraInfo without a template is allowed; the ship then lacks that aura, and callers
        // have to expect null.
        if (auraPrefab == null)
            return null;
        var aura = auraPrefab.Instantiate<T>(ship, positionLocal);
        aura.SetDisable();
        return aura;
    }
}

/// <summary>In which a ship's wings can glow.</summary>
public enum GlowColor
{
    /// <summary>
    /// Leaves the choice to the element: fire glows yellow, wood green, water blue, and any other
    /// gives no aura. Purple comes only when asked for by name.
    /// </summary>
    ofElement,
    yellow,
    purple,
    blue,
    green,
}

/// <summary>The auras that every ship of a battle can show.</summary>
public class AuraInfos
{
    public AuraInfo shotSlowly = new();
    public AuraInfo doubleScore = new();
    public AuraInfo dizzy = new();
    public AuraInfo berserk = new();
    public AuraInfo atkPowerUpYellow = new();
    public AuraInfo atkPowerUpPurple = new();
    public AuraInfo atkPowerUpBlue = new();
    public AuraInfo atkPowerUpGreen = new();
}

/// <summary>A ship's own auras. Any may be missing.</summary>
public class AuraOfPcPlayer
{
    public AuraController? shotSlowlyAuraController { get; private set; }

    public AuraParticleController? doubleScoreAuraController { get; private set; }

    public AuraController? DizzyAuraController { get; private set; }

    public AuraController? berserkAuraController { get; private set; }

    public AuraAttackPowerUpController? atkPowerUpAuraYellowController { get; private set; }

    public AuraAttackPowerUpController? atkPowerUpAuraPurpleController { get; private set; }

    public AuraAttackPowerUpController? atkPowerUpAuraBlueController { get; private set; }

    public AuraAttackPowerUpController? atkPowerUpAuraGreenController { get; private set; }

    /// <summary>Shown for the temporary weapon in use.</summary>
    public AuraAttackPowerUpController? currentAtkPowerUpAuraController { get; private set; }

    public void Load(SceneObject ship, AuraInfos infos)
    {
        shotSlowlyAuraController = infos.shotSlowly.Create<AuraController>(ship);
        DizzyAuraController = infos.dizzy.Create<AuraController>(ship);
        berserkAuraController = infos.berserk.Create<AuraController>(ship);
        doubleScoreAuraController = infos.doubleScore.Create<AuraParticleController>(ship);
        atkPowerUpAuraYellowController = infos.atkPowerUpYellow.Create<AuraAttackPowerUpController>(ship);
        atkPowerUpAuraPurpleController = infos.atkPowerUpPurple.Create<AuraAttackPowerUpController>(ship);
        atkPowerUpAuraBlueController = infos.atkPowerUpBlue.Create<AuraAttackPowerUpController>(ship);
        atkPowerUpAuraGreenController = infos.atkPowerUpGreen.Create<AuraAttackPowerUpController>(ship);
    }

    /// <summary>The wings' glow.</summary>
    public AuraAttackPowerUpController? Of(GlowColor color, ICharacterController.Element element) => color switch
    {
        GlowColor.yellow => atkPowerUpAuraYellowController,
        GlowColor.purple => atkPowerUpAuraPurpleController,
        GlowColor.blue => atkPowerUpAuraBlueController,
        GlowColor.green => atkPowerUpAuraGreenController,
        _ => Of(element),
    };

    /// <summary>The wings' glow in the ship's element.</summary>
    public AuraAttackPowerUpController? Of(ICharacterController.Element element) => element switch
    {
        ICharacterController.Element.fire => atkPowerUpAuraYellowController,
        ICharacterController.Element.wood => atkPowerUpAuraGreenController,
        ICharacterController.Element.water => atkPowerUpAuraBlueController,
        _ => null,
    };

    public void ShowAttack(AuraAttackPowerUpController? aura)
    {
        // Only the aura shown last is remembered, and HideAttack will hide just that one. Null is
        // accepted and leaves none in use.
        currentAtkPowerUpAuraController = aura;
        aura?.SetVisible();
    }

    public void HideAttack()
    {
        // The soft end: the "Hide" clip plays on after the reference is dropped.
        currentAtkPowerUpAuraController?.Hide();
        currentAtkPowerUpAuraController = null;
    }

    /// <summary>All off at once; a dizzy ship stays dizzy.</summary>
    public void Reset()
    {
        shotSlowlyAuraController?.SetDisable();
        doubleScoreAuraController?.SetDisable();
        berserkAuraController?.SetDisable();
        // All four are switched off, not just the current one, since an aura let go by HideAttack
        // may still be playing its last clip.
        atkPowerUpAuraYellowController?.SetDisable();
        atkPowerUpAuraPurpleController?.SetDisable();
        atkPowerUpAuraBlueController?.SetDisable();
        atkPowerUpAuraGreenController?.SetDisable();
        currentAtkPowerUpAuraController = null;
    }
}
