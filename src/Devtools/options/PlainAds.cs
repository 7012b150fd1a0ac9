using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Adverts without content, to try what the game does around them. They stay until the program ends.</summary>
public sealed class PlainAds : IQvAdsMediation
{
    private static readonly AdInfo info = new("plain", "card", 0);
    private readonly float length;

    /// <param name="length">Seconds until one has been seen to its end.</param>
    public PlainAds(float length = 3)
    {
        this.length = length;
        Banner = Assets.Load<Template>("gallery/ads/banner")!.Instantiate<PlainBanner>(World.Current.Root)!;
        Banner.Object.KeptAcrossScenes = true;
    }

    public PlainBanner Banner { get; }

    /// <summary>Where one has begun, and how often one was seen to its end there.</summary>
    public SortedDictionary<string, int> Seen { get; } = [];

    public float HeightOfBanner => Banner.HeightInSight;

    public bool IsReady(AdKind kind) => true;

    public void Show(AdKind kind, string placement, Action<AdResult> done)
    {
        AdReports.Paid(kind, placement, info);
        Seen.TryAdd(placement, 0);
        Assets.Load<Template>("gallery/ads/full")!.Instantiate<PlainAdvert>(World.Current.Root)!.Begin(length, isSeen =>
        {
            AdReports.Over(kind, placement, info, isSeen);
            Seen[placement] += isSeen ? 1 : 0;
            done(isSeen ? AdResult.Rewarded : AdResult.Closed);
        }, () => AdReports.Clicked(kind, placement, info));
    }
}

/// <summary>Fills the screen for some seconds. Who closes it earlier has not seen it.</summary>
public sealed class PlainAdvert : Component
{
    private Button close;
    private double end;
    private Action<bool> done;
    private Action clicked;

    public void Begin(float length, Action<bool> over, Action click) => (done, clicked, end) = (over, click, Time.RealNow + length);

    public void OnClick() => clicked();

    public void OnClose() => Object.Destroy();

    /// <summary>Also when its scene goes: somebody waits for the answer.</summary>
    protected override void OnDestroyed() => done(Time.RealNow >= end);

    protected override void OnFrame() => close.Caption = Time.RealNow >= end ? "Go on" : FormattableString.Invariant($"Close ({end - Time.RealNow:0})");
}

/// <summary>The strip at the edge of the screen.</summary>
public sealed class PlainBanner : Component
{
    private const float Pause = 0.5f;

    /// <summary>In units of the canvas.</summary>
    private const float Height = 88;

    private SceneObject strip;
    private bool isOff;

    public float HeightInSight => strip.Active ? Height : 0;

    /// <summary>Where its rules allow it, or nowhere.</summary>
    public void Turn(bool isOn)
    {
        isOff = !isOn;
        Refresh();
    }

    protected override void OnStarted() => StartRoutine(Watch());

    private System.Collections.IEnumerator Watch()
    {
        while (true)
        {
            Refresh();
            yield return Wait.RealSeconds(Pause);
        }
    }

    private void Refresh()
    {
        strip.Active = !isOff && BannerAdHelper.IsAllowed;
        var frame = strip.Frame!;
        frame.AnchorMin = frame.AnchorMax = new(0.5f, BannerAdHelper.IsAtTop ? 1 : 0);
        frame.AnchoredPosition = new(0, BannerAdHelper.IsAtTop ? -Height / 2 : Height / 2);
    }
}
