/*
 * Puts an event's saved record into a state where prizes wait, and counts how many have been
 * claimed. Reach picks its case by the record's type, writes progress into the record or the
 * player's save, and returns the number of prizes this opens. Taken reads the claims back, and
 * both give 0 for a type they have no case for.
 */
namespace Cindertide.Devtools;

/// <summary>Somebody has played an event: what he could have there now.</summary>
public static class ReachedPrizes
{
    /// <summary>
    /// Also picks the milestone whose draws are needed: index 2, so the remote table must hold at
    /// least three.
    /// </summary>
    private const int Most = 3;

    /// <summary>As if he had played for long. Gives the number of prizes that wait.</summary>
    public static int Reach(IEventData record)
    {
        var save = DataManager.Instance;
        switch (record)
        {
            case MetaEvent_FireworksData fireworks:
                fireworks.NumDrawnTotal = fireworks.RemoteConfig.TotalMilestone[Most - 1].DrawRequired;
                return Most;
            case EventInGame_04_Data letters:
                letters.SetWordItemCollected(letters.wordEvent + letters.wordEvent);
                return 2;
            case MetaEvent_04_Data points:
                // A need of 100 gives 250 points: two prizes' worth and half of another.
                points.totalPoint = points.pointNeedToClaimReward * 5 / 2;
                return 2;
            case MetaEvent_GachaWheelData:
                // Replaces the list; Taken reads an empty one as one prize claimed.
                save.GachaWheelData.ListPendingMilestoneRewards = [new(ItemInfo.ItemID.diamond, 20)];
                return 1;
            case MetaEvent_20_Data:
                save.playerData.UpdatePiggyBalance(int.MaxValue, isSeen: true);
                return 1;
            case MetaEvent_PiggyBank_Stage bank:
                bank.diamondAdded = bank.diamondLimit;
                return 1;
            default:
                return 0;
        }
    }

    /// <summary>Of them, and of those before. Each one counts once.</summary>
    public static int Taken(IEventData record) => record switch
    {
        MetaEvent_FireworksData fireworks => fireworks.RemoteConfig.TotalMilestone.Count(fireworks.IsClaimed),
        EventInGame_04_Data letters => letters.exchangedRewardCount,
        MetaEvent_04_Data points => points.exchangedRewardCount,
        MetaEvent_GachaWheelData => DataManager.Instance.GachaWheelData.ListPendingMilestoneRewards.Count == 0 ? 1 : 0,
        IPiggyBank bank => bank.Place,
        _ => 0,
    };
}
