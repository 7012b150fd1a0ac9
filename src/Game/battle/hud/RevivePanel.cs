using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Asks whether the fallen ship shall come back: for nothing while that is left today, for a ticket, or for diamonds. Time
/// stands still meanwhile; when the clock has run out the offer stays, and the way out appears.
/// </summary>
public class PanelAskForReviveController : HudPart, IClickTarget
{
    private const float TimeToDecide = 5;
    private const float TimeOfWayOut = 0.3f;

    private const string PlaceOfVideo = "battle_revive";

    /// <summary>With more of them nobody needs to count.</summary>
    private const int FewReturns = 9;

    private enum Way
    {
        None,
        Free,
        Ticket,
        Diamonds,
    }

    /// <summary>Lies behind everything, for fingers alone: keys find only what answers.</summary>
    public SceneObject dim;

    public Text text_TimeLeft;
    public Text text_CountRevivesLeft;
    public Text txtVipBenefit;

    /// <summary>Empties with the time.</summary>
    public Image imgTimeLeft;

    public Image imgShip;
    public WaveProgressBar waveProgressBar;

    /// <summary>Chooses the squad where several share a battle.</summary>
    public ToggleSquad toggleSquad;

    /// <summary>The best way back, and another one.</summary>
    public Button btnBest;

    public Button btnOther;
    public SceneObject btnNext;

    /// <summary>Offers for beginners and after battles, to be had on the spot: they may bring a ticket or diamonds.</summary>
    public PackPages packs;

    private int countTimeRevive;
    private int timeUsedDiamondRevive;
    private int timeUsedDiamondReviveTotal;
    private int countTimeShowedVideoAds;
    private float timeToDecide = TimeToDecide;
    private float timeLeft;
    private int secondsShown = -1;
    private bool isDeciding;
    private Way best, other;
    private Hold? spaceBar;

    private static ReviveRules Rules => BattleMode.Current.Revives;

    private static PlayerData Player => DataManager.Instance.playerData;

    private static int Tickets => Player.GetStackableItemNum(ItemInfo.ItemID.Revive_Ticket);

    /// <summary>Revives are left in this battle.</summary>
    public virtual bool CanRevive() => countTimeRevive > 0;

    /// <summary>VIP players and owners of the season's perk have some each day.</summary>
    public bool CanReviveFree() => FreeOfVip > 0;

    /// <summary>In diamonds. Each paid one makes the next dearer, up to the last of the list.</summary>
    public int diamondNeedToRevive => CanReviveFree() ? 0 : PriceOfNext;

    /// <summary>Returns for nothing that the day still has for this battle.</summary>
    public int FreeLeftToday => FreeOfVip + FreeForAllHere;

    /// <summary>Of those that all players have, a battle takes one.</summary>
    private int FreeLeftInBattle => Math.Min(FreeOfVip, Rules.ForDiamonds - timeUsedDiamondReviveTotal) + Math.Min(FreeForAllHere, 1);

    private int FreeForAllHere => countTimeShowedVideoAds == 0 && Rules.ForVideos > 0 ? FreeForAll : 0;

    private static int FreeOfVip
    {
        get
        {
            if (!Rules.CanBeFree)
                return 0;
            int bonus = Player.vipData?.GetCurrentLevelInfo() is { } vip ? vip.freeReviveBonus + (Player.HasPerk(ItemInfo.ItemID.RevivePerk) ? 1 : 0) : 0;
            return Math.Max(bonus + GameInformation.instance.endlessModeInfo.limitNumberOfFreeRevive - DataManager.Instance.dayCounts[DayCounts.VipRevive], 0);
        }
    }

    /// <summary>Of what others pay with a video.</summary>
    private static int FreeForAll =>
        RemoteTables.IsOn(FirebaseRemoteConfigKey.kViewAdsRevive) ? FreeOffers.Revive.Left : 0;

    /// <summary>Says that it takes a video, where it does.</summary>
    private string SignOfFree => CanReviveFree() ? "" : RewardAdHelper.SignOf(PlaceOfVideo);

    private int PriceOfNext => Rules.Prices is { Count: > 0 } prices ? prices[Math.Min(timeUsedDiamondRevive, prices.Count - 1)] : 10;

    public override void Show(bool setNow = false)
    {
        World.Get<Touches>().Surprise();
        base.Show(setNow);
        isDeciding = true;
        timeLeft = timeToDecide;
        btnNext.Active = packs.Object.Active = false;
        OfferWays();
        text_CountRevivesLeft.Content = countTimeRevive > FewReturns ? "" : countTimeRevive == 1 ? Terms.Get("Battle/LastRevive")
            : FBUtils.SafeStringFormat(Terms.Get(FreeLeftInBattle > 0 && FreeLeftInBattle < countTimeRevive ? "Battle/RevivesLeftFree" : "Battle/RevivesLeft"), countTimeRevive, FreeLeftInBattle);
        ShowVipBenefit();
        imgShip.Picture = (GamePlayManager.instance?.Mount?.mountDetail ?? DataManager.Instance.mountData.currentMountDetail).GetCurrentModelInfo()?.icon;
        waveProgressBar.Object.Active = false;
        if (GamePlayManager.instance is { playerManager: { mountController: not null } squad } battle)
        {
            waveProgressBar.Show(battle);
            toggleSquad.Show(BattleMode.Current.ChoosesWhoReturns ? squad.listMountInBattle : []);
        }
        TimeScaleManager.Instance.StopTweenTimeScale();
        TimeScaleManager.timeScale = 0;
        // Who falls is hitting it for the special skill, and must not pay with it.
        spaceBar = new(this, () => World.Get<KeyFocus>().SpacePresses = false, () => World.Get<KeyFocus>().SpacePresses = true);
    }

    public void OnButtonBest() => Take(best);

    public void OnButtonOther() => Take(other);

    public void OnButtonReviveByDiamondClicked()
    {
        var deal = PaidReturn;
        if (!isDeciding || Purchase.AsksFirst(deal, OnButtonReviveByDiamondClicked))
            return;
        if (deal.Take() != null)
        {
            CountForMissions();
            Return();
        }
        else if (deal is { IsOpen: true, Missing: { } missing })
        {
            GamePlayManager.Current.Events.NotReturned(hasTried: true);
            Purchase.PromptFor(missing, closed: () =>
            {
                if (isDeciding)
                    OfferWays();
            });
        }
    }

    public void UseFreeReviveTicket()
    {
        if (isDeciding && new Deal("revive-ticket") { Price = [new(ItemInfo.ItemID.Revive_Ticket, 1)], Changes = [ShipFlies] }.Take() != null)
            Return();
    }

    /// <summary>Pays at once, as often as a day allows; those of VIP players go first.</summary>
    public void OnButtonReviveFree()
    {
        if (!isDeciding || FreeLeftToday < 1)
            return;
        if (CanReviveFree())
        {
            OnButtonReviveByDiamondClicked();
            return;
        }
        RewardAdHelper.ShowRv(ReturnForVideo, PlaceOfVideo);
    }

    private void ReturnForVideo()
    {
        if (!isDeciding || FreeLeftToday < 1)
            return;
        countTimeShowedVideoAds++;
        FreeOffers.Revive.Use();
        CountForMissions();
        Return();
        ApplicationManager.enableSave = true;
    }

    private Change ShipFlies => new("Battle/Resume", () => isDeciding ? 0 : 1, 1);

    /// <summary>The next one costs more, unless it was one that VIP players have for nothing.</summary>
    private Deal PaidReturn
    {
        get
        {
            bool isGift = CanReviveFree();
            return new(FormattableString.Invariant($"revive_{GameSetting.gamePlayMode}_{timeUsedDiamondReviveTotal}"))
            {
                Price = [new(ItemInfo.ItemID.diamond, diamondNeedToRevive)],
                Changes = [ShipFlies],
                Left = () => Rules.ForDiamonds - timeUsedDiamondReviveTotal,
                Mark = () =>
                {
                    timeUsedDiamondReviveTotal++;
                    if (isGift)
                        DataManager.Instance.dayCounts[DayCounts.VipRevive]++;
                    else
                        timeUsedDiamondRevive++;
                },
                Log = new("battle", "null", "revive", "null"),
            };
        }
    }

    public void OnPointerClick(PointerEvent pointer)
    {
        if (pointer.IsOn(dim))
            TimeLeftQuickly();
    }

    /// <summary>A tap beside the buttons: one second less to wait.</summary>
    public void TimeLeftQuickly() => timeLeft = MathF.Max(timeLeft - 1, 0);

    /// <summary>The battle is lost.</summary>
    public void OnButtonNext()
    {
        if (!isDeciding)
            return;
        Leave();
        GamePlayManager.Current.Events.NotReturned(hasTried: false);
        TimeScaleManager.timeScale = TimeScaleManager.Instance.currenTimeScale;
        GamePlayManager.Current.Mount?.ForceToDie(false);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        timeToDecide = MathF.Max(RemoteTables.Read(FirebaseRemoteConfigKey.kReviveCountdownTime, TimeToDecide), 1);
        countTimeRevive = Rules.Times;
    }

    protected override void OnFrame()
    {
        // Nobody decides during an advert.
        if (!isDeciding || QvAdsHelper.Instance.IsShowing)
            return;
        timeLeft = MathF.Max(timeLeft - Time.RealDelta, 0);
        int seconds = (int)MathF.Ceiling(timeLeft);
        if (seconds != secondsShown)
        {
            // A clock at 0 looks stuck: the way out takes its place.
            secondsShown = seconds;
            text_TimeLeft.Content = seconds > 0 ? seconds.ToString(CultureInfo.InvariantCulture) : "";
            if (seconds > 0)
                AudioManager.PlaySound("battle/revive-count");
        }
        imgTimeLeft.FillAmount = timeLeft / timeToDecide;
        if (timeLeft > 0 || btnNext.Active)
            return;
        Unfold(btnNext);
        Unfold(packs.Object);
        ShowPacks();
    }

    private static void Unfold(SceneObject part)
    {
        part.Active = true;
        part.LocalScale = new(1, 0);
        Tween.Scale(part, 1, TimeOfWayOut).Eased(Ease.OutBack).InRealTime();
    }

    private void ShowPacks()
    {
        var offers = DataManager.Instance.specialOfferPackData;
        var open = new[] { SpecialOfferPackType.Starter, SpecialOfferPackType.PlayGameOffer }.Select(offers.Of).Where(offer => offer != null)
            .SelectMany(offer => offer!.InOrder.Where(pack => StoreGoods.Find(pack.packageId) is { IsOpen: true }).Select(pack => PackCard.Of(pack, offer.type))).Where(card => card != null).ToList();
        packs.Object.Active = open.Count > 0;
        if (open.Count > 0)
        {
            packs.Show(open!, _ =>
            {
                ShowPacks();
                OfferWays();
            });
        }
    }

    /// <summary>Nobody pays while it costs nothing, not even a video, nor diamonds while there is a ticket.</summary>
    private void OfferWays()
    {
        var paid = Tickets > 0 ? Way.Ticket : CanReviveFree() ? Way.None : Way.Diamonds;
        (best, other) = FreeLeftToday < 1 ? (paid, Way.None) : (Way.Free, IsOpen(Way.Free) && SignOfFree == "" ? Way.None : paid);
        btnBest.Caption = $"{Terms.Get("Battle/Resume")}<br><size=64%>{Words(best)}</size>";
        btnBest.Role = best == Way.Free ? "confirm" : best == Way.Diamonds && Player.diamond < PriceOfNext ? "secondary" : "primary";
        btnBest.Interactable = IsOpen(best);
        btnOther.Object.Active = other != Way.None;
        btnOther.Caption = Words(other);
        btnOther.Interactable = IsOpen(other);
    }

    /// <summary>Those that VIP players have for nothing count among the paid ones.</summary>
    private bool IsOpen(Way way) => timeUsedDiamondReviveTotal < Rules.ForDiamonds || way != Way.Diamonds && (way != Way.Free || !CanReviveFree());

    private string Words(Way way) => way switch
    {
        Way.Free => SignOfFree + FBUtils.SafeStringFormat(Terms.Get("Battle/FreeToday"), FreeLeftToday),
        Way.Ticket => $"<icon=ui/icons/items/30014> x{Tickets}",
        Way.Diamonds => Markup.Price("diamond", PriceOfNext, Player.diamond),
        _ => "",
    };

    private void Take(Way way)
    {
        if (way == Way.Free)
            OnButtonReviveFree();
        else if (way == Way.Ticket)
            UseFreeReviveTicket();
        else if (way == Way.Diamonds)
            OnButtonReviveByDiamondClicked();
    }

    private void ShowVipBenefit()
    {
        var levels = GameInformation.instance.vipInfo;
        int next = Rules.CanBeFree && Player.vipData is { IsKnown: true } vip && vip.vipLevel < levels.levels.Count ? levels.FindNextVipLevelInfoWithFreeReviveBonus(vip.vipLevel) : -1;
        txtVipBenefit.Content = next < 0 ? "" : FBUtils.SafeStringFormat(Terms.Get("Vip/VipBenefitReviveScreen"), next);
    }

    private static void CountForMissions()
    {
        if (GamePlayManager.Current.currentGamePlayInfo.canAddMissionStatitics && !GamePlayManager.Current.isPlayingDungeonEvent)
            DataManager.Instance.missionData.AddValueToOrderedMission(MissionInfomation.MissionValueType.Revive, 1);
    }

    private void Return()
    {
        countTimeRevive--;
        Leave();
        AudioManager.PlaySound("battle/revive");
        GamePlayManager.Current.Events.Returned();
        TimeScaleManager.Instance.EaseBack(1);
        var battle = GamePlayManager.Current;
        if (BattleMode.Current.ChoosesWhoReturns)
            battle.playerManager.ReviveOnSquad(toggleSquad.SelectedIndex);
        else
            battle.Mount?.SetUpRevive();
    }

    private void Leave()
    {
        isDeciding = false;
        spaceBar?.Dispose();
        TimeScaleManager.Instance.StopTweenTimeScale();
        Hide();
    }
}

/// <summary>Which of several squads comes back.</summary>
public sealed class ToggleSquad : Component
{
    public Template prefabSquad;
    public SceneObject holder;

    private readonly List<SquadChoice> choices = [];

    public int SelectedIndex { get; private set; }

    /// <summary>Nothing to choose among fewer than two.</summary>
    public void Show(List<SquadData> squads)
    {
        SelectedIndex = 0;
        Object.Active = squads.Count > 1;
        choices.Show(squads.Count, prefabSquad, holder, (choice, i) => choice.Load(squads[i], () => Select(i)));
        Select(0);
    }

    private void Select(int index)
    {
        SelectedIndex = index;
        for (int i = 0; i < choices.Count; i++)
            choices[i].selected.Active = i == index;
    }
}

public sealed class SquadChoice : Component
{
    public Image ship;
    public Text txtLevel;
    public UIStarListV3 stars;
    public Image element;
    public SceneObject selected;
    private Action chosen;

    public void Load(SquadData squad, Action onChosen)
    {
        chosen = onChosen;
        ship.Picture = squad.mountDetail.GetCurrentModelInfo()?.icon;
        txtLevel.Content = FBUtils.SafeStringFormat(Terms.Get("Battle/Level"), squad.mountDetail.level);
        stars.StartShow(squad.mountDetail.levelEvolution);
        element.Picture = Assets.Load<Picture>($"ui/icons/{squad.mountDetail.element.PaletteOfSign()}");
    }

    public void OnClick() => chosen?.Invoke();
}

/// <summary>How far the stage is, where its waves can be counted. It fills before the player's eyes, also while the battle stands.</summary>
public sealed class WaveProgressBar : Component
{
    private const float FillTime = 0.5f, Pause = 0.2f;

    public Text progressText;

    /// <summary>Flies at the end of the bar.</summary>
    public Image shipIcon;

    public Slider fillBar;
    private Tween fill;

    public void Show(GamePlayManager battle)
    {
        var (wave, total) = StoryPlace.Waves(battle);
        Object.Active = total > 0;
        if (total == 0)
            return;
        shipIcon.Picture = battle.Mount?.mountDetail?.KnownInfo?.AvatarIcon;
        progressText.Content = FBUtils.SafeStringFormat(Terms.Get("Battle/WaveOf"), wave, total);
        fill.Kill();
        fillBar.SetSilently(0);
        fill = Tween.Value(0, total > 1 ? (wave - 1f) / (total - 1) : 1, FillTime, fillBar.SetSilently).After(Pause).Eased(Ease.InOutSine).InRealTime().LinkTo(this);
    }
}
