using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>Gear with mouse and keys on the real screens.</summary>
public sealed class GearTests : IDisposable
{
    private readonly World world = new(seed: 1);
    private readonly Hand hand;

    public GearTests() => hand = new(world);

    private static DataManager Save => DataManager.Instance;

    private static InventoryData Bag => Save.inventoryData;

    private static MountDetail Ship => Save.mountData.currentMountDetail;

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    [Fact]
    public void APieceIsPutOnTakenOffAndSold()
    {
        OpenGear();
        var (worn, free) = (Ship.weaponDatas[0], Bag.equipments.Find(piece => piece.myInfo.ItemType == ItemType.Weapon && !piece.IsWorn));
        ClickPiece(free);
        // An empty side is there: the card proposes it, and Enter agrees.
        hand.Press(Key.Enter);
        hand.Wait(1.5f);
        Assert.Equal([worn, free], Ship.weaponDatas);
        Assert.Equal(free, Slots()[3].equipmentDetail);

        ClickPiece(free);
        hand.Click(Popup("Buttons/Wear"));
        hand.Wait(1.5f);
        Assert.Equal([worn, null], Ship.weaponDatas);
        Assert.Null(Slots()[3].equipmentDetail);

        int gold = Save.playerData.gold;
        ClickPiece(worn);
        hand.Click(Popup("Buttons/Sell"));
        hand.Wait(0.5f);
        // It is gone for good: Enter says no, and so does Escape.
        hand.Press(Key.Enter);
        hand.Wait(0.5f);
        Assert.Contains(worn, Bag.equipments);
        hand.Click(Popup("Buttons/Sell"));
        hand.Wait(0.5f);
        hand.Click(World.Current.Root.FindDeep("Submit", includeInactive: false));
        hand.Wait(2);
        Assert.DoesNotContain(worn, Bag.equipments);
        Assert.Equal((gold + worn.GetSalePrice(), null), (Save.playerData.gold, Ship.weaponDatas[0]));
        Assert.False(PopupManager.Instance.HasActivePopup);
    }

    [Fact]
    public void ThePieceThatWouldGiveWayTellsOfItself()
    {
        OpenGear();
        var worn = Ship.weaponDatas[0];
        var free = Bag.equipments.Find(piece => piece.myInfo.ItemType == ItemType.Weapon && !piece.IsWorn);
        ClickPiece(free);
        hand.Click(Popup("Compare/Places/Left"));
        hand.Wait(0.6f);
        hand.Click(Popup("Compare/Worn now"));
        hand.Wait(1);
        var cards = new List<UIMountDetailEquipmentDetail_Controller>();
        PopupManager.Instance.Object.GetAllInChildren(cards);
        Assert.Equal([free, worn], cards.ConvertAll(static card => card.Piece));
        // Taken off there, it is no longer compared.
        hand.Click(cards[1].Object.Find("Panel/Buttons/Wear"));
        hand.Wait(1.5f);
        Assert.Null(Ship.weaponDatas[0]);
        Assert.False(Popup("Compare/Worn now").Get<Button>().IsUsable);
        hand.Press(Key.Escape);
        hand.Wait(1);
        Assert.False(PopupManager.Instance.HasActivePopup);
    }

    /// <summary>A stat that tells no value is gained or lost; by how much it is better says nothing.</summary>
    [Theory]
    [InlineData(EquipmentItemStatId.Immune, 1.2f, 1.2f, "+")]
    [InlineData(EquipmentItemStatId.Immune, 0, -1.2f, "−")]
    [InlineData(EquipmentItemStatId.Immune, 1.2f, 0.2f, "")]
    [InlineData(EquipmentItemStatId.IncreaseGold, 12, 12, "+12")]
    public void WhatAPieceChangesIsToldAsItsStatIs(EquipmentItemStatId stat, float value, float difference, string told)
    {
        OpenGear();
        ClickPiece(Bag.equipments.Find(piece => !piece.IsWorn));
        var row = World.Current.Root.GetInChildren<GearStatRow>();
        row.Show(stat, value, difference);
        Assert.Equal(told, row.Object.Find("Change").Get<Text>().Content);
    }

    [Fact]
    public void TheBestIsPutOnAndEverythingTakenOff()
    {
        OpenGear();
        hand.Press(Key.Enter);
        hand.Wait(2);
        Assert.Equal(6, Ship.WornEquipment.Count());
        Assert.Equal(Ship.WornEquipment.Select(piece => piece.id).Order(), Slots().Select(slot => slot.equipmentDetail.id).Order());
        hand.Click(Find("Pages/gear/Take off"));
        hand.Wait(0.6f);
        // Enter keeps it on.
        hand.Press(Key.Enter);
        hand.Wait(0.6f);
        Assert.Equal((6, false), (Ship.WornEquipment.Count(), PopupManager.Instance.HasActivePopup));
        hand.Click(Find("Pages/gear/Take off"));
        hand.Wait(0.5f);
        hand.Click(World.Current.Root.FindDeep("Submit", includeInactive: false));
        hand.Wait(1);
        Assert.Empty(Ship.WornEquipment);
        Assert.All(Slots(), slot => Assert.Null(slot.equipmentDetail));
    }

    /// <summary>A pale button says why.</summary>
    [Fact]
    public void WhoWearsNothingOrHasTheTopLevelIsToldSo()
    {
        OpenGear();
        var piece = Ship.weaponDatas[0];
        piece.level = EquipmentItemData.levelMax;
        ClickPiece(piece);
        hand.Click(Popup("Buttons/Upgrade"));
        Assert.Equal(Terms.Get("Error/MaxLevel"), Told());
        hand.Press(Key.Escape);
        hand.Wait(4);
        (piece.level, Bag.equipments) = (0, [piece]);
        GearSteps.Upgrade(piece, []);
        hand.Wait(1);
        hand.Click(World.Current.Root.FindDeep("Given 1", includeInactive: false));
        Assert.Equal(Terms.Get("UI/NoEquipmentAvailable"), Told());
        hand.Press(Key.Escape);
        Ship.UnEquipAllEquipment();
        Bag.equipments.Clear();
        hand.Wait(4);
        hand.Click(Find("Pages/gear/Take off"));
        Assert.Equal(Terms.Get("UI/WearNothing"), Told());
        hand.Wait(4);
        hand.Click(Find("Pages/gear/Best"));
        Assert.Equal(Terms.Get("UI/NoEquipmentAvailable"), Told());

        static string Told() => PopupManager.Instance.Object.GetInChildren<ToastController>()?.Words;
    }

    /// <summary>Chosen by hand and by the empty places; the price is gone however it ends.</summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(17, false)]
    public void AnUpgradeCostsWhatItSays(int level, bool isWon)
    {
        OpenGear();
        var piece = Ship.weaponDatas[0];
        piece.level = level;
        (Save.playerData.gold, Save.playerData.diamond) = (20_000, 12);
        ClickPiece(piece);
        hand.Click(Popup("Buttons/Upgrade"));
        hand.Wait(0.5f);
        int pieces = Bag.totalEquipment, gold = piece.GoldNeedToUpgrade();
        var stat = World.Current.Root.GetInChildren<GearEstimate>().Object.FindDeep("Primary").Find("Now").Get<Text>();
        string before = stat.Content;
        // Without pieces the button says what it lacks; when it has been pressed it says nothing.
        hand.Click(Upgrade("Upgrade"));
        var toast = PopupManager.Instance.Object.GetInChildren<ToastController>();
        Assert.Equal(Terms.Get("Error/NotEnoughEquipmentSacrifice"), toast.Words);
        hand.Wait(4);
        hand.Click(Upgrade("Given 1"));
        hand.Click(Row(1));
        hand.Click(Upgrade("Given 3"));
        hand.Click(Upgrade("Given 2"));
        // They keep their places in the list, and go back from there as well.
        hand.Click(Row(1));
        hand.Click(Row(2));
        Assert.Equal([true, true, false], new[] { 0, 1, 2 }.Select(place => Row(place).Find("Piece/Tick").Active));
        hand.Wait(0.5f);
        world.Random = new(1);
        hand.Click(Upgrade("Upgrade"));
        // It is decided and saved before it is shown; a second press buys nothing more.
        Assert.Equal((isWon ? level + 1 : level, pieces - 2, 20_000 - gold, 7), (piece.level, Bag.totalEquipment, Save.playerData.gold, Save.playerData.diamond));
        Assert.False(toast.Object.Active);
        hand.Click(Upgrade("Upgrade"));
        // Who wants to leave hears first how it went.
        hand.Press(Key.Escape);
        hand.Wait(2);
        Assert.Equal(pieces - 2, Bag.totalEquipment);
        Assert.Equal(Terms.Get(isWon ? "UI/UpgradeSuccessfully" : "UI/UpgradeFailed"), Upgrade("Guide").Get<Text>().Content);
        Assert.Equal(before, stat.Content);
        hand.Press(Key.Escape);
        hand.Wait(0.5f);
        Assert.True(Find("Pages/gear").ActiveInScene);

        static SceneObject Row(int place) => Upgrade("List").Get<RecycledList>().RowOf(place);
    }

    [Fact]
    public void ATicketThatMakesNothingLikelierSaysSo()
    {
        OpenGear();
        var (piece, food) = (Ship.weaponDatas[0], Bag.equipments.First(piece => !piece.IsWorn));
        (piece.level, food.level) = (0, 12);
        Save.playerData.SetStackableItemNum(ItemInfo.ItemID.Upgrade_Equipment_Ticket_1, 1);
        GearSteps.Upgrade(piece, [food]);
        hand.Wait(1);
        var ticket = World.Current.Root.GetInChildren<UseUpgradeTicketButton>();
        hand.Click(ticket.Object);
        Assert.Equal((false, Terms.Get("Gear/CannotFail")), (ticket.IsOn, PopupManager.Instance.Object.GetInChildren<ToastController>()?.Words));
    }

    /// <summary>Sold in the shop, to make room for a chest.</summary>
    [Fact]
    public void APieceThatIsGoneCannotBeBettered()
    {
        OpenGear();
        var piece = Ship.weaponDatas[0];
        ClickPiece(piece);
        hand.Click(Popup("Buttons/Upgrade"));
        hand.Wait(0.5f);
        var food = Bag.equipments.Where(other => !other.IsWorn).Take(3).ToList();
        (Save.playerData.Gold, Save.playerData.Diamond) = (90_000, 900);
        var upgrade = piece.NextLevel(food);
        Assert.True(upgrade.IsOpen);
        MainMenuScreenController.instance.GoToScreen(ScreenID.ShopPet);
        hand.Wait(1);
        Assert.NotNull(piece.Sale().Take());
        Assert.Null(upgrade.Take());
        hand.Press(Key.Escape);
        hand.Wait(1.5f);
        Assert.True(Find("Pages/gear").ActiveInScene);
        Assert.All(food, other => Assert.Contains(other, Bag.equipments));
    }

    [Fact]
    public void MailThatDoesNotFitInMakesItsOwnRoom()
    {
        Scenes.LoadNow("gallery/full-bag");
        hand.Wait(1);
        var letter = Save.mailBoxData.listMails.Find(mail => mail.reward?.equipment != null);
        int gold = Save.playerData.gold, before = Bag.totalEquipment;
        Save.mailBoxData.ClaimAndShow(letter);
        hand.Wait(0.5f);
        hand.Press(Key.Escape);
        hand.Wait(0.5f);
        Assert.Contains(letter, Save.mailBoxData.listMails);
        Save.mailBoxData.ClaimAndShow(letter);
        hand.Wait(0.5f);
        hand.Click(Popup("Buttons/Sell"));
        hand.Wait(1);
        Assert.DoesNotContain(letter, Save.mailBoxData.listMails);
        Assert.Contains(letter.reward.equipment, Bag.equipments);
        Assert.True(Save.playerData.gold > gold && Bag.totalEquipment < before);
    }

    [Fact]
    public void ThreeHundredPiecesScrollWithoutLeavingGarbage()
    {
        OpenGear();
        var random = new Random(1);
        var kinds = DOListItem.Instance.ListItemData.OfType<EquipmentInfo>().ToList();
        while (Bag.totalEquipment < 300)
            Bag.AddEquipment(new(kinds[random.Next(kinds.Count)].id, (Rarity)random.Next(7)) { level = random.Next(19), isNew = random.Next(5) == 0 }, null);
        hand.Click(World.Current.Root.FindDeep("Bag", includeInactive: false));
        hand.Wait(1);
        var list = MainMenuScreenController.instance.Object.GetInChildren<GearBagScreen>().Object.Find("Sheet/List").Get<RecycledList>();
        Assert.Equal(300, list.Count);
        Scroll();
        // Something else may fall into one of the rounds; what scrolling leaves behind is in each of them.
        long least = long.MaxValue;
        for (int round = 0; round < 4 && least > 5000; round++)
        {
            long still = Garbage(() =>
            {
                for (int i = 0; i < 600; i++)
                    world.Frame();
            });
            least = Math.Min(least, Garbage(Scroll) - still);
        }
        Assert.InRange(least, long.MinValue, 5000);

        static long Garbage(Action act)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            act();
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }

        void Scroll()
        {
            for (int i = 0; i < 600; i++)
            {
                list.View.VerticalNormalizedPosition = 1 - MathF.Abs(i - 300) / 300f;
                world.Frame();
            }
        }
    }

    private static SceneObject Find(string path) => MainMenuScreenController.instance.Object.GetInChildren<UIUpgradeScreen>(includeInactive: true).Object.Find(path);

    private static SceneObject Upgrade(string name) => MainMenuScreenController.instance.Object.GetInChildren<UIMountDetailEquipmentUpgrade_Controller>().Object.Find($"Sheet/{name}");

    private static SceneObject Popup(string path) => World.Current.Root.GetInChildren<IPopupController>().Object.Find($"Panel/{path}");

    private static List<UIMountDetailEquipmentUsingListItem_Controller> Slots()
    {
        var slots = new List<UIMountDetailEquipmentUsingListItem_Controller>();
        Find("Pages/gear").GetAllInChildren(slots);
        return slots;
    }

    private void OpenGear()
    {
        Scenes.LoadNow("gallery/menu");
        hand.Wait(0.5f);
        MainMenuScreenController.instance.Open<UIUpgradeScreen>("screens/hangar", hangar => (hangar.forceOpenMountDetail, hangar.currentTab) = (Ship, UIUpgradeScreen.Tab.Gear));
        hand.Wait(1);
    }

    private void ClickPiece(EquipmentItemData piece)
    {
        hand.Click(((IGearHost)Find("Pages/gear").Get<UIMountDetailEquipmentListController>()).PlaceOf(piece));
        hand.Wait(0.6f);
    }
}
