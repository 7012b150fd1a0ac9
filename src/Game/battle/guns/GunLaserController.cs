using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// A beam: it shows where it will burn, lights, may grow, sweep or blink, and hurts whoever touches it ten times a second.
/// Its segments lie on its template, a <see cref="PulseAmmoController"/> with a line each, and live as long as the gun.
/// </summary>
public partial class GunLaserController : IGunController
{
    private const float TimeToFade = 0.2f;
    private const float Flicker = 0.1f;

    /// <summary>Between these its warning flashes.</summary>
    private const float DimSight = 0.5f, BrightSight = 0.8f;

    /// <summary>At the muzzle, from the warning to the end.</summary>
    public ParticleEmitter? myParticleSystem;

    public List<PulseAmmoController> listBullets = [];
    public List<Line> lineRendererOfBullets = [];

    /// <summary>Shown at the tip while the beam grows.</summary>
    public SceneObject? headBullet;

    /// <summary>Shown at the muzzle while it burns.</summary>
    public SceneObject transRoot;

    /// <summary>Shows the way of the beam before it lights.</summary>
    public SceneObject? ready;

    /// <summary>Times that this flashes.</summary>
    public int flashes;

    public AudioClip? sfxReady;

    /// <summary>Seconds from the start to the light. Slow motion and dashes change them for the beams of enemies alone.</summary>
    public float readyTime = 0.5f;

    /// <summary>Units, and the seconds in which a plain start grows to them; 0 is at once.</summary>
    public float length = 12;

    public float timeToGrow;

    /// <summary>Units from which a plain start grows.</summary>
    public float startLength;

    /// <summary>Anchors of a smooth way, from the gun: a plain start draws the beam along it.</summary>
    public List<Vector2> curve = [];

    /// <summary>Points at which that way breaks: each is passed as soon as the beam rises above it.</summary>
    public List<Vector2> kinks = [];

    /// <summary>Units, at least, between two points of that way.</summary>
    public float minDis = 0.2f;

    /// <summary>Seconds that it burns; 0 is until it is stopped.</summary>
    public float timeToBurn;

    /// <summary>From the side it ends so many units before the far edge of the view, wherever it stands; below 0 it keeps its length.</summary>
    public float safeDistanceForLaser = -1;

    /// <summary>Degrees that it sweeps while it burns, around the gun's own direction, and the seconds for one way.</summary>
    public float sweep;

    public float timeToSweep = 2;

    /// <summary>Side walls that throw it back; its length is that of all its legs. Its segments need edges to hit with.</summary>
    public int reflections;

    /// <summary>Share of the gun's damage that each hit does.</summary>
    public float damageRatio = 1;

    /// <summary>It flickers: it goes out now and then.</summary>
    public bool hasDelayShot;

    public float shotLifeTime = 3;
    public float delayShotTime = 0.5f;

    /// <summary>Finds the target at which it aims when it is started; without it the beam goes straight ahead.</summary>
    public FindTargetController? findTargetController;

    private List<Vector2> curvePoints;
    private readonly List<Vector2> way = [];
    private readonly List<Vector2> legs = [];
    private readonly List<Line> sights = [];
    private float reach;
    private float alphaLine;
    private float alphaWanted;
    private float waitLeft;
    private float burnt;
    private float blinkLeft;
    private float restAngle;

    /// <summary>It has swept away from there, until its light is gone.</summary>
    private bool isAside;

    private Growth growth;
    private int pointsShown;
    private bool blinks;
    private bool isLit;

    public override TypeGun typeGun => TypeGun.Laser;

    protected override bool KeepsPace => true;

    public override float currentRangeShot { get => length; set => length = value; }

    /// <summary>Warning, growth and burning are so many times as fast.</summary>
    public float haste { get; set; } = 1;

    /// <summary>Burning, not only announced.</summary>
    public bool IsLit => isLit;

    /// <summary>Also while it fades.</summary>
    public bool IsVisible => isLit || alphaLine > 0;

    public override void Install(ICharacterController? host, int levelOfBullet, GunInfo? gunInfo = null)
    {
        if (!isInstalled)
            base.Install(host, levelOfBullet, gunInfo);
    }

    /// <summary>After its warning.</summary>
    public override void SetUpShot()
    {
        if (curve.Count > 0)
        {
            SetupShotWithPoints(curvePoints ??= SampleCurve(new(SplineKind.Bezier, [default, .. curve]), minDis, kinks));
            return;
        }
        if (!Begin())
            return;
        if (safeDistanceForLaser >= 0)
            length = Constant.HalfSizeOfCamera().X + MathF.Abs(Object.Position.X) - safeDistanceForLaser;
        growth = timeToGrow > 0 ? new(startLength, length, timeToGrow) : default;
        SetLength(timeToGrow > 0 ? startLength : length);
        (blinks, blinkLeft) = (hasDelayShot, shotLifeTime);
        Announce();
    }

    /// <summary>Without a warning.</summary>
    public void SetupShotNow()
    {
        if (!Begin())
            return;
        SetLength(length);
        PlayLaser();
    }

    /// <summary>The start, and whatever lies farther than a distance from the last point; the kinks in between.</summary>
    public static List<Vector2> SampleCurve(Spline line, float minDis, List<Vector2> kinks)
    {
        const int steps = 100;
        var points = new List<Vector2>(steps) { line.At(0) };
        var last = points[0];
        int kink = 0;
        for (int i = 1; i <= steps; i++)
        {
            var point = line.At(i / (float)steps);
            if (Vector2.Distance(last, point) <= minDis)
                continue;
            if (kink < kinks.Count && point.Y > kinks[kink].Y)
                points.Add(kinks[kink++]);
            points.Add(last = point);
        }
        return points;
    }

    /// <summary>It grows from one length to another.</summary>
    public void SetupShotScale(float timeScale, float minPosY, float maxPosY)
    {
        if (!Begin())
            return;
        growth = new(minPosY, maxPosY, timeScale);
        SetLength(minPosY);
        alphaLine = 1;
        blinks = hasDelayShot;
        blinkLeft = shotLifeTime;
        PlayLaser();
    }

    /// <summary>Along a way in the gun's own space, one point more with each frame.</summary>
    public void SetupShotWithPoints(List<Vector2> points)
    {
        if (!Begin())
            return;
        way.Clear();
        way.AddRange(points);
        pointsShown = 0;
        alphaLine = 1;
        PlayLaser();
        ShowNextPoint();
    }

    public override void SetUpStopShot()
    {
        if (isInstalled && currentState == State.shot)
            Stop(isNow: false);
    }

    /// <summary>Without fading, whatever it does.</summary>
    public void SetUpStopShotNow() => Stop(isNow: true);

    public override void PauseShot()
    {
        if (!isInstalled || currentState != State.shot || !canShot)
            return;
        canShot = false;
        StopLaser();
    }

    public override void ResumeShot()
    {
        if (!isInstalled || currentState != State.shot || canShot)
            return;
        canShot = true;
        Announce();
    }

    /// <summary>The light alone, for owners that keep the gun's state themselves.</summary>
    public void PlayLaser()
    {
        waitLeft = 0;
        isLit = true;
        alphaWanted = 1;
        Show(ready, false);
        Show(transRoot, true);
        Show(headBullet, growth.Time > 0);
        if (myParticleSystem != null)
        {
            if (!isGunOfEnemy)
                myParticleSystem.Palette = currentElementOfBullet.Palette();
            myParticleSystem.Play();
        }
        if (sfxShot != null && Time.Scale > 0)
            AudioManager.PlaySound(sfxShot);
        foreach (var bullet in listBullets)
        {
            bullet.Install(this, Vector2.One);
            bullet.bulletInfo.SetRatioDamage(damageRatio);
            bullet.bulletInfo.style = styleOfBullet ?? IBulletInfo.BulletStyle.Laser;
            bullet.isBulletOfEnemy = isGunOfEnemy;
            bullet.bulletInfo.mainCollider.Enabled = true;
        }
        foreach (var line in lineRendererOfBullets)
        {
            line.Enabled = true;
            if (!isGunOfEnemy)
                line.Picture = line.Picture?.In(currentElementOfBullet.Palette());
        }
        TakeElement(transRoot);
        TakeElement(headBullet);
        ShowAlpha();
    }

    /// <summary>The harm ends at once, the light fades.</summary>
    public void StopLaser(bool isNow = false)
    {
        (waitLeft, isLit, alphaWanted) = (0, false, 0);
        pulses = false;
        foreach (var bullet in listBullets)
        {
            bullet.ResetData();
            bullet.bulletInfo.mainCollider.Enabled = false;
        }
        myParticleSystem?.Stop();
        Show(ready, false);
        Show(transRoot, false);
        Show(headBullet, false);
        if (!isNow)
            return;
        alphaLine = 0;
        ShowAlpha();
        TurnBack();
    }

    public override void SetInfoAgain()
    {
        if (!isLit)
            return;
        foreach (var bullet in listBullets)
        {
            bullet.bulletInfo.Init(this, false);
            bullet.bulletInfo.SetRatioDamage(damageRatio);
        }
    }

    public override void ResetData()
    {
        if (currentState == State.shot)
            Object.LocalRotation = restAngle;
        base.ResetData();
        StopLaser(isNow: true);
        StartChangeLaserScale(1);
        haste = 1;
    }

    protected override void OnCreated()
    {
        // The segments are created after their gun: nothing of theirs may be asked yet.
        foreach (var bullet in listBullets)
            bullet.bulletInfo.mainCollider.Enabled = false;
        foreach (var line in lineRendererOfBullets)
            line.Enabled = false;
        Show(ready, false);
        Show(transRoot, false);
        Show(headBullet, false);
    }

    /// <summary>A gun that was put away has to be started again. Nothing is left of a light that was fading.</summary>
    protected override void OnDisabled()
    {
        if (currentState == State.shot || IsVisible)
            Stop(isNow: true);
    }

    protected override void OnFrame()
    {
        if (waitLeft > 0 && (waitLeft -= (isGunOfEnemy ? Time.Delta : Time.SteadyDelta) * haste) <= 0)
            PlayLaser();
        if (waitLeft > 0 && flashes > 0)
            Flash();
        if (alphaLine != alphaWanted)
        {
            alphaLine += Math.Clamp(alphaWanted - alphaLine, -Time.Delta / TimeToFade, Time.Delta / TimeToFade);
            ShowAlpha();
            if (alphaLine == 0 && !isLit)
                TurnBack();
        }
        if (reflections > 0 && (waitLeft > 0 || IsVisible))
            LayLegs();
        if (!isLit || Time.Delta <= 0)
            return;
        burnt += Time.Delta * haste;
        Pulse();
        Grow();
        ShowNextPoint();
        Blink();
        if (transRoot != null)
            transRoot.LocalScale = new(1 + Flicker * MathF.Sin((float)Time.Now * 47));
        if (sweep != 0)
            (isAside, Object.LocalRotation) = (true, restAngle - sweep / 2 * MathF.Cos(MathF.PI * burnt / timeToSweep));
        if (timeToBurn > 0 && burnt >= timeToBurn)
            SetUpStopShot();
    }

    private static void Show(SceneObject? part, bool isShown)
    {
        if (part != null)
            part.Active = isShown;
    }

    private bool Begin()
    {
        if (!isInstalled || currentState == State.shot || !Object.ActiveInScene || !CheckLogicGamePlay.IsFighting)
            return false;
        SetCheckCallBackForGun();
        currentState = State.shot;
        canShot = true;
        burnt = 0;
        growth = default;
        way.Clear();
        blinks = false;
        TurnBack();
        restAngle = Object.LocalRotation;
        if (findTargetController?.FindTarget() is { } target)
            Object.Rotation = restAngle = Angles.Of(target.PlaceToHit() - Object.Position) - 90;
        callbackStartWaveShot?.Invoke();
        return true;
    }

    private void Stop(bool isNow)
    {
        currentState = State.none;
        canShot = false;
        StopLaser(isNow);
    }

    private void TurnBack()
    {
        if (!isAside)
            return;
        (isAside, Object.LocalRotation) = (false, restAngle);
    }

    private void Announce()
    {
        Show(ready, true);
        if (sfxReady != null && Time.Scale > 0)
            AudioManager.PlaySound(sfxReady);
        myParticleSystem?.Play();
        waitLeft = readyTime;
        if (readyTime <= 0)
            PlayLaser();
    }

    private void Flash()
    {
        if (sights.Count == 0)
            ready?.GetAllInChildren(sights);
        float bright = (1 + MathF.Cos(MathF.Tau * flashes * (1 - waitLeft / readyTime))) / 2;
        foreach (var sight in sights)
            sight.Color = sight.Color with { A = float.Lerp(DimSight, BrightSight, bright) };
    }

    private void Grow()
    {
        if (growth.Time <= 0)
            return;
        growth.Passed += Time.Delta * haste;
        float share = MathF.Min(growth.Passed / growth.Time, 1);
        SetLength(float.Lerp(growth.From, growth.To, share));
        if (share < 1)
            return;
        growth = default;
        Show(headBullet, false);
    }

    /// <summary>From wall to wall, wherever the gun is by now. The sighting line shows the whole way.</summary>
    private void LayLegs()
    {
        float left = waitLeft > 0 ? length : reach;
        var place = Object.Position;
        var direction = Object.Up;
        legs.Clear();
        legs.Add(Vector2.Zero);
        for (int walls = 0; legs.Count < reflections + 2; walls++)
        {
            float toWall = direction.X == 0 ? left : (MathF.Sign(direction.X) * View.Width / 2 - place.X) / direction.X;
            float leg = walls < reflections && toWall >= 0 ? MathF.Min(toWall, left) : left;
            place += direction * leg;
            left -= leg;
            direction.X = -direction.X;
            legs.Add(Object.ToLocal(place));
        }
        if (headBullet != null)
            headBullet.LocalPosition = legs[^1];
        foreach (var bullet in listBullets)
        {
            if (bullet.bulletInfo.mainCollider is not EdgeCollider edge)
                continue;
            var points = edge.Points.Length == legs.Count ? edge.Points : new Vector2[legs.Count];
            legs.CopyTo(points);
            edge.Points = points;
        }
        // The pictures of hostile beams point down.
        if (isGunOfEnemy)
            legs.Reverse();
        foreach (var line in lineRendererOfBullets)
            Lay(line);
        if (ready?.Get<Line>() is { } sight)
            Lay(sight);
    }

    private void Lay(Line line)
    {
        line.Points.Clear();
        foreach (var point in legs)
        {
            if (line.Points.Count == 0 || Vector2.DistanceSquared(line.Points[^1], point) > 1e-4f)
                line.Points.Add(point);
        }
    }

    private void SetLength(float units)
    {
        reach = units;
        if (reflections > 0)
        {
            LayLegs();
            return;
        }
        // The pictures of hostile beams point down.
        foreach (var line in lineRendererOfBullets)
            line.Set(isGunOfEnemy ? new(0, units) : Vector2.Zero, isGunOfEnemy ? Vector2.Zero : new(0, units));
        foreach (var bullet in listBullets)
        {
            switch (bullet.bulletInfo.mainCollider)
            {
                case BoxCollider box:
                    (box.Size, box.Offset) = (new(box.Size.X, units), new(0, units / 2));
                    break;
                case EdgeCollider edge:
                    var points = edge.Points.Length == 2 ? edge.Points : new Vector2[2];
                    (points[0], points[1]) = (Vector2.Zero, new(0, units));
                    edge.Points = points;
                    break;
            }
        }
        if (headBullet != null)
            headBullet.LocalPosition = new(0, units);
    }

    private void ShowNextPoint()
    {
        if (pointsShown >= way.Count)
            return;
        if (pointsShown == 0)
        {
            foreach (var line in lineRendererOfBullets)
                line.Points.Clear();
        }
        foreach (var line in lineRendererOfBullets)
            line.Points.Add(way[pointsShown]);
        pointsShown++;
        foreach (var bullet in listBullets)
        {
            if (bullet.bulletInfo.mainCollider is not EdgeCollider edge)
                continue;
            // Those that are still to come lie on the newest.
            var points = edge.Points.Length == way.Count ? edge.Points : new Vector2[way.Count];
            for (int i = 0; i < points.Length; i++)
                points[i] = way[Math.Min(i, pointsShown - 1)];
            edge.Points = points;
        }
    }

    private void Blink()
    {
        if (!blinks || (blinkLeft -= Time.Delta) > 0)
            return;
        bool isOn = alphaWanted == 0;
        alphaWanted = isOn ? 1 : 0;
        blinkLeft = isOn ? shotLifeTime : delayShotTime;
        foreach (var bullet in listBullets)
            bullet.bulletInfo.mainCollider.Enabled = isOn;
    }

    private void ShowAlpha()
    {
        foreach (var line in lineRendererOfBullets)
        {
            line.Color = line.Color with { A = alphaLine };
            line.Enabled = alphaLine > 0 || isLit;
        }
    }

    private record struct Growth(float From, float To, float Time)
    {
        public float Passed;
    }
}
