using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What the shop remembers.</summary>
public partial class ShopData : IHomeFeature
{
    /// <summary>Chapters whose pack the player has had.</summary>
    public List<int> boughtChapterPack = [];

    /// <summary>The highest chapter whose pack the player has looked at.</summary>
    public int lastSawChapterPack = -1;

    /// <summary>Lost battles of the story until such packs are shown by themselves.</summary>
    public int loseBattleCountToShowChapterPack;

    public SuperBonusData superBonusData = new();

    /// <summary>Comes next as <see cref="FreeEgg"/>.</summary>
    public ItemInfo.ItemID currentFreeEggId = ItemInfo.ItemID.petEgg1;

    /// <summary>One for nothing now and then, each time another kind. The shop has a row for each kind instead; the gallery gives this one.</summary>
    public Deal FreeEgg => new("free-egg", currentFreeEggId)
    {
        Goods = [new(currentFreeEggId, 1)],
        Left = () => FreeOffers.AnyEgg.IsOpen ? 1 : 0,
        Next = () => FreeOffers.AnyEgg.Next,
        Mark = () =>
        {
            FreeOffers.AnyEgg.Use();
            currentFreeEggId = Weightable.Randomize(GameInformation.instance.shopInfo.freeEggIdAndWeights.FindAll(egg => egg.itemId != currentFreeEggId))?.itemId ?? currentFreeEggId;
        },
    };

    /// <summary>The packs on offer, in the order of the chapters.</summary>
    public List<ChapterPackInfo> GetCurrentChapterPacks() => GameInformation.instance.GetchapterPackInfos().FindAll(pack => StoreGoods.Find(pack.FullPackId) is { IsOpen: true });

    public bool BoughtChapterPack(int chapter) => boughtChapterPack.Contains(chapter);

    public void AddBoughtChapterPack(int chapter)
    {
        if (!BoughtChapterPack(chapter))
            boughtChapterPack.Add(chapter);
    }

    public void LookAtChapterPack(ChapterPackInfo pack) => lastSawChapterPack = Math.Max(lastSawChapterPack, pack.chapter);

    public void RefreshLoseBattleToShowChapterPack()
    {
        int least = RemoteTables.Read(FirebaseRemoteConfigKey.kLoseTimeAutoPopupChapterPackMin, 3), most = RemoteTables.Read(FirebaseRemoteConfigKey.kLoseTimeAutoPopupChapterPackMax, 5);
        loseBattleCountToShowChapterPack = World.Current.Random.Range(least, Math.Max(least, most) + 1);
    }

    public void InitData(Random randomizer)
    {
        dailyShopV2 = new() { refreshTimeLeft = Table.refreshFreeTimeLeft };
        Restock(randomizer);
        ValidateGuarantee();
    }

    public void ValidateData()
    {
        GameInformation.instance.shopInfo.SyncRemoteConfig();
        ValidateToday();
        ValidateGuarantee();
        superBonusData ??= new();
        superBonusData.CheckAndRefreshRewardForNewWeek();
    }

    public void CheckAndFixDateTimeBug()
    {
        dailyShopV2.CheckAndFixDateTimeBug();
        superBonusData.CheckAndFixDateTimeBug();
    }
}
