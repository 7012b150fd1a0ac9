using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The author's lines of assets/data/season-pass.json.</summary>
public sealed class SeasonPassSheet : DataAsset
{
    public int starterDays = 14;
    public int[] resetDays = [1];

    /// <summary>VIP points of the two golden rows.</summary>
    public int premiumPoints, superPoints;

    public List<Pass> starter = [], regular = [];

    /// <summary>What the two golden rows are praised for, the best first. All else follows by its worth.</summary>
    public List<ItemInfo.ItemID> premiumPromoted = [], superPromoted = [];

    /// <summary>They take the place of the reward at their step, counted from 1.</summary>
    public Dictionary<int, ItemInfo.ItemID> premiumPerks = [], superPerks = [];

    public sealed class Pass
    {
        public string free = "", premium = "", super = "";
    }

    public override IEnumerable<string> Problems()
    {
        var flaws = new Flaws();
        flaws.Expect(starter.Count > 0 && regular.Count > 0, "needs a starter pass and a regular one");
        flaws.Expect(resetDays.Length > 0 && resetDays.All(day => day is >= 1 and <= 28), "needs days that every month has");
        foreach (var track in starter.Concat(regular).SelectMany(pass => new[] { pass.free, pass.premium, pass.super }))
        {
            flaws.Expect(track.Split(',').Length == SeasonPassCatalogue.StepsInTrack, $"needs {SeasonPassCatalogue.StepsInTrack} steps in \"{track}\"");
            flaws.Rewards(ItemText.ReadRewards(track), "a track");
        }
        return flaws;
    }
}

/// <summary>The steps of all season passes.</summary>
public class SeasonPassConfig : DataAsset
{
    public const string PATH_FILE = "DataObject/SeasonPass/SeasonPassConfig";

    /// <summary>Days.</summary>
    public int StarterPassDurtaion;

    /// <summary>Of the month, on which regular passes end.</summary>
    public int[] ResetDays = [1];

    public List<SeasonPassRewardList> PoolStarterSeasonRewards = [];

    /// <summary>In the order in which seasons use them.</summary>
    public List<SeasonPassRewardList> PoolSeasonRewards = [];

    /// <summary>The first two seasons can have been starter passes: the regular lists begin with the one after them.</summary>
    public SeasonPassRewardList GetRewardList(bool _isStarterPass, int _operatingSeason) => _isStarterPass
        ? GetStarterRewardList(_operatingSeason)
        : PoolSeasonRewards[(_operatingSeason < 2 ? _operatingSeason : _operatingSeason - 2) % PoolSeasonRewards.Count];

    public SeasonPassRewardList GetStarterRewardList(int _operatingSeason) => PoolStarterSeasonRewards[_operatingSeason % PoolStarterSeasonRewards.Count];
}

/// <summary>Makes the passes from the sheet.</summary>
public sealed class SeasonPassCatalogue : IAssetSource
{
    internal const int StepsInTrack = 10;
    private const int Rounds = 3;

    public object? Make(Type type, string path)
    {
        if (path != SeasonPassConfig.PATH_FILE)
            return null;
        var sheet = Assets.Load<SeasonPassSheet>("season-pass")!;
        return new SeasonPassConfig
        {
            StarterPassDurtaion = sheet.starterDays,
            ResetDays = sheet.resetDays,
            PoolStarterSeasonRewards = sheet.starter.ConvertAll(pass => Make(sheet, pass)),
            PoolSeasonRewards = sheet.regular.ConvertAll(pass => Make(sheet, pass)),
        };
    }

    public IEnumerable<string> Paths(Type type) => type == typeof(DataAsset) ? [SeasonPassConfig.PATH_FILE] : [];

    private static SeasonPassRewardList Make(SeasonPassSheet sheet, SeasonPassSheet.Pass pass)
    {
        var (free, premium, super) = (ItemText.Read(pass.free), ItemText.Read(pass.premium), ItemText.Read(pass.super));
        return new()
        {
            vipPointSeasonPass = sheet.premiumPoints,
            vipPointSeasonPassSuper = sheet.superPoints,
            PromoPremium = sheet.premiumPromoted,
            PromoSuperPremium = sheet.superPromoted,
            rewards = [.. Enumerable.Range(0, StepsInTrack * Rounds).Select(step => new SeasonPassReward
            {
                Index = step,
                freeReward = At(free, step, []),
                premiumReward = At(premium, step, sheet.premiumPerks),
                superPremiumReward = At(super, step, sheet.superPerks),
            })],
        };
    }

    private static RewardInfo At(List<(ItemInfo.ItemID Item, int Number)> track, int step, Dictionary<int, ItemInfo.ItemID> perks)
    {
        if (perks.TryGetValue(step + 1, out var perk))
            return new(perk, 1, false);
        var (item, number) = track[step % track.Count];
        number *= step / StepsInTrack + 1;
        return item == ItemInfo.ItemID.gold
            ? new(item, GameInformation.instance.cashShopInfo.GoldIn(number), false) { extentData = number.ToString(CultureInfo.InvariantCulture) }
            : new(item, number, false);
    }
}

public partial class GameInformation
{
    public SeasonPassConfig SeasonPassConfig => Assets.Load<SeasonPassConfig>(SeasonPassConfig.PATH_FILE)!;

    /// <summary>Of the player's pass; null without a save.</summary>
    public SeasonPassRewardList? GetCurrentSeasonRewardList() =>
        DataManager.Instance?.playerData.seasonPassData is { } pass ? SeasonPassConfig.GetRewardList(pass.StarterPassStatus == 1, pass.operatingSeason) : null;
}
