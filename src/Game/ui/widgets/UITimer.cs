using System.Collections;
using System.Globalization;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The clock of a battle against time. Its last seconds beat.</summary>
public sealed class UITimer : Component
{
    private const int LastSeconds = 15;
    private static readonly Color alertColor = Color.Parse("#FF5A7A");

    /// <summary>A second after it showed 0.</summary>
    public Action? OnFinishedCallBack;

    /// <summary>Once.</summary>
    public Action? On15sLeftCallBack;

    private Text _txtTime;
    private SceneObject _animAura;
    private Vector2 beatScale = new(2.5f, 2.25f);
    private RoutineSlot _countdownRoutine;

    /// <summary>Seconds.</summary>
    public int TimeCounted { get; private set; }

    /// <param name="format">Of a time span: "mm\:ss".</param>
    public void ShowCountdown(float totalTime, string format)
    {
        if (Object.ActiveInScene)
        {
            _animAura.Active = false;
            _countdownRoutine.Restart(this, Count(totalTime, format));
        }
    }

    public void Stop() => _countdownRoutine.Stop();

    public void ShowAura() => _animAura.Active = true;

    private IEnumerator Count(float secondsLeft, string format)
    {
        // Waits end a little late; ninety of them must not add up.
        double next = Time.Now;
        for (; secondsLeft >= 0; secondsLeft--)
        {
            _txtTime.Content = TimeSpan.FromSeconds(secondsLeft).ToString(format, CultureInfo.InvariantCulture);
            if ((int)secondsLeft <= LastSeconds)
            {
                var call = On15sLeftCallBack;
                On15sLeftCallBack = null;
                call?.Invoke();
                ShowAura();
                Tween.Scale(_txtTime.Object, beatScale, 0.25f).Eased(Ease.InOutQuart).PingPong(1);
                Tween.Recolor(_txtTime, alertColor, 0.25f).Eased(Ease.InOutQuart).PingPong(1);
            }
            next++;
            yield return Wait.Until(() => Time.Now >= next);
            TimeCounted++;
        }
        OnFinishedCallBack?.Invoke();
    }
}
