using System.Diagnostics.CodeAnalysis;
using Cindertide.Engine;

namespace Cindertide.Game;

public enum AdKind
{
    Rewarded,
    Interstitial,

    /// <summary>At the foot of the screen. Whoever has one asks <see cref="BannerAdHelper"/> when it may be seen.</summary>
    Banner,
}

public enum AdResult
{
    /// <summary>Watched to its end.</summary>
    Rewarded,

    Closed,
    Failed,
    NotReady,
}

/// <summary>The place of a video.</summary>
/// <param name="Place">As adverts call it, and the card that spares the player some of them.</param>
/// <param name="Reported">As reports of its beginning do.</param>
public sealed record Film(string Place, string Reported)
{
    [return: NotNullIfNotNull(nameof(place))]
    public static implicit operator Film?(string? place) => place == null ? null : new(place, place);
}

/// <summary>Whoever shows adverts. The game has none: without one in the world, what a video would bring comes at once.</summary>
public interface IQvAdsMediation
{
    /// <summary>Of the strip, in units of the canvas; 0 as long as nobody sees it.</summary>
    float HeightOfBanner => 0;

    bool IsReady(AdKind kind);

    /// <summary>Answers when the advert is over, or could not begin.</summary>
    void Show(AdKind kind, string placement, Action<AdResult> done);
}

/// <summary>The one way to an advert. The game stands still, is silent and hears no Escape meanwhile, and goes on however it ends.</summary>
public sealed class QvAdsHelper
{
    private const float FadeTime = 0.3f;

    /// <summary>The player looks at an advert.</summary>
    public bool IsShowing { get; private set; }

    public static QvAdsHelper Instance => World.Current.Get<QvAdsHelper>();

    public static bool HasAdverts => Mediation != null;

    public static bool IsReady(AdKind kind) => Mediation?.IsReady(kind) == true;

    /// <inheritdoc cref="IQvAdsMediation.HeightOfBanner"/>
    public static float HeightOfBanner => Mediation?.HeightOfBanner ?? 0;

    /// <summary>World units at the foot of the view that a strip hides.</summary>
    public static float RoomOfBanner => HeightOfBanner is > 0 and var height && !BannerAdHelper.IsAtTop ? height / View.CanvasScale : 0;

    private static IQvAdsMediation? Mediation => World.Current.Find<IQvAdsMediation>();

    /// <param name="done">Told once.</param>
    public void Show(AdKind kind, Film film, Action<AdResult> done)
    {
        if (kind == AdKind.Interstitial)
            ApplicationManager.LogEvent("ad_interstitial_begin");
        if (IsShowing || Mediation is not { } ads || !ads.IsReady(kind))
        {
            done(AdResult.NotReady);
            return;
        }
        IsShowing = true;
        if (kind == AdKind.Rewarded)
            ApplicationManager.LogEvent("ad_start", ("placement", film.Reported));
        var standstill = TimeScaleManager.Instance.StandStill(ScreenOverlayCanvasManager.Instance);
        var key = PressBackKeyController.instance.HoldKey(ScreenOverlayCanvasManager.Instance, "QvAdsHelper_Show", static () => { });
        var sound = AudioManager.instance;
        // They may still be coming back from the advert before.
        sound.EndFades();
        var (music, sounds) = (sound.musicVolumeScale, sound.soundVolumeScale);
        (sound.musicVolumeScale, sound.soundVolumeScale) = (0, 0);
        if (RemoteTables.IsOn(FirebaseRemoteConfigKey.kClearRamBeforeAds))
            World.Current.Get<Display>().TidyMemory();
        bool isOver = false;
        ads.Show(kind, film.Place, result =>
        {
            if (isOver)
                return;
            (isOver, IsShowing) = (true, false);
            standstill.Dispose();
            key.Dispose();
            AudioManager.FadeMusic(FadeTime, music);
            AudioManager.FadeSound(FadeTime, sounds);
            if (kind == AdKind.Rewarded && result == AdResult.Closed)
                ApplicationManager.LogEvent("ad_closed_no_rwd");
            done(result);
        });
    }
}
