using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>"Loading" with dots that come and go.</summary>
public sealed class AnimLoadingText : Component
{
    private const int States = 4;
    private const float TimeOfDot = 0.1f;

    private static readonly Wait dot = Wait.RealSeconds(TimeOfDot);

    private Text loadingText;

    /// <summary>Goes on where it was when it is shown again.</summary>
    private int dotCount;

    protected override void OnEnabled()
    {
        // The language may be another one since.
        string baseText = Terms.Get("UI/NowLoading");
        StartRoutine(Run([.. Enumerable.Range(0, States).Select(dots => baseText + new string('.', dots))]));
    }

    private System.Collections.IEnumerator Run(string[] texts)
    {
        while (true)
        {
            loadingText.Content = texts[dotCount];
            dotCount = (dotCount + 1) % States;
            yield return dot;
        }
    }
}

/// <summary>A text with a glowing copy behind it, which always says the same in the same size.</summary>
public sealed class GlowText : Component
{
    private Text target;
    private Text source;

    public string text
    {
        get => target.Content;
        set
        {
            target.Content = source.Content = value;
            BindSize();
        }
    }

    public void BindSize() => (source.Size, source.MinSize) = (target.Size, target.MinSize);

    protected override void OnStarted() => text = target.Content;
}
