/*
 * Lays out one cell for each template in the folders and keeps its effect playing there. OnStarted
 * places the optional body and the name once, then starts a routine of its own for each cell.
 * Repeat takes a copy from the pool, sets up whichever effect components it has, waits and gives
 * it back.
 */
using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Everything below some folders of templates side by side, again and again, each with its name.</summary>
public sealed class EffectShow : Component
{
    private const float Pause = 2;

    private readonly List<string> folders = [];
    private readonly List<string> skipped = [];
    private int columns = 5;
    private Vector2 from = new(-2.25f, 3.7f);
    private Vector2 step = new(1.12f, -1.25f);

    /// <summary>Behind each; effects are made for somebody.</summary>
    private Picture body;

    private Template words;

    /// <summary>Units; hits are as large as for such a body.</summary>
    private float height = 0.6f;

    protected override void OnStarted()
    {
        int count = 0;
        foreach (var template in folders.SelectMany(Assets.LoadFolder<Template>).Where(template => !skipped.Contains(template.Name)))
        {
            // Fills rows from the left: with five columns, count 7 is column 2 of row 1, at
            // (-0.01, 2.45). Skipped templates are filtered out before and leave no gap.
            var place = from + step * new Vector2(count % columns, count / columns);
            count++;
            if (body != null)
            {
                var behind = new SceneObject("Body", Object) { Position = place }.Add<Sprite>();
                (behind.Picture, behind.SortingLayer) = (body, "Enemy");
            }
            words.Instantiate<Label>(Object, place + new Vector2(0, -0.5f)).Text = template.Name;
            StartRoutine(Repeat(template, place));
        }
    }

    private IEnumerator Repeat(Template template, Vector2 place)
    {
        for (; ; )
        {
            var shown = Pools.Of("Show").Spawn(template, place);
            // Only a hit that has its blood effect set is scaled to the body's height.
            if (shown.Get<EffectController>() is { effectBlood: not null } hit)
            {
                hit.SetScale(height, 0);
                hit.SetPosEffectBlood(height);
            }
            shown.Get<EffectAuraController>()?.Install(Vector2.One);
            shown.Get<MyFloatingText>()?.Show("128", 0.4f);
            shown.Get<ExplosionController>()?.SetUpExplode();
            // Remembered because a pooled copy may end by itself during the pause and be lent out
            // again; despawning it then would cut short somebody else's effect.
            int life = shown.LifeNumber;
            yield return Wait.Seconds(Pause);
            if (shown.Alive() && shown.LifeNumber == life)
                shown.Despawn();
        }
    }
}
