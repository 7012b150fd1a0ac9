using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>How a ship is won that the player lacks: what it takes, how far that is, and what to do next.</summary>
public sealed class ShipWayView : Component
{
    private SceneObject card;
    private Image icon;

    /// <summary>The stone of a story map leads there.</summary>
    private Button sign;

    /// <summary>The map's number on the stone of a story map.</summary>
    private Text node;
    private Text title;
    private Slider bar;
    private Image fill;
    private Text count;
    private CDTimeView clock;

    /// <summary>Two ships that build this one.</summary>
    private SceneObject build;
    private List<ShipHelperCard> helpers = [];

    /// <summary>What can wait, and costs nothing.</summary>
    private Button btnOther;
    private Button btnMain;

    private readonly Countdown refill = new();
    private MountDetail? shown;
    private UIMountDetail_Controller controller;

    private static DataManager Save => DataManager.Instance;

    private static MainMenuScreenController Menu => MainMenuScreenController.Current;

    /// <summary>What the ship costs beside its name: in its cell, and on its card.</summary>
    public static (Picture Icon, string Words) ShortOf(MountDetail ship, ShipWay way) => way.Kind switch
    {
        ShipWayKind.Story => (Load(way.IsReady ? "ui/marks/check" : "ui/marks/lock"), FBUtils.StageLabel(way.Need - 1)),
        ShipWayKind.Vip => (Load("ui/icons/vip-point"), $"VIP {way.Need}"),
        ShipWayKind.Build => (Load("ui/icons/build"), Share(way)),
        ShipWayKind.Calls => (Load("ui/icons/bell"), Share(way)),
        ShipWayKind.Event when way.Event is { ShipPrice: > 0 } running => (ItemInfo.Of(running.Token).icon, Share(way)),
        ShipWayKind.Event when way.Event == null && !way.IsReady => (Load("ui/icons/events"), Share(way)),
        _ => (StoneOf(ship), Share(way)),
    };

    public void Show(MountDetail ship)
    {
        var way = ShipWay.Of(ship);
        bool isSame = ship == shown;
        shown = ship;
        build.Active = way.Kind == ShipWayKind.Build;
        card.Active = !build.Active;
        if (build.Active)
            ShowHelpers(way);
        else
            ShowCard(ship, way, canCount: isSame);
        refill.Stop();
        btnMain.Interactable = btnOther.Interactable = true;
        btnOther.Object.Active = false;
        btnMain.Object.Active = true;
        btnMain.Role = "primary";
        if (way.IsReady && way.Kind != ShipWayKind.Calls)
            ShowTake(way);
        else
            ShowNextStep(ship, way);
        if (!btnMain.Interactable)
            btnMain.Role = "secondary";
    }

    protected override void OnCreated() => controller = Object.GetInParents<UIMountDetail_Controller>()!;

    protected override void OnDisabled()
    {
        refill.Stop();
        shown = null;
    }

    private static Picture Load(string path) => Assets.Load<Picture>(path)!;

    private static Picture StoneOf(MountDetail ship) => Load($"ui/icons/soul-stone-{ship.element}");

    private static string Share(int have, int need) => string.Create(CultureInfo.InvariantCulture, $"{have}/{need}");

    private static string Share(ShipWay way) => Share(way.Have, way.Need);

    private static string Say(string term, params object[] words) => FBUtils.SafeStringFormat(Terms.Get(term), words);

    private void ShowCard(MountDetail ship, ShipWay way, bool canCount)
    {
        bool isStory = way.Kind == ShipWayKind.Story;
        icon.Picture = isStory ? Load("ui/marks/node-open") : ShortOf(ship, way).Icon;
        sign.Enabled = isStory;
        sign.Click = () => UIStoryMode_Controller.ShowOnMap(way.Need - 1);
        node.Content = isStory ? FBUtils.StageLabel(way.Need - 1) : "";
        title.Content = TitleOf(way);
        clock.Object.Active = way.Event != null;
        if (way.Event is { } running)
        {
            clock.Load(running.timeToInActive, () => Show(ship));
            clock.Play();
        }
        float share = Math.Clamp(way.Have / MathF.Max(way.Need, 1), 0, 1);
        fill.Palette = way.IsReady ? "confirm" : "primary";
        fill.Object.GetOrAdd<ShineSweep>().Enabled = way.IsReady;
        Counting.Stop(count);
        int left = way.Need - way.Have;
        count.Content = !isStory ? Share(way.Have, way.Need) : left <= 0 ? "" : left == 1 ? Terms.Get("MountPetDetail/OneStageToGo") : Say("MountPetDetail/StagesToGo", left);
        float from = bar.Value;
        if (!canCount || share <= from)
        {
            bar.SetSilently(share);
            return;
        }
        Counting.Run(count, counted =>
        {
            float now = float.Lerp(from, share, counted);
            bar.SetSilently(now);
            if (!isStory)
                count.Content = Share(counted < 1 ? (int)MathF.Round(now * way.Need) : way.Have, way.Need);
        });
    }

    /// <summary>"Comes with VIP level 5".</summary>
    public static string TitleOf(ShipWay way) => way.Kind switch
    {
        ShipWayKind.Build => $"{Terms.Get("MountPetDetail/Build")}: {string.Join(" + ", way.Helpers.Select(static helper => $"{IMountInfo.Of(helper.mountType).mountName} {helper.star}{Markup.Star}"))}",
        ShipWayKind.Story or ShipWayKind.Vip when way.IsReady => Terms.Get("MountPetDetail/Ready"),
        ShipWayKind.Story => Say("MountPetDetail/JoinsAfterStage", FBUtils.StageLabel(way.Need - 1)),
        ShipWayKind.Vip => Say("MountPetDetail/FromVip", way.Need),
        ShipWayKind.Calls => Say("MountPetDetail/CallsWin", way.Need),
        ShipWayKind.Event when !way.IsReady => way.Event?.Name ?? Terms.Get("MountPetDetail/ComesWithEvent"),
        ShipWayKind.League when !way.IsReady => Terms.Get("MountPetDetail/LeagueBringsIt"),
        _ => Terms.Get(way.Have >= way.Need ? "MountPetDetail/StonesComplete" : "MountPetDetail/ByStones"),
    };

    private void ShowHelpers(ShipWay way)
    {
        for (int i = 0; i < helpers.Count; i++)
        {
            helpers[i].Object.Active = i < way.Helpers.Count;
            if (i < way.Helpers.Count)
                helpers[i].Show(way.Helpers[i], other => controller.StartShow(other));
        }
    }

    private void ShowTake(ShipWay way) => Offer(btnMain, Terms.Get(way.Kind switch
    {
        ShipWayKind.Build => "MountPetDetail/Build",
        ShipWayKind.Story or ShipWayKind.Vip => "MountPetDetail/TakeShip",
        _ => "MountPetDetail/Summon",
    }), way.Take);

    private void ShowNextStep(MountDetail ship, ShipWay way)
    {
        switch (way.Kind)
        {
            case ShipWayKind.Story:
                int map = HomePanelController.NextMap;
                Lead(ship.ForDiamonds.IsOpen ? btnOther : btnMain, Say("MountPetDetail/FlyTo", FBUtils.StageLabel(map)), () => UIPanelTrialShip.Play(map, () => BattleStart.Story(map)));
                if (ship.ForDiamonds.IsOpen)
                    Offer(btnMain, Terms.Get("MountPetDetail/GetItNow"), ship.ForDiamonds);
                break;
            case ShipWayKind.Vip:
                LeadTo(ScreenID.Vip, "MountPetDetail/ToVip");
                break;
            case ShipWayKind.League:
                LeadTo(ScreenID.LeaderboardLeague, "MountPetDetail/ToTheLeague");
                break;
            case ShipWayKind.Build when way.Helpers.FirstOrDefault(helper => !ShipWay.IsMet(helper)) is { } missing:
                var helper = Save.mountData.ShipOf(missing.mountType);
                Offer(btnOther, Terms.Get("MountPetDetail/Build"), way.Take);
                btnOther.Interactable = false;
                Lead(btnMain, Say(helper.hasSummoned ? "MountPetDetail/EvolveShip" : "MountPetDetail/GetShip", helper.myInfo.mountName), () =>
                {
                    controller.StartShow(helper);
                    controller.Object.GetInChildren<ShipGrowthView>()?.PointToStar();
                });
                break;
            case ShipWayKind.Calls:
                ShowCall(way.Take);
                break;
            case ShipWayKind.Event when way.Event is { } running && ScreenOf(running) is { } screen:
                LeadTo(screen, "MountPetDetail/ToTheEvent");
                break;
            case ShipWayKind.Stones:
                Lead(btnMain, Say("MountPetDetail/FindMore", way.Need - way.Have), () => ApplicationManager.PromptForSoulStones(ship, way.Have, way.Need));
                break;
            default:
                btnMain.Object.Active = false;
                break;
        }
    }

    /// <summary>A few a day; then the button counts down to the next one.</summary>
    private void ShowCall(Deal call)
    {
        string caption = Terms.Get("MountPetDetail/Call");
        Offer(btnMain, caption, call);
        btnMain.Interactable = call.IsOpen;
        if (call.IsOpen)
            btnMain.Caption = Markup.Priced(caption, Say("UI/LeftToday", call.Left!()));
        else
            refill.Start(this, call.Next!(), left => btnMain.Caption = Markup.Priced(caption, TimeLeft.Text("Modes/New", left)), () => Show(shown!));
    }

    private static ScreenID? ScreenOf(IEventData running) => running switch
    {
        MetaEvent_FireworksData => ScreenID.Fireworks,
        MetaEvent_RoadGiftData => ScreenID.FortuneTree,
        DungeonEvent_SubmarineVolcano_Data => ScreenID.SubmarineVolcano,
        _ => null,
    };

    private void Offer(Button button, string caption, Deal deal)
    {
        Lead(button, caption, () => controller.Win(deal));
        if (!deal.IsFree)
            button.ShowPrice(caption, deal);
    }

    /// <summary>Shown where the place can be visited.</summary>
    private void LeadTo(ScreenID screen, string term)
    {
        bool isOpen = MainMenuScreenController.HasScreen(screen) && MainMenuScreenController.IsOpen(screen);
        btnMain.Object.Active = isOpen;
        if (isOpen)
            Lead(btnMain, Terms.Get(term), () => Menu.GoToShipOf(screen));
    }

    private static void Lead(Button button, string caption, Action click)
    {
        button.Object.Active = true;
        (button.Caption, button.Click) = (caption, click);
    }
}
