#nullable disable
using System.Collections;
using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Counts down to a moment of the server's clock: offers, events, eggs.</summary>
public sealed class CDTimeView : Component
{
    /// <summary>Less than this and it pulses.</summary>
    private static readonly TimeSpan alertTime = TimeSpan.FromDays(3);
    private static readonly Color alertColor = Color.Parse(Markup.Lack);

    /// <summary>Once, at the end.</summary>
    public Action OnExpired;

    public DateTime EndTime;
    public bool PlayAnimAlert = true;

    /// <summary>"02:03:04" in place of "02h:03m:04s".</summary>
    public bool NumberOnly;

    /// <summary>With <see cref="NumberOnly"/>: no hours in the last one.</summary>
    public bool notShowHour;

    private Color originColor = Color.White;
    private Image icon;
    private Text txtTimer;
    private RoutineSlot _routineHandle;

    public bool IsLoaded { get; private set; }

    private TimeSpan Left => EndTime - DateTimeHelper.Instance.GetTimeNow();

    public static string TextOf(TimeSpan left, bool numberOnly = false, bool notShowHour = false)
    {
        if (left < TimeSpan.Zero)
            left = TimeSpan.Zero;
        var culture = CultureInfo.InvariantCulture;
        if (left.Days >= 1)
            return string.Create(culture, $"{left.Days}d {left.Hours}h");
        if (!numberOnly)
            return string.Create(culture, $"{left.Hours:00}h:{left.Minutes:00}m:{left.Seconds:00}s");
        return notShowHour && left.Hours == 0
            ? string.Create(culture, $"{left.Minutes:00}:{left.Seconds:00}")
            : string.Create(culture, $"{left.Hours:00}:{left.Minutes:00}:{left.Seconds:00}");
    }

    public void Load(DateTime endTime, Action onExpired = null)
    {
        (EndTime, OnExpired, IsLoaded) = (endTime, onExpired, true);
    }

    /// <summary>Starts over. Only an active view counts.</summary>
    public void Play()
    {
        if (!Object.ActiveInScene)
            return;
        _routineHandle.Restart(this, Count());
        Alert(txtTimer);
        if (icon != null)
            Alert(icon);
    }

    /// <summary>What it says stays.</summary>
    public void Stop() => _routineHandle.Stop();

    protected override void OnDisabled()
    {
        Calm(txtTimer);
        if (icon != null)
            Calm(icon);
    }

    private IEnumerator Count()
    {
        while (Left.TotalSeconds > 1)
        {
            txtTimer.Content = TextOf(Left, NumberOnly, notShowHour);
            yield return Wait.Seconds(1);
        }
        txtTimer.Content = "00:00:00";
        OnExpired?.Invoke();
    }

    private void Alert(Graphic graphic)
    {
        Calm(graphic);
        if (PlayAnimAlert && Left > TimeSpan.Zero && Left < alertTime)
            Tween.Recolor(graphic, alertColor, 0.5f).PingPong();
    }

    private void Calm(Graphic graphic)
    {
        Tween.KillAll(graphic);
        graphic.Color = originColor;
    }
}
