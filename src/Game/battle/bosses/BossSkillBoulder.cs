using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Puts a boulder between itself and the ship. It rolls from side to side, and the boss stays behind it; whoever breaks it gets all
/// of it back as a ring. It fires only from behind the boulder.
/// </summary>
public class BossSkillBoulder : BossSkillWithHelpers
{
    /// <summary>Shown one by one as it suffers.</summary>
    private static readonly string[] cracks = ["Figure/crack-1", "Figure/crack-2", "Figure/crack-3"];

    /// <summary>Units of the boss that may leave the view while he follows it.</summary>
    private const float Overhang = 0.3f;

    public float heightOfBoulder = 0.9f;

    /// <summary>Half of its way in units.</summary>
    public float reach = 1.9f;

    // Units a second.
    public float boulderMovementSpeed = 2;
    public float bossChasingBoulderSpeed = 4;

    /// <summary>Seconds.</summary>
    public float bossChasingBoulderDuration = 4;

    /// <summary>Seconds before it calls a boulder, and before it fires.</summary>
    public float pause = 1;

    /// <summary>What it fires from there.</summary>
    public BossSkillVolleys shots;

    /// <summary>Bullets of the ring, and those more with each phase.</summary>
    public int ring = 4;

    public int ringOfPhase = 4;
    public string trigger = "Charge";
    public AudioClip sfxBoulder;

    private IBossUnderlingController? boulder;
    private readonly SceneObject[] cracksShown = new SceneObject[cracks.Length];

    private float MostAside => (View.Width - boss.bodyCharInfo.sizeOnCamera.X) / 2 + Overhang;

    public override IEnumerator Play()
    {
        if (boulder == null)
        {
            yield return boss.WaitForSeconds(pause);
            AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.bossChargeEnergy);
            yield return boss.Act(trigger);
            Liberate();
        }
        for (float left = bossChasingBoulderDuration; left > 0 && boulder != null; left -= Time.Delta)
        {
            var at = boss.Object.Position;
            float step = bossChasingBoulderSpeed * Time.Delta;
            float behind = Math.Clamp(boulder.Object.Position.X, -MostAside, MostAside);
            boss.Object.Position = at with { X = at.X + Math.Clamp(behind - at.X, -step, step) };
            yield return null;
        }
        yield return boss.WaitForSeconds(pause);
        if (boulder != null && shots != null)
            yield return shots.Play();
    }

    public override void Stop() => shots?.Stop();

    protected override void Forget(IBossUnderlingController gone)
    {
        base.Forget(gone);
        if (gone != boulder)
            return;
        boulder = null;
        if (boss.state != IEnemyController.State.attack)
            return;
        Needed(gun).numerOfBulletPerWave = ring + ringOfPhase * boss.phase;
        gun.dDegree = 360f / gun.numerOfBulletPerWave;
        gun.Object.Position = gone.Object.Position;
        gun.SetUpShot();
    }

    public override void Install(IBossController boss)
    {
        base.Install(boss);
        boulder = null;
    }

    private void Liberate()
    {
        Sound(sfxBoulder);
        boulder = Create(new(boss.Object.Position.X, heightOfBoulder));
        for (int i = 0; i < cracks.Length; i++)
            cracksShown[i] = boulder.Object.Find(cracks[i])!;
        boulder.callbackOnHit = ShowCracks;
        ShowCracks(boulder);
        boulder.Do(Roll(boulder));
    }

    private IEnumerator Roll(IBossUnderlingController rolling)
    {
        float from = rolling.Object.Position.X;
        float side = from < 0 || from == 0 && World.Random.Chance(0.5f) ? 1 : -1;
        for (; ; side = -side)
        {
            yield return rolling.MoveAtSpeed(new(side * reach, heightOfBoulder), boulderMovementSpeed);
            yield return null;
        }
    }

    private void ShowCracks(IBossUnderlingController suffering)
    {
        for (int i = 0; i < cracks.Length; i++)
        {
            if (cracksShown[i] != null)
                cracksShown[i].Active = suffering.ratioCurrentHp < 1 - (i + 1) / (cracks.Length + 1f);
        }
    }
}
