using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class DeviceTierTests : IDisposable
{
    private readonly World world = new(1);

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData(3072, 8, 2400, 1024, 50, 2400, 1080, "Android OS 13 / API-33 (TP1A)", "HighEnd 14 2.00")]
    [InlineData(2048, 8, 2000, 512, 50, 1920, 1080, "Android OS 13 / API-33 (TP1A)", "LowEnd 10 1.43")]
    [InlineData(16384, 8, 4200, 0, 50, 1920, 1080, "Linux 6.1", "HighEnd 11 1.57")]
    [InlineData(16384, 4, 4200, 0, 50, 1920, 1080, "Android, which says no more", "LowEnd 10 1.43")]
    public void FourGoodFiguresMakeAStrongMachine(int memory, int cores, int megahertz, int graphics, int shaders, int width, int height, string system, string tier)
    {
        var lines = new List<string>();
        world.Log.Written = (_, line) => lines.Add(line);
        Be(new() { Memory = memory, Cores = cores, Megahertz = megahertz, GraphicsMemory = graphics, ShaderLevel = shaders, ScreenWidth = width, ScreenHeight = height, System = system });
        string[] parts = tier.Split(' ');
        Assert.Equal(parts[0], DeviceTierDetector.Instance.Tier.ToString());
        Assert.Contains($"[Detector] Total Score: {parts[1]}, Average Score: {parts[2]}, Threshold: >1.5 for HighEnd", lines);
    }

    /// <summary>Ten that are listed.</summary>
    [Theory]
    [InlineData(true, 10, 20)]
    [InlineData(false, 2, 7)]
    public void AWeakMachineMakesLessAheadOfABattle(bool isStrong, int first, int second)
    {
        Be(isStrong ? new() : new() { Cores = 2, Memory = 1024, Megahertz = 0, GraphicsMemory = 0 });
        List<PrefabNeedToCreateInPool> list = [new() { myType = PrefabNeedToCreateInPool.Type.Effect, prefab = Template.Build("effect", _ => { }), quantity = 10 }];
        Assert.Equal([first, second], new[] { Made(), Made() });

        int Made()
        {
            PrefabNeedToCreateInPool.Preload(list);
            world.Frames(10);
            return Pools.Of(Constant.poolNameEffect)[list[0].prefab].Count;
        }
    }

    private void Be(Machine machine) => world.Set(machine);
}
