/*
 * Checks that templates, which are trees of objects described in JSON or built in code, are read,
 * extended and copied correctly. A template is loaded by name through Assets, its Prototype is the
 * tree that was read, and Instantiate makes copies of it. TestGun has fields of many kinds for the
 * Gun text to fill, while TestKnot refers to itself in many ways to put copying to the test.
 * Mistakes in a file go to the world's error log instead of being thrown, so the tests look there
 * as well.
 */
using System.Numerics;

namespace Cindertide.Engine.Tests;

public class TemplateTests
{
    public enum Mood
    {
        Calm,
        Angry,
    }

    /// <summary>
    /// Damage may be left out: { "speed": 3 } becomes Shot(3, 7). Records compare by value, which
    /// lets a test compare whole lists of shots.
    /// </summary>
    public sealed record Shot(float Speed, int Damage = 7);

    public abstract class Plan
    {
        public float Wait;
    }

    /// <summary>
    /// Plan is abstract, so a template has to name a class such as this one under "class". Wait
    /// comes from the base and Turns from here.
    /// </summary>
    public sealed class CirclePlan : Plan
    {
        public int Turns;
    }

    public class TestGun : Component
    {
        private readonly List<int> fired = [];
        /// <summary>
        /// Filled by a template although it is private; Speed only reads it. Case does not matter
        /// in names: "offset" fills Offset just as "Mood" fills Mood.
        /// </summary>
        private float speed;
        public Vector2 Offset;
        public Mood Mood;
        public SceneObject Muzzle;
        public TestGun Partner;
        public TestGun[] Row;
        /// <summary>
        /// A template's list replaces this default and is not added to it: after loading Gun, the
        /// shot with speed 99 is gone.
        /// </summary>
        public List<Shot> Shots = [new(99)];
        public Dictionary<Mood, float> Delays;
        public Plan Plan;
        public Template Bullet;
        public Action<int> OnHit;
        public Action OnEnd;

        public float Speed => speed;

        public List<int> Fired => fired;

        /// <summary>
        /// Never called by name in C#: templates reach it through "#Muzzle.Hit" and "#.Hit(12)", so
        /// renaming it breaks those texts.
        /// </summary>
        private void Hit(int damage) => fired.Add(damage);
    }

    public sealed class BigTestGun : TestGun
    {
        public int Barrels { get; private set; } = 1;
    }

    /// <summary>
    /// "#" stands for the object itself and "#Muzzle" for its child of that name. The type of the
    /// field decides what is fetched: the same "#Muzzle" gives a SceneObject for muzzle and a
    /// TestGun for partner. "#Muzzle.Hit" passes on the number its caller gives, as
    /// Action&lt;int&gt; needs, while "#.Hit(12)" carries its own and so fits a plain Action.
    /// </summary>
    private const string Gun = """
        {
          // The muzzle is where bullets start.
          "tag": "Enemy", "layer": "Foes", "at": [1, 2], "scale": 2,
          "components": {
            "TestGun": {
              "speed": 2.5, "offset": [0, -1], "Mood": "angry", "muzzle": "#Muzzle", "partner": "#Muzzle", "row": ["#", "#Muzzle"],
              "shots": [{ "speed": 3 }, { "speed": 4, "damage": 9 }],
              "delays": { "Calm": 1, "Angry": 0.5 },
              "plan": { "class": "CirclePlan", "wait": 2, "turns": 3 },
              "onHit": "#Muzzle.Hit", "onEnd": "#.Hit(12)",
            },
          },
          "children": [{ "name": "Muzzle", "at": [0, -0.25], "components": { "TestGun": {} } }],
        }
        """;

    [Fact]
    public void ACopyHasItsOwnTreeAndItsOwnCollections()
    {
        using var assets = new AssetFolder(("templates/gun.json", Gun));
        var template = Assets.Load<Template>("gun");
        var first = template.Instantiate<TestGun>();
        // Two copies are made so that whatever the test changes in the second would show in the
        // first if they shared it.
        var second = template.Instantiate<TestGun>();
        Assert.Empty(assets.World.Log.Errors);

        Assert.Equal((2.5f, new Vector2(0, -1), Mood.Angry), (second.Speed, second.Offset, second.Mood));
        Assert.Equal(("Enemy", "Foes", new Vector2(1, 2)), (second.Object.Tag, assets.World.Layers.NameOf(second.Object.Layer), second.Object.Position));
        Assert.Same(second.Object.Find("Muzzle"), second.Muzzle);
        Assert.Same(second.Muzzle.Get<TestGun>(), second.Partner);
        Assert.Equal([second, second.Partner], second.Row);
        Assert.Equal([new Shot(3), new Shot(4, 9)], second.Shots);
        Assert.Equal(0.5f, second.Delays[Mood.Angry]);
        Assert.Equal((2f, 3), (second.Plan.Wait, ((CirclePlan)second.Plan).Turns));

        // OnHit leads to the gun on the second copy's muzzle, which notes 5; OnEnd leads to the
        // second gun itself, which notes its fixed 12. The first copy must notice neither.
        second.OnHit(5);
        second.OnEnd();
        second.Shots.Clear();
        second.Plan.Wait = 0;
        Assert.Equal([5], second.Partner.Fired);
        Assert.Equal([12], second.Fired);
        Assert.Empty(first.Fired);
        Assert.Empty(first.Partner.Fired);
        Assert.Equal(2, first.Shots.Count);
        Assert.Equal(2, first.Plan.Wait);
        Assert.Same(template, first.Object.Template);
    }

    /// <summary>The player can open a screen between any two steps in which it is made ready.</summary>
    [Fact]
    public void NobodyGetsHalfOfATemplateThatIsLoadedInSteps()
    {
        using var assets = new AssetFolder(("templates/gun.json", Gun), ("templates/bearer.json", """{ "components": { "TestGun": { "bullet": "gun" } } }"""));
        var store = assets.World.Get<AssetStore>();
        // Each round asks for the template before another step, from the first on. If loading has
        // fewer steps than askedAfter, nobody asks in between, asked stays null, and the round
        // checks plain loading in steps.
        for (int askedAfter = 0; askedAfter < 7; askedAfter++)
        {
            // Forgets what the round before has loaded, or there would be nothing left to
            // interrupt.
            store.Clear();
            var referred = Assets.Load<Template>("bearer").Get<TestGun>().Bullet;
            SceneObject asked = null;
            foreach (var (taken, step) in store.Loading("gun").Index())
            {
                // Reading Prototype makes the template be read at once. The steps still to come
                // must then keep that very object: were it replaced, those who asked early would
                // hold another tree than those who ask later.
                if (taken == askedAfter)
                    asked = referred.Prototype;
                step();
            }
            Assert.True(store.IsLoaded(typeof(Template), "gun"));
            Assert.Same(asked ?? referred.Prototype, Assets.Load<Template>("gun").Prototype);
            var gun = referred.Instantiate<TestGun>();
            Assert.Equal((2.5f, gun.Object.Find("Muzzle")), (gun.Speed, gun.Muzzle));
        }
        Assert.Empty(assets.World.Log.Errors);
    }

    [Fact]
    public void ACopyOfAnInactiveTemplateWaits()
    {
        using var assets = new AssetFolder(("templates/off.json", """{ "active": false, "components": { "TestGun": {} } }"""));
        var gun = Assets.Load<Template>("off").Instantiate<TestGun>();
        // Instantiate returns the component but does not create it while its object is inactive.
        // Setting Active makes up for that at once, without a frame in between.
        Assert.False(gun.IsCreated);
        gun.Object.Active = true;
        Assert.True(gun.IsRunning);
    }

    [Fact]
    public void ExtendingChangesByName()
    {
        using var assets = new AssetFolder(
            ("templates/gun.json", Gun),
            ("templates/big/gun.json", """
                {
                  "extends": "gun", "tag": "Boss",
                  "components": { "TestGun": { "speed": 9, "bullet": "gun" }, "BigTestGun": { "barrels": 4 } },
                  "children": [{ "name": "Muzzle", "at": [3, 3] }, { "extends": "gun", "name": "Second" }]
                }
                """),
            ("templates/bare.json", """{ "extends": "big/gun", "components": { "BigTestGun": null }, "children": [{ "name": "Muzzle", "remove": true }] }"""));
        var big = Assets.Load<Template>("big/gun").Prototype;
        Assert.Empty(assets.World.Log.Errors);
        // The extending file names TestGun with a new speed only, so the two shots of "gun" stay.
        Assert.Equal(("Boss", 9f, 2), (big.Tag, big.Get<TestGun>().Speed, big.Get<TestGun>().Shots.Count));
        Assert.Same(Assets.Load<Template>("gun"), big.Get<TestGun>().Bullet);
        Assert.Equal(4, big.Get<BigTestGun>().Barrels);
        Assert.Equal(new Vector2(3, 3), big.Find("Muzzle").LocalPosition);
        // The child is matched by its name: it moves to (3, 3) and keeps the component it had in
        // "gun".
        Assert.NotNull(big.Find("Muzzle").Get<TestGun>());
        // "#Muzzle" is looked up inside the object that extends "gun", so Second finds its own
        // muzzle and not the one beside it.
        Assert.Same(big.Find("Second/Muzzle"), big.Find("Second").Get<TestGun>().Muzzle);

        var bare = Assets.Load<Template>("bare").Prototype;
        // A component is removed by null, a child by "remove": true.
        Assert.Null(bare.Get<BigTestGun>());
        Assert.Null(bare.Find("Muzzle"));
    }

    [Theory]
    [InlineData("""{ "components": { "TestGun": { "sped": 1 } } }""", "TestGun has no field \"sped\"")]
    [InlineData("""{ "components": { "TestGun": { "speed": "fast" } } }""", "TestGun.speed: \"fast\" is no number")]
    [InlineData("""{ "components": { "TestGun": { "muzzle": "#Nose" } } }""", "no object \"Nose\"")]
    [InlineData("""{ "components": { "TestGun": { "onHit": "#.Miss" } } }""", "no operation \"Miss\"")]
    [InlineData("""{ "components": { "TestGun": { "onEnd": "#.Hit" } } }""", "takes or gives something else")]
    [InlineData("""{ "components": { "TestGun": { "bullet": "nowhere" } } }""", "\"nowhere\" is missing")]
    [InlineData("""{ "components": { "TestGun": { "plan": { "wait": 1 } } } }""", "\"class\" must say which Plan")]
    [InlineData("""{ "components": { "NoGun": {} } }""", "no Component called \"NoGun\"")]
    [InlineData("""{ "extends": "gun" }""", "\"gun\" extends itself")]
    [InlineData("""{ "components": { "TestGun": { "onEnd": "#.Hit(hard)" } } }""", "\"hard\" is no number")]
    [InlineData("""{ "components": { "TestGun": 5 } }""", "TestGun should hold its fields")]
    [InlineData("""{ "children": {} }""", "\"children\" cannot be an object")]
    [InlineData("""{ "speed": 1 }""", "an object has no \"speed\"")]
    [InlineData("""{ "tag": }""", "invalid start of a value")]
    public void AMistakeNamesItsFileAndLineAndTheGameGoesOn(string json, string problem)
    {
        using var assets = new AssetFolder(("templates/gun.json", "\n\n" + json));
        // A text that cannot be parsed may yield no template at all, hence the question mark. Some
        // mistakes lie in references to other objects, so a copy is made as well before the log is
        // read.
        Assets.Load<Template>("gun")?.Instantiate();
        Assert.Contains(assets.World.Log.Errors, line => line.StartsWith("templates/gun.json:3: ") && line.Contains(problem));
    }

    [Fact]
    public void AWrongEntryOfATableLeavesTheOthers()
    {
        using var assets = new AssetFolder(("templates/gun.json", """{ "components": { "TestGun": { "delays": { "Hungry": 1, "Angry": 2 } } } }"""));
        // "Hungry" is not in Mood, so that entry is dropped with one error, and "Angry" keeps its
        // 2.
        Assert.Equal(2, Assert.Single(Assets.Load<Template>("gun").Prototype.Get<TestGun>().Delays).Value);
        Assert.Contains("\"Hungry\" is no TemplateTests.Mood", Assert.Single(assets.World.Log.Errors));
    }

    private interface IAimed;

    /// <summary>
    /// A struct is copied by value, but the Knot inside is a reference that would still lead to the
    /// original unless it is redirected.
    /// </summary>
    private struct Target
    {
        public TestKnot Knot;
        public int Distance;
    }

    /// <summary>
    /// Cannot be changed and holds only a string and a number, so original and copy may share one
    /// instance, and the test expects that they do.
    /// </summary>
    private sealed record Price(string Name, float Gold);

    private sealed class Link
    {
        public Link Back;
        public TestKnot Knot;
        public int Count;
    }

    /// <summary>Holds itself in every way that a field can.</summary>
    private sealed class TestKnot : Component, IAimed
    {
        public Target Target;
        public IAimed Aimed;
        public object Anything;
        public Price Price = new("cheap", 1);
        public readonly HashSet<TestKnot> Set = [];
        /// <summary>
        /// Hashes depend on the key, so it is not enough to copy the table as it stands: the copy
        /// has to be found under itself. The array inside must be a new one too.
        /// </summary>
        public readonly Dictionary<TestKnot, int[]> Map = [];
        public readonly Queue<TestKnot> Line = [];
        public Link[,] Grid = { { new() } };
        public Link First = new(), Second;
        /// <summary>
        /// The lambda reads First through the component it was made in, so the copied delegate
        /// needs the copy as its target. The two handlers of Hit need the same, the named method as
        /// well as the lambda.
        /// </summary>
        public Func<int> Counted;
        public event Action<int> Hit;
        public Tween Tween;
        /// <summary>
        /// Null in a copy, in spite of the initialiser.
        /// </summary>
        [NotCopied] public Link Own = new();

        public TestKnot()
        {
            Anything = Aimed = this;
            Target = new() { Knot = this, Distance = 3 };
            Set.Add(this);
            Map[this] = [1, 2];
            Line.Enqueue(this);
            // First and Second point at each other. Copying has to remember what it has already
            // copied, or it would go round for ever or tear the pair apart.
            First.Back = Second = new() { Back = First, Knot = this };
            Counted = () => First.Count;
            Hit += Add;
            Hit += damage => Second.Count += damage;
        }

        public void Raise(int damage) => Hit(damage);

        private void Add(int damage) => First.Count += damage;
    }

    [Fact]
    public void NothingInACopyLeadsBackToTheOriginal()
    {
        using var world = new World(1);
        var template = Template.Build("knot", made => made.Add<TestKnot>());
        var original = template.Get<TestKnot>();
        var copy = template.Instantiate<TestKnot>();
        Assert.Empty(world.Log.Errors);
        Assert.Equal((copy, 3), (copy.Target.Knot, copy.Target.Distance));
        Assert.Same(copy, copy.Aimed);
        Assert.Same(copy, copy.Anything);
        Assert.Same(original.Price, copy.Price);
        Assert.Contains(copy, copy.Set);
        Assert.Equal([1, 2], copy.Map[copy]);
        Assert.NotSame(original.Map[original], copy.Map[copy]);
        Assert.Same(copy, copy.Line.Peek());
        Assert.Same(copy.Second, copy.First.Back);
        Assert.Same(copy.First, copy.Second.Back);
        Assert.Same(copy, copy.Second.Knot);
        Assert.NotSame(original.Grid[0, 0], copy.Grid[0, 0]);
        Assert.Null(copy.Own);

        // Both handlers run: Add puts 5 on the copy's First and the lambda 5 on its Second, and
        // Counted reads that First. Had a delegate kept its old target, the original would not be
        // at 0.
        copy.Raise(5);
        Assert.Equal((5, 5, 5), (copy.First.Count, copy.Second.Count, copy.Counted()));
        Assert.Equal((0, 0), (original.First.Count, original.Counted()));
    }

    [Fact]
    public void ATemplateIsReadWhenItIsFirstUsed()
    {
        using var assets = new AssetFolder(
            ("templates/gun.json", """{ "components": { "TestGun": { "bullet": "shots/odd" } } }"""),
            ("templates/shots/odd.json", """{ "wings": 2, "children": [{ "name": "Tail" }] }"""));
        // Getting the bullet does not read its file yet, nor does asking whether it exists:
        // "wings" is a mistake that would have been logged by then. Only Instantiate brings that
        // error, and the child "Tail" arrives all the same.
        var bullet = Assets.Load<Template>("gun").Get<TestGun>().Bullet;
        Assert.True(Assets.Exists<Template>("shots/odd"));
        Assert.Empty(assets.World.Log.Errors);

        Assert.NotNull(bullet.Instantiate().Find("Tail"));
        Assert.Same(bullet, Assets.Load<Template>("shots/odd"));
        Assert.Contains("wings", Assert.Single(assets.World.Log.Errors));
    }
}
