using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A bar with marks on its way that light up when it has come so far.</summary>
public sealed class UIProgressBarMilestone : Component
{
    private static readonly Color unlit = Color.Parse("#6A74A8");

    /// <summary>Each time the end is reached.</summary>
    public Action? OnReachEndPoint;

    private Slider _imgFill;

    /// <summary>Pictures of the milestones: at least as many as there are milestones.</summary>
    private List<Image> _listImgMileStone = [];
    private SceneObject _animAura;
    private List<float> _mileStonePoint = [];

    /// <param name="mileStonePoint">Rising; the last one is the full bar.</param>
    public void Install(List<float> mileStonePoint)
    {
        _mileStonePoint = mileStonePoint;
        for (int i = 0; i < _listImgMileStone.Count; i++)
        {
            var mark = _listImgMileStone[i];
            mark.Object.Active = i < mileStonePoint.Count;
            mark.Color = unlit;
            if (i < mileStonePoint.Count)
                mark.Frame.X = _imgFill.Object.Frame!.Width * mileStonePoint[i] / mileStonePoint[^1];
        }
        _imgFill.Value = 0;
        _animAura.Active = false;
    }

    public void SetProgress(float point)
    {
        _imgFill.NormalizedValue = point / _mileStonePoint[^1];
        for (int i = 0; i < _mileStonePoint.Count; i++)
        {
            if (point < _mileStonePoint[i])
                break;
            _listImgMileStone[i].Color = Color.White;
            if (i == _mileStonePoint.Count - 1)
            {
                ShowAura();
                OnReachEndPoint?.Invoke();
            }
        }
    }

    public void ShowAura() => _animAura.Active = true;
}

/// <summary>A bar that says "5 / 10" and moves there when it is asked to.</summary>
public sealed class SliderBarController : Component
{
    private Slider bar;
    private Text _textMiddle;
    private Tween _descr1;

    public void ResetValue(float value)
    {
        _descr1.Kill();
        bar.NormalizedValue = value;
    }

    public void SetValue(float current, float total, bool textEnable = true)
    {
        ResetValue(Share(current, total));
        Write(current, total, textEnable);
    }

    /// <summary>From one value to the other, in game time.</summary>
    public void SetValueForAnimation(float current, float end, float total, float runTime, bool textEnable = true)
    {
        SetValue(current, total, textEnable);
        SetValueForAnimation(end, total, runTime, textEnable);
    }

    /// <summary>From where it stands.</summary>
    public void SetValueForAnimation(float end, float total, float runTime, bool textEnable = true)
    {
        _descr1.Kill();
        _descr1 = Tween.Value(bar.NormalizedValue, Share(end, total), runTime, share =>
        {
            bar.NormalizedValue = share;
            Write(MathF.Round(share * total), total, textEnable);
        }).LinkTo(this);
    }

    protected override void OnDisabled() => _descr1.Kill();

    private static float Share(float value, float total) => total > 0 ? value / total : 0;

    private void Write(float value, float total, bool isShown)
    {
        _textMiddle.Object.Active = isShown;
        _textMiddle.Content = $"{Markup.Number((int)value)} / {Markup.Number((int)total)}";
    }
}
