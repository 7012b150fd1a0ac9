using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Gold, score and the gun in use.</summary>
public class CollectInfoController : HudPart
{
    /// <summary>Jumps with every coin.</summary>
    public SceneObject iconGold;

    public Text txtGold;

    /// <summary>Shown where battles are played for points.</summary>
    public Text txtScore;

    /// <summary>One for each level of the gun.</summary>
    public List<Image> gunLevels = [];

    public Image imgGun;

    private Tween bump;
    [NotCopied] private Action<float> scaleIcon;

    public void RefreshScoreInfoPanel()
    {
        if (txtScore != null && GamePlayManager.instance is { } battle)
            Show(txtScore, (long)battle.collectionInfo.score);
    }

    public void RefreshGoldInfoPanel()
    {
        if (txtGold == null || GamePlayManager.instance is not { } battle)
            return;
        // To the last coin.
        Span<char> letters = stackalloc char[12];
        battle.collectionInfo.gold.TryFormat(letters, out int length, default, System.Globalization.CultureInfo.InvariantCulture);
        txtGold.Write(letters[..length]);
        bump.Kill();
        bump = Tween.Value(1.35f, 1, 0.2f, scaleIcon ??= scale => iconGold.LocalScale = new(scale)).LinkTo(this);
    }

    /// <summary>The gun in use and its level, from 1.</summary>
    public void SwitchToGun(int index, int level)
    {
        if (txtScore != null)
            txtScore.Object.Active = BattleMode.Current.ShowsScore;
        for (int i = 0; i < gunLevels.Count; i++)
            gunLevels[i].Color = i < level ? Color.White : new(1, 1, 1, 0.2f);
        if (imgGun != null && GamePlayManager.instance?.Mount is { } ship && index < ship.listGunController.Count && ship.listGunController[index].sprIconItemGun is { } picture)
            imgGun.Picture = picture;
    }

    /// <summary>They change with every coin and every kill.</summary>
    private static void Show(Text text, float number)
    {
        Span<char> letters = stackalloc char[AbbrevationUtility.LongestNumber];
        text.Write(letters[..AbbrevationUtility.AbbreviateNumber(number, letters)]);
    }
}

/// <summary>How near the boss is.</summary>
public class FightBossProgressBarController : HudPart
{
    private const float FillTime = 0.4f;

    public Slider bar;
    private float progress;
    private Tween fill;

    /// <summary>Adds a share, 0 to 1.</summary>
    public void AddProgress(float percent) => SetProgress(progress + percent, false);

    public void SetProgress(float percent, bool setNow)
    {
        progress = Math.Clamp(percent, 0, 1);
        fill.Kill();
        if (setNow)
            bar.SetSilently(progress);
        else
            fill = Tween.Value(bar.Value, progress, FillTime, bar.SetSilently).LinkTo(this);
    }
}

/// <summary>
/// The boss's hit points; what was lost stays bright for a moment. A boss with two lives empties the upper bar first, the
/// lower one shows behind it.
/// </summary>
public class BossHealthBarController : HudPart
{
    private const float Alert = 0.2f;
    private const float DrainTime = 0.6f;
    private const float FillTime = 0.7f;
    private const float TimeOfHealFlash = 0.5f;

    public Slider bar;
    public Image fill;
    public Slider upperBar;
    public Slider loss;

    /// <summary>Pulses while little is left.</summary>
    public SceneObject aura;

    public Image emblem;
    public Image symbol;
    public Text txtName;

    private bool hasMultiProgress;
    private float maxHp = 1;
    private float share = 1;
    private float lossLeft;
    private float filled = 1;
    private float healFlash;

    public void Install(float hp, float maxHp, bool hasMultiProgress)
    {
        this.maxHp = MathF.Max(maxHp, 1);
        this.hasMultiProgress = hasMultiProgress;
        upperBar.Object.Active = hasMultiProgress;
        share = Math.Clamp(hp / this.maxHp, 0, 1);
        lossLeft = 0;
        // It fills up before everybody's eyes.
        filled = 0;
        Refresh();
    }

    public void Announce(string name, ICharacterController.Element element)
    {
        txtName.Content = name.ToUpperInvariant();
        string palette = element.PaletteOfSign();
        foreach (var part in (Image[])[emblem, fill])
            part.Palette = palette;
        symbol.Picture = Assets.Load<Picture>($"ui/icons/{palette}");
    }

    public void SetCurrentHp(float hp, bool setNow)
    {
        float now = Math.Clamp(hp / maxHp, 0, 1);
        if (now > share)
            healFlash = TimeOfHealFlash;
        else if (!setNow || lossLeft < share - now)
            lossLeft += share - now;
        share = now;
        Refresh();
    }

    public void ResetData()
    {
        (share, filled, lossLeft, healFlash) = (1, 1, 0, 0);
        Refresh();
    }

    protected override void OnFrame()
    {
        if (filled >= 1 && lossLeft <= 0 && healFlash <= 0)
            return;
        filled = MathF.Min(1, filled + Time.Delta / FillTime);
        lossLeft = MathF.Max(0, lossLeft - Time.Delta / DrainTime * MathF.Max(lossLeft, 0.25f));
        healFlash = MathF.Max(0, healFlash - Time.Delta);
        Refresh();
    }

    private void Refresh()
    {
        float lower = share, withLoss = share + lossLeft;
        if (hasMultiProgress)
        {
            lower = MathF.Min(share * 2, 1);
            upperBar.SetSilently(MathF.Max(share * 2 - 1, 0) * filled);
            withLoss = share > 0.5f ? withLoss * 2 - 1 : withLoss * 2;
        }
        bar.SetSilently(lower * filled);
        loss.SetSilently(MathF.Min(withLoss, 1) * filled);
        fill.Shine = healFlash / TimeOfHealFlash;
        aura.Active = lower < Alert && lower > 0;
    }
}

/// <summary>The ship's hit points: a part of the bar for each, or one bar that burns away.</summary>
public class HealthBarOfPlayerController : HudPart
{
    private const string healthy = "wood", endangered = "danger";
    private const float Alert = 0.2f;
    private const float FadeTime = 0.35f;
    private const float TimeOfHurt = 0.5f;

    /// <summary>Points a second, where life burns away.</summary>
    public float speedBurningLife = 1;

    public SceneObject marks;
    public Template prefabMark;
    public Slider gauge;
    public Image shield;

    /// <summary>Shown while the next hit may be the last.</summary>
    public SceneObject aura;

    /// <summary>Over the edges of the view when a point is lost.</summary>
    public Image hurt;

    private readonly List<Image> images = [];
    private float maxHp = 1;
    private float hp;
    private IMountController burning;

    public void Install(float hp)
    {
        maxHp = MathF.Max(hp, 1);
        bool burns = GamePlayManager.instance is { currentGamePlayInfo.canBurningLife: true };
        gauge.Object.Active = burns;
        for (int i = 0, count = burns ? 0 : (int)hp; i < count && images.Count < count; i++)
        {
            var mark = prefabMark.Instantiate<Image>(marks);
            mark.Object.Frame.SetAnchors(new((float)i / count, 0), new((i + 1f) / count, 1));
            mark.Object.Frame.SetOffsets(new(1, 0), new(-1, 0));
            images.Add(mark);
        }
        this.hp = hp;
        Refresh();
    }

    public void SetHp(float hp, bool setNow)
    {
        if (!gauge.Object.Active && (hp < 0 || hp > images.Count))
            return;
        float before = this.hp;
        this.hp = Math.Clamp(hp, 0, maxHp);
        if (gauge.Object.Active)
        {
            Refresh();
            return;
        }
        if (this.hp < before)
            ShowHurt();
        for (int i = (int)this.hp; i < before && i < images.Count; i++)
        {
            var lost = images[i];
            Tween.KillAll(lost.Object);
            Tween.Value(1, 0, FadeTime, left => lost.Color = new(1, 1, 1, left)).LinkTo(lost);
        }
        for (int i = (int)before; i < this.hp; i++)
        {
            Tween.KillAll(images[i].Object);
            images[i].Color = Color.White;
        }
        Refresh();
    }

    /// <summary>Life leaks away while the ship flies; a second call changes nothing.</summary>
    public void BurningLife(IMountController ship) => burning = ship;

    protected override void OnFrame()
    {
        if (!burning.Alive() || !CheckLogicGamePlay.CheckCanBurningLife(burning))
            return;
        burning.hp = MathF.Max(burning.hp - speedBurningLife * Time.Delta, 0);
        SetHp(burning.hp, true);
        if (burning.hp <= 0)
            burning.SetUpDie();
    }

    private void ShowHurt()
    {
        Tween.Shake(shield.Object, 0.4f, 0.06f).InRealTime();
        if (hurt == null)
            return;
        hurt.Object.Active = true;
        Tween.Value(1, 0, TimeOfHurt, left => hurt.Color = new(1, 1, 1, left)).InRealTime().OnComplete(() => hurt.Object.Active = false).LinkTo(this);
    }

    private void Refresh()
    {
        bool isInDanger = gauge.Object.Active ? hp / maxHp < Alert : hp <= 1 && maxHp > 1;
        gauge.SetSilently(hp / maxHp);
        string palette = isInDanger ? endangered : healthy;
        shield.Palette = palette;
        foreach (var mark in images)
            mark.Palette = palette;
        aura.Active = isInDanger && hp > 0;
    }
}
