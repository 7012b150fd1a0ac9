using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class EnemyTests : IDisposable
{
    private readonly World world = new(seed: 1);

    public void Dispose() => world.Dispose();

    [Fact]
    public void AMonsterFliesItsWayTakesHitsAndDiesOnce()
    {
        var monster = Spawn("battle/monsters/whorl", new(0, 7));
        int finished = 0;
        monster.OnFinished = _ => finished++;
        monster.SetRoute(new() { introPath = Path([0, 7], [0, 2]), idlePath = Path([0, 2], [1, 2]) });
        monster.Install(1, 100, 0);
        monster.Run();

        var shot = Shot(100);
        monster.SetUpHit(shot, monster.Object.Position);
        Assert.Equal(monster.maxHp, monster.hp);

        world.Frames(300);
        Assert.Equal(IEnemyController.State.attack, monster.state);
        Assert.Equal(2, monster.Object.Position.Y, 0.01f);
        monster.SetUpHit(shot, monster.Object.Position);
        Assert.InRange(monster.maxHp - monster.hp, 70, 130);

        for (int i = 0; i < 10; i++)
            monster.SetUpHit(shot, monster.Object.Position);
        Assert.Equal(IEnemyController.State.die, monster.state);
        world.Frames(6);
        Assert.Equal((1, 0), (finished, Pools.Of(Constant.poolNameMonster).CountSpawned));
        Assert.Empty(world.Log.Errors);
    }

    private static MonsterWithCustomPathController Spawn(string template, Vector2 position) =>
        Pools.Of(Constant.poolNameMonster).Spawn<MonsterWithCustomPathController>(Assets.Load<Template>(template), position);

    private static WaypointPath Path(params float[][] points)
    {
        var path = new SceneObject("Path").Add<WaypointPath>();
        path.Points = [.. points.Select(point => new Vector2(point[0], point[1]))];
        return path;
    }

    private static IBulletInfo Shot(float damage) => new() { isInstalled = true, valueDetail = { damageBasic = damage } };
}
