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
        speakers.Dispose();
        Assert.InRange(watch.Elapsed.TotalSeconds, 0, 5);
        device.IsReleased.Set();
    }
}
