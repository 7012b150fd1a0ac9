/*
 * Checks how Speakers drives an ISoundDevice, with two scripted devices in place of real sound
 * hardware. Each test gives Speakers a world's AudioMixer and a device, then watches that device
 * from its own thread while another one opens, feeds and closes it. Events and a volatile field
 * bring back what happened there, so the tests mostly wait for a signal with a time limit.
 */
using System.Diagnostics;
using Cindertide.Engine.Desktop;

namespace Cindertide.Engine.Tests;

public class SpeakersTests
{
    /// <summary>Its server ends after some buffers each time, and hangs when the device is closed for the last time.</summary>
    private sealed class FailingDevice : ISoundDevice
    {
        public readonly ManualResetEventSlim IsBack = new(), IsReleased = new();
        private int opened, taken;

        /// <summary>
        /// False after three buffers, until Open sets the count back to 0.
        /// </summary>
        public bool TakesMore => taken < 3;

        public bool Open()
        {
            taken = 0;
            if (++opened == 2)
                IsBack.Set();
            return true;
        }

        public void Play(float[] buffer) => taken++;

        public void Close()
        {
            // The first Close returns at once, or the device could not be opened a second time.
            // After the second opening it blocks until the test sets IsReleased.
            if (opened == 2)
                IsReleased.Wait();
        }
    }

    [Fact]
    public void SoundComesBackAfterADeviceHasStoodStillAndTheWindowClosesWhateverItDoes()
    {
        using var world = new World(1);
        var device = new FailingDevice();
        var speakers = new Speakers(world.Get<AudioMixer>(), world.Log, device);
        Assert.True(device.IsBack.Wait(TimeSpan.FromSeconds(20)), "The device was not opened again.");
        // By now it stands still once more.
        Thread.Sleep(100);
        var watch = Stopwatch.StartNew();
        // Close is still blocked at this point, so Dispose must return without waiting for it.
        // IsReleased is set only afterwards and lets the blocked thread end.
        speakers.Dispose();
        Assert.InRange(watch.Elapsed.TotalSeconds, 0, 5);
        device.IsReleased.Set();
    }

    /// <summary>Takes whatever comes, a little at a time.</summary>
    private sealed class PatientDevice : ISoundDevice
    {
        /// <summary>
        /// A wait that succeeds uses up the signal, so the next wait tells of a new opening or
        /// closing.
        /// </summary>
        public readonly AutoResetEvent IsOpened = new(false), IsClosed = new(false);

        public volatile float Loudest;

        public bool TakesMore => true;

        public bool Open()
        {
            // Counts from 0 at each opening, so the last assertion speaks of the second opening
            // alone.
            Loudest = 0;
            return IsOpened.Set();
        }

        public void Play(float[] buffer)
        {
            Loudest = MathF.Max(Loudest, buffer.Max());
            // Without a pause, a device that always takes more would be fed in a busy loop.
            Thread.Sleep(1);
        }

        public void Close() => IsClosed.Set();
    }

    [Fact]
    public void AWindowThatWasPutAwayIsSilentAndWhatBeganMeanwhileIsNotHeardLater()
    {
        using var world = new World(1);
        var mixer = world.Get<AudioMixer>();
        mixer.Listen(isPatient: true);
        var device = new PatientDevice();
        using var speakers = new Speakers(mixer, world.Log, device);
        Assert.True(device.IsOpened.WaitOne(Frames.Patience));
        Ring();
        Assert.True(SpinWait.SpinUntil(() => device.Loudest > 0, Frames.Patience));

        speakers.AreWanted = false;
        Assert.True(device.IsClosed.WaitOne(Frames.Patience));
        Assert.False(device.IsOpened.WaitOne(50));
        Ring();
        speakers.AreWanted = true;
        Assert.True(device.IsOpened.WaitOne(Frames.Patience));
        Thread.Sleep(50);
        Assert.Equal(0, device.Loudest);

        void Ring()
        {
            Sounds.Play(new SoundRecipe { Length = 5, Layers = [new()] });
            world.Frame();
        }
    }
}
