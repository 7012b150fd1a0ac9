using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// A column of buttons with a fold for those that find no room in it. The fold's own button stands last in the column and
/// wears a badge when one inside has any.
/// </summary>
public sealed class CollapseMenuView : Component, IClickTarget
{
    private const string BackKey = "CollapseMenuView_OnClick";
    private const float FoldTime = 0.2f;

    /// <summary>Of the panel, on both sides of its entries together.</summary>
    private static readonly Vector2 edge = new(44, 46);

    /// <summary>A line; nothing could be laid out in less.</summary>
    private const float Folded = 0.01f;

    /// <summary>Shown while the fold is open; it dims what lies behind and takes the clicks there.</summary>
    private SceneObject goActive;

    /// <summary>Opens and closes the fold.</summary>
    private Button button;

    private RectFrame Panel;
    private SceneObject column;
    private SceneObject grid;

    /// <summary>How many buttons the column holds.</summary>
    private int rows = 4;

    /// <summary>The entries in their order; what is not active takes no place.</summary>
    private List<SceneObject> entries = [];

    /// <summary>Lies in the fold from the first day on, so that nobody has to look for it later.</summary>
    private SceneObject alwaysInside;

    /// <summary>Hands its last buttons over when it has too many.</summary>
    private SceneObject otherColumn;

    private List<SceneObject> guests = [];

    /// <summary>Of those in the fold, whose cells give them another one.</summary>
    private readonly Dictionary<SceneObject, Vector2> ownSizes = [];

    private bool _isBusy;
    private RoutineSlot folding;

    public bool IsShowing { get; private set; }

    /// <summary>After buttons came or went.</summary>
    public void Arrange()
    {
        guests.ForEach(guest => Move(guest, otherColumn));
        guests = otherColumn?.Children.Where(entry => entry.Active).Skip(rows).ToList() ?? [];
        guests.ForEach(guest => Move(guest, grid));
        int shown = entries.Count(entry => entry.Active);
        bool folds = shown > rows || guests.Count > 0 || alwaysInside is { Active: true };
        int place = 0;
        foreach (var entry in entries)
        {
            bool fits = !folds || place < rows - 1 && entry != alwaysInside;
            if (entry.Active)
                place++;
            Move(entry, fits ? column : grid);
            entry.MoveToFront();
        }
        var cells = grid.Get<Grid>();
        int count = Math.Max(FBUtils.ChildCountActive(grid), 1);
        Panel.Size = new Vector2(Math.Min(count, cells!.Columns), (count + cells.Columns - 1) / cells.Columns) * cells.CellSize + edge;
        button.Object.Active = folds;
        button.Object.MoveToFront();
        if (!folds)
            SetActive(false, withAnim: false);
    }

    private void Move(SceneObject entry, SceneObject holder)
    {
        if (entry.Parent == holder)
            return;
        if (holder == grid)
            ownSizes[entry] = entry.Frame!.Size;
        else if (ownSizes.Remove(entry, out var size))
            entry.Frame!.Size = size;
        entry.SetParent(holder, keepWorldPlace: false);
    }

    /// <summary>It finds no room in the column.</summary>
    public bool Folds(SceneObject entry) => entry.Parent == grid;

    /// <summary>Where the player finds it: itself, or the button that unfolds it.</summary>
    public SceneObject PlaceOf(SceneObject entry) => Folds(entry) ? button.Object : entry;

    /// <summary>Red if one inside is red, else green, else still.</summary>
    /// <param name="inside">The marks of all that lie in the fold now.</param>
    /// <param name="hasRoom">For a still one.</param>
    public void ShowBadge(NoticeBadgeManager badges, List<NoticeBadgeType> inside, bool hasRoom)
    {
        badges.HideAllBadgeOnPanel(button.Object.Frame);
        var type = inside.Contains(NoticeBadgeType.Red) ? NoticeBadgeType.Red
            : inside.Exists(mark => mark is not NoticeBadgeType.Still and not NoticeBadgeType.None) ? NoticeBadgeType.Green_2
            : hasRoom && inside.Contains(NoticeBadgeType.Still) ? NoticeBadgeType.Still : NoticeBadgeType.None;
        if (type != NoticeBadgeType.None)
            badges.ShowBadgeOnPanel(button.Object.Frame, type, 0, NoticeBadgeManager.Corner);
    }

    public void SetActive(bool isActive, bool withAnim)
    {
        IsShowing = isActive;
        button.Caption = Terms.Get(isActive ? "UI/Close" : "UI/More");
        if (isActive)
            PressBackKeyController.instance.RegisterCallback(this, BackKey, Close);
        else
            PressBackKeyController.instance.RemoveCallback(BackKey);
        folding.Stop();
        Tween.KillAll(Panel.Object);
        if (!withAnim || !Object.ActiveInScene)
        {
            goActive.Active = isActive;
            _isBusy = false;
            return;
        }
        folding.Restart(this, Fold(isActive));
    }

    /// <summary>A click while the fold moves counts for nothing.</summary>
    public void OnClick()
    {
        if (!_isBusy)
            SetActive(!IsShowing, withAnim: true);
    }

    /// <summary>Whoever leads home asks once, also while it still unfolds.</summary>
    private void Close() => SetActive(false, withAnim: true);

    /// <summary>Beside the panel.</summary>
    public void OnPointerClick(PointerEvent pointer)
    {
        if (IsShowing && pointer.IsOn(goActive))
            OnClick();
    }

    protected override void OnCreated()
    {
        button.Click = OnClick;
        goActive.Active = false;
    }

    protected override void OnStarted() => Arrange();

    /// <summary>Its screen gives way to another one, perhaps while it still folds up.</summary>
    protected override void OnDisabled()
    {
        if (goActive.Active)
            SetActive(false, withAnim: false);
    }

    private IEnumerator Fold(bool opens)
    {
        _isBusy = true;
        if (!goActive.Active)
            Panel.Object.LocalScale = new(1, Folded);
        goActive.Active = true;
        yield return Tween.Scale(Panel.Object, new Vector2(1, opens ? 1 : Folded), FoldTime).Eased(Ease.InOutSine);
        goActive.Active = opens;
        _isBusy = false;
    }
}
