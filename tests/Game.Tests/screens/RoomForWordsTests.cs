using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>A tour sees the few cards that it happens to open. Here each is opened: what one ship, drone or piece has to say finds room on it.</summary>
public sealed class RoomForWordsTests : IDisposable
{
    private readonly World world = new(seed: 1);
    private readonly SortedSet<string> cramped = [];

    private static DataManager Save => DataManager.Instance;

    private static PopupManager Popups => PopupManager.Instance;

    private static MainMenuScreenController Menu => MainMenuScreenController.Current;

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData("en")]
    [InlineData("es")]
    [InlineData("pt")]
    [InlineData("vi")]
    [InlineData("ja")]
    [InlineData("ko")]
    [InlineData("zh-CN")]
    public void EveryCardHasRoomForItsWords(string language)
    {
        Languages.Speak(language);
        Scenes.LoadNow("gallery/full-bag");
        world.Frames(30);
        foreach (var kind in DOListPet.Instance.ListPetData)
        {
            var drone = Save.petData.CreateNewPet(kind.petType, kind.rarityValue);
            Save.petData.listPetDetail.Add(drone);
            Read(() => DroneSteps.Open(drone, [drone]));
            Read(() => Popups.CreatePopupPetInfo(drone));
            Save.petData.listPetDetail.Remove(drone);
        }
        foreach (var ship in Save.mountData.listMountDetail)
        {
            Read(() => Menu.Open<UIUpgradeScreen>("screens/hangar", hangar => (hangar.currentTab, hangar.forceOpenMountDetail) = (UIUpgradeScreen.Tab.Ship, ship)));
            Read(() => Popups.Open<UIPanelShipInfo_Controller>("popups/ship-skills", popup => popup.Init(ship)));
            Read(() => Popups.Open<PopupShipStarInfo>("popups/star-info", popup => popup.Init(ship)));
            Read(() => Popups.CreatePopupShipInfo(ship));
        }
        var host = Menu.Object.GetInChildren<IGearHost>(includeInactive: true);
        foreach (var kind in DOListItem.Instance.ListItemData.OfType<EquipmentInfo>())
        {
            var piece = UtilitiesForWebserviceOffline.CreateNewEquipmentDetail(kind.id, Rarity.Legendary_2, new Random(1));
            Save.inventoryData.AddEquipment(piece, null);
            Read(() =>
            {
                Menu.GoToScreen(ScreenID.PombrelDetailEquipment);
                world.Frames(3);
                host.Open(piece);
            });
            Save.inventoryData.equipments.Remove(piece);
        }
        foreach (var achievement in Save.achievementData.achievements)
            Read(() => Popups.Open<AchievementDetailPanelController>("popups/achievement", popup => popup.Init(achievement, _ => { })));
        foreach (int map in Enumerable.Range(0, StoryCatalogue.MapCount))
            Read(() => Popups.Open<UIPanelStoryMapDetail>("popups/stage", popup => popup.Init(map)));
        Assert.Empty(world.Log.Errors);
        Assert.True(cramped.Count == 0, string.Join('\n', cramped));
    }

    private void Read(Action open)
    {
        Popups.CloseAll();
        Menu.GoHome();
        world.Frames(20);
        open();
        world.Frames(3);
        Assert.True(Popups.HasActivePopup || Menu.Place != null);
        var texts = new List<Text>();
        world.Root.GetAllInChildren(texts);
        cramped.UnionWith(texts.Where(text => text.Content != "" && !text.Fits).Select(text => $"{text.Object.Parent.Name}/{text.Object.Name}: {text.Content}"));
    }
}
