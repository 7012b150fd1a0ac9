using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The dives of a region. The chosen one, or the gate behind them, is explained at the foot.</summary>
public sealed class ForgeRegion : ForgePage
{
    private UIMapList_Controller_WorldMap mapList;
    private Text txtKeys, txtTitle, txtFoe, txtWords;

    /// <summary>Until the keys are all there again, and one gate takes no diamonds.</summary>
    private Text txtKeysCome;
    private readonly Countdown keysCome = new();
    private UIRewardList_Controller rewards;
    private Button btnGo;

    private DungeonEvent_SubmarineVolcano_Data? run;

    /// <summary>Null for the gate behind the last dive.</summary>
    private (int Map, bool IsBeside)? chosen;

    private DungeonEvent_SubmarineVolcano_Data Run => Needed(run);

    /// <summary>At first with the next dive, or the gate when nothing is left in front of it.</summary>
    public override void Begin() => run = null;

    public override void Refresh(DungeonEvent_SubmarineVolcano_Data forge)
    {
        if (run != forge)
            chosen = forge.NextDive;
        run = forge;
        txtKeys.Content = FBUtils.SafeStringFormat("{0}/{1}", run.currentKey, run.maxCurrentKey);
        bool areComing = run.NextRegion.Next != null;
        txtKeysCome.Object.Active = areComing && run.currentKey < run.maxCurrentKey;
        if (areComing)
            keysCome.Start(this, run.timeToRegainMaxKey, ShowWait, Changed);
        else
            keysCome.Stop();
        mapList.callbackOnClickButtonBattle = Choose;
        mapList.OnButtonResetHandler = ChooseGate;
        mapList.StartShow(run);
        if (chosen is var (map, isBeside))
            Show(map, isBeside);
        else
            ChooseGate();
    }

    /// <summary>A second press tells more about who waits there.</summary>
    private void Choose(int map, bool isBeside)
    {
        if (chosen == (map, isBeside) && CanDive)
            PopupManager.Instance.Open<UIPanelStoryMapDetail>("popups/stage", popup => popup.Init(GamePlayMode.SubmarineVolcano, null));
        else
            Show(map, isBeside);
    }

    private bool CanDive => chosen is var (map, isBeside) && (isBeside ? Run.CanPlayExtra(map) : map == Run.currentMap);

    private void Show(int map, bool isBeside)
    {
        chosen = (map, isBeside);
        GameSetting.ParentOfExtraSubmarineMapId = isBeside && CanDive ? map : -1;
        var info = isBeside ? Run.ExtraAt(map) : Run.MapAt(map);
        bool isWon = isBeside ? Run.listExtraStatusPassed[map] : map < Run.currentMap;
        txtTitle.Content = FBUtils.SafeStringFormat(Terms.Get("Dungeons/Depth"), Run.NameOf(map, isBeside));
        txtFoe.Content = info!.Leader is { Kind: { } foe, Element: var element } ? Markup.Named(element, foe.Name) : "";
        txtWords.Content = "";
        rewards.Show(info.GetRewards(), isWon);
        string price = isWon ? "" : Markup.Amount(BattleMode.Of(GamePlayMode.SubmarineVolcano).Fuel, info.staminaCost);
        string whyNot = isWon ? "" : FBUtils.SafeStringFormat(Terms.Get("Events/DiveClosed"), Run.NameOf(isBeside ? map : map - 1));
        ShowGo(isWon ? "Events/Won" : "ShipDungeonV2/Dive", price, isEnough: true, isBest: true, whyNot);
        btnGo.Interactable = CanDive;
        btnGo.Click = () => BattleController.Start(() => BattleStart.Play(GamePlayMode.SubmarineVolcano));
    }

    private void ChooseGate()
    {
        chosen = null;
        GameSetting.ParentOfExtraSubmarineMapId = -1;
        var way = Run.NextRegion;
        txtTitle.Content = Terms.Get("Events/NextRegion");
        txtFoe.Content = "";
        TellOfGate(TimeLeft.Until(Run.timeToRegainMaxKey));
        rewards.Show([], isCleared: false);
        // Gold leads nobody past what can still be won here.
        ShowGo("Modes/Go", way.IsOpen ? Markup.Price(way) : "", way.Missing == null, isBest: Run.NextDive == null);
        btnGo.Interactable = way.IsOpen;
        btnGo.Click = PassGate;
    }

    private void PassGate() => Purchase.AskToLeave(Run, Terms.Get("Events/NextRegion"), "UI/ProceedToNextRegion", "Events/Dives", Run.NextRegion, gone =>
    {
        if (gone != null)
            Begin();
        Changed();
    });

    /// <param name="whyNot">Told to who presses it while it is pale, where nothing beside it says so.</param>
    private void ShowGo(string term, string price, bool isEnough, bool isBest, string whyNot = "")
    {
        btnGo.ShowPrice(Terms.Get(term), price, isEnough, isBest ? "primary" : "secondary");
        btnGo.IsMain = isBest;
        btnGo.Get<ShowPopUpIfButtonIsDisable>()!.message = whyNot;
    }

    private void TellOfGate(TimeSpan left)
    {
        var way = Run.NextRegion;
        txtWords.Content = way switch
        {
            { IsOpen: false, Next: null } => Terms.Get("Events/GateClosed"),
            { IsOpen: false } => TimeLeft.Text("Events/GateKeys", left),
            _ => $"{FBUtils.SafeStringFormat(Terms.Get("Events/GateTakes"), Markup.Price(way))}<br>{(way is { IsFree: false, Next: not null } ? TimeLeft.Text("Events/GateFree", left) : Terms.Get("Events/GateOpen"))}",
        };
    }

    private void ShowWait(TimeSpan left)
    {
        txtKeysCome.Content = TimeLeft.Text(left);
        if (chosen == null)
            TellOfGate(left);
    }
}
