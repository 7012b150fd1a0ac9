using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A button of the battle. A finger that begins on it does not steer the ship.</summary>
public class BattleButton : HudPart
{
    public MyCollider2D myCollider;

    protected bool isInteractable { get; private set; } = true;

    public virtual bool canBeTouched => IsShown && isInteractable && !IsDisabledForever && Object.ActiveInScene;

    public override void Show(bool setNow = false)
    {
        isInteractable = true;
        base.Show(setNow);
    }

    /// <summary>Until it is shown again.</summary>
    public virtual void SetUninteractable() => isInteractable = false;
}

public class ButtonPauseController : BattleButton
{
    public void OnButtonPauseClicked()
    {
        if (canBeTouched)
            GamePlayManager.instance?.OpenPauseScreen();
    }
}

/// <summary>The special skill: charges, and a fill that grows until it is ready.</summary>
public class ButtonSkillController : SkillButton
{
    /// <summary>A pickup that reports twice counts once.</summary>
    private const double TwiceCollected = 0.1;

    /// <summary>What is left of the ring without a charge.</summary>
    private const float RingWithoutCharge = 0.35f;

    private const float BeatsPerSecond = 1.1f, BeatScale = 0.07f;

    /// <summary>However much the crew has learnt.</summary>
    private const float ShortestPause = 1;

    public Text txtQuantity;

    /// <summary>Lit one by one by the guns that the ship collects; as many are in use as make a charge.</summary>
    public List<Image> stackMarks = [];

    // The places among which the player can choose.
    public SceneObject holderBottomLeft;

    /// <summary>In place of it where ships wait below.</summary>
    public SceneObject holderAboveSquad;

    public SceneObject holderMiddleLeft;
    public SceneObject holderBottomRight;
    public SceneObject holderMiddleRight;

    /// <summary>The key and the charges: they promise that a press does something.</summary>
    public List<SceneObject> promises = [];

    private float mana;
    private int stack;
    private int stackSize = 1;
    private int chargesShown = -1;
    private bool isInstalled;
    private bool isReady;
    private double lastCollect = -1;

    /// <summary>Seconds for a full fill: what the skill of the ship in play needs, less what its crew has learnt.</summary>
    public float timeDelay
    {
        get
        {
            float pause = GamePlayManager.Current.Mount?.currentActiveSkill is { Cooldown: > 0 and var own } ? own : GamePlayManager.Current.currentGamePlayInfo.timeCoolDownSpecialSkill;
            return GamePlayManager.Current.Mount?.parameterBonus is { percentDecreaseSpecialSkillCountdown: > 0 and var percent } ? MathF.Max(pause * (1 - percent / 100), ShortestPause) : pause;
        }
    }

    /// <summary>Charges left.</summary>
    public int totalQuantitySpecialSkillPotion { get; private set; }

    public override bool canBeTouched => base.canBeTouched && isReady && Group.Alpha > 0;

    protected override bool IsReady => isReady && isInteractable;

    private bool IsRegenerating { get; set; }

    private static GamePlayManager? Battle => GamePlayManager.instance;

    /// <summary>The button of the great move comes and goes with it.</summary>
    public override void Show(bool setNow = false)
    {
        base.Show(setNow);
        Battle?.btnSuperSquadrone?.Show(setNow);
        Refresh();
    }

    public override void Hide(bool setNow = false)
    {
        base.Hide(setNow);
        Battle?.btnSuperSquadrone?.Hide(setNow);
    }

    public override void SetUninteractable()
    {
        base.SetUninteractable();
        Refresh();
    }

    public void Install(int numSpecialSkillPotion)
    {
        if (IsDisabledForever || isInstalled)
            return;
        isInstalled = true;
        TakePlace();
        stackSize = Math.Clamp(RemoteTables.Read(FirebaseRemoteConfigKey.kNumStackSpecialSkill, 3), 1, stackMarks.Count);
        totalQuantitySpecialSkillPotion = numSpecialSkillPotion;
        SetMana(0);
        ShowStack();
    }

    /// <summary>Not while it fills.</summary>
    public void SetQuantityAgain(int numSpecialSkillPotion)
    {
        if (isInstalled && !IsRegenerating)
            totalQuantitySpecialSkillPotion = numSpecialSkillPotion;
        Refresh();
    }

    public void StartRegenerateManaFirstTime()
    {
        if (isInstalled)
            IsRegenerating = true;
    }

    /// <summary>Another pickup would be taken for the same one.</summary>
    public bool HasJustCollected => Time.Now - lastCollect < TwiceCollected;

    /// <summary>One more charge; a full button is ready at once.</summary>
    public void CollectSpecialSkillItem()
    {
        if (!isInstalled || HasJustCollected)
            return;
        lastCollect = Time.Now;
        AddCharge();
    }

    private void AddCharge()
    {
        totalQuantitySpecialSkillPotion++;
        if (!IsRegenerating)
            BeReady();
        Refresh();
    }

    /// <summary>Full, with a charge, whatever happened before.</summary>
    public void FillNow()
    {
        IsRegenerating = false;
        totalQuantitySpecialSkillPotion = Math.Max(totalQuantitySpecialSkillPotion, 1);
        SetMana(1);
        BeReady();
    }

    /// <summary>Each gun pickup lights one mark; a full row is one more charge.</summary>
    public void IncreaseStack()
    {
        if (!isInstalled || stackMarks.Count == 0)
            return;
        if (++stack >= stackSize)
        {
            stack = 0;
            AddCharge();
        }
        ShowStack();
    }

    public void OnBtnSkillClicked()
    {
        if (!canBeTouched || totalQuantitySpecialSkillPotion < 1 || Battle?.Mount is not { } ship || !CheckLogicGamePlay.CanBeSetUpSkill(ship))
            return;
        totalQuantitySpecialSkillPotion--;
        Battle.collectionInfo.specialSkillUsedCount++;
        ship.SetUpSkill();
        isReady = false;
        SetMana(0);
        IsRegenerating = true;
        Battle.callbackManager.callbackSpecialSkillIsNotReady?.Invoke();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        GameSetting.OnChangePositionButtonSkill += TakePlace;
    }

    protected override void OnStarted() => TakePlace();

    protected override void OnDestroyed() => GameSetting.OnChangePositionButtonSkill -= TakePlace;

    protected override void OnFrame()
    {
        base.OnFrame();
        if (Glows)
            face.Object.LocalScale = new(1 + BeatScale * MathF.Abs(MathF.Sin((float)Time.Now * BeatsPerSecond * MathF.PI)));
        else if (face.Object.LocalScale != Vector2.One)
            face.Object.LocalScale = Vector2.One;
        if (!IsRegenerating || Battle is { IsEnding: true })
            return;
        SetMana(mana + Time.Delta / MathF.Max(timeDelay, 0.1f));
        if (mana < 1)
            return;
        IsRegenerating = false;
        if (totalQuantitySpecialSkillPotion > 0)
            BeReady();
    }

    private void TakePlace()
    {
        var holder = DataManager.Instance.positionOfButtonSkillInGame switch
        {
            PositionOfButtonSkillInGame.BottomLeft => Battle?.playerManager is { listMountInterChange.Count: > 0 } ? holderAboveSquad : holderBottomLeft,
            PositionOfButtonSkillInGame.MiddleLeft => holderMiddleLeft,
            PositionOfButtonSkillInGame.BottomRight => holderBottomRight,
            PositionOfButtonSkillInGame.MiddleRight => holderMiddleRight,
            _ => null,
        };
        if (holder != null)
            Object.Position = holder.Position;
    }

    private void BeReady()
    {
        isReady = true;
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.fullMana);
        Battle?.callbackManager.callbackSpecialSkillIsReady?.Invoke();
        Refresh();
    }

    private void SetMana(float share)
    {
        mana = Math.Clamp(share, 0, 1);
        Refresh();
    }

    private void Refresh()
    {
        if (imgProgress != null)
            (imgProgress.FillAmount, imgProgress.Color) = (mana, imgProgress.Color with { A = totalQuantitySpecialSkillPotion > 0 ? 1 : RingWithoutCharge });
        if (txtQuantity != null && chargesShown != totalQuantitySpecialSkillPotion)
            txtQuantity.Content = (chargesShown = totalQuantitySpecialSkillPotion).ToString();
        foreach (var sign in promises)
            sign.Active = isInteractable;
    }

    private void ShowStack()
    {
        for (int i = 0; i < stackMarks.Count; i++)
        {
            stackMarks[i].Object.Active = stack > 0 && i < stackSize;
            stackMarks[i].Color = i < stack ? Color.White : new(1, 1, 1, 0.3f);
        }
    }
}
