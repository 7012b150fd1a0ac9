/*
 * Checks how running events change the chances of drones from eggs. Each test writes event
 * settings as JSON, puts the event into the save and opens eggs through
 * UtilitiesForWebserviceOffline, which finds the event there. Weights of zero or of enormous size
 * make the draws predictable.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class DropRateTests : IDisposable
{
    private readonly World world = new(1);
    /// <summary>
    /// Initializers run from top to bottom: the World has to come first, then the save and the egg
    /// pool read from the game's data.
    /// </summary>
    private readonly DataManager save = DataManager.Instance = new();
    private readonly RewardCollectInfo eggs = GameInformation.instance.listResourceInfo.shopEvent21EggRewardInfo;

    public void Dispose() => world.Dispose();

    [Fact]
    public void ADroneGetsLikelierUntilItComes()
    {
        var wanted = eggs.poolRewardPet[0].petType;
        // The weight is the base plus the delta for each miss: 0 at first, so the drone cannot
        // come, then 100000000, which outweighs the rest.
        string settings = $$"""{ "overridenPets": [{ "petType": "{{wanted}}", "weightBase": 0, "weightDelta": 100000000 }] }""";
        var game = new MetaEvent_21_Data(new() { eventType = IEventData.Type.MetaEvent_21, data = settings, timeStart = "2000-01-01T00:00:00Z", timeExpire = "2999-01-01T00:00:00Z" });
        save.metaEvent_21_Data = game;
        game.available = true;
        float before = eggs.poolRewardPet[0].weight;
        var drawn = new List<IPetInfo.PetType>();
        for (int i = 0; i < 4; i++)
        {
            // The next line of this loop reads the settings anew, and the count of misses has to
            // survive that.
            drawn.AddRange(UtilitiesForWebserviceOffline.OpenPetEgg(ItemInfo.ItemID.petEgg3, eggs, null, false).Select(reward => reward.pet.petType));
            // The description comes again with every login.
            game.InitDataFromJsonString();
            game.available = true;
        }
        // A hit sets the count back to zero, so misses and hits alternate.
        Assert.Equal([false, true, false, true], drawn.Select(type => type == wanted));
        // The chances belong to the event; the shared pool must keep its own weight.
        Assert.Equal((before, 0), (eggs.poolRewardPet[0].weight, game.petWeights[0].count));
    }

    [Fact]
    public void AnEventGivesTheEggOtherChances()
    {
        var only = eggs.poolRewardPet[^1].petType;
        // Gives weight 0 to every kind but the last. That one is not listed and keeps its normal
        // weight, so nothing else can be drawn.
        var others = eggs.poolRewardPet.FindAll(drone => drone.petType != only).Select(drone => $$"""{ "petType": "{{drone.petType}}", "weight": 0 }""");
        save.metaEvent_06_Data = new(new()
        {
            eventType = IEventData.Type.MetaEvent_06,
            data = $$"""{ "listRewardsConfigInNormalPetEgg": [{{string.Join(',', others)}}] }""",
            timeStart = "2000-01-01T00:00:00Z",
            timeExpire = "2999-01-01T00:00:00Z",
        });
        for (int i = 0; i < 5; i++)
            Assert.Equal(only, Assert.Single(UtilitiesForWebserviceOffline.OpenPetEgg(ItemInfo.ItemID.petEgg1, eggs, null, false)).pet.petType);
        // The event's list applies to petEgg1 but not to petEgg2, so among twenty of these another
        // drone has to turn up.
        Assert.Contains(Enumerable.Range(0, 20), _ => UtilitiesForWebserviceOffline.OpenPetEgg(ItemInfo.ItemID.petEgg2, eggs, null, false)[0].pet.petType != only);
    }
}
