using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// A control of the home screen that leads to another screen. It comes with that screen and shows itself once its feature is
/// open to the player.
/// </summary>
public class HomeEntry : Component
{
    protected Image icon;
    private ScreenID screen = ScreenID.NONE;
    private string term = "";

    /// <summary>What else is to be found there, behind tabs. The way wears the strongest mark of all.</summary>
    private List<ScreenID> alsoLeadsTo = [];

    /// <summary>Wears the notice badge; the own frame if nothing is set.</summary>
    private RectFrame? mark;

    /// <summary>Stands below the caption, while the feature runs out.</summary>
    private CDTimeView? time;

    public ScreenID Screen => screen;

    public Picture? Icon => icon.Picture;

    public string Name => Terms.Get(term);

    /// <summary>The name with what else the button tells.</summary>
    protected virtual string Caption => Name;

    public RectFrame Mark => mark ?? Object.Frame!;

    /// <summary>There is something to lead to.</summary>
    public virtual bool Exists => Row is { IsOnHome: true };

    public virtual NoticeBadgeType Notice => Row is not { IsOpen: true } row ? NoticeBadgeType.None
        : IsNew ? NoticeBadgeType.Red : alsoLeadsTo.Select(ScreenTable.Of).Prepend(row).Where(place => place is { IsOpen: true }).Select(place => place!.Notice).MaxBy(StrengthOf);

    private static int StrengthOf(NoticeBadgeType notice) => notice switch
    {
        NoticeBadgeType.None => 0,
        NoticeBadgeType.Still => 1,
        NoticeBadgeType.Red => 3,
        _ => 2,
    };

    /// <summary>It has opened, and the player has not been there yet.</summary>
    private bool IsNew => Row is { } row && DataManager.Instance.playerData.IsNewWay(row.Template);

    public bool IsOpen => Row is null or { IsOpen: true };

    /// <inheritdoc cref="ScreenRow.UnlockLevel"/>
    public int UnlockLevel => Row?.UnlockLevel ?? 0;

    /// <inheritdoc cref="ScreenRow.Way"/>
    public (int Reached, int Needed) Way => Row?.Way ?? default;

    /// <inheritdoc cref="ScreenRow.WhatOpens"/>
    public string WhatOpens => Row?.WhatOpens ?? "";

    /// <summary>Null for one that leads to no screen.</summary>
    public ScreenRow? Row => ScreenTable.Of(screen);

    public virtual void Refresh()
    {
        Object.Active = Exists && IsOpen;
        ShowCaption(Caption);
        time?.Object.Active = Row?.Ends != null;
        if (time == null || Row?.Ends is not { } end)
            return;
        time.Load(end, Refresh);
        time.Play();
    }

    public virtual void Open() => MainMenuScreenController.Current.GoToScreen(screen);

    /// <param name="room">For so many marks in all. What calls the player is always marked; what he knows of, as long as there is room.</param>
    /// <returns>The room that is left.</returns>
    public static int ShowBadges(IEnumerable<HomeEntry> entries, NoticeBadgeManager badges, int room = int.MaxValue) => ShowBadges(MarksOf(entries), badges, room);

    /// <summary>What each of them wears now. Asking takes a while. Nothing calls who is home for the first time: the first flight comes first.</summary>
    internal static List<(HomeEntry Way, NoticeBadgeType Notice)> MarksOf(IEnumerable<HomeEntry> entries) =>
        [.. entries.Select(entry => (entry, SceneLoader.Instance.FirstBackFromTutorial ? NoticeBadgeType.None : entry.Notice))];

    internal static bool Calls((HomeEntry Way, NoticeBadgeType Notice) mark) => mark.Notice is not NoticeBadgeType.None and not NoticeBadgeType.Still;

    /// <inheritdoc cref="ShowBadges(IEnumerable{HomeEntry}, NoticeBadgeManager, int)"/>
    /// <param name="voices">So many call at once, and whatever has just opened. The others wait with a still mark until there are fewer.</param>
    internal static int ShowBadges(List<(HomeEntry Way, NoticeBadgeType Notice)> marks, NoticeBadgeManager badges, int room, int voices = int.MaxValue)
    {
        room -= marks.Count(Calls);
        foreach (var mark in marks)
        {
            var (way, notice) = mark;
            badges.HideAllBadgeOnPanel(way.Mark);
            if (notice != NoticeBadgeType.None && (notice != NoticeBadgeType.Still || room-- > 0))
                badges.ShowBadgeOnPanel(way.Mark, Calls(mark) && voices-- <= 0 && !way.IsNew ? NoticeBadgeType.Still : notice, 0, NoticeBadgeManager.Corner);
        }
        return Math.Max(room, 0);
    }

    protected void ShowCaption(string caption) => Object.Get<Selectable>()?.Caption = caption;

    protected override void OnCreated()
    {
        if (Object.Get<Button>() is { } button)
            button.Click ??= Open;
    }
}
