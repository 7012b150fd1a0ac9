namespace Cindertide.Game;

public partial class ApplicationManager
{
    /// <summary>A week.</summary>
    private const int SeasonPassMailTime = 604800;

    /// <summary>Ends the season of the pass when its time is over, with nothing lost, and begins the next one.</summary>
    /// <param name="forceReset">Whatever the time.</param>
    public static void ResetSeasonPass(bool forceReset)
    {
        var player = DataManager.Instance.playerData;
        player.seasonPassData.Reset(isStarterBattlePass: false, null, () =>
        {
            player.ResetAllPerks();
            // They can still open levels of the season that ends.
            player.seasonPassData.AddPoints(DataManager.Instance.missionData.CollectPointsFromUnclaimedMissions(), dispatchChanged: true);
            AddUnclaimedRewards();
        }, () =>
        {
            LogEvent("battle_pass_new_season_started", ("player_lv", player.level), ("battle_pass_season_id", player.seasonPassData.ID));
            DataManager.Instance.missionData.BeginWeeks();
        }, forceReset);
    }

    /// <summary>
    /// Mails what the player reached in the ending season pass and did not take. Once for each season: a clock that goes from month to month
    /// begins the same one again and again.
    /// </summary>
    public static void AddUnclaimedRewards()
    {
        var save = DataManager.Instance;
        var pass = save.playerData.seasonPassData;
        // Who has paid since then has more to come.
        string tracks = string.Concat(SeasonPassData.Tracks.Where(pass.Owns).Select(static track => (int)track));
        if (pass.rewards is not { Count: > 0 } || !save.GenerateRewardOnce(FormattableString.Invariant($"season-{save.nextSeasonPassDate:yyyy-MM-dd}-{pass.currentStep}-{tracks}")))
            return;
        foreach (var step in pass.rewards.Take(pass.currentStep))
        {
            Send(step.freeReward);
            if (pass.paid)
                Send(step.premiumReward);
            if (pass.paidSuperPremium)
                Send(step.superPremiumReward);
        }

        static void Send(RewardInfo? reward)
        {
            if (reward is not { claim: false } || !ItemInfo.IsItemACollectibleReward(reward.reward))
                return;
            SendSeasonPassRewardToMail(reward);
            reward.claim = true;
        }
    }

    /// <summary>Food drones come one by one, of everything else there is one mail.</summary>
    public static void SendSeasonPassRewardToMail(RewardInfo reward)
    {
        var save = DataManager.Instance;
        foreach (var given in RewardsOf(reward))
            save.mailBoxData.CreateAndAddNewMail(save.playerData.seasonPassData.LetterTitle, MailDetail.MailType.SeasonPassReward, given, SeasonPassMailTime);
    }

    /// <summary>What a step of the pass gives the player.</summary>
    public static IEnumerable<WSRewardData> RewardsOf(RewardInfo reward)
    {
        if (reward.reward is ItemInfo.ItemID.Lumeling or ItemInfo.ItemID.Duskling)
        {
            var food = reward.reward == ItemInfo.ItemID.Lumeling ? IPetInfo.PetType.PetFoodExp : IPetInfo.PetType.PetFoodSkill;
            int stars = Math.Max(DataHelper.ReadInt(reward.extentData), 1);
            return Enumerable.Range(0, Math.Max(reward.quantity, 0))
                .Select(_ => new WSRewardData(new WSPetDetail { petType = food, level = 10, levelEvolution = stars }) { petCount = 1 });
        }
        // A ship that the player owns by now becomes its soul stones.
        var valid = new RewardInfo(reward).SelfValidate();
        if (valid.Convert() is not { } given || valid.quantity < 1 && given.type != WSRewardData.RewardType.mount)
            return [];
        if (given.item != null)
            given.item.extent = valid.extentData;
        return [given];
    }
}
