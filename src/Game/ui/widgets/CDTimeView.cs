using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Shows how long it is until a moment of the server's clock: offers, events, eggs. It goes on by itself when its row or
/// screen is shown again.
/// </summary>
public sealed class CDTimeView : Component
{
    /// <summary>Less than this and it pulses.</summary>
    private static readonly TimeSpan alertTime = TimeSpan.FromDays(3);
    private static readonly Color alertColor = Color.Parse(Markup.Lack);

    /// <summary>Once, when the moment has come; see <see cref="Countdown"/>.</summary>
    public Action? OnExpired;

    public DateTime EndTime;
    public bool PlayAnimAlert = true;
    public TimeForm Form;

    /// <summary>What stands around the time, or before it: "UI/EndIn".</summary>
    private string term = "";

    private Color originColor = Color.White;
    private Image? icon;
    private Text txtTimer;
    private Countdown countdown = new();
    private bool isPlaying;

    public bool IsLoaded { get; private set; }

    public void Load(DateTime endTime, Action? onExpired = null) => (EndTime, OnExpired, IsLoaded) = (endTime, onExpired, true);

    /// <summary>Starts over.</summary>
    public void Play()
    {
        isPlaying = true;
        if (!Object.ActiveInScene)
            return;
        countdown.Start(this, EndTime, Show, () => OnExpired?.Invoke());
        Alert(txtTimer);
        if (icon != null)
            Alert(icon);
    }

    /// <summary>What it says stays.</summary>
    public void Stop()
    {
        isPlaying = false;
        countdown.Stop();
    }

    protected override void OnEnabled()
    {
        if (isPlaying)
            Play();
    }

    protected override void OnDisabled()
    {
        Calm(txtTimer);
        if (icon != null)
            Calm(icon);
    }

    private void Show(TimeSpan left) =>
        txtTimer.Content = left == TimeSpan.Zero ? "00:00:00" : term == "" ? TimeLeft.Text(left, Form) : TimeLeft.Text(term, left, Form);

    private void Alert(Graphic graphic)
    {
        Calm(graphic);
        if (PlayAnimAlert && TimeLeft.Until(EndTime) is var left && left > TimeSpan.Zero && left < alertTime)
            Tween.Recolor(graphic, alertColor, 0.5f).PingPong();
    }

    private void Calm(Graphic graphic)
    {
        Tween.KillAll(graphic);
        graphic.Color = originColor;
    }
}
