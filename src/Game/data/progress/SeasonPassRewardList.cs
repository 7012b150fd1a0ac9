using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The steps of one season pass.</summary>
public sealed class SeasonPassRewardList
{
    private const string WholeFile = "SeasonPassData.json", SuperFile = "only-super-premium.json";

    /// <summary>Shown first by what sells the two passes, in this order.</summary>
    public List<ItemInfo.ItemID> PromoPremium = [], PromoSuperPremium = [];

    public List<SeasonPassReward> rewards = [];

    /// <summary>VIP points that come with the two golden rows.</summary>
    public int vipPointSeasonPass, vipPointSeasonPassSuper;

    /// <summary>Share that a sale takes off the price of both passes, for a store that asks one.</summary>
    public float saleOff;

    public List<ItemInfo.ItemID> PromoOf(SeasonTrack track) => track == SeasonTrack.SuperPremium ? PromoSuperPremium : PromoPremium;

    // What follows is for people who design a season: the developer's console has a button for each.

    /// <summary>The dearer pass gives what the other one does.</summary>
    public void GenerateSuperPremiumRewards()
    {
        foreach (var step in rewards.Where(step => step.premiumReward != null))
            step.superPremiumReward = new(step.premiumReward);
    }

    /// <summary>Into the player's folder. Gives the file's name.</summary>
    public string ExportJson()
    {
        for (int i = 0; i < rewards.Count; i++)
            rewards[i].Index = i;
        return Write(WholeFile, this);
    }

    public string ExportSuperPremiumRewardOnly() => Write(SuperFile, rewards.ConvertAll(step => step.superPremiumReward));

    /// <summary>The text of <see cref="ExportJson"/>, changed by hand. What is shown first stays as it is; a text that does not fit changes nothing.</summary>
    public void ImportJson(string _rawJson)
    {
        if (GameJson.TryRead(_rawJson, WholeFile, out SeasonPassRewardList? read))
            MergeData(read);
    }

    /// <summary>What <see cref="ExportJson"/> has written.</summary>
    public void ImportFile() => ImportJson(File.Exists(PathOf(WholeFile)) ? File.ReadAllText(PathOf(WholeFile)) : "");

    public void MergeData(SeasonPassRewardList _merge)
    {
        rewards = _merge.rewards.ConvertAll(FBUtils.DeepClone)!;
        (vipPointSeasonPass, vipPointSeasonPassSuper, saleOff) = (_merge.vipPointSeasonPass, _merge.vipPointSeasonPassSuper, _merge.saleOff);
    }

    /// <summary>Soul stones of a ship that chance names become those of one that the player names.</summary>
    public void ConvertRandomToSlectShipShard()
    {
        PromoPremium = PromoPremium.ConvertAll(Convert);
        PromoSuperPremium = PromoSuperPremium.ConvertAll(Convert);
        foreach (var reward in rewards.SelectMany(step => new[] { step.freeReward, step.premiumReward, step.superPremiumReward }).Where(reward => reward != null))
            reward!.reward = Convert(reward.reward);

        static ItemInfo.ItemID Convert(ItemInfo.ItemID id) => id == ItemInfo.ItemID.RandomSoultone ? ItemInfo.ItemID.SelectSoulstone : id;
    }

    private static string PathOf(string file) => Path.Combine(ProgramFolders.Data, file);

    private static string Write<T>(string file, T value)
    {
        File.WriteAllText(PathOf(file), GameJson.Write(value));
        return file;
    }
}
