using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Starts its bullet anew each time it comes to the edge of the view ahead of it.</summary>
public sealed class BouncingMove : Component
{
    public bool isMoveLeft;

    /// <summary>Units that the bullet takes up.</summary>
    public Vector2 body = Vector2.One;

    public BulletController controller;

    private bool cacheIsMoveLeft;

    protected override void OnCreated() => cacheIsMoveLeft = isMoveLeft;

    protected override void OnEnabled() => isMoveLeft = cacheIsMoveLeft;

    protected override void OnFrame()
    {
        float front = Object.Position.X + (isMoveLeft ? -body.X : body.X) / 2, edge = Constant.SizeOfCamera().X / 2;
        if (isMoveLeft ? front > -edge : front < edge)
            return;
        isMoveLeft = !isMoveLeft;
        controller.SetUpMove();
    }
}

/// <summary>A flash in colours that whoever calls it gives to its particles. It goes back to its pool by itself.</summary>
public sealed class BouncingEffect : Component
{
    private const float TimeToShow = 0.3f;

    public ParticleEmitter myPs;

    /// <summary>Those that go through the colours as they grow old, and those that each have one of them.</summary>
    public List<ParticleEmitter> colorOverTimePs = [], startColotPs = [];

    public IEnumerator Spawn(Vector2 position, Color[] color)
    {
        Object.Position = position;
        myPs.Object.Active = true;
        foreach (var emitter in colorOverTimePs)
            emitter.ColorOverLife = color;
        foreach (var emitter in startColotPs)
            emitter.StartColors = color;
        myPs.Clear();
        myPs.Play();
        yield return Wait.Seconds(TimeToShow);
        myPs.Object.Active = false;
        Object.Despawn();
    }
}

/// <summary>Each start sends it to the other side.</summary>
public sealed class ThereAndBackBullet : BulletController
{
    public Action? Turned;

    private float way = -1;

    public override void SetUpMove(Ease ease = Ease.Linear)
    {
        way = -way;
        state = State.move;
        Turned?.Invoke();
    }

    protected override void Fly(float delta) => Object.Position += new Vector2(way * speed * delta, 0);
}
