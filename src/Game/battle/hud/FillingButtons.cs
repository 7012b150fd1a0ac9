using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A button that fills by itself and empties with each use.</summary>
public abstract class FillingButton : SkillButton
{
    private float mana;

    public override bool canBeTouched => base.canBeTouched && IsReady;

    /// <summary>Seconds for a full fill.</summary>
    protected abstract float timeDelay { get; }

    /// <summary>However full it is.</summary>
    protected virtual bool CanBeUsed => true;

    protected override bool IsReady => mana >= 1 && CanBeUsed;

    public void OnBtnSkillClicked()
    {
        if (!canBeTouched || GamePlayManager.instance?.Mount is not { } ship || !CheckLogicGamePlay.CanBeSetUpSkill(ship))
            return;
        Use(ship);
        SetMana(0);
    }

    protected abstract void Use(IMountController ship);

    protected override void OnFrame()
    {
        if (mana < 1 && GamePlayManager.instance is { IsEnding: false })
            SetMana(mana + Time.Delta / MathF.Max(timeDelay, 1));
        base.OnFrame();
    }

    protected void SetMana(float share)
    {
        bool wasReady = IsReady;
        mana = MathF.Min(share, 1);
        if (IsReady && !wasReady)
            AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.fullMana);
        imgProgress.FillAmount = mana;
    }
}

/// <summary>The great move of a ship with its favourite drones. There only for squads that have one.</summary>
public class ButtonSuperSquadroneController : FillingButton
{
    private SquadronMove? move;

    protected override float timeDelay => move!.Cooldown;

    /// <summary>For the ship in play; null hides the button.</summary>
    public void Install(SquadronMove? move, Picture? skill, ICharacterController.Element element = default)
    {
        this.move = move;
        Object.Active = move != null;
        // The next ship may come while all buttons are hidden.
        if (GamePlayManager.instance?.btnSkill is { IsShown: false })
            Hide(true);
        else
            Show(true);
        face.Picture = skill ?? face.Picture;
        imgProgress.Palette = element.PaletteOfSign();
        SetMana(0);
    }

    protected override void Use(IMountController ship) => move!.Call();

    protected override void OnFrame()
    {
        if (move.Alive())
            base.OnFrame();
        else
            Object.Active = false;
    }
}

/// <summary>The small special skill for emergencies. Each use takes one out of the player's stock.</summary>
public class ButtonMiniUltiController : FillingButton
{
    public Text txtQuantity;

    /// <summary>Seconds between two uses.</summary>
    public float delayPerShot = 10;

    protected override float timeDelay => delayPerShot;

    protected override bool CanBeUsed => Charges > 0;

    private static int Charges => DataManager.Instance.playerData.GetStackableItemNum(ItemInfo.ItemID.Mini_Ulti);

    protected override void OnStarted()
    {
        SetMana(0);
        ShowCharges();
    }

    protected override void Use(IMountController ship)
    {
        DataManager.Instance.playerData.MinusStackableItemNum(ItemInfo.ItemID.Mini_Ulti, 1);
        ship.SetUpMiniUlti();
        ShowCharges();
    }

    private void ShowCharges() => txtQuantity.Content = $"{Charges}";
}
