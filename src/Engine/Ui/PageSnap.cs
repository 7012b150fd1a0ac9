namespace Cindertide.Engine;

/// <summary>Makes a sideways scroll view stop at whole pages, each as wide as the view.</summary>
public sealed class PageSnap : Component
{
    /// <summary>Canvas units a second from which a flick turns the page.</summary>
    private const float FlickSpeed = 300;

    public Action<int>? PageChanged;

    private ScrollView view = null!;
    private int page;

    /// <summary>A touchpad gives parts of a notch.</summary>
    private float rolled;

    public int PageCount => Math.Max(1, (int)MathF.Round(view.Content.Width / Math.Max(1, view.Viewport.Width)));

    public int Page => page;

    public void Show(int newPage, bool atOnce = false)
    {
        newPage = Math.Clamp(newPage, 0, PageCount - 1);
        float share = PageCount == 1 ? 0 : newPage / (float)(PageCount - 1);
        if (atOnce)
            view.HorizontalNormalizedPosition = share;
        else
            view.GlideTo(view.Content.AnchoredPosition with { X = view.Content.X + (view.HorizontalNormalizedPosition - share) * (view.Content.Width - view.Viewport.Width) });
        if (page == newPage)
            return;
        page = newPage;
        PageChanged?.Invoke(page);
    }

    /// <summary>A page for each notch of the wheel; down leads on.</summary>
    internal void Roll(float notches)
    {
        rolled += notches;
        int whole = (int)rolled;
        rolled -= whole;
        Show(page - whole);
    }

    protected internal override void OnCreated()
    {
        view = Get<ScrollView>()!;
        view.Pages = this;
        view.DragEnded += Snap;
    }

    private void Snap()
    {
        float place = view.HorizontalNormalizedPosition * (PageCount - 1);
        int nearest = (int)MathF.Round(place);
        float speed = view.Velocity.X;
        if (Math.Abs(speed) > FlickSpeed && nearest == page)
            nearest = page + (speed < 0 ? 1 : -1);
        Show(nearest);
    }
}
