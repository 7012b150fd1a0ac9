/*
 * Checks contact reports between colliders and the direct queries for circles, boxes, points and
 * rays. Circle makes an object with a collider and an Ear that writes down what it hears; Step
 * runs frames until physics has moved on; Take returns what was heard and empties the list. What a
 * test does not take therefore stays in the list and shows up in a later comparison. The queries
 * need no step and answer from the current positions.
 */
using System.Numerics;

namespace Cindertide.Engine.Tests;

public class ContactTests
{
    private readonly World world = new(1);

    private sealed class Ear : Component
    {
        public readonly List<string> Heard = [];
        public Action<Collider> Entered;

        /// <summary>
        /// Entered runs inside the report, so a test can create or destroy objects while contacts
        /// are still being told.
        /// </summary>
        protected internal override void OnContactEnter(Collider other)
        {
            Heard.Add("enter " + other.Object.Name);
            Entered?.Invoke(other);
        }

        protected internal override void OnContactStay(Collider other) => Heard.Add("stay " + other.Object.Name);

        protected internal override void OnContactExit(Collider other) => Heard.Add("exit " + other.Object.Name);

        public string[] Take()
        {
            string[] heard = [.. Heard];
            Heard.Clear();
            return heard;
        }
    }

    /// <summary>
    /// A frame need not contain a physics step, so frames run until the step number changes.
    /// </summary>
    private void Step()
    {
        long step = world.Clock.PhysicsStepNumber;
        while (world.Clock.PhysicsStepNumber == step)
            world.Frame();
    }

    /// <summary>
    /// The circles have a radius of 0.5 at scale 1, so two of them touch up to a distance of 1.
    /// </summary>
    private static Ear Circle(string name, float x, SceneObject parent = null)
    {
        var made = new SceneObject(name, parent) { LocalPosition = new(x, 0) };
        var ear = made.Add<Ear>();
        made.Add<CircleCollider>();
        return ear;
    }

    [Fact]
    public void BothSidesHearEnterThenStayThenExit()
    {
        Ear ship = Circle("ship", 0), foe = Circle("foe", 5);
        Step();
        Assert.Empty(ship.Take());
        foe.Object.Position = new(0.9f, 0);
        // Moving alone reports nothing; the contact is told in the next step.
        Assert.Empty(foe.Take());
        Step();
        Assert.Equal(["enter foe"], ship.Take());
        Assert.Equal(["enter ship"], foe.Take());
        Step();
        Assert.Equal(["stay foe"], ship.Take());
        // 1.1 is just out of reach. The two steps that follow must bring a single exit, and foe
        // still holds its stay from the step before.
        foe.Object.Position = new(1.1f, 0);
        Step();
        Step();
        Assert.Equal(["exit foe"], ship.Take());
        Assert.Equal(["stay ship", "exit ship"], foe.Take());
    }

    [Fact]
    public void TheObjectThatCarriesTheBodyHearsTooAndItsOwnCollidersDoNotMeet()
    {
        var ship = new SceneObject("ship");
        ship.Add<Body>();
        var captain = ship.Add<Ear>();
        // Hull and wing overlap, but both belong to the body of the ship, so they stay silent to
        // each other. The captain later hears the foe once for each of them.
        Ear hull = Circle("hull", 0, ship), wing = Circle("wing", 0.2f, ship);
        Step();
        Assert.Empty(captain.Take());
        Circle("foe", 0);
        Step();
        Assert.Equal(["enter foe", "enter foe"], captain.Take());
        Assert.Equal(["enter foe"], hull.Take());
        Assert.Equal(["enter foe"], wing.Take());
    }

    [Theory]
    [InlineData("disable", true)]
    [InlineData("deactivate", true)]
    [InlineData("destroy", false)]
    [InlineData("destroy now", false)]
    [InlineData("remove", false)]
    public void OneThatVanishesStillCausesTheExitAndEntersAfreshWhenItComesBack(string way, bool comesBack)
    {
        Ear ship = Circle("ship", 0), foe = Circle("foe", 0);
        var collider = foe.Get<CircleCollider>();
        Step();
        ship.Take();
        switch (way)
        {
            case "disable":
                collider.Enabled = false;
                break;
            case "deactivate":
                foe.Object.Active = false;
                break;
            case "destroy":
                foe.Object.Destroy();
                // Destroy leaves the object to the current frame, which may still bring a stay.
                // Take drops that, and the exit has to come in the step below.
                world.Frame();
                ship.Take();
                break;
            case "destroy now":
                foe.Object.DestroyNow();
                break;
            case "remove":
                collider.Destroy();
                break;
        }
        Step();
        Assert.Equal(["exit foe"], ship.Heard.Where(heard => !heard.StartsWith("stay")));
        ship.Take();
        Step();
        Assert.Empty(ship.Take());
        if (!comesBack)
            return;
        collider.Enabled = foe.Object.Active = true;
        Assert.Empty(ship.Take());
        Step();
        Assert.Equal(["enter foe"], ship.Take());
        // Off and on again between two steps is not overlooked: it ends the old contact and begins
        // a new one.
        collider.Enabled = false;
        collider.Enabled = true;
        Step();
        Assert.Equal(["exit foe", "enter foe"], ship.Take());
    }

    [Fact]
    public void WhatAppearsInAStepReportsInTheNextOne()
    {
        var ship = Circle("ship", 0);
        var second = Circle("second", 0);
        Ear late = null;
        // The assignment happens once, or ship would make another object when it meets "late"
        // itself.
        ship.Entered = _ => late ??= Circle("late", 0);
        Step();
        Assert.Equal(["enter second"], ship.Take());
        Assert.Empty(late.Take());
        Step();
        Assert.Equal(["enter ship", "enter second"], late.Take());
        // The first entry, left out here, is "enter ship" from the first step.
        Assert.Equal(["stay ship", "enter late"], second.Take()[1..]);
    }

    [Fact]
    public void AShotThatEndsInItsFirstContactIsHeardByThatOneOnly()
    {
        Ear shot = Circle("shot", 0), first = Circle("first", 0), second = Circle("second", 0);
        // The shot is gone before its contact with second is told, so second hears neither its
        // enter nor, later, an exit.
        shot.Entered = _ => shot.Object.DestroyNow();
        Step();
        Assert.Equal(["enter first"], shot.Take());
        Assert.Equal(["enter shot", "enter second"], first.Take());
        Assert.Equal(["enter first"], second.Take());
        Step();
        Assert.Equal(["exit shot", "stay second"], first.Take());
        Assert.Equal(["stay first"], second.Take());
        Assert.Empty(world.Log.Errors);
    }

    [Fact]
    public void ANewLifeHearsNothingOfTheContactsOfTheLastOne()
    {
        var template = Template.Build("shot", root =>
        {
            root.Add<Ear>();
            root.Add<CircleCollider>();
        });
        Ear ship = Circle("ship", 0), shot = Pools.Of("Shots").Spawn<Ear>(template, Vector2.Zero);
        Step();
        Assert.Equal(["enter ship"], shot.Take());
        shot.Despawn();
        // The pool has to give back the same object, or the test would prove nothing. It returns
        // out of reach of the ship, which hears the exit while the shot hears nothing of its
        // former life.
        Assert.Same(shot, Pools.Of("Shots").Spawn<Ear>(template, new(5, 0)));
        Step();
        Assert.Empty(shot.Take());
        Assert.Equal(["enter shot", "exit shot"], ship.Take());
    }

    [Fact]
    public void OnlyLayersThatMeetReport()
    {
        world.Layers.SetMeet("Player", "Item", false);
        Ear ship = Circle("ship", 0), item = Circle("item", 0);
        ship.Object.Layer = world.Layers["Player"];
        item.Object.Layer = world.Layers["Item"];
        Step();
        Assert.Empty(ship.Take());
        // Layer 0 still meets the layer of the ship, so the overlap that was there all along now
        // counts as an enter.
        item.Object.Layer = 0;
        Step();
        Assert.Equal(["enter item"], ship.Take());
    }

    /// <summary>
    /// Each row is a shape, the centre of a probe with radius 0.5, and whether they meet. At the
    /// box corner the gap is 0.4 both ways, about 0.57 in all, and misses. The point (1, 1) in the
    /// polygon is about 0.71 from the slanted side and more from the others, so it meets by lying
    /// inside and not by touching an edge.
    /// </summary>
    public static TheoryData<string, Collider, Vector2, bool> Shapes => new()
    {
        { "box beside", new BoxCollider { Size = new(2, 1) }, new(1.4f, 0), true },
        { "box corner", new BoxCollider { Size = new(2, 1) }, new(1.4f, 0.9f), false },
        { "circle", new CircleCollider { Radius = 1 }, new(1.4f, 0), true },
        { "circle beyond", new CircleCollider { Radius = 1 }, new(1.2f, 1.2f), false },
        { "capsule end", new CapsuleCollider { Size = new(1, 4) }, new(0, 2.4f), true },
        { "capsule side", new CapsuleCollider { Size = new(1, 4) }, new(1.1f, 1), false },
        { "edge", new EdgeCollider { Points = [new(-2, 0), new(0, 2), new(2, 2)] }, new(-1, 1.4f), true },
        { "edge below", new EdgeCollider { Points = [new(-2, 0), new(0, 2), new(2, 2)] }, new(0, 0.5f), false },
        { "polygon", new PolygonCollider { Points = [new(0, 0), new(3, 0), new(0, 3)] }, new(1, 1), true },
        { "polygon beyond", new PolygonCollider { Points = [new(0, 0), new(3, 0), new(0, 3)] }, new(2.3f, 2.3f), false },
        { "offset", new BoxCollider { Offset = new(5, 0) }, new(5, 0.5f), true },
    };

    [Theory]
    [MemberData(nameof(Shapes))]
    public void EveryShapeMeetsARoundProbeWhereItShouldAlsoTurnedMirroredAndScaled(string name, Collider collider, Vector2 at, bool meets)
    {
        var holder = new SceneObject(name);
        holder.Add(collider);
        var found = new Collider[4];
        (float Turn, Vector2 Scale)[] places = [(0, Vector2.One), (90, Vector2.One), (37, Vector2.One), (37, new(-2, 2)), (-120, new(0.1f))];
        foreach (var (turn, scale) in places)
        {
            holder.LocalRotation = turn;
            holder.LocalScale = scale;
            holder.LocalPosition = new(1.5f, -2);
            // The probe is placed and scaled with the holder, so each answer must equal the one
            // for the plain shape. A mirrored scale is negative, hence the absolute value for the
            // radius.
            int count = Contacts.Circle(holder.ToWorld(at), 0.5f * MathF.Abs(scale.X), uint.MaxValue, found);
            Assert.True(meets == (count == 1), $"{name} turned by {turn}, scaled by {scale}");
        }
        // A shape shrunk to nothing is not found, even by a probe right on it.
        holder.LocalScale = Vector2.Zero;
        Assert.Equal(0, Contacts.Circle(holder.Position, 1, uint.MaxValue, found));
    }

    [Fact]
    public void QueriesFollowMovesAtOnceAndAnswerInTheOrderOfEnabling()
    {
        var found = new Collider[2];
        Ear a = Circle("a", 0), b = Circle("b", 1), c = Circle("c", 2);
        a.Object.Position = new(3, 0);
        // The box reaches from -0.5 to 4.5 and covers all three, but the array has room for two.
        // It gets a and b, the first enabled, although a now lies furthest right.
        Assert.Equal(2, Contacts.Box(new(2, 0), new(5, 1), 0, 1, found));
        Assert.Equal(["a", "b"], found.Select(collider => collider.Object.Name));
        Assert.Equal(0, Contacts.Point(Vector2.Zero, 1, found));
        // The mask is made of bits: layer 0 answers to 1, and not to 2.
        Assert.Equal(0, Contacts.Box(new(2, 0), new(5, 1), 0, 2, found));
        a.Get<CircleCollider>().Enabled = false;
        // A thin strip turned by 45 degrees passes about 0.21 from the centre of c and 0.92 from
        // that of b. It would touch a as well, were that not disabled.
        Assert.Equal(1, Contacts.Box(new(2.3f, 0), new(0.1f, 4), 45, 1, found));
        Assert.Equal("c", found[0].Object.Name);
    }

    [Fact]
    public void ARayMeetsTheNearestFirst()
    {
        Circle("far", 4);
        Circle("near", 2);
        var hits = new RayHit[4];
        // The direction is not of length 1, but distances are still in units of the world: near,
        // at 2, is met at 1.5, and far at 3.5. A ray of 1.4 ends just before.
        Assert.Equal(2, Contacts.Ray(Vector2.Zero, new(3, 0), 10, 1, hits));
        Assert.Equal("near", hits[0].Collider.Object.Name);
        Assert.Equal(1.5f, hits[0].Distance, 0.001);
        Assert.Equal(3.5f, hits[1].Point.X, 0.001);
        Assert.False(Contacts.Ray(Vector2.Zero, new(1, 0), 1.4f, 1, out _));
        Assert.False(Contacts.Ray(Vector2.Zero, new(-1, 0), 10, 1, out _));
    }

    /// <summary>The grid must find exactly what a test of all pairs finds.</summary>
    [Fact]
    public void ACrowdMeetsAsEveryPairByItselfWould()
    {
        var ears = new List<Ear>();
        for (int i = 0; i < 300; i++)
        {
            var ear = Circle($"{i}", 0);
            // The world has a fixed seed, so the crowd is the same in each run.
            ear.Object.Position = new(world.Random.Range(-9f, 9), world.Random.Range(-12f, 12));
            ear.Object.LocalScale = new(world.Random.Range(0.1f, 4));
            ears.Add(ear);
        }
        Step();
        foreach (var ear in ears)
        {
            // The scale is the diameter here, so half the sum of two scales is the sum of the
            // radii. Both lists are sorted, as the order of reports does not matter.
            var expected = ears.Where(other => other != ear
                && Vector2.Distance(ear.Object.Position, other.Object.Position) <= (ear.Object.Scale.X + other.Object.Scale.X) / 2);
            Assert.Equal(expected.Select(other => "enter " + other.Object.Name).Order(), ear.Take().Order());
        }
    }
}
