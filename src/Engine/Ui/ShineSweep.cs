namespace Cindertide.Engine;

/// <summary>Lets a light run over the image or sprite of its object.</summary>
public sealed class ShineSweep : Component
{
    /// <summary>Seconds from one side to the other.</summary>
    public float Length = 0.7f;

    /// <summary>Seconds between two runs; below 0 it runs once.</summary>
    public float Pause = 2.5f;

    public bool PlayOnEnable = true;

    /// <summary>Goes on while the game is paused.</summary>
    public bool InRealTime = true;

    private float time = -1;

    public void Play() => time = 0;

    public void Stop()
    {
        time = -1;
        Show(0);
    }

    protected internal override void OnEnabled()
    {
        if (PlayOnEnable)
            Play();
    }

    protected internal override void OnDisabled() => Stop();

    protected internal override void OnFrame()
    {
        if (time < 0)
            return;
        time += InRealTime ? World.Clock.RealDelta : World.Clock.Delta;
        if (time < Length)
        {
            Show(Math.Max(0.01f, Ease.Smooth.At(time / Length)));
            return;
        }
        Show(0);
        if (Pause < 0)
            time = -1;
        else if (time >= Length + Pause)
            time = 0;
    }

    private void Show(float share)
    {
        if (Get<Image>() is { } image)
            image.Shine = share;
        else if (Get<Sprite>() is { } sprite)
            sprite.Shine = share;
    }
}
