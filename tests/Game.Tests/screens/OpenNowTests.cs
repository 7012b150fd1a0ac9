using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>What is offered can be used at once by who stands there.</summary>
public sealed class OpenNowTests : IDisposable
{
    private readonly World world = new(1);

    public OpenNowTests() => world.Clock.Trusted = static () => new(2026, 2, 24, 16, 0, 0);

    private static DataManager Save => DataManager.Instance;

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    [Theory]
    [InlineData(8, false)]
    [InlineData(9, true)]
    public void HomeOffersGearOnceItIsOpen(int map, bool isOffered)
    {
        new SceneObject("Player").Add(new SamplePlayer { map = map });
        Save.playerData.Gold = 0;
        Save.mountData.currentMountDetail.UnEquipAllEquipmentWithOutCheckDps();
        Save.inventoryData.AddEquipment(new(ItemInfo.ItemID.Equipment_Weapon_01, Rarity.Common) { isNew = true }, null);
        Assert.Equal(isOffered, Save.mountData.currentMountDetail.NewGear != null);
    }

    /// <summary>What opens the place stands there instead.</summary>
    [Fact]
    public void AchievementsLeadNowhereThatIsClosed()
    {
        new SceneObject("Player").Add(new SamplePlayer { map = 3 });
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        MainMenuScreenController.Current.Open<MissionListController>("screens/missions", static window => window.forceOpenTab = MissionListController.MissionsTabID.Achievement);
        new Hand(world).Wait(1);
        var rows = new List<AchievementRowController>();
        world.Root.GetAllInChildren(rows);
        Assert.Contains(rows, static row => row.Object.Find("Closed") is { Active: true } closed && closed.Find("Condition")!.Get<Text>()!.Content != "");
        Assert.All(rows.FindAll(static row => row.Object.Find("Go") is { Active: true }), static row => Assert.True(
            MainMenuScreenController.CanGoTo(UIAchievement_Controller.GetScreenIdFromAchievementType(row.achievementDetail.GetAchievementInfoFromListAll()!.type))));
    }
}
