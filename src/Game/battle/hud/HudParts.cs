using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A button of the battle. A finger that begins on it does not steer the ship.</summary>
public class BattleButton : HudPart
{
    public MyCollider2D myCollider;

    public virtual bool canBeTouched => IsShown && !IsDisabledForever && Object.ActiveInScene;
}

public class ButtonPauseController : BattleButton
{
    public virtual void SetUninteractable()
    {
    }

    public void OnButtonPauseClicked()
    {
        if (canBeTouched)
            GamePlayManager.instance?.OpenPauseScreen();
    }
}

/// <summary>The special skill: charges, and a fill that grows until it is ready.</summary>
public class ButtonSkillController : BattleButton
{
    /// <summary>Seconds for a full fill.</summary>
    public float timeDelay { get; set; }

    public virtual void Install(int numSpecialSkillPotion)
    {
    }

    public virtual void SetQuantityAgain(int numSpecialSkillPotion)
    {
    }

    public virtual void StartRegenerateManaFirstTime()
    {
    }

    public virtual void CollectSpecialSkillItem()
    {
    }

    /// <summary>Each gun pickup lights one mark; a full row is one more charge.</summary>
    public virtual void IncreaseStack()
    {
    }

    public virtual void OnBtnSkillClicked()
    {
    }
}

/// <summary>Score, gold and guns at the top.</summary>
public class CollectInfoController : HudPart
{
    public virtual void RefreshScoreInfoPanel()
    {
    }

    public virtual void RefreshGoldInfoPanel()
    {
    }

    /// <summary>The gun in use and its level, from 1.</summary>
    public virtual void SwitchToGun(int index, int level)
    {
    }
}

public class PanelLootItemsController : HudPart;

/// <summary>How near the boss is.</summary>
public class FightBossProgressBarController : HudPart
{
    /// <summary>Adds a share, 0 to 1.</summary>
    public virtual void AddProgress(float percent)
    {
    }

    public virtual void SetProgress(float percent, bool setNow)
    {
    }
}

public class BossHealthBarController : HudPart
{
    public virtual void Install(float hp, float maxHp, bool hasMultiProgress)
    {
    }

    public virtual void SetCurrentHp(float hp, bool setNow)
    {
    }

    public virtual void ResetData()
    {
    }
}

/// <summary>The ship's hit points.</summary>
public class HealthBarOfPlayerController : HudPart
{
    public virtual void Install(float hp)
    {
    }

    public virtual void SetHp(float hp, bool setNow)
    {
    }

    public virtual void BurningLife(IMountController ship)
    {
    }
}

/// <summary>Announces a boss.</summary>
public class BossWarning : Component
{
    public virtual void Show(ICharacterController.Element element, string name, int level)
    {
    }

    public virtual IEnumerator Hide()
    {
        yield break;
    }
}

/// <summary>Over the standing battle: on, settings, out.</summary>
public class PanelPauseManager : HudPart;

/// <summary>Asks whether the fallen ship shall come back. It answers through the ship.</summary>
public class PanelAskForReviveController : HudPart
{
    /// <summary>Revives are left in this battle.</summary>
    public virtual bool CanRevive() => false;
}

/// <summary>The stars of a won map; the battle ends when the panel has deactivated itself.</summary>
public class Panel_StoryModeVictoryController : Component
{
    public virtual void Init(bool[] stars)
    {
    }

    public virtual void Show() => Object.Active = false;
}

/// <summary>Shows how to steer, until the first touch.</summary>
public class HandGuideController : HudPart;
