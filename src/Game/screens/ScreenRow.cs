using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A place that the home scene can be sent to: a screen that lies over the home panel, or a popup.</summary>
/// <param name="Template">Until it exists, whatever leads there stays hidden.</param>
/// <param name="Gate">Has to be open to the player; none for what is open from the start.</param>
/// <param name="Feature">What stands behind it in the save; null there for an event that has never run.</param>
/// <param name="ReportedAs">Its name in reports, if that is not the template's.</param>
public sealed record ScreenRow(string Template, UnlockFeatureType Gate = UnlockFeatureType.None, Func<DataManager, IHomeFeature?>? Feature = null, string? ReportedAs = null)
{
    private static StageUnlockFeatureController Gates => StageUnlockFeatureController.Instance;

    /// <summary>In reports.</summary>
    public string Name => ReportedAs ?? Template[(Template.LastIndexOf('/') + 1)..];

    /// <summary>What never opens is not there either.</summary>
    public bool Exists => Assets.Exists<Template>(Template) && (Gate == UnlockFeatureType.None || Gates.CanOpen(Gate));

    public bool IsPopup => Template.StartsWith("popups/", StringComparison.Ordinal);

    public bool IsOpen => Gate == UnlockFeatureType.None || Gates.IsUnlocked(Gate);

    /// <summary>It exists and has something to show now: the way there stands on the home screen, under a lock while it is closed.</summary>
    public bool IsOnHome => Exists && (Feature == null || Now is { IsOnHome: true });

    /// <summary>What the way there wears, by what the player has seen.</summary>
    public NoticeBadgeType Notice => Now is { } feature ? Seen.MarkOf(KeyOf(feature), feature.NoticeWithGifts, feature.NewsCount) : NoticeBadgeType.None;

    /// <summary>The timed event behind it, if there is one.</summary>
    public IEventData? Event => Now as IEventData;

    /// <summary>Null for what stays.</summary>
    public DateTime? Ends => Now?.Ends;

    /// <inheritdoc cref="IHomeFeature.Next"/>
    public DateTime? Next => Now?.Next;

    /// <summary>Of the player; 0 when a stage opens it, or nothing has to.</summary>
    public int UnlockLevel => Gate == UnlockFeatureType.None ? 0 : Gates.GetUnlockLevel(Gate);

    /// <summary>How near the player is to what opens it: 3 of 5 stages, 4 of 8 levels.</summary>
    public (int Reached, int Needed) Way => WaitsForStage
        ? (DataManager.Instance.storyModeData.currentMap, Gates.GetUnlockStage(Gate))
        : (DataManager.Instance.playerData.level, Gates.GetUnlockLevel(Gate));

    /// <summary>"After 1-5" or "Level 8".</summary>
    public string WhatOpens => WaitsForStage
        ? FBUtils.SafeStringFormat(Terms.Get("Story/AfterStage"), FBUtils.StageLabel(Gates.GetUnlockStage(Gate) - 1))
        : FBUtils.SafeStringFormat(Terms.Get("Battle/Level"), Gates.GetUnlockLevel(Gate));

    /// <summary>Why the player cannot go there now, in a sentence; null for who can.</summary>
    public string? Refusal
    {
        get
        {
            if (!IsOpen)
                return WaitsForStage ? FBUtils.GetUnlockAtStageText(Gates.GetUnlockStage(Gate))
                    : FBUtils.SafeStringFormat(Terms.Get("TreasureHunt/Feature will unlock at level"), Gates.GetUnlockLevel(Gate));
            return Feature != null && Now is null or IEventData { IsOnHome: false } ? Terms.Get("UI/NoEventUnlockShip") : null;
        }
    }

    /// <summary>The player is there, or goes: he knows what waits.</summary>
    public void Look()
    {
        if (Now is { } feature)
            Seen.Look(KeyOf(feature), feature.NewsCount);
    }

    private static SeenNews Seen => DataManager.Instance.seenNews;

    private static string KeyOf(IHomeFeature feature) => feature.GetType().Name;

    private bool WaitsForStage => DataManager.Instance.storyModeData.currentMap < Gates.GetUnlockStage(Gate);

    private IHomeFeature? Now => Feature?.Invoke(DataManager.Instance);
}
