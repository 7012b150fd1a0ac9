/*
 * Draws eggs, ends the game with or without saving, and starts it again on the same folder, which
 * is what carries the save from one run to the next. A draw that was not saved must come again
 * exactly, and a saved one must be followed by the next.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>Nobody gets another draw by closing the game, or by ending it before it has saved.</summary>
public sealed class DrawTests : IDisposable
{
    private readonly string folder = TestFolder.New();
    private World world = new(1);

    public DrawTests() => DataManager.Init(folder);

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData(ItemInfo.ItemID.petEgg2, RandomProvider.ShopEgg)]
    [InlineData(ItemInfo.ItemID.equipmentEgg2, RandomProvider.ShopEquipment)]
    public void DrawsGoOnAfterARestart(ItemInfo.ItemID egg, string source)
    {
        Open();
        Restart(saves: true);
        var inOneRun = Enumerable.Range(0, 6).Select(_ => Open()).ToList();
        // Draws that were all alike would match after a restart and prove nothing.
        Assert.True(inOneRun.Distinct().Count() > 3);

        // Back to the save with one draw made; each round then loses a draw, repeats it and saves,
        // so it moves on by one.
        Restart(saves: false);
        foreach (string expected in inOneRun)
        {
            Assert.Equal(expected, Open());
            // The program is killed: neither the egg nor the draw has happened.
            Restart(saves: false);
            Assert.Equal(expected, Open());
            Restart(saves: true);
        }

        string Open() => string.Join(' ', UtilitiesForWebserviceOffline.CreateRewardsWhenBuyEgg(egg, DataManager.Instance.randomProvider.GetOrCreateNewRandomObject(source), true)
            .Select(reward => $"{reward} {reward.pet?.levelEvolution} {reward.equipment?.rarity} {reward.equipment?.primaryStat?.value}"));
    }

    private void Restart(bool saves)
    {
        if (saves)
            DataManager.Save(false, true);
        world.Dispose();
        world = new(1);
        DataManager.Init(folder);
    }
}
