using System.Globalization;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

public enum NoticeBadgeType
{
    Green,
    Red,
    Green_2,
    None,

    /// <summary>Something is left that the player knows of.</summary>
    Still,
}

/// <summary>The dot that calls attention to a button, a tab or a cell. With a number it says how many things wait.</summary>
public sealed class NoticeBadgeController : Component
{
    private Image imgBackground;
    private Text txtNumber;
    private Picture sprRedNotice;
    private Picture sprGreenNotice;
    private Picture sprGreenNotice2;
    private Picture sprStillNotice;
    private Picture numberNotice;
    private Vector2 numberSize = new(52, 40);
    private Vector2 dotSize;

    /// <summary>The still one, as a share of the others.</summary>
    private float stillShare = 0.56f;

    public NoticeBadgeType currentType { get; private set; }

    public void SetData(NoticeBadgeType type, int number)
    {
        currentType = type;
        Object.Frame!.Size = number >= 1 ? numberSize : dotSize;
        // The smaller one keeps the middle of its place, and does not hop.
        bool isStill = number < 1 && type == NoticeBadgeType.Still;
        imgBackground.Object.LocalScale = new(isStill ? stillShare : 1);
        Object.Get<Animator>()!.Speed = isStill ? 0 : 1;
        txtNumber.Object.Active = number >= 1;
        txtNumber.Content = number >= 1 ? number.ToString(CultureInfo.InvariantCulture) : "";
        imgBackground.Picture = number >= 1 ? numberNotice : type switch
        {
            NoticeBadgeType.Red => sprRedNotice,
            NoticeBadgeType.Green => sprGreenNotice,
            NoticeBadgeType.Green_2 => sprGreenNotice2,
            NoticeBadgeType.Still => sprStillNotice,
            _ => imgBackground.Picture,
        };
    }

    protected override void OnCreated() => dotSize = Object.Frame!.Size;
}

/// <summary>Puts notice badges on the controls of a screen, one on each, and takes them off again. Screens decide who gets one.</summary>
public sealed class NoticeBadgeManager : Component
{
    public enum Size
    {
        Normal,
        Small,
    }

    /// <summary>Of an icon with a caption.</summary>
    public static readonly Vector2 Corner = new(-4, 2);

    private const string PoolName = "NoticeBadge";

    private Template? templateNormal = Assets.Load<Template>("ui/notice-badge");
    private Template? templateSmall = Assets.Load<Template>("ui/notice-badge-small");
    private Vector2 defaultAnchoredPosition = new(8, 8);
    private List<(RectFrame Rect, NoticeBadgeController Badge)> currentNoticeBadgeStore = [];

    public NoticeBadgeController? ShowBadgeOnPanel(RectFrame? rect, NoticeBadgeType type, int number = 0) =>
        ShowBadgeOnPanel(rect, type, number, defaultAnchoredPosition);

    /// <summary>Null when the frame has one already; that one stays as it is.</summary>
    /// <param name="offset">From the upper corner of the frame.</param>
    public NoticeBadgeController? ShowBadgeOnPanel(RectFrame? rect, NoticeBadgeType type, int number, Vector2 offset, Size size = Size.Normal, bool isRight = true)
    {
        currentNoticeBadgeStore.RemoveAll(entry => !IsWorn(entry));
        if (IsShowingBadgeForPanel(rect))
            return null;
        var badge = Pools.Of(PoolName).Spawn((size == Size.Normal ? templateNormal : templateSmall)!, rect!.Object).Get<NoticeBadgeController>();
        badge!.SetData(type, number);
        var frame = badge.Object.Frame;
        float side = isRight ? 1 : 0;
        frame!.SetAnchors(frame.AnchorMin with { X = side }, frame.AnchorMax with { X = side });
        frame.Pivot = frame.Pivot with { X = side };
        frame.AnchoredPosition = offset;
        currentNoticeBadgeStore.Add((rect, badge));
        return badge;
    }

    /// <summary>Puts a badge on what waits to be taken, and takes it off again.</summary>
    public void Mark(RectFrame? rect, bool waits, NoticeBadgeType type = NoticeBadgeType.Red) => Mark(rect, waits ? type : NoticeBadgeType.None);

    public void Mark(RectFrame? rect, NoticeBadgeType type)
    {
        var shown = currentNoticeBadgeStore.Find(entry => entry.Rect == rect && IsWorn(entry)).Badge;
        if ((shown?.currentType ?? NoticeBadgeType.None) == type)
            return;
        HideAllBadgeOnPanel(rect);
        if (type != NoticeBadgeType.None)
            ShowBadgeOnPanel(rect, type);
    }

    public bool IsShowingBadgeForPanel(RectFrame? rect) => currentNoticeBadgeStore.Exists(entry => entry.Rect == rect && IsWorn(entry));

    /// <summary>Forgets frames that are gone as well.</summary>
    public void HideAllBadgeOnPanel(RectFrame? rect) => Hide(entry => entry.Rect == rect || !entry.Rect.Alive());

    public void HideAllBadges() => Hide(_ => true);

    /// <summary>A popup or row that goes back to its pool has given its badges back already.</summary>
    private static bool IsWorn((RectFrame Rect, NoticeBadgeController Badge) entry) =>
        entry.Rect.Alive() && entry.Badge.Alive() && entry.Badge.Object.Parent == entry.Rect.Object;

    private void Hide(Predicate<(RectFrame Rect, NoticeBadgeController Badge)> isMeant)
    {
        foreach (var entry in currentNoticeBadgeStore.FindAll(isMeant))
        {
            currentNoticeBadgeStore.Remove(entry);
            if (IsWorn(entry))
                entry.Badge.Despawn();
        }
    }
}
