using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Throws something that flies a loop down to the height of the ship, and is gone half of its way back on the other side.</summary>
public class BossSkillBoomerang : BossSkillWithGuns
{
    private const int Steps = 28;

    public int count = 2;

    /// <summary>Half of the loop's width.</summary>
    public float width = 1.8f;

    public float speed = 6.5f;
    public string throwTrigger = "HeadAttack";
    private readonly List<Vector2> way = [];

    public override IEnumerator Play()
    {
        for (int i = 0; i < count; i++)
        {
            yield return boss.MoveTo(boss.NextPlace(new(-1.8f, 2), new(1.8f, 2.8f)), 0.4f);
            yield return boss.Act(throwTrigger);
            Sound(sfxShot);
            foreach (var gun in guns)
                Throw((IGunOfBossController)gun, boss.Object.Position.X > 0 ? 1 : -1);
            yield return boss.WaitForSeconds(0.9f);
        }
    }

    private void Throw(IGunOfBossController gun, int side)
    {
        var from = gun.Object.Position;
        float depth = MathF.Min((boss.transformPlayer?.Position.Y ?? from.Y - 4) - from.Y, -2);
        way.Clear();
        for (int i = 0; i <= Steps * 3 / 4; i++)
        {
            float angle = i * MathF.Tau / Steps;
            way.Add(from + new Vector2(-side * width * MathF.Sin(angle), depth * (1 - MathF.Cos(angle)) / 2));
        }
        var thrown = gun.Load(from, -Vector2.UnitY, speed);
        // It rolls along its loop.
        if (thrown.Object.GetInChildren<RotateSelf>() is { } spin)
            spin.speed *= side * boss.bulletSpeedMultiplierThisLevel;
        thrown.SetUpMoveWithPoints(Ease.Linear, way);
    }
}
