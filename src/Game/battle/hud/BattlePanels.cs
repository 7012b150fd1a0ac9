using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Over the standing battle: on, settings, out.</summary>
public class PanelPauseManager : HudPart
{
    private const string backKey = "PanelPauseManager_OnButtonResumeClicked";

    public Slider sliderMusicVolume;
    public Slider sliderSfxVolume;
    public Slider sliderTouchSensitivity;

    /// <summary>How far the stage is, in maps of the story.</summary>
    public Slider barWaves;

    public Text txtWaves;

    public override void Show(bool setNow = false)
    {
        base.Show(setNow);
        ShowWaves();
        sliderMusicVolume?.SetSilently(AudioManager.instance.musicVolume);
        sliderSfxVolume?.SetSilently(AudioManager.instance.soundVolume);
        sliderTouchSensitivity?.SetSilently(DataManager.Instance.sensitivity);
        PressBackKeyController.instance.RegisterCallback(backKey, OnButtonResumeClicked);
    }

    public override void Hide(bool setNow = false)
    {
        base.Hide(setNow);
        PressBackKeyController.instance.RemoveCallback(backKey);
    }

    /// <summary>Which element has the upper hand.</summary>
    public void ShowPopupElementInfo() => PopupManager.Instance.CreatePopupElementInfo();

    public void OnButtonResumeClicked() => GamePlayManager.instance?.ClosePauseScreen();

    /// <summary>One slip must not end a battle: all but the one answer lead back to the pause.</summary>
    public void OnButtonQuitClicked() => PopupManager.Instance.CreatePopupDialog(
        Terms.Get("Battle/GiveUp"), Terms.Get("Battle/GiveUpQuestion"), Terms.Get("Battle/GiveUp"), "",
        onSubmit: () => GamePlayManager.instance?.Quit(), okayBtnType: "red").SetEnableBackKey(true);

    public void OnChangeMusicValue(float value) => AudioManager.instance.musicVolume = value;

    public void OnChangeSoundValue(float value) => AudioManager.instance.soundVolume = value;

    public void OnChangeSensitivityValue(float value) => DataManager.Instance.sensitivity = value;

    protected override void OnDestroyed() => PressBackKeyController.instance.RemoveCallback(backKey);

    private void ShowWaves()
    {
        if (barWaves == null || GamePlayManager.instance is not { } battle)
            return;
        var (wave, total) = StoryPlace.Waves(battle);
        barWaves.Object.Active = total > 0;
        if (total == 0)
            return;
        barWaves.SetSilently((float)wave / total);
        txtWaves.Content = string.Format(Terms.Get("Battle/WaveOf"), wave, total);
    }
}

/// <summary>Asks whether the fallen ship shall come back, for diamonds or for a ticket. Time stands still meanwhile.</summary>
public class PanelAskForReviveController : HudPart
{
    private const float TimeToDecide = 5;

    public Text text_TimeLeft;
    public Text text_CountRevivesLeft;
    public Text text_Price;
    public SceneObject btn_ReviveByDiamond;
    public SceneObject btn_ReviveByTicket;
    public Text text_Tickets;

    /// <summary>Empties with the time.</summary>
    public Image imgTimeLeft;

    private int countTimeRevive;
    private int timeUsedDiamondRevive;
    private int timeUsedDiamondReviveTotal;
    private float timeToDecide = TimeToDecide;
    private float timeLeft;
    private int secondsShown = -1;
    private bool isDeciding;

    private static ReviveRules Rules => BattleMode.Current.Revives;

    private static int Tickets => DataManager.Instance.playerData.GetStackableItemNum(ItemInfo.ItemID.Revive_Ticket);

    /// <summary>Revives are left in this battle.</summary>
    public virtual bool CanRevive() => countTimeRevive > 0;

    public bool CanReviveFree()
    {
        if (!Rules.CanBeFree)
            return false;
        var player = DataManager.Instance.playerData;
        int bonus = player.vipData?.GetCurrentLevelInfo() is { } vip ? vip.freeReviveBonus + (player.HasPerk(ItemInfo.ItemID.RevivePerk) ? 1 : 0) : 0;
        return player.usedFreeReviveCount < bonus + GameInformation.instance.endlessModeInfo.limitNumberOfFreeRevive;
    }

    /// <summary>In diamonds. Each paid one makes the next dearer, up to the last of the list.</summary>
    public int diamondNeedToRevive
    {
        get
        {
            if (CanReviveFree())
                return 0;
            var prices = Rules.Prices;
            return prices.Count == 0 ? 10 : prices[Math.Min(timeUsedDiamondRevive, prices.Count - 1)];
        }
    }

    public override void Show(bool setNow = false)
    {
        base.Show(setNow);
        isDeciding = true;
        timeLeft = timeToDecide;
        bool hasTicket = Tickets > 0;
        btn_ReviveByTicket.Active = hasTicket;
        btn_ReviveByDiamond.Active = !hasTicket;
        btn_ReviveByDiamond.Get<Button>().Interactable = timeUsedDiamondReviveTotal < Rules.ForDiamonds;
        text_Tickets.Content = $"({Tickets})";
        text_Price.Content = CanReviveFree() ? Terms.Get("UI/Free") : $"<icon=ui/icons/diamond> {diamondNeedToRevive}";
        text_CountRevivesLeft.Content = string.Format(Terms.Get("Battle/RevivesLeft"), countTimeRevive);
        TimeScaleManager.Instance.StopTweenTimeScale();
        TimeScaleManager.timeScale = 0;
    }

    public void OnButtonReviveByDiamondClicked()
    {
        if (!isDeciding)
            return;
        var player = DataManager.Instance.playerData;
        int price = diamondNeedToRevive;
        if (player.Diamond < price)
        {
            ApplicationManager.PromptForBuyDiamond(price, showShop: false);
            return;
        }
        timeUsedDiamondReviveTotal++;
        if (CanReviveFree())
            player.usedFreeReviveCount++;
        else
        {
            timeUsedDiamondRevive++;
            DataHelper.UpdateBalance(player, PriceInfo.Currency.diamond, -price, "battle", "null", "revive", "null");
        }
        if (GamePlayManager.instance.currentGamePlayInfo.canAddMissionStatitics && !GamePlayManager.instance.isPlayingDungeonEvent)
            DataManager.Instance.missionData.AddValueToOrderedMission(MissionInfomation.MissionValueType.Revive, 1);
        Return();
    }

    public void UseFreeReviveTicket()
    {
        if (!isDeciding || Tickets < 1)
            return;
        DataManager.Instance.playerData.MinusStackableItemNum(ItemInfo.ItemID.Revive_Ticket, 1);
        Return();
    }

    /// <summary>A tap on the panel: one second less to wait.</summary>
    public void TimeLeftQuickly() => timeLeft = MathF.Max(timeLeft - 1, 0);

    /// <summary>The battle is lost.</summary>
    public void OnButtonNext()
    {
        if (!isDeciding)
            return;
        Leave();
        TimeScaleManager.timeScale = TimeScaleManager.Instance.currenTimeScale;
        GamePlayManager.instance.Mount?.ForceToDie(false);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        timeToDecide = MathF.Max(RemoteTables.Read(FirebaseRemoteConfigKey.kReviveCountdownTime, TimeToDecide), 1);
        countTimeRevive = Rules.Times;
    }

    protected override void OnFrame()
    {
        if (!isDeciding)
            return;
        // At zero the offer stays; it only stops to hurry.
        timeLeft = MathF.Max(timeLeft - Time.RealDelta, 0);
        int seconds = (int)MathF.Ceiling(timeLeft);
        if (seconds != secondsShown)
            text_TimeLeft.Content = (secondsShown = seconds).ToString();
        imgTimeLeft.FillAmount = timeLeft / timeToDecide;
    }

    private void Return()
    {
        countTimeRevive--;
        Leave();
        TimeScaleManager.Instance.EaseBack(1);
        GamePlayManager.instance.Mount?.SetUpRevive();
    }

    private void Leave()
    {
        isDeciding = false;
        TimeScaleManager.Instance.StopTweenTimeScale();
        Hide();
    }
}
