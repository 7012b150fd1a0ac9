using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>On a wave: changes its parts each time before its members are made.</summary>
public abstract class WaveRandomizer : Component
{
    public abstract void Run();
}

/// <summary>Puts them elsewhere.</summary>
public class TransformsPositionRandomizer : WaveRandomizer
{
    public List<TransformRandomSetting> randomedTransforms = [];

    /// <summary>Also when it is switched on, wherever that is.</summary>
    public bool randomTransformOnEnable;

    public override void Run()
    {
        foreach (var setting in randomedTransforms)
        {
            foreach (var part in setting.transform)
                World.Random.Pick(setting.posibleRandomSettings).Place(part);
        }
    }

    protected override void OnEnabled()
    {
        if (randomTransformOnEnable)
            Run();
    }
}

/// <summary>Turns them, or its own object, to one of some angles.</summary>
public class RotationRandomizer : WaveRandomizer
{
    /// <summary>Null is its own object.</summary>
    public List<SceneObject>? transform;

    /// <summary>Also when it is switched on, wherever that is.</summary>
    public bool enableStart;

    /// <summary>Degrees; none keeps theirs.</summary>
    public List<float> anglesZ = [];

    public override void Run()
    {
        foreach (var part in transform ?? [Object])
        {
            if (anglesZ.Count > 0)
                part.LocalRotation = World.Random.Pick(anglesZ);
        }
    }

    protected override void OnEnabled()
    {
        if (enableStart)
            Run();
    }
}

/// <summary>Puts its own object elsewhere whenever it is switched on. Ranges that are missing keep its place.</summary>
public class PositionRandomMizer : Component
{
    public RandomValue? xRange;
    public RandomValue? yRange;

    protected override void OnEnabled() => new RandomPositionSetting { xRange = xRange, yRange = yRange }.Place(Object);
}

public class TransformRandomSetting
{
    public List<SceneObject> transform = [];

    /// <summary>One is drawn for each.</summary>
    public List<RandomPositionSetting> posibleRandomSettings = [];
}

/// <summary>Where something may lie. Ranges that are missing keep its place.</summary>
public class RandomPositionSetting
{
    public bool isLocal;
    public RandomValue? xRange;
    public RandomValue? yRange;

    /// <summary>Instead of <see cref="xRange"/>: from -1 to 1 over the width of the view.</summary>
    public RandomValue? sideRange;

    public void Place(SceneObject part)
    {
        var place = isLocal ? part.LocalPosition : part.Position;
        if (sideRange != null)
            place.X = Side(sideRange.min, sideRange.max);
        else if (xRange != null)
            place.X = xRange.Random();
        if (yRange != null)
            place.Y = yRange.Random();
        if (isLocal)
            part.LocalPosition = place;
        else
            part.Position = place;
    }

    private static float Side(float from, float to) =>
        World.Current.Random.Range(Math.Clamp(from, -1, 1), Math.Clamp(to, -1, 1)) * Constant.HalfSizeOfCamera().X;
}
