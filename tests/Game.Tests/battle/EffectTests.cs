/*
 * Checks the short-lived things that accompany a fight: marks on bodies, hit splashes, swinging
 * parts and blasts. Each test creates one effect, directly on a scene object or from a pool, steps
 * the world and looks at its place, size or life. Several of them concern reuse: a pooled body or
 * blast comes back as the same object, and nothing of its former life may cling to it.
 */
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class EffectTests : IDisposable
{
    private readonly World world = new(seed: 1);

    public void Dispose() => world.Dispose();

    /// <summary>
    /// What counts is the time since the last request. In the second case that is 60 - 40 = 20
    /// frames and the mark is still there; in the third it is 95 - 40 = 55 and it is gone.
    /// </summary>
    [Theory]
    [InlineData(0, 60, false)]
    [InlineData(40, 60, true)] // asked for again after 40 frames, it starts its time anew
    [InlineData(40, 95, false)]
    public void AMarkLastsFromTheLastTimeThatItWasAskedFor(int askedAgainAt, int looksAt, bool isThere)
    {
        var mark = Mark();
        mark.Install(new(1));
        world.Frames(askedAgainAt);
        mark.ResetCountTime();
        world.Frames(looksAt - askedAgainAt);
        Assert.Equal(isThere, mark.Object.ActiveInScene);
    }

    [Theory]
    [InlineData(0.3f, 1, 1)]
    [InlineData(0.8f, 1, 1.4f)]
    [InlineData(1.2f, 1, 1.8f)]
    [InlineData(2, 0, 1.4f)]
    public void AHitGrowsWithTheBody(float height, int type, float scale)
    {
        var hit = new SceneObject("Hit").Add<EffectController>();
        hit.effectBlood = new("Splash", hit.Object);
        hit.SetScale(height, type);
        hit.SetPosEffectBlood(1.2f);
        Assert.Equal(scale, hit.Object.LocalScale.X, 0.001f);
        // The height for 1.2 is local to the hit and comes out the same at each of the scales.
        Assert.Equal(0.7571f, hit.effectBlood.LocalPosition.Y, 0.0001f);
        // The overload with a vector sets a place in the world instead, whatever the scale.
        hit.SetPosEffectBlood(new Vector2(1, 2));
        Assert.Equal(new(1, 2), hit.effectBlood.Position);
    }

    [Fact]
    public void APartSwingsBetweenItsEnds()
    {
        var part = new SceneObject("Part").Add<RotateCone>();
        part.SetAngle(15, -7.5f);
        part.StartRotate();
        // ToList runs the frames just once. Without it, Min, Max and IndexOf would each step the
        // world again and see other angles.
        var angles = Enumerable.Range(0, 120).Select(_ =>
        {
            world.Frame();
            // Brings the angle into the range around zero: 352.5 becomes 532.5, then 172.5, then
            // -7.5.
            return (part.Object.LocalRotation + 180) % 360 - 180;
        }).ToList();
        Assert.Equal((-7.5f, 7.5f), (MathF.Round(angles.Min(), 1), MathF.Round(angles.Max(), 1)));
        // The far end is reached after about 60 frames, so one swing takes a second.
        Assert.InRange(angles.IndexOf(angles.Max()), 57, 63);
    }

    [Fact]
    public void AMarkStaysBehindWhenItsBodyBeginsAnotherLife()
    {
        var template = Assets.Load<Template>("battle/monsters/whorl");
        var body = Pools.Of(Constant.poolNameMonster).Spawn(template, new Vector2(1, 1));
        var mark = Mark();
        mark.Install(new(1), 5);
        // The mark keeps the offset to its body: (2, 1) and (0, 0.5) give (2, 1.5).
        mark.SetFollow(body, new(0, 0.5f));
        body.Position = new(2, 1);
        world.Frames(1);
        Assert.Equal(new(2, 1.5f), mark.Object.Position);
        body.Despawn();
        // The pool must hand out the very same object, or the test would prove nothing. A mark
        // that still followed it would jump to (-2, 3.5).
        Assert.Same(body, Pools.Of(Constant.poolNameMonster).Spawn(template, new Vector2(-2, 3)));
        world.Frames(2);
        Assert.Equal(new(2, 1.5f), mark.Object.Position);
        mark.ForcedToDisappear();
        world.Frames(20);
        Assert.False(mark.Object.ActiveInScene);
    }

    /// <summary>A blast is used again and again; each time it tells of its own hits only.</summary>
    [Fact]
    public void ABlastForgetsTheShotThatCausedIt()
    {
        var explosions = new SceneObject("Effects").Add<ExplosionManager>();
        var gun = new SceneObject("Gun").Add<GunNormalController>();
        int hits = 0;
        gun.callbackHitEnemy = (_, _) => hits++;
        var shot = new IBulletInfo { whichGun = gun, isInstalled = true };
        // Each blast must add one hit only. A callback left over from an earlier turn would make
        // the count run ahead of i + 1.
        for (int i = 0; i < 3; i++)
        {
            var blast = explosions.CreateExplosion(Assets.Load<Template>("battle/explosions/rocket"), default, shot);
            blast.bulletInfo.callbackHitEnemy(gun.Object);
            Assert.Equal(i + 1, hits);
            // The blast must end within 40 frames, so that the next turn can use it again. The
            // pool's count of one at the end confirms that it did.
            world.Frames(40);
            Assert.False(blast.Object.ActiveInScene);
        }
        Assert.Equal(1, Pools.Of(Constant.poolNameExplosion)[Assets.Load<Template>("battle/explosions/rocket")].Count);
    }

    /// <summary>It strikes from its middle. Only styles by which kills are counted stay.</summary>
    [Theory]
    [InlineData(IBulletInfo.BulletStyle.normal, IBulletInfo.BulletStyle.explosion)]
    [InlineData(IBulletInfo.BulletStyle.StraightExplosiveBomb, IBulletInfo.BulletStyle.explosion)]
    [InlineData(IBulletInfo.BulletStyle.skill, IBulletInfo.BulletStyle.skill)]
    [InlineData(IBulletInfo.BulletStyle.SuperShot, IBulletInfo.BulletStyle.SuperShot)]
    public void ABlastHasAStyleOfItsOwn(IBulletInfo.BulletStyle shot, IBulletInfo.BulletStyle blast)
    {
        var explosions = new SceneObject("Effects").Add<ExplosionManager>();
        var made = explosions.CreateExplosion(Assets.Load<Template>("battle/explosions/rocket"), default, new() { isInstalled = true, style = shot });
        Assert.Equal(blast, made.bulletInfo.style);
    }

    /// <summary>
    /// Spawned but not yet installed: the caller still has to call Install.
    /// </summary>
    private static EffectAuraController Mark() =>
        Pools.Of(Constant.poolNameEffect).Spawn<EffectAuraController>(Assets.Load<Template>("battle/effects/marks/armoured"), default);
}
