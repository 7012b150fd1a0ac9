/*
 * Shows the mail box of the save and lets its mails be claimed, with actions that send mails, buy
 * premium cards and move the clock on. Lines makes a line of each mail, with the mail itself as
 * subject. Send and Buy write to the save, while Wait changes the clock that the game reads; the
 * base page then refreshes the bench.
 */
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Mails come, are claimed and expire; premium cards are bought, and days go by.</summary>
public sealed class MailBench : ListBench
{
    protected override string Summary
    {
        get
        {
            // The cards are shown here because they have no lines of their own.
            var cards = Save.PremiumCardData.PurchasedCards.Select(card => $"{card.cardId} until {card.DisplayExpireDate:d MMM}");
            return $"{DateTimeHelper.Instance.GetTimeNow():d MMM yyyy HH:mm}, day {Save.playerData.DayActiveCount}<br>{string.Join(", ", cards)}";
        }
    }

    protected override IEnumerable<BenchAction> Actions =>
    [
        Act("Next day", () => Wait(TimeSpan.FromDays(1))),
        Act("Next month", () => Wait(TimeSpan.FromDays(31))),
        Act("Premium card", () => Buy(GameConstant.CARD_PREMIUM_ID)),
        Act("Super card", () => Buy(GameConstant.CARD_SUPER_PREMIUM_ID)),
        Act("Soul stones", () => Send(ItemInfo.ItemID.SelectSoulstone, 20)),
        Act("Egg", () => Send(ItemInfo.ItemID.goldEgg, 1)),
        Act("Several", () => Box.CreateAndAddNewMail("Several", MailDetail.MailType.Event,
            [new(new StackableItemData(ItemInfo.ItemID.gold, 500)), new(new StackableItemData(ItemInfo.ItemID.Random_Drone_4_Star, 1))], 0)),
        Ask<ClaimAllMailsResult>("Claim all", Box.ClaimAllMails, result => result.status),
    ];

    private static MailBoxData Box => Save.mailBoxData;

    /// <summary>
    /// The time left is divided by the 86400 seconds of a day. The claim gets a refresh of its own
    /// as callback, because the base page refreshes as soon as ClaimAndShow returns, which may be
    /// before the claim is over. A mail without rewards has no icon.
    /// </summary>
    protected override IEnumerable<Line> Lines() => Box.listMails.Select(mail => new Line(mail, mail.Rewards.FirstOrDefault()?.item?.myInfo?.icon, 1,
        $"{mail.kind}: {mail.name}", $"{string.Join(", ", mail.Rewards)}   {mail.timeLeft / 86400} days left",
        Act("Claim", () => Box.ClaimAndShow(mail, _ => Bench.Refresh()))));

    private static void Send(ItemInfo.ItemID item, int quantity) =>
        Box.CreateAndAddNewMail(Constant.productName, MailDetail.MailType.Event, new WSRewardData(new StackableItemData(item, quantity)), 0);

    /// <summary>For this run.</summary>
    private void Wait(TimeSpan time)
    {
        // The former clock must be held in a local: a lambda that read World.Clock.Trusted would
        // call itself without end. Waits add up, so two days and a month put the clock 33 days
        // ahead.
        var former = World.Clock.Trusted;
        World.Clock.Trusted = () => former() + time;
        // Comes after the clock is moved, so that the server date is taken from the time as it
        // then stands.
        ApplicationManager.SetServerDate(DateTimeHelper.Instance.GetTimeNow());
    }

    private static void Buy(string cardId)
    {
        // The purchase comes first, because the card's end date is read from the record it leaves.
        // Without a record nothing is granted.
        DataHelper.PurchasePremiumCard(Save, cardId);
        if (DataHelper.GetPremiumCardData(Save, cardId) is not { ExpiredDate: var end })
            return;
        // The rewards carry the card's end date and id into the inventory.
        foreach (var reward in GameInformation.instance.GetCardInfo(cardId)!.Rewards)
            Save.inventoryData.AddStackableItem(reward.itemId, reward.quantity, null, end, cardId);
    }
}
