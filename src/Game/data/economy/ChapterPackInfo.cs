using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A pack that is offered with a chapter of the story.</summary>
public class ChapterPackInfo
{
    public int chapter;

    /// <summary>The discount, as it is shown.</summary>
    public string saleText = "";

    // Ends of the product's id that replace the usual one.
    public string customAndroidId = "";
    public string customIosId = "";

    [Filled]
    public List<WSRewardData> Rewards { get; set; } = [];

    /// <summary>The store's product, by the end of its id.</summary>
    public string Product => string.IsNullOrEmpty(customAndroidId) ? $"packchapter{chapter}" : customAndroidId;

    public string FullPackId => Constant.ProductId(Product);

    /// <summary>Reads "chapter/sale/item:quantity&amp;item:quantity"; null for anything else.</summary>
    public static ChapterPackInfo? Parse(string text) =>
        (text ?? "").Split('/') is [var chapter, var sale, var rewards] && int.TryParse(chapter, out int number)
            ? new() { chapter = number, saleText = sale, Rewards = ItemText.ReadRewards(rewards, '&') }
            : null;
}

public class ChapterPackInfoList : DataAsset
{
    public List<ChapterPackInfo> chapterPackInfos = [];
}
