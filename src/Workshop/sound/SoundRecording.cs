/*
 * Plays a battle or a walk through the screens frame by frame without waiting for real time, and
 * collects the mixed sound. Make drives the scripted hand, the world and the mixer in step, while
 * a handler counts the plays of each clip. Report then sets these counts beside the loudness of
 * the clips and of the whole. The caller owns the returned waveform.
 */
using System.Globalization;
using System.Runtime.InteropServices;
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>What a player hears in a battle or on a walk through the screens, and what each sound has to do with it.</summary>
internal static class SoundRecording
{
    private const float LongestBattle = 400, ResultSeconds = 8;

    /// <summary>Of a name as for a shot; a battle ends with its result, a walk with its last step.</summary>
    public static (Waveform Heard, bool HasErrors) Make(string name, string steps, float seconds)
    {
        using var world = new World(seed: 1);
        world.Log.Written = (level, line) => Console.Error.WriteLine($"{level}: {line}");
        var mixer = world.Get<AudioMixer>();
        var plays = new Dictionary<AudioClip, int>();
        // Counting and listening start before the scene is shown, so that sounds it starts at once
        // are included.
        mixer.Played += (clip, _) => plays[clip] = plays.GetValueOrDefault(clip) + 1;
        mixer.Listen(isPatient: true);
        ShotCommand.Show(world, name);
        var hand = new ScriptedHand(world, steps);
        var input = world.Get<Input>();
        // Given seconds win over everything. Otherwise a battle that ends at 90 s on the clock
        // moves the end to 98 s, and one that never ends stops at LongestBattle.
        float end = seconds > 0 ? seconds : LongestBattle;
        if (seconds <= 0 && GamePlayManager.instance is { } battle)
            battle.callbackManager.callbackEndGame += () => end = world.Clock.FrameNumber * Clock.FrameLength + ResultSeconds;
        var data = new List<float>();
        float[] buffer = new float[Samples.Rate / Clock.FramesPerSecond * 2];
        for (int frame = 0; frame * Clock.FrameLength < end && (seconds > 0 || steps == "" || !hand.IsDone); frame++)
        {
            // The hand acts before the frame that reads its input, and the mixer comes last, so
            // that a sound started in this frame is in its slice.
            hand.Step();
            world.Frame();
            input.EndFrame();
            mixer.Mix(buffer);
            data.AddRange(buffer);
        }
        var samples = Waveform.Of(CollectionsMarshal.AsSpan(data));
        Report(samples, plays);
        return (samples, world.Log.Errors.Count > 0);
    }

    private static void Report(Waveform whole, Dictionary<AudioClip, int> plays)
    {
        foreach (var (clip, count) in plays.OrderByDescending(play => LoudnessOf(play.Key)))
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{clip.AssetPath,-44}{LoudnessOf(clip),6:0.0} LUFS{count,6} times{count / whole.Seconds,7:0.00} a second"));
        const int part = Samples.Rate * 2 * 10;
        // Only full parts are measured: 65 seconds give six values, and the last five seconds
        // count in the total alone.
        for (int i = 0; i + part <= whole.Data.Length; i += part)
            Console.Write(string.Create(CultureInfo.InvariantCulture, $"{LoudnessMeter.Of(whole.Data.Slice(i, part)):0.0} "));
        Console.WriteLine("LUFS in each ten seconds");
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{whole.Seconds:0} s   {LoudnessMeter.Of(whole.Data):0.0} LUFS   peak {LoudnessMeter.Peak(whole.Data):0.0} dBFS"));
    }

    /// <summary>As the game plays it.</summary>
    private static double LoudnessOf(AudioClip clip)
    {
        using var wave = clip.Render();
        return LoudnessMeter.Of(wave.Data) + 20 * Math.Log10(clip.Volume);
    }
}
