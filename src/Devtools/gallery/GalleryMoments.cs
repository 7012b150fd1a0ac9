/*
 * Makes a button for every template in the moments folder. A click plays that moment with the
 * settings of the sample of the same name, or with defaults: on the button itself, from the cells
 * to the target. While it plays, the shares it reports raise the total on display.
 */
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>A button for each moment, played on itself or as the samples say.</summary>
public sealed class GalleryMoments : Component
{
    /// <summary>Each arrival is worth this much.</summary>
    private const int Worth = 800;

    private Template button;
    private SceneObject buttons, target;
    private Text amount;
    private SceneObject[] cells = [];
    private Dictionary<string, Sample> samples = [];
    private int total = 1200;

    protected override void OnStarted()
    {
        foreach (var template in Assets.LoadFolder<Template>("ui/moments"))
        {
            var made = button.Instantiate<Button>(buttons);
            made.Object.Name = template.Name;
            made.Caption = template.Name.Replace('-', ' ');
            var sample = samples.GetValueOrDefault(template.Name) ?? new();
            // Those with steps take one more with each click.
            int steps = template.Get<Animator>()?.Clips.Count ?? 1, step = 0;
            // The step belongs to one button, as each turn of the loop has its own. With three
            // clips the clicks give 1, 2, 3 and 1 again.
            made.Click = () => Play(template.Name, made.Object, sample, steps > 1 ? step++ % steps + 1 : sample.Count);
        }
    }

    private void Play(string name, SceneObject self, Sample sample, int count)
    {
        int before = total;
        Moment.Play(name, sample.On ?? self, null, sample.To ?? target, sample.From ?? cells, count, sample.Pictures, share =>
        {
            // Counted from the total at the click, as share is the part reached so far: from 1200,
            // a half gives 1600 and the whole 2000.
            total = before + (int)(Worth * share);
            amount.Content = $"{total:N0}";
        });
    }

    private sealed class Sample
    {
        public SceneObject? On, To;
        public SceneObject[]? From;
        public Picture[]? Pictures;
        public int Count = 1;
    }
}
