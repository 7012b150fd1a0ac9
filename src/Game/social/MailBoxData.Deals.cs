namespace Cindertide.Game;

public partial class MailBoxData : IDeals
{
    static IEnumerable<Deal> IDeals.All()
    {
        var box = DataManager.Instance.mailBoxData;
        return box.listMails.Where(mail => mail.Rewards.Any()).Select(box.ContentOf);
    }

    static void IDeals.Prepare()
    {
        var box = DataManager.Instance.mailBoxData;
        box.CreateAndAddNewMail("one", MailDetail.MailType.Event, new WSRewardData(ItemInfo.ItemID.diamond, 5), 0);
        box.CreateAndAddNewMail("several", MailDetail.MailType.Event, [new(ItemInfo.ItemID.gold, 100), new(ItemInfo.ItemID.silverEgg, 1), new(ItemInfo.ItemID.Random_Drone_3_Star, 1)], 0);
    }
}
