using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The display of a battle with made-up values, and everything that can open above it.</summary>
public sealed class HudShow : GamePlayManager
{
    private const float BossHp = 9000;

    public GameplayConsumableMiniIcon boughtShield;

    private float bossHp;
    private float shipHp = 3;
    private bool hasTwoLives;
    private bool isBigBoss;

    public void HitBoss() => bossHealthBar.SetCurrentHp(bossHp = bossHp < 900 ? BossHp : bossHp - 900, true);

    /// <summary>The first hit takes the shield.</summary>
    public void HitShip()
    {
        mountHealthBar.SetHp(shipHp = shipHp < 1 ? 3 : shipHp - 1, false);
        boughtShield.SetDisable();
    }

    public void NextBoss()
    {
        hasTwoLives = !hasTwoLives;
        ShowBoss();
    }

    public void Collect()
    {
        collectionInfo.gold += 50;
        btnSkill.IncreaseStack();
        btnSkill.CollectSpecialSkillItem();
        collectObject.SwitchToGun(0, 1 + collectionInfo.gold / 50 % 5);
    }

    public void Warn() => StartRoutine(Announce());

    public void Pause() => panelPause.Show();

    public void Revive() => panelAskForRevive.Show();

    public void Win() => StartRoutine(End(true));

    public void Lose() => StartRoutine(End(false));

    protected override void OnStarted()
    {
        boughtShield.Load(ItemInfo.ItemID.Shield_In_Gameplay, ConsumableItemInfo.Type.Shield);
        panelVictory.SetActive(false);
        panelResult.SetActive(false);
        handGuide.Hide(true);
        panelPause.Hide(true);
        panelAskForRevive.Hide(true);
        fightBossProgressBar.Hide(true);
        mountHealthBar.Install(shipHp);
        btnSkill.Install(1);
        btnSkill.StartRegenerateManaFirstTime();
        collectionInfo.gold = 1284;
        collectObject.SwitchToGun(0, 3);
        ShowBoss();
        Tween.Call(1, () => bossHealthBar.SetCurrentHp(bossHp = BossHp * 0.78f, true)).LinkTo(this);
    }

    private void ShowBoss()
    {
        bossHealthBar.Announce("Kilnfather", ICharacterController.Element.fire);
        bossHealthBar.Install(bossHp = BossHp, BossHp, hasTwoLives);
        bossHealthBar.Show();
    }

    /// <summary>A big boss and a smaller one in turn.</summary>
    private IEnumerator Announce()
    {
        isBigBoss = !isBigBoss;
        var warning = isBigBoss ? bigBossWarning : bossWarning;
        warning.Show(ICharacterController.Element.fire, isBigBoss ? "Kilnfather" : "Gapecockle", 42);
        yield return Wait.Seconds(2.5f);
        yield return warning.Hide();
    }

    private IEnumerator End(bool isWon)
    {
        isWin = isWon;
        (collectionInfo.numEnemiesKilled, collectionInfo.numWaveCleared, collectionInfo.totalWave) = (132, 9, 16);
        panelResult.Remember();
        if (isWon)
        {
            panelVictory.Init([true, false, true]);
            yield return panelVictory.Show();
        }
        yield return panelResult.Ask(this, _ => { });
        panelVictory.SetActive(false);
        panelResult.SetActive(false);
    }
}
