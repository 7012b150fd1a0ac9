/*
 * Fills the list of partners from leaderboard rows and checks who is offered, in which order and
 * with what squad. Rows are built by the two Row helpers, the longer of which writes ship and
 * drone as JSON.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class PartnerTests
{
    /// <summary>Usable friends come first, then the strongest; what the game cannot read is left out, and the mentor is always there.</summary>
    [Fact]
    public void FriendsOfferTheirSquads()
    {
        using var world = new World(1);
        DataManager.Instance = new();
        // The player's own row, the one without a ship, the unreadable one and the one with an
        // unknown ship must drop out.
        ListPartnerInfo.Friends =
        [
            Row(DataManager.Instance.playerData.userId, ship: 1, stars: 9), Row("none"), Row("nonsense", "{ no ship"), Row("newer", ship: 9999, stars: 9),
            Row("asleep", ship: 2, stars: 9, isFree: false), Row("young", ship: 3, stars: 1), Row("old", ship: 4, stars: 5, level: 9999),
        ];
        ListPartnerInfo.Init();
        // "asleep" has nine stars but cannot help now, so it comes after "young" with one.
        Assert.Equal(["old", ListPartnerInfo.Mentor, "young", "asleep"], ListPartnerInfo.partnersInfo.Select(partner => partner.playerID));
        var old = ListPartnerInfo.partnersInfo[0];
        // Level 9999 is cut to the highest level that five stars allow.
        Assert.Equal((IMountInfo.MountType.Pombrel_03, MountData.levelMax(5), IPetInfo.PetType.Pet_01), (old.mountDetail.mountType, old.mountDetail.level, old.petOnLeftDetail.petType));
        Assert.Null(old.petOnRightDetail);

        ListPartnerInfo.ClearList();
        ListPartnerInfo.Init();
        // One entry is left, so ClearList has dropped the friends' rows too.
        Assert.Single(ListPartnerInfo.partnersInfo);
    }

    private static WSLeaderBoardItem Row(string id, int ship, int stars, int level = 5, bool isFree = true)
    {
        var row = Row(id, GameJson.Write(new WSMountDetail { mountType = (IMountInfo.MountType)ship, levelEvolution = stars, level = level }));
        row.leftPetDetail = GameJson.Write(new WSPetDetail { petType = IPetInfo.PetType.Pet_01, level = 3 });
        row.canRequestHelp = isFree;
        return row;
    }

    private static WSLeaderBoardItem Row(string id, string ship = "") => new() { playerId = id, name = id, pombrelDetail = ship };
}
