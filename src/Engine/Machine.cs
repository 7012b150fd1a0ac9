namespace Cindertide.Engine;

/// <summary>What this machine can do, as far as it tells; 0 for what it does not. The window fills it in. Without one it is a strong machine, so that tests and tools see the whole game.</summary>
public sealed record Machine
{
    /// <summary>In MB, as the one below.</summary>
    public int Memory { get; init; } = 16_384;

    public int GraphicsMemory { get; init; } = 4096;

    /// <summary>What the driver calls the graphics card.</summary>
    public string Graphics { get; init; } = "";

    public int Cores { get; init; } = 8;

    public int Megahertz { get; init; } = 3000;

    /// <summary>What its graphics card can compute, from 30 to 50.</summary>
    public int ShaderLevel { get; init; } = 50;

    public int ScreenWidth { get; init; } = 2560;

    public int ScreenHeight { get; init; } = 1440;

    public string System { get; init; } = Environment.OSVersion.ToString();
}
