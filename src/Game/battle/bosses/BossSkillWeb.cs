using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Lays a web of beams over the whole view, thread after thread in any order. Each shows where it will burn; who waits in a mesh
/// is safe. Late in the fight the web may hang askew.
/// </summary>
public class BossSkillWeb : BossSkill
{
    /// <summary>A beam that ends by itself.</summary>
    public Template prefabBeam;

    /// <summary>The first phase in which every second web is tilted.</summary>
    public int phaseOfCross = 3;

    // Seconds from thread to thread.
    public RandomValue rangeDelayTime = new(0.07f, 0.16f);
    public RandomValue rangeDelayTimeCross = new(0.04f, 0.13f);

    /// <summary>Units added to the width of each mesh.</summary>
    public RandomValue rangeDistance = new(-0.3f, 0.3f);

    public string trigger = "LaserWeb";
    public AudioClip sfxShot;

    // Corners of the room in which he drifts between two attacks.
    public Vector2 positionMin = new(-1.2f, 1.8f);
    public Vector2 positionMax = new(1.2f, 3);

    /// <summary>Units a second at which he drifts.</summary>
    public float moveSpeed = 1.4f;

    /// <summary>Seconds between two attacks.</summary>
    public float rest = 2;

    private const float CellDistance = 1.1f;
    private const int MostThreads = 20, ThreadsPerSound = 4;
    private const float MostTilt = 60, LeastTilt = 45;

    /// <summary>Units of a thread before the view begins.</summary>
    private const float Outside = 1;

    private readonly List<GunLaserController> threads = [];
    private readonly List<(Vector2 From, float Heading)> ways = [];

    public override IEnumerable<(Template? Helper, int Count)> Needs => [(prefabBeam, MostThreads)];

    public override void Install(IBossController boss)
    {
        base.Install(boss);
        threads.Clear();
    }

    public override IEnumerator Play()
    {
        yield return boss.Act(trigger);
        bool isTilted = boss.phase >= phaseOfCross && World.Random.Chance(0.5f);
        Plan(isTilted);
        for (int i = 0; i < ways.Count; i++)
        {
            if (sfxShot != null && i % ThreadsPerSound == 0)
                AudioManager.PlaySound(sfxShot);
            Lay(ways[i].From, ways[i].Heading);
            yield return boss.WaitForSeconds((isTilted ? rangeDelayTimeCross : rangeDelayTime).Random());
        }
        boss.Beside(boss.Drift(positionMin, positionMax, moveSpeed));
        yield return boss.WaitForSeconds(rest);
    }

    public override void Stop()
    {
        foreach (var thread in threads)
            thread.SetUpStopShot();
    }

    public override void CleanUp()
    {
        foreach (var thread in threads)
            PutAway(thread);
        threads.Clear();
    }

    protected override void OnFrame()
    {
        for (int i = threads.Count - 1; i >= 0; i--)
        {
            if (threads[i].currentState == IGunController.State.shot || threads[i].IsVisible)
                continue;
            PutAway(threads[i]);
            threads.RemoveAt(i);
        }
    }

    private static void PutAway(GunLaserController thread)
    {
        thread.ResetData();
        thread.Object.Despawn();
    }

    /// <summary>Two families of lines, one across the other, shuffled.</summary>
    private void Plan(bool isTilted)
    {
        ways.Clear();
        float tilt = isTilted ? World.Random.Range(LeastTilt, MostTilt) : 0;
        float distance = !isTilted ? CellDistance : tilt < 50 ? 1.7f : tilt < 55 ? 1.9f : 2.1f;
        var half = Constant.HalfSizeOfCamera();
        for (float heading = tilt; heading <= tilt + 90; heading += 90)
        {
            var (along, across) = (Angles.Direction(heading), Angles.Direction(heading + 90));
            float reach = MathF.Abs(across.X) * half.X + MathF.Abs(across.Y) * half.Y;
            float length = MathF.Abs(along.X) * half.X + MathF.Abs(along.Y) * half.Y + Outside;
            for (float at = -reach + World.Random.Range(0, distance); at < reach; at += distance + rangeDistance.Random())
                ways.Add((across * at - along * length, heading));
        }
        World.Random.Shuffle(ways);
    }

    private void Lay(Vector2 from, float heading)
    {
        var thread = Pools.Of(Constant.poolNameBoss).Spawn<GunLaserController>(prefabBeam, from);
        thread.Object.Rotation = heading - 90;
        thread.Install(boss, 1);
        boss.ChangeSpeedForGunBaseOnLevel(thread);
        thread.SetUpShot();
        threads.Add(thread);
    }
}
