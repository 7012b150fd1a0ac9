/*
 * Checks the values that guns, ships, stars and texts get from the game's data. The gun and star
 * group tests build small objects by hand, so their numbers can be worked out here. The others
 * open a World first, because they read the loaded lists through static instances. The story test
 * also changes the current save, so it resets that for each ship.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public class CatalogueTests
{
    /// <summary>
    /// Damage is basicDamage plus additionalDamage for each level, and index 0 is level 1: 10 + 2 *
    /// 1 = 12, and at index 29 10 + 2 * 30 = 70.
    /// </summary>
    [Fact]
    public void AGunKnowsItsValuesForMoreLevelsThanItsTableHas()
    {
        using var world = new World(1);
        var gun = new GunInfo { basicDamage = 10, additionalDamage = 2, additionalArmorPierceDamage = 0.5f, bulletsInfo = [new() { pathBulletPrefab = "battle/bullets/ally" }] };
        var detail = new GunValueDetail(gun, 20);
        Assert.Equal(12, detail.gunsLevelDetail[0].damage);
        Assert.Equal(2, detail.gunsLevelDetail[2].armorPierceDamage);
        Assert.Equal(70, detail.gunsLevelDetail[29].damage);
        Assert.Null(detail.gunsLevelDetail[18].bulletPrefab);
        // Bullets begin at index 19, level 20, which is the number given to the constructor. The
        // single bullet entry has to serve the levels after it too.
        Assert.All(detail.gunsLevelDetail[19..30], level => Assert.NotNull(level.bulletPrefab));
        // Filling in the later levels must not add entries to the gun's own list, which other
        // users of the same GunInfo would see.
        Assert.Single(gun.bulletsInfo);
    }

    /// <summary>
    /// A group holds five stars, so 6 is the first star of the second group. Three groups end at
    /// 15; 21 has no group, and its count runs on from there: 21 - 15 = 6.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(5, 0, 5)]
    [InlineData(6, 1, 1)]
    [InlineData(15, 2, 5)]
    [InlineData(21, -1, 6)]
    public void StarsAreShownInGroups(int stars, int group, int within)
    {
        var groups = new StarEvolutionSO { ListStarDefs = [new(), new(), new()] };
        // The three groups are equally empty, so only a comparison by reference can tell which one
        // came back.
        Assert.Same(group < 0 ? null : groups.ListStarDefs[group], groups.GetStarDefine(stars));
        Assert.Equal(within, groups.GetLevelEvolutionRatio(stars));
    }

    [Theory]
    [InlineData("en")]
    [InlineData("es")]
    [InlineData("pt")]
    [InlineData("vi")]
    [InlineData("ja")]
    [InlineData("ko")]
    [InlineData("zh-CN")]
    public void PacksThingsEventsAndMissionsHaveNamesOfTheirOwn(string language)
    {
        using var world = new World(1);
        Languages.Speak(language);
        var sheet = Assets.Load<OfferSheet>("offers");
        // Only packs whose id begins with the family of a listed kind count here.
        string[] packs = [.. sheet.packs.Where(pack => sheet.kinds.Exists(kind => pack.id.StartsWith(kind.Family, StringComparison.Ordinal))).Select(pack => Terms.Get("Offer/" + pack.id))];
        // Some items are letters that bring such a pack.
        string[] things = [.. Enum.GetValues<ItemInfo.ItemID>().Where(item => ItemInfo.ProductOf(item) == null).Select(item => DOListItem.Instance.GetItemInfo(item)?.myName).OfType<string>().Distinct()];
        string[] events = [.. Assets.Load<EventSheet>("events/list").events.Keys.Select(type => Terms.Get($"Events/{type}_Name"))];
        string[] missions = [.. Assets.Load<MissionSheet>("missions")!.texts.Keys.Select(kind => Terms.Get("MissionDesc/" + kind))];
        // An empty list would pass the check for distinct names, so a filter that matches nothing
        // has to fail here.
        Assert.NotEmpty(packs);
        // Items that share a name among themselves were merged above, so an item fails only by
        // clashing with another category. Packs, events and missions must differ within their own
        // list as well.
        Assert.Distinct([.. packs, .. things, .. events, .. missions]);
    }

    /// <summary>As the list of stars tells it.</summary>
    [Fact]
    public void EachStarOfAShipBringsWhatItsTextSays()
    {
        using var world = new World(1);
        foreach (var ship in DOListShip.Instance.ListShipData)
        {
            // Starts one above the stars the ship comes with, since each step is compared with the
            // one before it.
            for (int stars = ship.basicLevelEvolution + 1; stars <= MountData.levelEvolutionMax; stars++)
            {
                Assert.True(MountData.GrowthValue(stars) > MountData.GrowthValue(stars - 1) && MountData.levelMax(stars) > MountData.levelMax(stars - 1));
                // Each even star unlocks exactly one effect and each odd star none.
                Assert.Equal(stars % 2 == 0 ? 1 : 0, ship.bonusEffectData.effectsInfo.Count(effect => effect.levelEvolutionCanBeUnlocked == stars));
            }
        }
    }

    [Fact]
    public void NamesAndDescriptionsAreFilledIn()
    {
        using var world = new World(1);
        var stone = DOListItem.Instance.GetItemInfo(ItemInfo.ItemID.SoulStone_Pombrel_00);
        Assert.Contains(DOListShip.Instance.GetMountInfo(IMountInfo.MountType.Pombrel_00).mountName, stone.myName);
        var ticket = DOListItem.Instance.GetItemInfo(ItemInfo.ItemID.Upgrade_Equipment_Ticket_2);
        Assert.Contains("20%", ticket.description);
        // Read a second time to show that filling in the number still works after the first read.
        Assert.Contains("20%", ticket.description);
    }

    /// <summary>
    /// Throws for a ship without merge data, so call it only for ships that the story unlocks.
    /// </summary>
    private static int StageOf(IMountInfo ship) => GameInformation.instance.unlockShipDataSO.GetMergeShipData(ship.mountType)!.storyStage;

    /// <summary>Too few stars would hold its level down, and a ship at its top has no use for gold.</summary>
    /// <param name="lead">Levels that the ship in play is ahead of its map.</param>
    [Theory]
    [InlineData(-4)]
    [InlineData(4)]
    public void AShipOfTheStoryComesAsStrongAsTheOneInPlay(int lead)
    {
        using var world = new World(1);
        var story = Assets.Load<StorySheet>("story");
        var ships = DOListShip.Instance.listShip.FindAll(ship => ship.supportUnlockByStage).OrderBy(StageOf).ToList();
        // Keeps the loop below from passing because hardly any ship was found.
        Assert.True(ships.Count > 3);
        foreach (var info in ships)
        {
            // Summoning changes the save, so each ship starts from a fresh one, and the ship in
            // play has to be fetched again after the reset.
            DataManager.ResetToDefault();
            var own = DataManager.Instance.mountData.currentMountDetail;
            own.level = story.FittingLevel(StageOf(info)) + lead;
            // Stars are fitted to the level with the lead already added, so the ship in play is a
            // consistent one.
            own.levelEvolution = story.FittingStars(own.level);
            var ship = DataManager.Instance.mountData.GetMountDetail(info.mountType);
            // Taken before the summon: the strength shown for a ship not yet owned must be exactly
            // what the player then gets.
            float promised = CalculateDps.GetBaseDps(ship);
            ship.ForcedSummon();
            Assert.Equal(promised, CalculateDps.GetBaseDps(ship));
            // If the ship in play deals 1000, the new one may deal from 800 to 1600.
            Assert.InRange(CalculateDps.GetBaseDps(ship) / CalculateDps.GetBaseDps(own), 0.8f, 1.6f);
            Assert.True(ship.level < ship.levelMax, info.mountName);
        }
    }
}
