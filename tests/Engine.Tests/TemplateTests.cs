using System.Numerics;

namespace Cindertide.Engine.Tests;

public class TemplateTests
{
    public enum Mood
    {
        Calm,
        Angry,
    }

    public sealed record Shot(float Speed, int Damage = 7);

    public abstract class Plan
    {
        public float Wait;
    }

    public sealed class CirclePlan : Plan
    {
        public int Turns;
    }

    public class TestGun : Component
    {
        private readonly List<int> fired = [];
        private float speed;
        public Vector2 Offset;
        public Mood Mood;
        public SceneObject Muzzle;
        public TestGun Partner;
        public TestGun[] Row;
        public List<Shot> Shots = [new(99)];
        public Dictionary<Mood, float> Delays;
        public Plan Plan;
        public Template Bullet;
        public Action<int> OnHit;
        public Action OnEnd;

        public float Speed => speed;

        public List<int> Fired => fired;

        private void Hit(int damage) => fired.Add(damage);
    }

    public sealed class BigTestGun : TestGun
    {
        public int Barrels { get; private set; } = 1;
    }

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
        Assert.Equal(("Boss", 9f, 2), (big.Tag, big.Get<TestGun>().Speed, big.Get<TestGun>().Shots.Count));
        Assert.Same(Assets.Load<Template>("gun"), big.Get<TestGun>().Bullet);
        Assert.Equal(4, big.Get<BigTestGun>().Barrels);
        Assert.Equal(new Vector2(3, 3), big.Find("Muzzle").LocalPosition);
        Assert.NotNull(big.Find("Muzzle").Get<TestGun>());
        Assert.Same(big.Find("Second/Muzzle"), big.Find("Second").Get<TestGun>().Muzzle);

        var bare = Assets.Load<Template>("bare").Prototype;
        Assert.Null(bare.Get<BigTestGun>());
        Assert.Null(bare.Find("Muzzle"));
    }

    [Theory]
    [InlineData("""{ "components": { "TestGun": { "sped": 1 } } }""", "TestGun has no field \"sped\"")]
    [InlineData("""{ "components": { "TestGun": { "speed": "fast" } } }""", "TestGun.speed: \"fast\" is no Single")]
    [InlineData("""{ "components": { "TestGun": { "muzzle": "#Nose" } } }""", "no object \"Nose\"")]
    [InlineData("""{ "components": { "TestGun": { "onHit": "#.Miss" } } }""", "no operation \"Miss\"")]
    [InlineData("""{ "components": { "TestGun": { "onEnd": "#.Hit" } } }""", "takes or gives something else")]
    [InlineData("""{ "components": { "TestGun": { "bullet": "nowhere" } } }""", "\"nowhere\" is missing")]
    [InlineData("""{ "components": { "TestGun": { "plan": { "wait": 1 } } } }""", "\"class\" must say which Plan")]
    [InlineData("""{ "components": { "NoGun": {} } }""", "no Component called \"NoGun\"")]
    [InlineData("""{ "extends": "gun" }""", "\"gun\" extends itself")]
    [InlineData("""{ "speed": 1 }""", "an object has no \"speed\"")]
    [InlineData("""{ "tag": }""", "invalid start of a value")]
    public void AMistakeNamesItsFileAndLineAndTheGameGoesOn(string json, string problem)
    {
        using var assets = new AssetFolder(("templates/gun.json", "\n\n" + json));
        Assets.Load<Template>("gun")?.Instantiate();
        Assert.Contains(assets.World.Log.Errors, line => line.StartsWith("templates/gun.json:3: ") && line.Contains(problem));
    }
}
