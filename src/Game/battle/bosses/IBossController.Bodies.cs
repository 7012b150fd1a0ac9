using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

// One bar for more than one body: forms that follow each other, and bodies that fight side by side.
public partial class IBossController
{
    /// <summary>The bar splits the hit points over two lives.</summary>
    public bool hasSeveralLives;

    /// <summary>A single hit takes less than this share, so that no form is skipped.</summary>
    public float mostLostAtOnce = 1;

    /// <summary>His hands, which catch shots.</summary>
    public List<IBossUnderlingController> limbs = [];

    private readonly List<BossForm> forms = [];
    private readonly List<IBossUnderlingController> bodies = [];
    private float shareToCome = 1;
    private bool isChangingForm;

    /// <summary>Null for a boss with one shape.</summary>
    public BossForm? Form { get; private set; }

    /// <summary>Those that fight at the moment.</summary>
    public IReadOnlyList<IBossUnderlingController> Bodies => bodies;

    /// <summary>Of his bodies: what he has when the fight begins. He may have been hurt in an earlier one.</summary>
    internal float HpToShare { get; private set; }

    /// <summary>The old shape is gone, the new one is there.</summary>
    public void Take(BossForm form)
    {
        Form = form;
        phase = Math.Max(phase, form.fromPhase);
        foreach (var part in forms.SelectMany(other => other.shows))
            part.Active = form.shows.Contains(part);
        myAnimator = form.animator ?? myAnimator;
        bodyCharInfo = form.body ?? bodyCharInfo;
        mainCollider = form.hull ?? mainCollider;
        standing = form.standing;
        PaceChanged();
    }

    /// <summary>Small explosions all over him.</summary>
    public IEnumerator Burst(float duration)
    {
        float next = 0;
        for (float time = 0; time < duration; time += Time.Delta)
        {
            if (time >= next)
            {
                next += ShortestExplosionPause * 2;
                ExplodeNear(bodyCentre, time / duration);
            }
            yield return null;
        }
    }

    internal void AddBody(IBossUnderlingController body)
    {
        bodies.Add(body);
        shareToCome -= body.shareOfBoss;
        canBeDamaged = false;
    }

    /// <summary>What is left is what his bodies have, and those that are still to come out of them.</summary>
    internal void CountBodies(IBulletInfo? shot, IBossUnderlingController hurt)
    {
        if (state != State.attack)
            return;
        if (hurt.hp <= 0)
            bodies.Remove(hurt);
        float left = shareToCome < 0.001f ? 0 : shareToCome * HpToShare;
        foreach (var body in bodies)
            left += body.ratioCurrentHp * body.shareOfBoss * HpToShare;
        // He is where they are: there he falls.
        Object.Position = hurt.Object.Position;
        TakeDamage(null, hp - left);
        if (hp > 0)
            return;
        CountFall(shot);
        shot?.callbackKillEnemy?.Invoke(this);
        SetUpDie();
    }

    private void InstallLimbs()
    {
        foreach (var limb in limbs)
            limb.Install(hpLevel, atkLevel, 0);
    }

    private void InstallForms()
    {
        bodies.Clear();
        shareToCome = 1;
        Form = null;
        // His first shape comes like the others: nothing hurts him until it is there.
        isChangingForm = forms.Count > 0;
        if (isChangingForm)
            Take(forms[0]);
    }

    /// <summary>The form that the hit points call for, when it is not there yet.</summary>
    private void CheckForm()
    {
        if (state != State.attack)
            return;
        int due = -1;
        for (int i = 0; i < forms.Count && forms[i].fromPhase <= phase; i++)
            due = i;
        if (due < 0 || forms.IndexOf(Form!) >= due)
            return;
        (isChangingForm, canBeDamaged) = (true, false);
        Order(forms[due]);
    }
}
