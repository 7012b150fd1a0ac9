#nullable disable
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Makes the tower of trials from maps of the story: each floor is one of two, harder than they are there.</summary>
public sealed class TowerCatalogue : IAssetSource
{
    private const int Floors = 12;
    private const int MapsOfFloor = 2;

    /// <summary>Hit points of the first and the last floor, in those of the story.</summary>
    private const float FirstScale = 1.1f, LastScale = 2;

    public object Make(Type type, string path)
    {
        if (path != MapTowerOfTrialsInfo.PATH_FILE)
            return null;
        var tower = new MapTowerOfTrialsInfo
        {
            nameTerm = "Events/Tower_Title",
            descriptionTerm = "Events/Tower_Desc",
            sloganTerm = "Events/Tower_Slogan",
            diamondForRevive = [10, 20, 30],
        };
        for (int floor = 0; floor < Floors; floor++)
        {
            var pool = new PoolIdMapTowerOfTrialsInfo();
            for (int i = 0; i < MapsOfFloor; i++)
            {
                pool.mapId.Add(tower.listMapInfo.Count);
                tower.listMapInfo.Add(MakeMap(floor, i));
            }
            tower.poolIdInfo.Add(pool);
        }
        return tower;
    }

    public IEnumerable<string> Paths(Type type) => type == typeof(DataAsset) ? [MapTowerOfTrialsInfo.PATH_FILE] : [];

    private static MapInfo MakeMap(int floor, int variant)
    {
        var map = StoryCatalogue.MakeBattle(floor * MapsOfFloor + variant);
        map.gamePlayMode = GamePlayMode.TowerOfTrials;
        map.staminaCost = 1;
        map.mapDetail.hpLevelGenerator.Scale(FirstScale + (LastScale - FirstScale) * floor / (Floors - 1));
        map.rewards =
        [
            new(new StackableItemData(ItemInfo.ItemID.gold, 0, "0.3")),
            new(new StackableItemData(ItemInfo.ItemID.medal, 10 + 2 * floor)),
            new(new StackableItemData(floor % 4 == 3 ? ItemInfo.ItemID.petEgg2 : ItemInfo.ItemID.Random_Shard_Element, floor % 4 == 3 ? 1 : 5 + 2 * floor)),
        ];
        return map;
    }
}
