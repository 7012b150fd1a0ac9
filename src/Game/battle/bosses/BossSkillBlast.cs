using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// The great blow: it takes its stand, draws in all its fire, and lets it go in waves, each turned against the last. Who
/// keeps a distance finds the gaps.
/// </summary>
public class BossSkillBlast : BossSkillWithGuns
{
    private const int BeatsToSwell = 6;
    private const float TimeOfBeat = 0.16f;

    private static readonly Color heat = new(1, 0.1f, 0.05f, 0.7f);

    public Template prefabNovaEffect;

    /// <summary>Seconds of drawing in.</summary>
    public float chargeTime = 1.5f;

    // Waves, unhurt and nearly dead.
    public int repeatCountEarly = 4;
    public int repeatCountLate = 7;

    public float timeBetweenWaves = 0.55f;

    /// <summary>Degrees from one wave to the next.</summary>
    public float turn = 7.5f;

    /// <summary>Units above the boss's own stand.</summary>
    public float offsetUlti;

    /// <summary>What has grown for good after the first great blow, from the second phase on, and how much.</summary>
    public List<SceneObject> swelling = [];

    public float swell = 1.5f;

    /// <summary>Guns whose bullets grow with the charge.</summary>
    public List<IGunController> swellingGuns = [];

    private bool hasSwollen;
    private float turned;

    public override void Install(IBossController boss)
    {
        base.Install(boss);
        SetSwell(1);
        hasSwollen = false;
    }

    public override void Stop()
    {
        base.Stop();
        TurnTo(0);
    }

    public override IEnumerator Play()
    {
        yield return boss.MoveTo(boss.standing + new Vector2(0, offsetUlti), 0.3f);
        if (sfxCharge != null)
            AudioManager.PlaySound(sfxCharge);
        else
            AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.bossComing);
        boss.Clips.Trigger(trigger);
        ShowCharge(guns[0]);
        GamePlayManager.instance?.shakeController?.SetUpShakeLocalPoint(chargeTime, 0.03f);
        yield return boss.WaitForSeconds(chargeTime);
        GamePlayManager.instance?.effectManager?.CreateEffectPoolOfEnemy(prefabNovaEffect, guns[0].Object.Position);
        GamePlayManager.instance?.shakeController?.SetUpShakeLocalPoint(0.4f, 0.12f);
        for (int left = CountByDamage(repeatCountEarly, repeatCountLate); left > 0; left--)
        {
            Sound(sfxShot);
            TurnTo(left % 2 * turn);
            foreach (var gun in guns)
                gun.SetUpShot();
            yield return boss.WaitForSeconds(timeBetweenWaves);
        }
        yield return boss.WaitForGuns(guns);
        TurnTo(0);
        if (!hasSwollen && boss.phase > 1 && swelling.Count > 0)
            yield return Swell();
        yield return boss.WaitForSeconds(0.5f);
    }

    /// <summary>In beats, each larger than the last.</summary>
    private IEnumerator Swell()
    {
        hasSwollen = true;
        for (int beat = 1; beat <= BeatsToSwell; beat++)
        {
            float size = MathF.Pow(swell, beat / (float)BeatsToSwell);
            for (float way = 0; way < 1; way += Time.Delta / TimeOfBeat)
            {
                SetSwell(1 + (size - 1) * MathF.Max(Ease.OutBack.At(way), 0));
                ShowHeat(1 - way);
                yield return null;
            }
            SetSwell(size);
            ShowHeat(0);
        }
        foreach (var gun in swellingGuns)
            gun.bulletScale = swell;
    }

    /// <summary>Of parts that carry a sprite for it.</summary>
    private void ShowHeat(float share)
    {
        foreach (var part in swelling)
        {
            if (part.Get<Sprite>() is { } glow)
                (glow.Color, glow.Tint) = (Color.White with { A = share }, heat);
        }
    }

    private void SetSwell(float size)
    {
        foreach (var part in swelling)
            part.LocalScale = new Vector2(MathF.CopySign(size, part.LocalScale.X), size);
    }

    private void TurnTo(float degrees)
    {
        foreach (var gun in guns)
            gun.Object.Rotation += degrees - turned;
        turned = degrees;
    }
}
