/*
 * Turns sound layers into samples by adding oscillators to interleaved stereo data, so that many
 * calls of Add can mix into the same span. Add spreads a layer into its repeats and detuned
 * copies, and AddOne renders each of them sample by sample: pitch, wave, filters, drive, envelope,
 * then panning. Phases, envelope and filters start afresh for each voice. Only the noise state
 * lives on between calls, so the same seed and the same order of calls give the same samples.
 */
namespace Cindertide.Engine;

/// <summary>Renders layers into stereo samples.</summary>
internal sealed class Synth(int seed)
{
    private const float Semitone = 1.0594631f;

    /// <summary>
    /// The lowest bit is set because the shifts in Noise would never leave a state of zero.
    /// </summary>
    private uint noise = (uint)seed * 2654435761 | 1;

    /// <summary>
    /// Adds one layer from a sample on. What lies beyond the end of the data starts over at its beginning, so that the
    /// last notes of a loop ring on into the next round.
    /// </summary>
    public void Add(Span<float> data, int from, SoundLayer layer, float note, float length, float volume)
    {
        if (layer.Length > 0)
            length = layer.Length;
        for (int repeat = 0; repeat < layer.Repeats; repeat++)
        {
            int at = from + (int)((layer.Start + repeat * layer.Gap) * Samples.Rate);
            float pitch = (layer.Fixed ? 1 : note) * MathF.Pow(Semitone, repeat * layer.Step);
            int copies = Math.Max(1, layer.Copies);
            for (int copy = 0; copy < copies; copy++)
            {
                // Goes from -1 to 1: three copies get -1, 0 and 1, and a Detune of 0.2 puts them
                // 0.1 semitones below, on and above the pitch.
                float side = copies == 1 ? 0 : copy / (copies - 1f) * 2 - 1;
                // Copies out of tune add up in power rather than in height, so the root of their
                // number keeps the loudness about even.
                AddOne(data, at, layer, pitch * MathF.Pow(Semitone, side * layer.Detune / 2), Math.Clamp(layer.Pan + side * 0.7f, -1, 1), length, volume * layer.Volume / MathF.Sqrt(copies));
            }
        }
    }

    private void AddOne(Span<float> data, int at, SoundLayer layer, float pitch, float pan, float length, float volume)
    {
        int count = (int)(length * Samples.Rate);
        int release = Math.Max(1, (int)(layer.Release * Samples.Rate));
        int attack = Math.Max(1, (int)(layer.Attack * Samples.Rate)), hold = attack + (int)(layer.Hold * Samples.Rate);
        // e^-6.9 is about 0.001: multiplied in once per sample, this reaches a thousandth after
        // Decay seconds.
        float fall = MathF.Exp(-6.9f / Math.Max(1, layer.Decay * Samples.Rate));
        // The squares of both sides add up to the same at any pan. The centre gives 1 on each
        // side, the far right 0 and 1.4142.
        float left = volume * MathF.Sqrt((1 - pan) / 2) * 1.4142f, right = volume * MathF.Sqrt((1 + pan) / 2) * 1.4142f;
        float phase = 0, bendPhase = 0, decay = 1, frequency = 0, bend = 0;
        var low = new Filter(layer.Resonance);
        var high = new Filter(0);
        int size = data.Length / 2;
        // The second remainder brings a negative start into range as well: with a size of 10, -3
        // becomes 7.
        int place = (at % size + size) % size;
        for (int i = 0; i < count + release; i++)
        {
            // Curves move slowly enough to be followed in small steps.
            if ((i & 15) == 0)
            {
                // Stays at 1 during the release, where all curves hold their last value. The first
                // sample comes through here too, so the filters are set before they are used.
                float share = Math.Min(1, i / (float)count);
                frequency = pitch * Along(layer.Pitch, share);
                if (layer.Vibrato > 0)
                    frequency *= MathF.Pow(Semitone, layer.Vibrato * MathF.Sin(i * layer.VibratoRate * MathF.Tau / Samples.Rate));
                bend = layer.Bend.Length == 0 ? 0 : Along(layer.Bend, share, evenly: true);
                if (layer.LowPass.Length > 0)
                    low.Set(Along(layer.LowPass, share));
                if (layer.HighPass.Length > 0)
                    high.Set(Along(layer.HighPass, share));
            }
            float step = frequency / Samples.Rate;
            phase += step;
            // Keeps the phase between 0 and 1, where a float stays fine enough however long the
            // note is.
            phase -= MathF.Floor(phase);
            float bent = phase;
            if (bend > 0)
            {
                bendPhase += step * layer.BendPitch;
                bendPhase -= MathF.Floor(bendPhase);
                // The bend counts in cycles: 0.25 shifts the phase by up to a quarter of a wave
                // either way.
                bent += bend * Sine(bendPhase);
                bent -= MathF.Floor(bent);
            }
            // A square jumps up at 0 and down at 0.5, a saw only down at 0; the sign of Corner
            // follows the direction of the jump.
            float value = layer.Wave switch
            {
                Wave.Sine => Sine(bent),
                Wave.Triangle => 1 - 4 * MathF.Abs(bent - 0.5f),
                Wave.Square => (bent < 0.5f ? 1 : -1) + Corner(bent, step) - Corner((bent + 0.5f) % 1, step),
                Wave.Saw => 2 * bent - 1 - Corner(bent, step),
                _ => Noise(),
            };
            if (layer.LowPass.Length > 0)
                value = low.Low(value);
            if (layer.HighPass.Length > 0)
                value = high.High(value);
            // The division keeps full level where it was: 1 stays 1, while softer values are
            // lifted towards it.
            if (layer.Drive > 0)
                value = MathF.Tanh(value * (1 + layer.Drive)) / MathF.Tanh(1 + layer.Drive);
            if (i < attack)
                value *= i / (float)attack;
            else if (i >= hold)
            {
                // Starts from 1 when the hold is over and approaches Sustain: at 0.5, the factor
                // after Decay seconds is 0.5 + 0.5 * 0.001.
                decay *= fall;
                value *= layer.Sustain + (1 - layer.Sustain) * decay;
            }
            // Scales whatever the envelope has reached, so a note that ends during its attack or
            // decay fades without a jump.
            if (i >= count)
                value *= 1 - (i - count) / (float)release;
            data[place * 2] += value * left;
            data[place * 2 + 1] += value * right;
            if (++place == size)
                place = 0;
        }
    }

    /// <summary>The value of a curve at a share of its length; in equal ratios unless evenly.</summary>
    private static float Along(float[] curve, float share, bool evenly = false)
    {
        if (curve.Length == 1)
            return curve[0];
        float at = share * (curve.Length - 1);
        // The last point has no successor: at share 1 a curve of three values gives index 1 and
        // part 1, which is its third value.
        int index = Math.Min((int)at, curve.Length - 2);
        float from = curve[index], to = curve[index + 1], part = at - index;
        // Halfway from 100 to 400 lies 200 in equal ratios and 250 evenly. Zero or negative ends
        // have no usable ratio and go evenly.
        return evenly || from <= 0 || to <= 0 ? from + (to - from) * part : from * MathF.Pow(to / from, part);
    }

    /// <summary>Rounds the jump of a square or saw wave off, which would ring in high notes.</summary>
    private static float Corner(float phase, float step)
    {
        // Only one step on either side of the jump is bent. The result goes from 0 up to 1 before
        // it and from -1 back to 0 after it, so both halves of the jump meet in the middle.
        if (phase < step)
        {
            float after = phase / step;
            return after + after - after * after - 1;
        }
        if (phase > 1 - step)
        {
            float before = (phase - 1) / step;
            return before * before + before + before + 1;
        }
        return 0;
    }

    private static float Sine(float phase) => MathF.Sin(phase * MathF.Tau);

    private float Noise()
    {
        noise ^= noise << 13;
        noise ^= noise >> 17;
        noise ^= noise << 5;
        return noise / 2147483648f - 1;
    }

    /// <summary>A state variable filter that stays stable up to the highest pitches.</summary>
    private struct Filter(float resonance)
    {
        /// <summary>
        /// 1.414 gives a flat edge without a peak. The cap of 0.95 leaves some damping, without
        /// which the filter would ring on for ever.
        /// </summary>
        private readonly float damping = 1.414f * (1 - Math.Clamp(resonance, 0, 0.95f));
        private float slope;
        private float first;
        private float second;

        /// <summary>
        /// The tangent runs off to infinity at half the sample rate, so the edge stops short of it.
        /// </summary>
        public void Set(float frequency) => slope = MathF.Tan(MathF.PI * Math.Clamp(frequency, 10, Samples.Rate * 0.45f) / Samples.Rate);

        public float Low(float value)
        {
            Step(value, out float low, out _);
            return low;
        }

        public float High(float value)
        {
            Step(value, out _, out float high);
            return high;
        }

        /// <summary>
        /// Moves the filter on by one sample, so it may run only once for each. The high part is
        /// solved first from the input and the two stored states; band and low follow from it.
        /// </summary>
        private void Step(float value, out float low, out float high)
        {
            high = (value - (damping + slope) * first - second) / (1 + slope * (slope + damping));
            float band = slope * high + first;
            first = slope * high + band;
            low = slope * band + second;
            second = slope * band + low;
        }
    }
}
