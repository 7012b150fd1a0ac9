using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class OpeningTests : IDisposable
{
    private readonly World world = new(1);
    private readonly Hand hand;
    private readonly List<string> told = [];

    public OpeningTests()
    {
        DataManager.ResetToDefault();
        hand = new(world);
        world.Clock.Scale = 0;
    }

    private static PetData Drones => DataManager.Instance.petData;

    private static SceneObject Panel => PopupManager.Instance.Object.GetInChildren<PopupOpened>()?.Object.Find("Panel/Sheet");

    private static string Title => Panel.Find("Title/Label").Get<Text>().Content;

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    [Theory]
    [InlineData(ItemInfo.ItemID.petEgg1, "P3:2", "drone-hatched", 1)]
    [InlineData(ItemInfo.ItemID.petEgg1, "P3:5", "egg-open", 4)]
    [InlineData(ItemInfo.ItemID.petEgg2, "P3:4 P5:2 P7:3", "egg-ten", 3)]
    [InlineData(ItemInfo.ItemID.equipmentEgg1, "E1:3", "chest-open", 2)]
    [InlineData(ItemInfo.ItemID.equipmentEgg1, "E1:1 E2:5 E3:1", "chest-ten", 4)]
    [InlineData(ItemInfo.ItemID.goldEgg, "I0:900 I1:5 I0:100", "egg-open", 2)]
    [InlineData(ItemInfo.ItemID.goldEgg, "I0:900 P3:2", "drone-hatched", 1)]
    public void TheBestComesLastAndSaysHowItOpens(ItemInfo.ItemID from, string goods, string moment, int steps)
    {
        var opening = new Opening([.. goods.Split(' ').Select(Read)], from);
        Assert.Equal((moment, steps), (opening.Moment, opening.Steps));
        if (opening.Best != null)
            Assert.Same(opening.Goods[^1], opening.Best);
        else
            Assert.Equal([5, 1000], opening.Goods.Select(thing => thing.item.quantity).Order());
    }

    [Fact]
    public void ItOpensByItselfAndCallsBackOnce()
    {
        PopupManager.Instance.ShowOpening(new([Give(IPetInfo.PetType.Pet_03)]), () => told.Add("closed"));
        hand.Wait(3.5f);
        Assert.Equal("A new drone!", Title);
        hand.Press(Key.Enter);
        hand.Wait(0.5f);
        PopupManager.Instance.ShowOpening(new([Give(IPetInfo.PetType.Pet_03)]), () => told.Add("closed"));
        hand.Wait(3.5f);
        Assert.Equal("One more Pod", Title);
        hand.Press(Key.Escape);
        hand.Wait(0.5f);
        Assert.Equal(["closed", "closed"], told);
        Assert.Equal("", PressBackKeyController.instance.GetCurrentKeyBackStack());
    }

    /// <summary>There was no room for anything that came.</summary>
    [Fact]
    public void WhoHasOnlyLettersToLookAtIsToldOfThem()
    {
        ClaimRewardHelper.Instance.Sent.Add(Read("P3:2"));
        PopupManager.Instance.ShowOpening(new([]), () => told.Add("closed"));
        Assert.Equal((1, false, true), (told.Count, ClaimRewardHelper.Instance.mailChanged, DataManager.Instance.mailBoxData.hasNews));
    }

    [Fact]
    public void APressBringsEverythingAndTheNextOnesCanFollow()
    {
        var ten = Enumerable.Range(1, 10).Select(number => Read($"P{number}:4")).ToList();
        PopupManager.Instance.ShowOpening(new(ten) { Again = () => ("Open 10", () => told.Add("again")) }, () => told.Add("closed"));
        hand.Wait(0.6f);
        Assert.False(Panel.ActiveInScene);
        hand.Press(Key.Space);
        hand.Wait(0.6f);
        Assert.True(Panel.ActiveInScene);
        Assert.Equal(9, Panel.Find("Several/Plate/List/Content").Children.Count(cell => cell.Active));
        hand.Click(Panel.Find("Buttons/Again"));
        hand.Wait(0.5f);
        Assert.Equal(["closed", "again"], told);
        Assert.False(PopupManager.Instance.HasActivePopup);
    }

    [Fact]
    public void NothingInItNeedsNoAnswer()
    {
        Assert.True(PopupManager.Instance.ShowOpening(new([]), () => told.Add("closed")).IsDone);
        Assert.Equal(["closed"], told);
    }

    /// <summary>"P3:2" a drone of two stars, "E1:4" a piece of gear, "I0:900" an item.</summary>
    private static WSRewardData Read(string text)
    {
        var (kind, parts) = (text[0], text[1..].Split(':').Select(int.Parse).ToArray());
        return kind switch
        {
            'P' => new(new WSPetDetail { petType = (IPetInfo.PetType)parts[0], levelEvolution = parts[1] }),
            'E' => new(new EquipmentItemData(ItemInfo.ItemID.Equipment_Weapon_01 + parts[0], (Rarity)(parts[1] - 1))),
            _ => new(new StackableItemData((ItemInfo.ItemID)parts[0], parts[1])),
        };
    }

    private static WSRewardData Give(IPetInfo.PetType type)
    {
        var drone = new PetDetail(type, Guid.NewGuid().ToString(), 2, isNew: true);
        Drones.listPetDetail.Add(drone);
        return new(new WSPetDetail { petType = type, levelEvolution = 2, id = drone.id });
    }
}
