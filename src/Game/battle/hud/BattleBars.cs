using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Gold, score and the gun in use.</summary>
public class CollectInfoController : HudPart
{
    public Text txtGold;
    public Text txtScore;

    /// <summary>One for each level of the gun.</summary>
    public List<Image> gunLevels = [];

    public Image imgGun;

    private Tween bump;

    public void RefreshScoreInfoPanel()
    {
        if (txtScore != null && GamePlayManager.instance is { } battle)
            txtScore.Content = AbbrevationUtility.AbbreviateNumber((long)battle.collectionInfo.score);
    }

    public void RefreshGoldInfoPanel()
    {
        if (txtGold == null || GamePlayManager.instance is not { } battle)
            return;
        txtGold.Content = AbbrevationUtility.AbbreviateNumber(battle.collectionInfo.gold);
        bump.Kill();
        bump = Tween.Value(1.25f, 1, 0.15f, scale => txtGold.Object.LocalScale = new(scale)).LinkTo(this);
    }

    /// <summary>The gun in use and its level, from 1.</summary>
    public void SwitchToGun(int index, int level)
    {
        for (int i = 0; i < gunLevels.Count; i++)
            gunLevels[i].Color = i < level ? Color.White : new(1, 1, 1, 0.2f);
        if (imgGun != null && GamePlayManager.instance?.Mount is { } ship && index < ship.listGunController.Count && ship.listGunController[index].sprIconItemGun is { } picture)
            imgGun.Picture = picture;
    }
}

/// <summary>What was won besides gold.</summary>
public class PanelLootItemsController : HudPart;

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

/// <summary>A bar whose loss stays bright for a moment before it drains away.</summary>
public class BossHealthBarController : HudPart
{
    private const float DrainTime = 0.6f;

    public Slider bar;
    public Slider loss;
    public Image emblem;
    public Text txtName;

    private float share = 1;

    public void Install(float hp, float maxHp, bool hasMultiProgress)
    {
        this.maxHp = MathF.Max(maxHp, 1);
        SetCurrentHp(hp, true);
        loss.SetSilently(share);
    }

    private float maxHp = 1;

    public void Announce(string name, ICharacterController.Element element)
    {
        txtName.Content = name;
        emblem.Picture = Assets.Load<Picture>(element switch
        {
            ICharacterController.Element.wood => "ui/icons/wood",
            ICharacterController.Element.water => "ui/icons/water",
            _ => "ui/icons/fire",
        });
    }

    public void SetCurrentHp(float hp, bool setNow)
    {
        share = Math.Clamp(hp / maxHp, 0, 1);
        bar.SetSilently(share);
    }

    public void ResetData()
    {
        share = 1;
        bar.SetSilently(1);
        loss.SetSilently(1);
    }

    protected override void OnFrame()
    {
        if (loss.Value > share)
            loss.SetSilently(MathF.Max(share, loss.Value - Time.Delta / DrainTime * MathF.Max(loss.Value - share, 0.05f)));
    }
}

/// <summary>The ship's hit points: a mark for each, or a bar that burns away.</summary>
public class HealthBarOfPlayerController : HudPart
{
    private const float BurnPerSecond = 1;

    public SceneObject marks;
    public Template prefabMark;
    public Slider bar;

    private readonly List<Image> images = [];
    private float hp;
    private IMountController burning;

    public void Install(float hp)
    {
        while (images.Count < hp && images.Count < 12 && prefabMark != null)
            images.Add(prefabMark.Instantiate<Image>(marks));
        SetHp(hp, true);
    }

    public void SetHp(float hp, bool setNow)
    {
        if (hp < this.hp)
            Tween.Shake(Object, 0.3f, 0.08f).InRealTime();
        this.hp = hp;
        for (int i = 0; i < images.Count; i++)
            images[i].Color = i < hp ? Color.White : new(1, 1, 1, 0.15f);
    }

    /// <summary>One point a second is gone by itself.</summary>
    public void BurningLife(IMountController ship) => burning = ship;

    protected override void OnFrame()
    {
        if (!burning.Alive() || !CheckLogicGamePlay.CheckCanBurningLife(burning))
            return;
        burning.hp = MathF.Max(burning.hp - BurnPerSecond * Time.Delta, 0);
        SetHp(burning.hp, true);
        if (burning.hp > 0)
            return;
        var ship = burning;
        burning = null;
        ship.SetUpDie();
    }
}
