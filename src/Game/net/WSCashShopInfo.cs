using Cindertide.Engine;

namespace Cindertide.Game.Drovemark;

/// <summary>The packs of the cash shop and of the events.</summary>
public class WSCashShopInfo : DataAsset
{
    public List<WSDiamondPack> diamondPacks = [];
    public List<WSWingPack> wingPacks = [];
    public List<WSGoldPack> goldPacks = [];
    public List<WeeklyPackInfo> weeklyPacks = [];
    public List<WSWingPack> EventSVWingPacks = [];
    public List<WSDiamondPack> EventSVTokenPacks = [];
    public List<WSWingPack> EventExpeditionWingPacks = [];
    public List<WSDiamondPack> EventGiftedRoadTokenPacks = [];

    [MayBeEmpty]
    public List<WSDiamondPack> EventExpeditionTokenPacks = [];

    /// <summary>The gold unit of the whole game: what the first gold pack holds. It grows with the story.</summary>
    public int BaseBalancedGoldInShop => goldPacks.Count > 0 ? goldPacks[0].GoldNow : 0;

    /// <summary>Most gold of the game is given in first gold packs.</summary>
    public int GoldIn(float packs) => (int)MathF.Floor(packs * BaseBalancedGoldInShop);
}

public class WSDiamondPack : IJudged
{
    /// <summary>The product of the store.</summary>
    public string packageId = "";

    public List<WSRewardData> rewards = [];

    public virtual IEnumerable<string> Problems() => rewards.Count == 0 ? ["nothing is in the pack"] : [];
}

public class WeeklyPackInfo : WSDiamondPack
{
    /// <summary>Seconds.</summary>
    public int duration;

    public string nameTerm = "", descriptionTerm = "", pathBg = "";

    /// <summary>It begins again by itself until the player stops it.</summary>
    public bool renews;

    /// <summary>Full cans of fuel in it, beside the rewards.</summary>
    public int cans;

    public int durationInDay => duration / 86400;

    public override IEnumerable<string> Problems() => cans > 0 ? [] : base.Problems();
}

/// <summary>Stamina for diamonds.</summary>
public class WSWingPack
{
    public int packageId;
    public int diamond;
    public int wing;
}

/// <summary>Gold for diamonds.</summary>
public class WSGoldPack
{
    public int packageId;
    public int diamond;

    /// <summary>At the start of the story.</summary>
    public int gold;

    /// <summary>What each step of the story adds: from:to:value, from:to:value.</summary>
    public string offsetConfig = "";

    /// <summary>Stages of one step.</summary>
    public int stageRatio = 1;

    public int GoldNow => (int)MathF.Floor(OffsetByStage.At(StageOverrides.GrowthOfGoldPack(packageId) ?? offsetConfig, stageRatio) + gold);
}
