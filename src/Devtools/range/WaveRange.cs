/*
 * Plays one wave over and over until another is chosen. Each button, and NextKind, ends in Begin,
 * which stops the running loop, empties the battle's pools and starts Play with the template of
 * that name. Play spawns the wave, draws its ways as lines, runs it and waits for its end before
 * the next round. The chosen formation and kind are kept in fields, so that either can change
 * without the other.
 */
using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Any formation with any kind of monster, again and again, with its ways drawn into the sky.</summary>
public sealed class WaveRange : GamePlayManager
{
    private Template button;
    private Template line;
    private SceneObject buttons;
    private SceneObject lines;
    private Text caption;
    private Text kindCaption;
    private PuppetController decoy;
    private string formation = "ring";
    private string kind = "whorl";
    private static readonly string[] garlands = ["coins", "tokens"];
    private WaveController wave;

    private static FormationSheet Sheet => Assets.Load<FormationSheet>(FormationSheet.Path)!;

    public void NextKind()
    {
        var kinds = Sheet.kinds.Keys.ToList();
        // Wraps from the last kind to the first; a kind that is not in the sheet has index -1, and
        // so leads to the first as well.
        Choose(formation, kinds[(kinds.IndexOf(kind) + 1) % kinds.Count]);
    }

    protected override void OnStarted()
    {
        playerManager.listPuppet.Add(decoy);
        // The kind is read when the button is pressed, not when it is made, so a new formation
        // keeps the kind chosen last.
        foreach (string name in Sheet.formations.Keys)
            AddButton(name, () => Choose(name, kind));
        foreach (string name in garlands)
            AddButton(name, () => ShowGarland(name));
        Choose(formation, kind);
    }

    private void AddButton(string name, Action show)
    {
        var made = button.Instantiate<Button>(buttons);
        made.Caption = made.Object.Name = name;
        made.Click = show;
    }

    /// <summary>
    /// Leaves the chosen formation and kind as they are: NextKind goes from here back to that
    /// formation.
    /// </summary>
    private void ShowGarland(string name)
    {
        (caption.Content, kindCaption.Content) = (name, "Nobody to fight");
        Begin(name);
    }

    private void Choose(string formation, string kind)
    {
        (this.formation, this.kind) = (formation, kind);
        // Hides the field of the same name, which is the template that DrawWays copies.
        var line = Sheet.Find(formation);
        caption.Content = $"{formation} ({line!.grace})";
        kindCaption.Content = $"{line.Count} x {kind}, weight {Sheet.WeightOf(formation, Sheet.kinds[kind]):0.0}";
        Begin($"{formation}-{kind}");
    }

    private void Begin(string name)
    {
        // Comes before the pools are emptied: Play never ends by itself, and would go on spawning
        // the old wave.
        StopRoutines();
        foreach (string pool in (string[])[Constant.poolNameWave, Constant.poolNameMonster, Constant.poolNameBulletsOfEnemy])
            Pools.Of(pool).DespawnAll();
        StartRoutine(Play(Assets.Load<Template>("battle/waves/" + name)));
    }

    private IEnumerator Play(Template? template)
    {
        while (true)
        {
            wave = Pools.Of(Constant.poolNameWave).Spawn<WaveController>(template!, Vector2.Zero);
            yield return wave.InstallMe(1, 100, 0);
            DrawWays();
            bool isOver = false;
            // Set before Run, so that an end reported during that call is not missed.
            wave.Membership.OnFinished = _ => isOver = true;
            wave.Run();
            yield return Wait.Until(() => isOver);
            yield return Wait.Seconds(0.5f);
        }
    }

    private void DrawWays()
    {
        // Goes through a copy, as destroying a line can change the list of children.
        foreach (var old in lines.Children.ToArray())
            old.Destroy();
        List<WaypointPath> ways = [];
        wave.Object.GetAllInChildren(ways, includeInactive: true);
        foreach (var way in ways)
        {
            var spline = new Spline();
            spline.Set([.. Enumerable.Range(0, way.Count).Select(i => way[i])], SplineKind.CatmullRom);
            var drawn = line.Instantiate<Line>(lines);
            // 41 points bound 40 equal pieces, both ends included: a spline of length 80 gets one
            // every 2 units, from 0 to 80.
            drawn.Points = [.. Enumerable.Range(0, 41).Select(i => spline.AtDistance(spline.Length * i / 40))];
        }
    }
}
