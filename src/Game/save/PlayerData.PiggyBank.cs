namespace Cindertide.Game;

// The piggy bank of the event goes up level by level; up to three others fill with the story's battles.
public partial class PlayerData
{
    /// <summary>The home screen shall open the piggy bank: a level has become full.</summary>
    [NotSaved] public bool willShowPiggyBank;

    /// <summary>The player has looked at the piggy bank since it last became full.</summary>
    [NotSaved] public bool hasReadPiggyBank;

    private static MetaEvent_20_Data? PiggyBank => DataManager.Instance.metaEvent_20_Data;

    public bool IsPiggyBankActive => PiggyBank is { isStillActive: true, IsEventFinished: false };

    /// <summary>Diamonds saved at the current level.</summary>
    public float CurrentPiggyBankSpent => listPiggySpent?.Find(tracker => tracker.levelIdx == piggyLevelIndex)?.piggySpent ?? 0;

    public bool IsPiggyBankFull => PiggyBank is { } bank && CurrentPiggyBankSpent >= bank.DiamondLimit(piggyLevelIndex);

    /// <param name="isSeen">The player looks at it: no notice has to tell him.</param>
    public void UpdatePiggyBalance(float value, bool isSeen = false)
    {
        if (PiggyBank is not { } bank)
            return;
        listPiggySpent ??= [];
        var tracker = listPiggySpent.Find(tracker => tracker.levelIdx == piggyLevelIndex);
        if (tracker == null)
            listPiggySpent.Add(tracker = new() { levelIdx = piggyLevelIndex });
        float shown = MathF.Round(tracker.piggySpent);
        tracker.piggySpent += value;
        float limit = bank.DiamondLimit(piggyLevelIndex);
        if (tracker.piggySpent >= limit)
        {
            tracker.piggySpent = limit;
            if (!tracker.markedFullNoti)
            {
                willShowPiggyBank |= !isSeen;
                tracker.markedFullNoti = true;
            }
            hasReadPiggyBank = false;
        }
        // Small change is not worth a word, nor is a bank that nobody can find yet.
        if (!isSeen && StageUnlockFeatureController.Instance.IsUnlocked(UnlockFeatureType.Piggy_icon) && MathF.Round(tracker.piggySpent) != shown)
            ApplicationManager.ShowInGameNoti(IN_GAME_NOTI.PIGGY, MathF.Round(tracker.piggySpent), MathF.Round(limit));
    }

    /// <summary>The next level starts empty.</summary>
    public void OnPurchasePiggyBankSuccess()
    {
        if (PiggyBank is not { } bank)
            return;
        if (piggyLevelIndex >= bank.MaxPiggyLevel)
            bank.didBuyPiggyBank = true;
        else
            piggyLevelIndex++;
    }

    /// <summary>False when the day has not so many left.</summary>
    public bool OnWatchedAdsPiggyBank(int times = 1)
    {
        if (!FreeOffers.PiggyBank.Use($"piggy_bank_{piggyLevelIndex}_ads", times))
            return false;
        UpdatePiggyBalance(times * GameInformation.instance.videoAdInfo.PiggyAdsEarn, isSeen: true);
        return true;
    }

    /// <inheritdoc cref="UpdatePiggyBalance"/>
    public void UpdatePiggyStageBalance(IEventData.Type type, float value, bool isSeen = false)
    {
        if (DataHelper.GetMetaPiggyBankStage(type) is not { } bank)
            return;
        bank.diamondAdded = MathF.Min(bank.diamondAdded + value, bank.diamondLimit);
        if (!isSeen)
            ApplicationManager.ShowInGameNoti(IN_GAME_NOTI.PIGGY_STAGE, bank.diamondAdded, (float)bank.diamondLimit);
    }

    /// <summary>Diamonds in the small bank of that event; 0 without one.</summary>
    public float CurrentPiggyBankStageScore(IEventData.Type type) => DataHelper.GetMetaPiggyBankStage(type)?.diamondAdded ?? 0;

    public bool IsPiggyBankStageFull(IEventData.Type type) => DataHelper.GetMetaPiggyBankStage(type)?.IsFull() ?? false;

    public void OnPurchasePiggyBankStageSuccess(IEventData.Type type) => DataHelper.GetMetaPiggyBankStage(type)?.Open();

    /// <inheritdoc cref="OnWatchedAdsPiggyBank"/>
    public bool OnWatchedAdsPiggyBankStage(IEventData.Type type, int times = 1)
    {
        if (!FreeOffers.PiggyBankOfStages.Use($"piggy_bank_stage_{piggyLevelIndex}_ads", times))
            return false;
        UpdatePiggyStageBalance(type, times * GameInformation.instance.videoAdInfo.PiggyStageAdsEarn, isSeen: true);
        return true;
    }
}
