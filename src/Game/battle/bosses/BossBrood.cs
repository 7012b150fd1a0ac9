using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// A boss who is several siblings on one wheel. Who breaks it has them in pairs, and who breaks a pair has two that fight alone;
/// each body does its own deeds. The boss himself is only where they are, and shows the last of them when it falls.
/// </summary>
public class BossBrood : BossSkillWithHelpers
{
    public Template prefabForm1Controller;
    public List<Template> listPrefabForm2Controller = [];

    /// <summary>The first two come out of the first pair.</summary>
    public List<Template> listPrefabForm3Controller = [];

    /// <summary>The cry of a body that falls.</summary>
    public IGunOfBossController explosion;

    public int bulletsOfExplosion = 4;
    public float speedOfExplosion = 2.4f;

    /// <summary>Shown at the mouth that is about to shout.</summary>
    public Template prefabChargeEffect;

    public override Template ChargeEffect => prefabChargeEffect;

    public AudioClip sfxRotate;
    public AudioClip sfxShot;

    /// <summary>Heard when the wheel breaks, and each fights for himself.</summary>
    public AudioClip sfxBreak;

    /// <summary>Share by which the others get faster with each that falls.</summary>
    public float anger;

    /// <summary>What is left of the last one.</summary>
    public Figure viewObject;

    private static readonly Vector2 appearance = new(0, 2.9f);
    private static readonly Vector2[] placesOfPairs = [new(-1.5f, 3), new(1.5f, 3)];
    private static readonly Vector2[] placesOfSingles = [new(-1.5f, 3), new(-1.5f, 1), new(1.5f, 1), new(1.5f, 3)];
    private static readonly Color red = new(1, 0, 0, 0.06f);

    private int fallen;
    private bool hasCome;

    public override IEnumerable<(Template? Helper, int Count)> Needs =>
        listPrefabForm2Controller.Concat(listPrefabForm3Controller).Prepend(prefabForm1Controller).Select(form => ((Template?)form, 1));

    public override void Install(IBossController boss)
    {
        base.Install(boss);
        explosion.Install(boss, 1);
        fallen = 0;
        hasCome = false;
        viewObject.Object.Active = false;
    }

    /// <summary>They come together. After that everybody does what he wants.</summary>
    public override IEnumerator Play()
    {
        if (Helpers.Count == 0)
            Release(prefabForm1Controller, boss.Object.Position, appearance);
        while (!hasCome)
            yield return null;
        if (boss.state == IEnemyController.State.attack)
            yield return boss.WaitForSeconds(1);
    }

    public override void CleanUp()
    {
        base.CleanUp();
        explosion.ResetData();
    }

    protected override void Forget(IBossUnderlingController gone)
    {
        base.Forget(gone);
        var place = gone.Object.Position;
        if (boss.state != IEnemyController.State.attack)
        {
            ShowLast(gone);
            return;
        }
        for (int i = 0; i < bulletsOfExplosion; i++)
            explosion.Emit(place, Angles.Direction((i + 0.5f) * 360 / bulletsOfExplosion), speedOfExplosion);
        fallen++;
        foreach (var sibling in Helpers)
            Anger(sibling, 1);
        var kind = gone.Object.Get<BossSibling>();
        if (kind!.number == 1)
        {
            Sound(sfxBreak);
            for (int i = 0; i < listPrefabForm2Controller.Count; i++)
                Release(listPrefabForm2Controller[i], place, placesOfPairs[i]);
        }
        else if (kind.number <= 3)
        {
            for (int i = 2 * (kind.number - 2); i < 2 * (kind.number - 1); i++)
                Release(listPrefabForm3Controller[i], place, placesOfSingles[i]);
        }
    }

    protected override void OnFrame()
    {
        if (boss is { state: IEnemyController.State.attack } && Helpers.Count > 0)
            boss.Object.Position = Helpers[0].Object.Position;
    }

    private void Release(Template template, Vector2 from, Vector2 place)
    {
        var form = Create(template, from);
        form.canBeDamaged = false;
        form.isUntouchable = true;
        Anger(form, fallen);
        form.Do(Quarrel(form, form.Object.Get<BossSibling>()!, place));
    }

    private void Anger(IBossUnderlingController form, int times)
    {
        if (anger == 0 || times == 0)
            return;
        float faster = MathF.Pow(1 + anger, times);
        form.attackSpeedMulplierThisLevel *= faster;
        form.moveSpeedMultiplierThisLevel *= faster;
        form.ShowMood(red with { A = red.A * fallen });
    }

    private IEnumerator Quarrel(IBossUnderlingController form, BossSibling sibling, Vector2 place)
    {
        yield return form.MoveAtSpeed(place, sibling.appearSpeed);
        hasCome = true;
        while (boss.state != IEnemyController.State.attack)
            yield return null;
        form.canBeDamaged = true;
        form.isUntouchable = false;
        for (; ; )
        {
            while (form.transformPlayer == null)
                yield return null;
            if (sibling.wheel != null && sfxRotate != null)
                AudioManager.PlaySound(sfxRotate);
            yield return sibling.Stir(form, place);
            var mouth = sibling.GetLowestUnit();
            GamePlayManager.instance?.effectManager?.CreateEffectPoolOfEnemy(prefabChargeEffect, mouth.Position)?.SetFollow(mouth, default);
            mouth.Get<Animator>()!.Trigger("Shoot");
            // Who flies aside when the mouth lights up has dodged the first word.
            var way = form.DirectionToShip(mouth.Position);
            yield return form.WaitForSeconds(BossSibling.TimeToShout);
            if (sfxShot != null)
                AudioManager.PlaySound(sfxShot);
            for (int i = 0; i < sibling.wordsInRow; i++)
            {
                Needed(gun).Emit(mouth.Position, i == 0 ? way : form.DirectionToShip(mouth.Position), gun.speedOfBullet);
                yield return form.WaitForSeconds(BossSibling.TimeBetweenWords);
            }
            yield return form.WaitForSeconds(sibling.rest);
        }
    }

    private void ShowLast(IBossUnderlingController last)
    {
        var face = last.Object.Get<BossSibling>()!.GetLowestUnit().GetInChildren<Figure>();
        viewObject.Picture = face!.Picture;
        viewObject.Object.Active = true;
    }
}

/// <summary>One body of a <see cref="BossBrood"/>: faces that ride on a wheel, or one that drifts around its place.</summary>
public sealed class BossSibling : Component
{
    public const float TimeToShout = 0.4f;
    public const float TimeBetweenWords = 0.12f;

    /// <summary>1 for the whole wheel, 2 and 3 for the pairs, 4 to 7 for those alone.</summary>
    public int number = 1;

    /// <summary>Its children are the faces, which stay upright.</summary>
    public SceneObject? wheel;

    /// <summary>The one face of a sibling without a wheel.</summary>
    public SceneObject? unit;

    /// <summary>Degrees; one of them is drawn for each turn, and its sign says where to.</summary>
    public List<float> listAngleRange = [];

    /// <summary>Degrees a second.</summary>
    public float rotateSpeed = 100;

    // Units a second.
    public float appearSpeed = 5;
    public float moveSpeed = 1;

    /// <summary>Bullets that follow each other, each aimed anew.</summary>
    public int wordsInRow = 3;

    /// <summary>Seconds after a shot.</summary>
    public float rest = 0.1f;

    public IEnumerator Stir(IBossUnderlingController form, Vector2 anchorPosition)
    {
        if (wheel == null)
        {
            var next = anchorPosition + new Vector2(World.Random.Range(-1f, 1), World.Random.Range(-1f, 1));
            float edge = Constant.HalfSizeOfCamera().X - form.bodyCharInfo.sizeOnCamera.X / 2;
            yield return form.MoveAtSpeed(next with { X = Math.Clamp(next.X, -edge, edge) }, moveSpeed);
            yield break;
        }
        float angle = World.Random.Pick(listAngleRange), from = wheel.LocalRotation;
        for (float turned = 0; turned < MathF.Abs(angle);)
        {
            turned = MathF.Min(turned + rotateSpeed * Time.Delta * form.pace * form.moveSpeedMultiplierThisLevel, MathF.Abs(angle));
            wheel.LocalRotation = from + MathF.CopySign(turned, angle);
            yield return null;
        }
    }

    /// <summary>The face that is nearest to the ship's side.</summary>
    public SceneObject GetLowestUnit()
    {
        if (wheel == null)
            return Needed(unit);
        var lowest = wheel.Children[0];
        foreach (var face in wheel.Children)
        {
            if (face.Position.Y < lowest.Position.Y)
                lowest = face;
        }
        return lowest;
    }

    protected override void OnEnabled()
    {
        if (wheel != null)
            wheel.LocalRotation = 0;
    }

    protected override void OnFrame()
    {
        for (int i = 0; wheel != null && i < wheel.Children.Count; i++)
            wheel.Children[i].LocalRotation = -wheel.LocalRotation;
    }
}
