using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Copies that are made once and used again, by hand; and canvases that come to lie one over the other.</summary>
public sealed class TestPool : Component
{
    private const string NameOfPool = "TEST";
    private const int MostCanvases = 8;

    private Template prefabA, canvasPrefab;
    private Label state;

    /// <summary>Of the same kind, made with the scene.</summary>
    private List<SceneObject> gameObjExistA = [];

    private readonly List<SceneObject> canvases = [];

    private static Pool Pool => Pools.Of(NameOfPool);

    /// <summary>One more that waits.</summary>
    public void AddToPoolFromPrefab() => Pool[prefabA].Preload(Pool[prefabA].Count + 1);

    public void Spawn() => Pool.Spawn(prefabA, Object.Position + new Vector2(World.Random.Range(-0.8f, 0.8f), World.Random.Range(-0.5f, 0.5f)));

    public void RemoveItem() => (Pool[prefabA].Spawned is [.., var last] ? last : null)?.Despawn();

    /// <summary>Those that stand there already.</summary>
    public void AddToPoolFromGameobjectExist() => gameObjExistA.Where(made => made.Alive()).ToList().ForEach(Pool[prefabA].TakeIn);

    public void TestRemove() => Pool.Remove(prefabA);

    public void TestRemovePool() => Pools.Remove(NameOfPool);

    public void TestRemoveAllPrefabPool() => Pool.RemoveAll();

    /// <summary>In front of all before it. The first goes when there are too many.</summary>
    public void AddCanvas()
    {
        if (canvases.Count == MostCanvases)
        {
            canvases[0].Destroy();
            canvases.RemoveAt(0);
        }
        var made = canvasPrefab.Instantiate();
        var canvas = made.Get<Canvas>()!;
        canvas.Order = canvases.Count == 0 ? canvas.Order : canvases[^1].Get<Canvas>()!.Order + 1;
        made.Find("Card")!.LocalPosition += new Vector2(canvas.Order % MostCanvases * 34, canvas.Order % MostCanvases * -18);
        made.Find("Card/Number")!.Get<Text>()!.Content = FormattableString.Invariant($"{canvas.Order}");
        canvases.Add(made);
    }

    protected override void OnFrame() => state.Text = Pool.Has(prefabA) ? FormattableString.Invariant($"{Pool[prefabA].Spawned.Count} there, {Pool[prefabA].Waiting.Count} wait") : "none";
}

/// <summary>A beam that ends at the first enemy ahead. It begins where it stood at first.</summary>
public sealed class Laser : Component
{
    private Line lineLaser;
    private float maxDistance = 4;
    private Vector2 from, end;

    protected override void OnStarted() => (from, end) = (Object.Position, Object.Position + Object.Up * maxDistance);

    protected override void OnAfterFrame() =>
        lineLaser.Set(from, Contacts.Ray(Object.Position, Object.Up, maxDistance, World.Layers.Mask(BattleLayers.Enemy), out var hit) ? hit.Point : end);
}

/// <summary>A bolt from one place to another and straight back, another one in each frame.</summary>
public sealed class TestLightning : Component
{
    private Line myLine;
    private int numOfSegments = 2;
    private float radius = 0.5f;
    private SceneObject startAnchor, endAnchor;

    protected override void OnAfterFrame()
    {
        var (from, to, random) = (startAnchor.Position, endAnchor.Position, World.Random);
        var way = to - from;
        var aside = way == Vector2.Zero ? Vector2.UnitX : Vector2.Normalize(new(way.Y, -way.X));
        myLine.Points.Clear();
        myLine.Points.Add(from);
        for (int i = 1; i < numOfSegments - 1; i++)
            myLine.Points.Add(from + way * i / (numOfSegments - 1) + aside * random.Range(-radius, radius));
        myLine.Points.Add(to);
        myLine.Points.Add(from);
    }
}

/// <summary>Two more in each frame, to see what many of a kind cost. Each goes after a moment, so that they find an end.</summary>
public sealed class GreatLightningMaker : Component
{
    private const float Life = 0.4f;

    private Template Lightningpref;

    protected override void OnFrame()
    {
        for (int i = 0; i < 2; i++)
        {
            var made = Pools.Of(Constant.poolNameEffect).Spawn(Lightningpref, Object.Position + new Vector2(World.Random.Range(-0.7f, 0.7f), 0));
            Tween.Call(Life, made.Despawn).LinkTo(made);
        }
    }
}

/// <summary>Its particles begin anew whenever it comes into view.</summary>
public sealed class PlayParticleSystemOnVisible : Component
{
    private SceneObject particles;
    private bool wasSeen;

    protected override void OnFrame()
    {
        bool isSeen = World.Get<View>().Sees(Object.Position);
        if (isSeen && !wasSeen)
        {
            particles.Active = false;
            particles.Active = true;
        }
        wasSeen = isSeen;
    }
}

/// <summary>Fetches a picture from the address that was written.</summary>
public sealed class MonstersController : Component
{
    private Image image;
    private TextField uri;

    public void Download()
    {
        image.Picture = null;
        WebserviceHelper.Instance.GetAvatarImage(uri.Content.Trim(), this, picture => image.Picture = picture);
    }
}
