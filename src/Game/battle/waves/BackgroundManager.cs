using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The scrolling sky behind the battle: layers of one set of pictures, each at its own share of the speed.</summary>
public class BackgroundManager : Component
{
    public enum TypeBackground
    {
        Begin,
        Advance,
        Hell,
        SurvivalDodging,
        Tutorial,
    }

    private const float DimTime = 0.2f;
    private const float DimAlpha = 0.5f;

    /// <summary>As far as the strongest blow shakes the view: beyond the edge there is more sky.</summary>
    private const float RoomToShake = 0.2f;

    /// <summary>Lies over the sky, clear at first.</summary>
    public Drawable darkness;

    public SkyDecor decor;

    /// <summary>The sky's layers, from the farthest to the nearest.</summary>
    public List<Backdrop> layers = [];

    /// <summary>What a set's name is followed by in the names of its pictures, layer by layer.</summary>
    public List<string> layerNames = [];

    public Dictionary<TypeBackground, List<string>> styles = [];

    /// <summary>What floats before a sky, by the set of its pictures.</summary>
    public Dictionary<string, Template> air = [];

    /// <summary>What a stage asks for besides.</summary>
    public Dictionary<BackgroundDecorParticleType, Template> backgroundDecors = [];

    // Shares of the layers' own speeds.
    public float speedFightBoss = 0.5f;
    public float speedAfterFightBoss = 5;
    public float speedWaveGoldCollect = 6;

    /// <summary>Units that the farthest layer shifts for each unit of the ship.</summary>
    public float ratioHorizontal = 0.03f;

    private float[] ownSpeeds;
    private string currentPathBg = "";
    private BackgroundDecorParticleType currentDecorType;
    private SceneObject currentAir, currentDecor;
    private float speed = 1;

    /// <summary>What the battle wants, whoever hurries the sky for a while.</summary>
    private float lastingSpeed = 1;

    private Tween speedChange;

    public bool isInstalled { get; private set; }

    public virtual void Install(TypeBackground type) => Install(PickStyle(type), BackgroundDecorParticleType.None);

    public virtual void Install(string spriteBg, BackgroundDecorParticleType decorType)
    {
        if (isInstalled)
            return;
        isInstalled = true;
        Show(spriteBg);
        InstallBackgroundDecor(decorType);
    }

    public void InstallBackgroundDecor(BackgroundDecorParticleType decorType)
    {
        if (decorType == currentDecorType)
            return;
        currentDecorType = decorType;
        Replace(ref currentDecor!, backgroundDecors.GetValueOrDefault(decorType));
    }

    /// <summary>
    /// Behind the clouds. The first routine runs while they cover everything, the second when they are gone. A new request
    /// takes the place of one in progress.
    /// </summary>
    public virtual void SetUpChangeBackground(string spriteBg, BackgroundDecorParticleType decorType, Func<IEnumerator> onShowFinished, Func<IEnumerator> onHideFinished) =>
        ChangeBehindClouds(spriteBg, decorType, 1, onShowFinished, onHideFinished);

    public virtual void SetUpChangeBackground(TypeBackground type, Func<IEnumerator> onShowFinished, Func<IEnumerator> onHideFinished) =>
        SetUpChangeBackground(PickStyle(type), BackgroundDecorParticleType.None, onShowFinished, onHideFinished);

    /// <summary>What floats before the sky stays, and the way goes on in a rush.</summary>
    public void SetUpChangeBackgroundForGoldCollect(string spriteBg, Func<IEnumerator> onShowFinished, Func<IEnumerator> onHideFinished) =>
        ChangeBehindClouds(spriteBg, currentDecorType, speedWaveGoldCollect, onShowFinished, onHideFinished);

    public void SetSpeedNormal(float time) => ChangeSpeed(lastingSpeed = 1, time);

    public void SetSpeedWhenFightBoss(float time) => ChangeSpeed(lastingSpeed = speedFightBoss, time);

    public void SetSpeedWhenAfterFightBoss(float time) => ChangeSpeed(lastingSpeed = speedAfterFightBoss, time);

    /// <summary>Until <see cref="EndRush"/>.</summary>
    public void SetSpeedWhenGoldCollect(float time, float speedMultiplier) => ChangeSpeed(speedWaveGoldCollect * speedMultiplier, time);

    public void EndRush(float time) => ChangeSpeed(lastingSpeed, time);

    /// <summary>The sky shifts a little against the ship's move to the side, in world units; the near layers more.</summary>
    public void SetSpeedAtHorizontalAgain(float speed)
    {
        for (int i = 0; i < layers.Count; i++)
        {
            var sky = layers[i].Object;
            float room = ExtraWidth(i) / 2;
            sky.LocalPosition = new(Math.Clamp(sky.LocalPosition.X - ratioHorizontal * (i + 1) * speed, -room, room), sky.LocalPosition.Y);
        }
    }

    /// <summary>The sky grows dark behind a special skill.</summary>
    public void DimBG() => FadeDarkness(DimAlpha);

    public void UnDimBG() => FadeDarkness(0);

    protected override void OnCreated()
    {
        ownSpeeds = [.. layers.Select(layer => layer.Speed)];
        for (int i = 0; i < layers.Count; i++)
            layers[i].Width = View.Width + ExtraWidth(i) + 2 * RoomToShake;
    }

    /// <summary>Room to shift, as much as the ship's whole way from side to side asks for.</summary>
    private float ExtraWidth(int layer) => ratioHorizontal * (layer + 1) * View.Width;

    private void ChangeBehindClouds(
        string spriteBg, BackgroundDecorParticleType decorType, float speedAfter, Func<IEnumerator> onShowFinished, Func<IEnumerator> onHideFinished) =>
        GamePlayManager.Current.cloudController.Show(() => Change(spriteBg, decorType, speedAfter, onShowFinished, onHideFinished));

    private IEnumerator Change(string spriteBg, BackgroundDecorParticleType decorType, float speedAfter, Func<IEnumerator> onShowFinished, Func<IEnumerator> onHideFinished)
    {
        InstallBackgroundDecor(decorType);
        Show(spriteBg);
        yield return null;
        if (onShowFinished?.Invoke() is { } stage)
            yield return stage;
        AudioManager.FadeMusic(1, 0);
        ChangeSpeed(lastingSpeed = speedAfter, speedAfter > 1 ? 0.5f : 0);
        GamePlayManager.Current.cloudController.Hide(onHideFinished);
    }

    /// <summary>Not the one that is shown, unless there is no other.</summary>
    private string PickStyle(TypeBackground type)
    {
        var list = styles.GetValueOrDefault(type) ?? styles.GetValueOrDefault(TypeBackground.Begin) ?? [];
        var others = list.FindAll(style => style != currentPathBg);
        return others.Count > 0 ? World.Random.Pick(others) : currentPathBg;
    }

    private void Show(string set)
    {
        if (string.IsNullOrEmpty(set) || set == currentPathBg)
            return;
        currentPathBg = set;
        decor?.Show(set);
        Replace(ref currentAir!, air.GetValueOrDefault(set));
        for (int i = 0; i < layers.Count; i++)
            layers[i].Picture = Assets.Load<Picture>(set + layerNames[i]);
    }

    private void Replace(ref SceneObject? current, Template? next)
    {
        current?.Destroy();
        current = next?.Instantiate(Object);
    }

    private void ChangeSpeed(float to, float time)
    {
        if (!isInstalled)
            return;
        speedChange.Kill();
        if (time <= 0)
            Apply(to);
        else
            speedChange = Tween.Value(speed, to, time, Apply).LinkTo(this);
    }

    private void Apply(float factor)
    {
        speed = factor;
        for (int i = 0; i < layers.Count; i++)
            layers[i].Speed = ownSpeeds[i] * factor;
        if (decor != null)
            decor.SpeedFactor = factor;
    }

    private void FadeDarkness(float alpha)
    {
        if (darkness == null)
            return;
        Tween.KillAll(darkness);
        Tween.Fade(darkness, alpha, DimTime);
    }
}
