/*
 * Keeps two layouts, a circle and a line at one shared number of items. Both buttons and the start
 * go through Show, which evens out the children first and then lays everything out again. The
 * buttons keep the number between Least and Most.
 */
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Rules that lay things out, carried out anew for each one more or less.</summary>
public sealed class PlacesShow : Component
{
    private const int Least = 3, Most = 12;

    public ArrangeChildren rows;
    public ArrangeChildrenRadial fan;
    public CirclePath circle;
    public Line way;
    public PathMover runner;
    public Template thing;

    private int count = 6;

    public void More() => Show(Math.Min(count + 1, Most));

    public void Fewer() => Show(Math.Max(count - 1, Least));

    protected override void OnStarted() => Show(count);

    private void Show(int number)
    {
        count = number;
        foreach (var place in (SceneObject[])[rows.Object, fan.Object])
        {
            while (place.Children.Count < count)
                thing.Instantiate(place);
            // The count is read again after each removal, so DestroyNow must take the child out of
            // the list at once.
            while (place.Children.Count > count)
                place.Children[^1].DestroyNow();
        }
        rows.Arrange();
        fan.CalculateRadial();
        circle.countPoint = count;
        circle.DrawCirclePath();
        // The line gets a copy of the circle's points, so the circle has to be drawn with the new
        // count before this.
        way.Points.Clear();
        way.Points.AddRange(circle.pathManager.Points);
        runner.StartMove();
    }
}
