using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Gold, score and the gun in use.</summary>
public class CollectInfoController : HudPart
{
    /// <summary>Jumps with every coin.</summary>
    public SceneObject iconGold;

    public Text txtGold;

    /// <summary>Shown where battles are played for points.</summary>
    public SceneObject? score;
    public Text txtScore;

    /// <summary>One for each level of the gun.</summary>
    public List<Image> gunLevels = [];

    public UIIconGun uiIconGun;

    private Tween bump;
    [NotCopied] private Action<float> scaleIcon;

    public void RefreshScoreInfoPanel()
    {
        if (txtScore == null || GamePlayManager.instance is not { } battle)
            return;
        Span<char> letters = stackalloc char[AbbrevationUtility.LongestNumber];
        txtScore.Write(letters[..AbbrevationUtility.ShortScore(battle.collectionInfo.score, letters)]);
    }

    public void RefreshGoldInfoPanel()
    {
        if (txtGold == null || GamePlayManager.instance is not { } battle)
            return;
        // To the last coin.
        Span<char> letters = stackalloc char[AbbrevationUtility.LongestNumber];
        battle.collectionInfo.gold.TryFormat(letters, out int length, "N0", Terms.Culture);
        txtGold.Write(letters[..length]);
        bump.Kill();
        bump = Tween.Value(1.35f, 1, 0.2f, scaleIcon ??= scale => iconGold.LocalScale = new(scale)).LinkTo(this);
    }

    /// <summary>The gun in use and its level, from 1.</summary>
    public void SwitchToGun(int index, int level)
    {
        score?.Active = BattleMode.Current.ShowsScore;
        for (int i = 0; i < gunLevels.Count; i++)
            gunLevels[i].Color = i < level ? Color.White : new(1, 1, 1, 0.2f);
        if (uiIconGun == null)
            return;
        if (GamePlayManager.instance?.Mount is { } ship)
            uiIconGun.SetGunIcon(ship.element, ship.listGunController.ConvertAll(gun => gun.IconOfShot));
        uiIconGun.SwitchToGun(index);
    }
}

/// <summary>How near the boss is.</summary>
public class FightBossProgressBarController : HudPart
{
    private const float FillTime = 1;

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
    public Image upperFill;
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
            PlayAnimIncreaseHP();
        else if (!setNow || lossLeft < share - now)
            lossLeft += share - now;
        share = now;
        Refresh();
    }

    /// <summary>It flashes, as it does when the boss heals.</summary>
    public void PlayAnimIncreaseHP() => healFlash = TimeOfHealFlash;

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
        // Right behind the bar that empties: the lower one is full and would cover it.
        bool liesOnLower = hasMultiProgress && share > 0.5f;
        if (loss.Object.SiblingIndex > bar.Object.SiblingIndex != liesOnLower)
            loss.Object.SiblingIndex = bar.Object.SiblingIndex;
        bar.SetSilently(lower * filled);
        loss.SetSilently(MathF.Min(withLoss, 1) * filled);
        fill.Shine = upperFill.Shine = healFlash / TimeOfHealFlash;
        aura.Active = lower < Alert && lower > 0;
    }
}

/// <summary>The ship's hit points: its face for each of them, or one bar that burns away.</summary>
public class HealthBarOfPlayerController : HudPart
{
    private const string Healthy = "wood", Endangered = "danger";
    private const float Alert = 0.2f;
    private const float TimeToFill = 0.1f;
    private const float TimeOfHurt = 0.5f;
    private const float TimeOfLoss = 0.3f, SizeOfLoss = 1.6f;

    private static readonly Color lost = new(0.62f, 0.62f, 0.62f, 0.59f);

    /// <summary>Points a second, where life burns away.</summary>
    public float speedBurningLife = 1;

    public SceneObject marks;
    public Template hpPrefab;

    /// <summary>The squad, where one ship follows the other.</summary>
    public SceneObject ships;

    public Template shipPrefab;
    public SceneObject track;
    public Slider gauge;
    public Image shield;

    /// <summary>Shown while the next hit may be the last.</summary>
    public SceneObject aura;

    /// <summary>Over the edges of the view when a point is lost.</summary>
    public Image hurt;

    private readonly List<Image> currentHp = [];
    private readonly List<Image> squad = [];
    private float maxHp = 1;
    private float hp;
    private bool burns;
    private Tween fill;
    private IMountController burning;

    public void Install(float hp)
    {
        this.hp = maxHp = MathF.Max(hp, 1);
        burns = GamePlayManager.instance is { currentGamePlayInfo.canBurningLife: true };
        track.Active = shield.Object.Active = burns;
        marks.Active = !burns;
        currentHp.Show(burns ? 0 : (int)hp, hpPrefab, marks, (_, _) => { });
        RefreshImageHP();
        Refresh();
    }

    /// <summary>With what a ship begins: it has lost nothing just now.</summary>
    public void BeginWith(float hp)
    {
        this.hp = Math.Clamp(hp, 0, maxHp);
        Refresh();
    }

    public void SetHp(float hp, bool setNow)
    {
        if (!burns && (hp < 0 || hp > currentHp.Count))
            return;
        float before = this.hp;
        this.hp = Math.Clamp(hp, 0, maxHp);
        if (!burns && this.hp < before)
            ShowHurt((int)this.hp, (int)before);
        Refresh(setNow);
    }

    /// <summary>After another ship has come into play.</summary>
    public void RefreshImageHP()
    {
        var battle = GamePlayManager.instance;
        var inPlay = battle?.Mount?.mountDetail ?? DataManager.Instance?.mountData?.currentMountDetail;
        foreach (var face in currentHp)
            face.Picture = inPlay?.KnownInfo?.AvatarIcon ?? face.Picture;
        var all = battle?.playerManager is { listMountInterChange.Count: > 0 } manager ? manager.listMountInBattle : [];
        squad.Show(all.Count, shipPrefab, ships, (face, i) =>
        {
            face.Picture = all[i].mountDetail?.KnownInfo?.AvatarIcon;
            Light(face, all[i].mountDetail == inPlay || i > battle!.playerManager.indexMountInterChange);
        });
    }

    /// <summary>Life leaks away while the ship flies; a second call changes nothing.</summary>
    public void BurningLife(IMountController ship) => burning = ship;

    protected override void OnFrame()
    {
        // Nothing can hurt the ship any more.
        if (aura.Active && GamePlayManager.instance is { IsEnding: true })
            aura.Active = false;
        if (!burning.Alive() || !CheckLogicGamePlay.CheckCanBurningLife(burning))
            return;
        burning.hp = MathF.Max(burning.hp - speedBurningLife * Time.Delta, 0);
        SetHp(burning.hp, true);
        if (burning.hp <= 0)
            burning.SetUpDie();
    }

    /// <summary>What is gone stays as a shadow.</summary>
    private static void Light(Image face, bool isThere) => (face.Grey, face.Color) = isThere ? (0, Color.White) : (1, lost);

    private void ShowHurt(int from, int to)
    {
        foreach (var face in currentHp[from..to])
        {
            face.Object.LocalScale = new(SizeOfLoss);
            Tween.Scale(face.Object, 1, TimeOfLoss).InRealTime();
        }
        if (hurt == null)
            return;
        hurt.Object.Active = true;
        Tween.Value(1, 0, TimeOfHurt, left => hurt.Color = new(1, 1, 1, left)).InRealTime().OnComplete(() => hurt.Object.Active = false).LinkTo(this);
    }

    private void Refresh(bool setNow = true)
    {
        bool isInDanger = burns ? hp / maxHp < Alert : hp <= 1 && maxHp > 1;
        aura.Active = isInDanger && hp > 0;
        for (int i = 0; i < currentHp.Count; i++)
            Light(currentHp[i], i < (int)hp);
        if (!burns)
            return;
        shield.Palette = isInDanger ? Endangered : Healthy;
        fill.Kill();
        if (setNow)
            gauge.SetSilently(hp / maxHp);
        else
            fill = Tween.Value(gauge.Value, hp / maxHp, TimeToFill, gauge.SetSilently).LinkTo(this);
    }
}
