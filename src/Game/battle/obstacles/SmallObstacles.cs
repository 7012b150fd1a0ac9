/*
 * Gives several obstacles their own motion on top of a shared base: a turning arm, a bar that
 * changes its length and a head that drops, beside one with no motion of its own. SetData sizes
 * the arm or the bar from its settings and derives destroyOffset from that size. For the two built
 * on ObstacleBarrier, Run starts Attack only if hasAttack holds at that moment, so the bar needs
 * SetData before Run. Attack then checks IsNearShip frame by frame before it acts.
 */
using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A plain one, in the way.</summary>
public class Obstacle06Controller : IObstacleController;

public class Obstacle07Info : ObstacleInfo
{
    /// <summary>Units.</summary>
    public float length = 1;

    /// <summary>Degrees a second.</summary>
    public float speed = 50;

    public float startAngle;

    /// <summary>Counter-clockwise.</summary>
    public bool flip;
}

/// <summary>A bar that turns round its middle, with a spiked ball at its end.</summary>
public class Obstacle07Controller : IObstacleController
{
    /// <summary>The part that turns.</summary>
    public SceneObject arm;

    public Sprite rod;
    public BoxCollider rodHull;
    public SceneObject spikedBall;

    /// <summary>Each time its arm comes by.</summary>
    public AudioClip sfxSpin;

    private float spin = -50;
    /// <summary>
    /// Degrees turned since the last full turn was counted, whatever the direction.
    /// </summary>
    private float turned;

    public override void SetData(ObstacleInfo info)
    {
        var data = (Obstacle07Info)info;
        float length = data.length > 0 ? data.length : 1;
        rod.Size = new(rod.Picture!.Size.X / View.PixelsPerUnit, length);
        // Both are placed by their middle, so half the length puts the near end on the pivot: a
        // length of 3 gives 1.5, with the ball at 3.
        rod.Object.LocalPosition = rodHull.Object.LocalPosition = new(0, length / 2);
        rodHull.Size = rodHull.Size with { Y = length };
        spikedBall.LocalPosition = new(0, length);
        arm.LocalRotation = data.startAngle;
        spin = data.flip ? data.speed : -data.speed;
        // The arm points to every side in turn, so its whole length counts: 3 gives 3.5.
        destroyOffset = length + 0.5f;
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (!IsFighting)
            return;
        arm.LocalRotation += spin * Time.Delta;
        turned += MathF.Abs(spin) * Time.Delta;
        if (turned < 360)
            return;
        // Subtracting keeps the overshoot, so 363 leaves 3 and the sound does not drift. Turns out
        // of view count too, but are silent.
        turned -= 360;
        if (sfxSpin != null && IsInsideView)
            AudioManager.PlaySound(sfxSpin);
    }
}

public class Obstacle08Info : ObstacleInfo
{
    /// <summary>Degrees.</summary>
    public RandomValue angleZ = new();

    public int numTile = 1;
    public int numTileWhenAttack = 1;

    /// <summary>Units above the ship.</summary>
    public RandomValue atkDistance = new(2, 2);

    // Seconds.
    public RandomValue forwardTimeOfOneTile = new(0.1f, 0.1f);
    public RandomValue backwardTimeOfOneTile = new(0.1f, 0.1f);
    public float delayBackward;
    public float delayForward;

    public bool canForward = true;
    public bool canBackward = true;
    public bool loop;
}

/// <summary>A bar that reaches out from the side when the ship is near, and draws back.</summary>
public class Obstacle08Controller : ObstacleBarrier
{
    private const float HalfThickness = 0.4f;

    public TileBar bar;

    private Obstacle08Info info;
    private float atkDistance;

    /// <summary>
    /// With equal tile counts, or with both directions off, there is nothing to move and no routine
    /// starts.
    /// </summary>
    protected override bool hasAttack => info != null && info.numTile != info.numTileWhenAttack && (info.canForward || info.canBackward);

    public override void SetData(ObstacleInfo info)
    {
        this.info = (Obstacle08Info)info;
        atkDistance = this.info.atkDistance.Random();
        // Left of the centre it reaches right, otherwise left. The angle changes sign along with
        // the mirrored scale, so a positive one lifts the free end on either side.
        int side = Object.Position.X < 0 ? 1 : -1;
        float angle = this.info.angleZ.Random();
        Object.Rotation = angle * side;
        float longest = Math.Max(this.info.numTile, this.info.numTileWhenAttack) * TileBar.Tile;
        // Only an upward tilt adds height: 4 tiles at 30 degrees give 0.4 + 1.92 * 0.5 = 1.36, a
        // downward tilt just 0.4.
        destroyOffset = HalfThickness + MathF.Max(longest * MathF.Sin(float.DegreesToRadians(angle)), 0);
        bar.Object.LocalScale = new(side, 1);
        bar.Length = this.info.numTile * TileBar.Tile;
    }

    protected override IEnumerator Attack()
    {
        // While there is no ship IsNearShip is false, so the wait goes on.
        while (!IsNearShip(atkDistance))
            yield return null;
        ShowStart(Object.Position);
        float rest = info.numTile * TileBar.Tile, far = info.numTileWhenAttack * TileBar.Tile;
        do
        {
            if (info.canForward)
                yield return Reach(rest, far, info.forwardTimeOfOneTile.Random());
            if (info.canBackward)
            {
                yield return Wait.Seconds(info.delayBackward);
                yield return Reach(far, rest, info.backwardTimeOfOneTile.Random());
            }
            if (info.canForward)
                yield return Wait.Seconds(info.delayForward);
            // However short its steps are: a frame must pass.
            yield return null;
        }
        while (info.loop);
    }

    private IEnumerator Reach(float from, float to, float timeOfOneTile)
    {
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.obstacleAttack);
        // The time grows with the tiles to cover and shrinks with the level's multiplier: 3 tiles
        // at 0.1 seconds take 0.3, or 0.15 at a multiplier of 2.
        float time = MathF.Abs(to - from) / TileBar.Tile * MathF.Max(timeOfOneTile, 0) / MathF.Max(attackSpeedMulplierThisLevel, 0.1f);
        for (float way = 0; way < 1;)
        {
            // The cap at 1 makes the last step land exactly on the target length, and the floor of
            // 0.01 prevents a division by zero.
            way = MathF.Min(way + Time.Delta / MathF.Max(time, 0.01f), 1);
            bar.Length = float.Lerp(from, to, way);
            yield return null;
        }
    }
}

/// <summary>A head on a chain. When the ship is near, or when it is shot, its clip "Drop" lets it fall, and it is gone.</summary>
public class Obstacle09Controller : ObstacleBarrier
{
    public float atkDistance = 3.5f;
    public AudioClip sfxRattle;
    public AudioClip sfxFall;

    /// <summary>Heard when the head lands, somewhere below.</summary>
    public AudioClip sfxLand;

    private bool didAttack;

    protected override bool hasAttack => true;

    /// <summary>
    /// The base version is not called: a shot starts the fall, and Fallen ends it through Escape.
    /// </summary>
    public override void SetUpDie()
    {
        if (IsFighting)
            Drop();
    }

    /// <summary>Called by the clip when the head comes off.</summary>
    public void ComeOff()
    {
        if (sfxFall != null)
            AudioManager.PlaySound(sfxFall);
    }

    /// <summary>Called by the clip at its end.</summary>
    public void Fallen()
    {
        if (sfxLand != null)
            AudioManager.PlaySound(sfxLand);
        Escape();
    }

    public override void ResetData()
    {
        base.ResetData();
        // Without this the head could not drop again after a reset.
        didAttack = false;
        Clips.Play("Idle");
    }

    protected override IEnumerator Attack()
    {
        while (!IsNearShip(atkDistance))
            yield return null;
        Drop();
    }

    private void Drop()
    {
        // After a shot, Attack still waits for the ship and calls this a second time.
        if (didAttack)
            return;
        didAttack = true;
        canBeDamaged = false;
        if (sfxRattle != null)
            AudioManager.PlaySound(sfxRattle);
        ShowStart(Object.Position);
        Clips.Trigger("Drop");
    }
}
