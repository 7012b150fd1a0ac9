/*
 * Scores seven hardware figures 1 or 2 each and calls the machine high-end when their average
 * passes 1.5. Tier runs the detection when first read and keeps the answer in the world's
 * instance, while DetectDeviceTier measures afresh and logs its figures on every call.
 */
using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

public enum DeviceTier
{
    LowEnd,
    HighEnd,
}

/// <summary>Sorts the machine into one of two kinds by seven figures. A weak one makes less ahead of a battle.</summary>
public sealed class DeviceTierDetector
{
    /// <summary>
    /// Must equal the number of Score calls summed in DetectDeviceTier, or the average leaves the
    /// scale of 1 to 2.
    /// </summary>
    private const int Figures = 7;

    /// <summary>Of a system that is no Android.</summary>
    private const int UsualApiLevel = 28;

    /// <summary>
    /// Seven scores add up to 7 at least and 14 at most, so four high figures are needed: 11 / 7 is
    /// 1.57, but 10 / 7 is 1.43.
    /// </summary>
    private const float LeastOfHighEnd = 1.5f;

    private DeviceTier? tier;

    public static DeviceTierDetector Instance => World.Current.Get<DeviceTierDetector>();

    /// <summary>Looked at once in a run.</summary>
    public DeviceTier Tier
    {
        get
        {
            if (tier == null)
            {
                tier = DetectDeviceTier();
                World.Current.Log.Info($"Detected Device Tier: {tier}");
            }
            return tier.Value;
        }
    }

    public static DeviceTier DetectDeviceTier()
    {
        // With no Machine in the world, the defaults of a new one are scored.
        var machine = World.Current.Find<Machine>() ?? new();
        int pixels = machine.ScreenWidth * machine.ScreenHeight, api = ApiLevelOf(machine.System);
        int sum = Score($"RAM: {machine.Memory} MB", machine.Memory > 2048)
            + Score($"CPU Cores: {machine.Cores}", machine.Cores > 4)
            + Score($"CPU Frequency: {machine.Megahertz} MHz", machine.Megahertz > 2200)
            + Score($"GPU Memory: {machine.GraphicsMemory} MB", machine.GraphicsMemory > 768)
            + Score($"Shader Level: {machine.ShaderLevel}", machine.ShaderLevel > 49)
            + Score($"Resolution: {machine.ScreenWidth}x{machine.ScreenHeight} ({pixels} pixels)", pixels > 1920 * 1080)
            + Score($"API Level: {api}", api > 32);
        float average = sum / (float)Figures;
        World.Current.Log.Info(string.Create(CultureInfo.InvariantCulture, $"[Detector] Total Score: {sum}, Average Score: {average:F2}, Threshold: >1.5 for HighEnd"));
        return average > LeastOfHighEnd ? DeviceTier.HighEnd : DeviceTier.LowEnd;
    }

    private static int Score(string figure, bool isHigh)
    {
        int score = isHigh ? 2 : 1;
        World.Current.Log.Info($"[Detector] {figure}, Score: {score} ({(isHigh ? DeviceTier.HighEnd : DeviceTier.LowEnd)})");
        return score;
    }

    /// <summary>"Android OS 14 / API-34 (...)" names it.</summary>
    private static int ApiLevelOf(string system)
    {
        const string mark = "API-";
        // Splitting at spaces leaves "API-34" as one part. An Android text without such a part
        // gets 28 too, which scores 1.
        if (!system.Contains("android", StringComparison.OrdinalIgnoreCase) || Array.Find(system.Split(' '), part => part.StartsWith(mark, StringComparison.Ordinal)) is not { } level)
            return UsualApiLevel;
        // "API-34" gives 34; a tail that is not a whole number gives 0, a low score.
        return int.TryParse(level.AsSpan(mark.Length), CultureInfo.InvariantCulture, out int number) ? number : 0;
    }
}
