/*
 * Runs particle emitters in a test world and checks how many particles they count and when they
 * are over. Nothing is drawn, so the results must follow from the frames that pass, 60 to a
 * second. The world is created before the emitters that live in it. The last test joins template,
 * pool and effect, with the world that its asset folder brings along.
 */
using System.Numerics;

namespace Cindertide.Engine.Tests;

public class ParticleTests
{
    [Fact]
    public void BurstsAndRateGiveTheirNumbersWhateverIsDrawn()
    {
        using var world = new World(1);
        var watched = Fountain();
        var unwatched = Fountain();
        for (int i = 0; i < 90; i++)
        {
            world.Frame();
            // Reading the count on the way must not alter it; the other emitter is read only once,
            // at the end.
            _ = watched.Count;
        }
        // In 1.5 s of rounds of 0.5 s: three bursts and 10 a second.
        Assert.Equal(3 * 4 + 15, watched.Count);
        Assert.Equal(watched.Count, unwatched.Count);

        static ParticleEmitter Fountain()
        {
            var emitter = new SceneObject("fountain").Add<ParticleEmitter>();
            (emitter.Loop, emitter.Duration, emitter.Rate, emitter.Life) = (true, 0.5f, 10, 9);
            // Four particles 0.1 s into a round; with a life of 9 s none is gone when they are
            // counted.
            emitter.Bursts = [new(0.1f, 4)];
            return emitter;
        }
    }

    [Fact]
    public void WhatFadesOutIsOverInTimeAndComesBackWithTheNextStart()
    {
        using var world = new World(1);
        var emitter = new SceneObject("embers").Add<ParticleEmitter>();
        (emitter.Loop, emitter.Rate, emitter.Life) = (true, 30, 5);
        world.Frames(30);
        emitter.FadeOut(0.2f);
        Assert.False(emitter.IsOver);
        // The fade of 0.2 s takes 12 frames, so 13 suffice although a particle lives 5 s.
        world.Frames(13);
        Assert.True(emitter.IsOver);
        int left = emitter.Count;
        emitter.Play();
        world.Frames(30);
        Assert.False(emitter.IsOver);
        Assert.True(emitter.Count > left);
    }

    [Fact]
    public void AnEffectReturnsToItsPoolWhenItsLastParticleIsGoneThoughNobodyDrawsIt()
    {
        using var folder = new AssetFolder(("templates/puff.json", """
            {
              "components": { "Effect": { "colored": ["#Smoke"] } },
              "children": [
                { "name": "Smoke", "components": { "ParticleEmitter": { "duration": 0.1, "bursts": [[0, [5, 7]], 3], "life": [0.2, 0.5], "sizeOverLife": [0.5, 1, 0] } } },
                { "name": "Ring", "components": { "Animator": { "clips": { "Grow": { "class": "Explode", "length": 0.3 } } } } }
              ]
            }
            """));
        var template = Assets.Load<Template>("puff");
        Assert.Empty(folder.World.Log.Errors);
        for (int life = 0; life < 2; life++)
        {
            var effect = Pools.Of("Effects").Spawn<Effect>(template, new Vector2(1, 2));
            effect.SetPalette("fire");
            // 28 and 32 frames lie on either side of 0.5 s, the upper end of the particles' life.
            folder.World.Frames(28);
            Assert.True(effect.Object.ActiveInScene);
            folder.World.Frames(4);
            Assert.False(effect.Object.ActiveInScene);
        }
        Assert.Equal(1, Pools.Of("Effects")[template].Count);
        Assert.Empty(folder.World.Log.Errors);
    }
}
