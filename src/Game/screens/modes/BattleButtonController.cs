using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The card of one mode on the hub: where the player stands and for how long; locked, what opens it.</summary>
public sealed class BattleButtonController : Component
{
    public enum State
    {
        Normal,

        /// <summary>Open, and the player has never looked at it.</summary>
        Highlighted,
    }

    private const float GreyOfLocked = 0.85f;

    /// <summary>Seconds in which a card comes up, and between two of them.</summary>
    private const float RisePart = 0.25f, Pause = 0.05f;

    /// <summary>Seconds in which a mode that has just opened turns from grey to colour, and before that.</summary>
    private const float TimeToColour = 0.7f, TimeInGrey = 0.5f;

    public Action<BattleButtonController> OnClick;

    private GamePlayMode mode;

    /// <summary>The screen where the mode's battles are picked; without one its next battle is offered.</summary>
    private ScreenID screen = ScreenID.NONE;

    /// <summary>Title of the next battle. Where the card has a name of its own, both stand on one line.</summary>
    private Text? txtTitle;

    private Text txtAbout;
    private Image imgArt;
    private Text? txtToday;
    private CDTimeView? timeLeft;
    private Text txtCondition;

    /// <summary>Active while the mode is locked.</summary>
    private List<SceneObject> lockedParts = [];

    /// <summary>One of them; it springs open.</summary>
    private SceneObject padlock;

    private SceneObject badge;

    /// <summary>When other numbers stand there.</summary>
    private DateTime renewed = DateTime.MaxValue;
    private readonly Countdown renewal = new();

    public State currentState { get; private set; }

    public GamePlayMode Mode => mode;

    /// <summary>False when there is no such screen.</summary>
    public bool OpenScreen()
    {
        if (screen != ScreenID.NONE)
            MainMenuScreenController.Current.GoToScreen(screen);
        return screen != ScreenID.NONE;
    }

    public Picture? Art => imgArt.Picture;

    public BattleMode Battle => BattleMode.Of(mode);

    public void OnButtonClicked() => OnClick?.Invoke(this);

    public void SetTabState(State state)
    {
        currentState = state;
        badge?.Active = state == State.Highlighted;
    }

    /// <summary>A mode that is not there, such as an event that does not run, has no card.</summary>
    /// <param name="place">From above; cards come up one after another.</param>
    public bool Show(int place)
    {
        bool isOpen = Battle.IsUnlocked;
        Battle.ChooseNext();
        var offer = Battle.CanOpen ? Battle.Offer : null;
        Object.Active = offer != null;
        if (offer == null)
            return false;
        txtTitle?.Content = offer.Name;
        txtAbout.Content = txtTitle == null ? $"{offer.About}  {offer.Name}" : offer.About;
        Tween.KillAll(imgArt);
        Darken(isOpen ? 0 : 1);
        lockedParts.ForEach(part => part.Active = !isOpen);
        if (!isOpen)
            txtCondition.Content = FBUtils.SafeStringFormat(Terms.Get("Story/AfterStage"), FBUtils.StageLabel(Battle.OpensAt - 1));
        ShowToday(offer);
        ShowTime(isOpen ? offer.End : null);
        SetTabState(isOpen && Battle.IsNew ? State.Highlighted : State.Normal);
        Rise(place);
        if (isOpen && Battle.Feature != UnlockFeatureType.None)
            ShowOpening();
        return true;
    }

    protected override void OnEnabled()
    {
        EventSystemServiceStatic.AddListener(this, GameConstant.REFRESH_CURRENCY, OnPurseChanged);
        AwaitRenewal();
    }

    protected override void OnDisabled()
    {
        EventSystemServiceStatic.RemoveListener(this, GameConstant.REFRESH_CURRENCY, OnPurseChanged);
        renewal.Stop();
    }

    /// <summary>Tickets are bought in a popup.</summary>
    private void OnPurseChanged(object[] args)
    {
        if (Battle.Offer is { } offer)
            ShowToday(offer);
    }

    /// <summary>On a plate of its own, which is there while there is something to tell.</summary>
    private void ShowToday(ModeOffer offer)
    {
        string words = !Battle.IsUnlocked ? "" : offer.Tickets is { } tickets ? $"{Markup.Icon("ticket")} {tickets.Held}/{tickets.Most}"
            : offer.BattlesToday is { } battles ? FBUtils.SafeStringFormat(Terms.Get("Modes/Today"), battles) : "";
        txtToday?.Content = words;
        txtToday?.Object.Parent!.Active = words != "";
        renewed = offer.NextTicket ?? DateTimeHelper.Instance.CalculateNextDay();
        AwaitRenewal();
    }

    /// <summary>The player may be looking when a ticket or a new day comes.</summary>
    private void AwaitRenewal() => renewal.Start(this, renewed, static _ => { }, () => Show(0));

    private void ShowTime(DateTime? end)
    {
        if (timeLeft == null)
            return;
        timeLeft.Object.Active = end != null;
        if (end == null)
            return;
        timeLeft.Load(end.Value, () => Show(0));
        timeLeft.Play();
    }

    /// <param name="share">1 for a mode that is locked.</param>
    private void Darken(float share)
    {
        imgArt.Grey = GreyOfLocked * share;
        imgArt.Color = Color.White.Faded(1 - 0.45f * share);
    }

    /// <summary>Once, the player sees how the mode opens.</summary>
    private void ShowOpening()
    {
        var player = DataManager.Instance.playerData;
        string key = Battle.Feature == UnlockFeatureType.Event ? $"{mode}" : $"{Battle.Feature}";
        if (player.IsPlayedAnimUnlock(key))
            return;
        player.TrackAnimUnlock(key, true);
        ApplicationManager.enableSave = true;
        Darken(1);
        padlock.Active = true;
        Tween.Value(1, 0, TimeToColour, Darken).After(TimeInGrey).InRealTime().LinkTo(imgArt);
        Tween.Value(1, 0, TimeToColour / 2, size => padlock.LocalScale = new(size)).Eased(Ease.InBack).After(TimeInGrey).InRealTime().LinkTo(imgArt).OnComplete(() =>
        {
            padlock.Active = false;
            padlock.LocalScale = new(1);
        });
    }

    private void Rise(int place)
    {
        var group = Object.GetOrAdd<CanvasGroup>();
        Tween.KillAll(group);
        group.Alpha = 0;
        Tween.Value(0, 1, RisePart, alpha => group.Alpha = alpha).After(place * Pause).InRealTime().LinkTo(group);
    }
}
