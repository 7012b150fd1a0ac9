using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The way from a button to what it promises: asks, says what is missing, carries out the <see cref="Deal"/>, tells what came.</summary>
public static class Purchase
{
    /// <summary>Seconds of real time in which a second tap on the same thing counts as the first one.</summary>
    private const double Pause = 0.5;

    private sealed class LastTap
    {
        public string What = "";
        public double When = double.NegativeInfinity;
    }

    /// <summary>Without another question: the button that was pressed has shown the price. Only what the player has to choose is asked for, and what <see cref="AsksFirst"/> says.</summary>
    /// <param name="done">Told once, whatever happened: what came, or null when nothing did. It is the player's already.</param>
    /// <param name="shows">Off where the screen tells by itself what came.</param>
    /// <param name="agree">Asks a service first, before anything is paid: it is given what to call with the answer. Who does not want to wait for it can call off the request that it returns.</param>
    public static void Start(Deal? deal, Action<List<WSRewardData>?>? done = null, bool shows = true, Func<Action<bool>, ServiceCall?>? agree = null)
    {
        var last = World.Current.Get<LastTap>();
        if (last.What == deal!.ToString() && Time.RealNow - last.When < Pause)
        {
            done?.Invoke(null);
            return;
        }
        if (AsksFirst(deal, () => Start(deal, done, shows, agree), () => done?.Invoke(null)))
            return;
        (last.What, last.When) = (deal.ToString(), Time.RealNow);
        ApplicationManager.CheckInternetGameAction(isOnline =>
        {
            if (isOnline)
                Choose(deal, GoOn);
            else
                GoOn(null);
        }, CHECK_INTERNET_SOURCE.OTHER_FEATURES, showLoading: true);

        void GoOn(Deal? chosen)
        {
            bool isAnswered = false;
            if (chosen is not { IsOpen: true, Missing: null })
                Finish(chosen, done, shows);
            else if (deal.Product is { } product)
            {
                // Nobody can call this off: the money may be on its way.
                LoadingCanvas.Instance.Show();
                BuyInStore(product, Answer);
            }
            else if (deal.Film is { } film)
                RewardAdHelper.ShowRv(() => Answer(true), film, notRewarded: () => Answer(false));
            else if (agree != null)
                LoadingCanvas.Instance.ShowFor(() => agree(Answer), calledOff: () => Answer(false));
            else
                Finish(chosen, done, shows);

            void Answer(bool agrees)
            {
                if (isAnswered)
                    return;
                isAnswered = true;
                LoadingCanvas.Instance.Hide();
                chosen.IsPaid = agrees && deal.Product != null;
                Finish(agrees ? chosen : null, done, shows);
            }
        }
    }

    /// <summary>
    /// Whoever presses on may mean what has just lain there, such as the prize that he has collected: he is asked whether he wants to spend diamonds.
    /// Not so where he has chosen what else is given up for it.
    /// </summary>
    /// <returns>False when there is no need for it: nothing happens then.</returns>
    public static bool AsksFirst(Deal deal, Action agree, Action? callOff = null)
    {
        if (!World.Current.Get<Touches>().MayBeOneTooMany || deal is not { IsOpen: true, Missing: null, Price: [{ item: { infoId: ItemInfo.ItemID.diamond, quantity: > 0 and var diamonds } }] })
            return false;
        Ask(Constant.kNotice, FBUtils.SafeStringFormat(Terms.Get("Error/SpendDiamonds"), Markup.Number(diamonds)), Markup.Price(deal), agree, callOff, loses: true);
        return true;
    }

    /// <summary>For one press that takes several things, see <see cref="Deal.TakeAll"/>: as with a single one, nothing happens to who lacks the connection that operators want.</summary>
    public static void Together(Action take) => ApplicationManager.CheckInternetGameAction(isOnline =>
    {
        if (isOnline)
            take();
    }, CHECK_INTERNET_SOURCE.OTHER_FEATURES, showLoading: true);

    /// <summary>Lets the player say what the goods become, where that is open.</summary>
    /// <param name="answer">Told once: the deal as it was chosen, or null for who closes the question.</param>
    public static void Choose(Deal deal, Action<Deal?> answer)
    {
        int place = deal is { IsOpen: true, Missing: null, Draw: null } ? deal.Goods.FindIndex(good => RewardChoice.Of(good) != null) : -1;
        if (place >= 0)
        {
            PopupManager.Instance.CreatePopupSelect(RewardChoice.Of(deal.Goods[place])!, chosen =>
            {
                if (chosen == null)
                    answer(null);
                else
                    Choose(deal.With([.. deal.Goods.Select((good, i) => i == place ? new(chosen.Item, chosen.Quantity) : good)]), answer);
            });
        }
        else
            answer(deal);
    }

    /// <summary>Asks in words first; the price stands on the answer.</summary>
    /// <param name="shows">Off where the screen tells by itself what came.</param>
    /// <param name="brings">Stands above the price, where the question does not say how much it is.</param>
    /// <param name="loses">Something stays behind for good: gold, and Enter, mean the way back.</param>
    /// <param name="update">Gives the question anew each second, and null when it has settled itself.</param>
    public static void Ask(string title, string question, Deal deal, Action<List<WSRewardData>?>? done = null, bool shows = true, string brings = "", bool loses = false, Func<string?>? update = null)
    {
        World.Current.Get<Touches>().LeadOn(Markup.Price(deal));
        Ask(title, question, PricedButtons.Worded(brings, Markup.Price(deal)), () => Start(deal, done, shows), () => done?.Invoke(null), loses, update);
    }

    private static void Ask(string title, string question, string answer, Action agree, Action? callOff, bool loses, Func<string?>? update = null) => PopupManager.Instance.CreatePopupDialog(
        title, question, answer, Constant.kCancel, hasXBtn: !loses, hasCancelBtn: loses, okayBtnType: loses ? "red" : "blue",
        onSubmit: agree, onCancel: callOff, onXBtnClicked: callOff, onUpdateText: update)?.SetEnableBackKey(loses);

    /// <summary>The same for other maps in place of an event's present ones: names all that they take, and what stays behind here. Who cannot pay is led to diamonds first.</summary>
    /// <param name="term">The question, with the price as {0}.</param>
    /// <param name="maps">The term that counts them.</param>
    public static void AskToLeave(DungeonEventData run, string title, string term, string maps, Deal deal, Action<List<WSRewardData>?> done)
    {
        if (deal.Missing != null)
        {
            Start(deal, done);
            return;
        }
        string question = FBUtils.SafeStringFormat(Terms.Get(term), Markup.Price(deal));
        var left = run.Unwon.ToList();
        if (left.Count > 0)
        {
            int count = left.Count(static map => !map.IsBeside);
            List<string> names = count > 0 ? [FBUtils.Counted(maps, count)] : [];
            if (count < left.Count)
                names.Add(Terms.Get("Events/SideDoor"));
            string prizes = string.Join("  ", Purse.Sum([.. left.SelectMany(static map => map.Map.GetRewards())]).Select(static prize => Markup.Amount(prize.item.infoId, prize.item.quantity)));
            question += $"<br>{FBUtils.SafeStringFormat(Terms.Get("Events/StaysBehind"), FBUtils.Listed(names))}<br>{prizes}";
        }
        Ask(title, question, deal, done, loses: left.Count > 0);
    }

    /// <summary>Shows the goods and the price once more, and asks how many where there are several.</summary>
    /// <param name="dontAskAgain">Told when the player wants to be asked, or not, the next time. Without it there is no such switch.</param>
    /// <param name="shows">Off where the screen tells by itself what came.</param>
    public static void Confirm(Deal deal, Action<List<WSRewardData>?>? done = null, string? title = null, Action<bool>? dontAskAgain = null, bool shows = true)
    {
        World.Current.Get<Touches>().LeadOn(Markup.Price(deal));
        PopupManager.Instance.CreatePopupConfirmPurchase(deal, chosen =>
        {
            if (chosen == null)
                done?.Invoke(null);
            else
                Start(chosen, done, shows);
        }, title, dontAskAgain);
    }

    /// <summary>Leads a player who has too little of something to where there is more.</summary>
    /// <param name="purpose">What it is for; null if that is plain.</param>
    /// <param name="closed">The player is back, perhaps with what was missing.</param>
    public static void PromptFor(WSRewardData missing, string? purpose = null, Action? closed = null)
    {
        if (OpenPrompt(missing, purpose) is { } prompt)
            prompt.onClose += closed;
        else
            closed?.Invoke();
    }

    private static IPopupController? OpenPrompt(WSRewardData missing, string? purpose)
    {
        int amount = missing.item?.quantity ?? 0;
        return missing.item?.infoId switch
        {
            ItemInfo.ItemID.gold => ApplicationManager.PromptForBuyGold(amount),
            ItemInfo.ItemID.diamond => ApplicationManager.PromptForBuyDiamond(amount),
            ItemInfo.ItemID.stamina => ApplicationManager.PromptForBuyStamina(amount),
            ItemInfo.ItemID.STAMINA_EVENT_SUBMARINE_VOLCANO => ApplicationManager.PromptForAir(amount),
            ItemInfo.ItemID.STAMINA_EVENT_EXPEDITION => ApplicationManager.PromptForOil(),
            ItemInfo.ItemID.medal => ApplicationManager.PromptForItem(ItemInfo.ItemID.medal, amount - Purse.Of(ItemInfo.ItemID.medal), Terms.Get("Error/NotEnoughMedal")),
            ItemInfo.ItemID.EVENT_TOKEN_04 when DataManager.Instance.metaEvent_Fireworks is { IsEventActive: true } fireworks =>
                PopupManager.Instance.Open<Event_Firework_PopupGetToken>("popups/fireworks-tokens", popup => popup.Init(fireworks)),
            { } token when DataManager.Instance.ActiveEvents.FirstOrDefault(run => run.Token == token && run.TokenPacks.Count > 0) is { } run =>
                PopupManager.Instance.OpenPanel<PopupBuyToken>("popups/event-tokens", null, run),
            { } item => ApplicationManager.PromptForItem(item, amount - Purse.Of(item), purpose),
            null => null,
        };
    }

    private static void BuyInStore(string product, Action<bool> answer)
    {
        var reports = TallyHiveController.Instance;
        reports.LogIAPClick(product);
        LocalStore.Current.Buy(product, isPaid =>
        {
            float price = LocalStore.Current.PriceOf(product);
            reports.LogIAPEnd(isPaid, price);
            reports.LogTransaction(isPaid);
            if (isPaid && price > 0)
            {
                DataManager.Instance.IsPayingUser = true;
                DataManager.Instance.playerData.AddPurchaseIap(product);
                PersonalizeController.TrackRevenue(price, FormattableString.Invariant($"iap_{product}_{price}"));
            }
            answer(isPaid);
        });
    }

    private static void Finish(Deal? deal, Action<List<WSRewardData>?>? done, bool shows)
    {
        CalculateDps.Record();
        var given = deal?.Take();
        if (given == null && deal is { IsOpen: true, Missing: { } missing })
        {
            // What stands on the screen is told when the prompt has closed: it may have brought the rest of the price.
            PromptFor(missing, closed: () => done?.Invoke(null));
            return;
        }
        done?.Invoke(given);
        CalculateDps.CheckUpdate(false, true);
        if (given == null)
            return;
        if (deal!.Price.Find(part => part.item != null) is { } paid)
            AudioManager.PlaySound(paid.item.infoId is ItemInfo.ItemID.gold or ItemInfo.ItemID.diamond ? "ui/pay" : "ui/pay-shells");
        MainMenuScreenController.instance?.UpdateCashValue();
        if (shows)
            ClaimRewardHelper.Instance.ShowClaimRewardUi(deal.WithoutSent(given), null);
    }
}
