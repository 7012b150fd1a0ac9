using System.Numerics;
using System.Reflection;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>What comes out of the pool is new, whatever became of it in its last life and wherever that was broken off.</summary>
public sealed class SecondLifeTests : IDisposable
{
    private readonly World world = new(seed: 4);

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData("battle/monsters", Constant.poolNameMonster)]
    [InlineData("battle/bosses", Constant.poolNameBoss)]
    public void WhoWasLeftInTheMiddleOfAFightComesAsNew(string folder, string pool)
    {
        TestBattle.Begin(world).Mount.Object.Position = new(0, -20);
        var faults = new SortedDictionary<string, string>();
        foreach (var template in Assets.LoadFolder<Template>(folder).OrderBy(template => template.Path))
        {
            // What the others extend has no picture of its own.
            if (template.Path is "battle/monsters/monster" or "battle/bosses/underling")
                continue;
            var used = Spawn(pool, template);
            world.Frames(200);
            if (used.IsFighting)
            {
                used.SetUpSlow(30, 50);
                used.hp = used.maxHp * 0.3f;
                used.SetUpHit(new() { isInstalled = true, style = IBulletInfo.BulletStyle.skill, valueDetail = { damageBasic = 1 } }, used.Object.Position);
                world.Frames(300);
            }
            var body = used.Object;
            Pools.DespawnAll();
            used = Spawn(pool, template);
            Assert.Same(body, used.Object);
            Compare(template.Path, used.Object, Spawn("Fresh", template).Object, faults);
            Pools.DespawnAll();
            GamePlayManager.instance.enemyContainer.listEnemies.Clear();
        }
        Assert.Empty(world.Log.Errors);
        Assert.True(faults.Count == 0, string.Join('\n', faults.Select(fault => $"{fault.Key} {fault.Value}")));
    }

    [Theory]
    [InlineData("battle/bullets")]
    [InlineData("battle/skills/shots")]
    [InlineData("battle/explosions")]
    [InlineData("battle/effects")]
    [InlineData("battle/items")]
    public void WhatWasLeftInTheAirComesAsNew(string folder)
    {
        TestBattle.Begin(world).Mount.Object.Position = new(0, -20);
        var faults = new SortedDictionary<string, string>();
        foreach (var template in Assets.LoadFolder<Template>(folder).OrderBy(template => template.Path))
        {
            var used = Pools.Of("Used").Spawn(template, default(Vector2));
            world.Frames(20);
            Pools.DespawnAll();
            Assert.Same(used, Pools.Of("Used").Spawn(template, default(Vector2)));
            Compare(template.Path, used, Pools.Of("Fresh").Spawn(template, default(Vector2)), faults);
            Pools.DespawnAll();
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults.Select(fault => $"{fault.Key} {fault.Value}")));
    }

    /// <summary>With the same luck.</summary>
    private IEnemyController Spawn(string pool, Template template)
    {
        world.Random = new(7);
        var enemy = Pools.Of(pool).Spawn<IEnemyController>(template, new(0, 3));
        enemy.Install(20, 80, 0);
        enemy.Run();
        return enemy;
    }

    private static void Compare(string path, SceneObject used, SceneObject fresh, SortedDictionary<string, string> faults)
    {
        Note("place", used.LocalPosition, fresh.LocalPosition);
        Note("turn", used.LocalRotation, fresh.LocalRotation);
        Note("size", used.LocalScale, fresh.LocalScale);
        Note("active", used.Active, fresh.Active);
        foreach (var (one, other) in used.Components.Zip(fresh.Components))
        {
            Note($"{one.GetType().Name}.Enabled", one.Enabled, other.Enabled);
            for (var type = one.GetType(); type != typeof(Component) && type != typeof(object); type = type.BaseType)
            {
                if (type.Assembly == typeof(World).Assembly)
                    continue;
                foreach (var field in type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                {
                    // Chests are numbered.
                    if (field.Name.Contains("myIndex"))
                        continue;
                    if (field.FieldType.IsPrimitive && field.FieldType != typeof(double) || field.FieldType.IsEnum || field.FieldType == typeof(Vector2))
                        Note($"{type.Name}.{field.Name}", field.GetValue(one), field.GetValue(other));
                }
            }
        }
        foreach (var (one, other) in used.Children.Zip(fresh.Children))
            Compare($"{path}/{one.Name}", one, other, faults);

        void Note(string what, object one, object other)
        {
            if (!one.Equals(other))
                faults.TryAdd(what, $"is {one}, not {other}, for {path}");
        }
    }
}
