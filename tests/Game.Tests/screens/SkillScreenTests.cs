/*
 * Drives the skill, partner and soul stone screens of a ship through clicks and key presses, then
 * compares the saved data and the open windows with what should have happened. The constructor
 * builds a World, loads the main menu and stops at the ship's screen, where Open can click its way
 * to the ship panel. The tests set stones, gold, stars and levels directly in the save, act
 * through the hand and find the windows with Popup or below the world's root. Waits between the
 * steps give windows time to open and close, and Dispose fails a test that logged an error.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>The skills of a ship, and its partners, on the real screens.</summary>
public sealed class SkillScreenTests : IDisposable
{
    private readonly World world = new(seed: 1);
    private readonly Hand hand;

    public SkillScreenTests()
    {
        hand = new(world);
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        hand.Wait(0.5f);
        MainMenuScreenController.instance.GoToScreen(ScreenID.PombrelDetail);
        hand.Wait(0.5f);
        (Ship.levelEvolution, Ship.soulStone) = (3, 0);
    }

    private static DataManager Save => DataManager.Instance;

    /// <summary>
    /// Looked up at each use, so it follows the save when another ship becomes the current one.
    /// </summary>
    private static MountDetail Ship => Save.mountData.currentMountDetail;

    public void Dispose()
    {
        // Checked here so that each test also fails on an error that its own asserts do not see.
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    /// <summary>What is missing is told, and nothing is taken.</summary>
    [Theory]
    [InlineData(29, 1000, false)]
    [InlineData(30, 999, false)]
    [InlineData(31, 1001, true)]
    public void ASkillTakesStonesAndGold(int stones, int gold, bool rises)
    {
        (Ship.soulStone, Save.playerData.Gold) = (stones, gold);
        // Taken before the upgrade, and the same object is read afterwards, so the level must rise
        // in place.
        var skill = Ship.activeSkills[0];
        Open();
        hand.Click(Popup<UIPanelShipInfo_Controller>().Object.Find("Panel/Skills/List/Content").Children[0].Find("Upgrade"));
        hand.Wait(0.5f);
        var window = Popup<UIMountDetailUpgradeSkillup_Controller>().Object;
        // Only stones decide whether the button works. With 30 stones and 999 gold it can still be
        // pressed, because missing gold is told after the click.
        Assert.Equal((stones >= 30, stones < 30), (window.Find("Panel/Foot/Upgrade").Get<Button>().Interactable, window.Find("Panel/Ways").Active));
        hand.Click(window.Find("Panel/Foot/Upgrade"));
        hand.Wait(0.5f);
        // The price is 30 stones and 1000 gold: 31 and 1001 leave 1 of each and level 2, while the
        // other two cases keep level 1 and all they had.
        Assert.Equal((rises ? 2 : 1, rises ? 1 : stones, rises ? 1 : gold), (skill.level, Ship.soulStone, Save.playerData.gold));
        // With 29 stones and 1000 gold the click does nothing, so no prompt may come.
        Assert.Equal(gold < 1000, Popup<PromptForMoneyController>() != null);
        hand.Wait(3);
        // The window closes by itself after a success and stays open after a refusal.
        Assert.Equal(!rises, Popup<UIMountDetailUpgradeSkillup_Controller>() != null);
    }

    /// <summary>Gold for it comes from the shop: all that stood open waits there, and goes on.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheWayThroughTheShopLeadsBackToTheSkill(bool comesBack)
    {
        Save.storyModeData.currentMap = 30;
        (Ship.soulStone, Save.playerData.Gold) = (30, 0);
        Open();
        hand.Click(Popup<UIPanelShipInfo_Controller>().Object.Find("Panel/Skills/List/Content").Children[0].Find("Upgrade"));
        hand.Wait(0.5f);
        // Counts real closings of the ship panel, to tell them from its being put aside during the
        // visit to the shop.
        int closed = 0;
        Popup<UIPanelShipInfo_Controller>().onClose += () => closed++;
        hand.Click(Popup<UIMountDetailUpgradeSkillup_Controller>().Object.Find("Panel/Foot/Upgrade"));
        hand.Wait(0.7f);
        hand.Click(Popup<PromptForMoneyController>().Object.FindDeep("Shop"));
        hand.Wait(1);
        // No popup is active in the shop, though the panel has not been closed: the count is still
        // 0 after the way back.
        Assert.Equal((false, ScreenTable.Of(ScreenID.ShopGold)), (PopupManager.Instance.HasActivePopup, MainMenuScreenController.instance.Place));
        // Given directly instead of bought; the test is about the way, not the purchase.
        Save.playerData.Gold = 1000;
        if (!comesBack)
        {
            // Going home gives up the way back, so the waiting panel must now be closed, and
            // exactly once.
            MainMenuScreenController.instance.GoHome();
            hand.Wait(1);
            Assert.Equal((false, 1), (PopupManager.Instance.HasActivePopup, closed));
            return;
        }
        // Escape leaves the shop, and the upgrade window must be there again without another call
        // of Open.
        hand.Press(Key.Escape);
        hand.Wait(1);
        Assert.Equal(0, closed);
        hand.Click(Popup<UIMountDetailUpgradeSkillup_Controller>().Object.Find("Panel/Foot/Upgrade"));
        // Long enough for the upgrade window to close by itself, so the one Escape below reaches
        // the ship panel.
        hand.Wait(4);
        Assert.Equal(2, Ship.activeSkills[0].level);
        hand.Press(Key.Escape);
        hand.Wait(0.5f);
        Assert.Equal((false, 1, ScreenTable.Of(ScreenID.PombrelDetail)), (PopupManager.Instance.HasActivePopup, closed, MainMenuScreenController.instance.Place));
    }

    /// <summary>Each step leads closer to what the three have together.</summary>
    [Fact]
    public void PartnersComeTogether()
    {
        var partners = ShipPartners.Of(Ship);
        // These are the very objects that NextStep compares and returns, so a level set here
        // changes what is asked for.
        var wanted = partners.Levels[0].petDataRequire;
        // Nobody asks for more than stars now, but a table can.
        wanted.ForEach(static drone => drone.level = 5);
        // From here one lack after the other is removed, and NextStep must name the first that
        // remains: the ship's stars, a missing drone, its stars, its level, then flying together.
        Ship.levelEvolution = 1;
        Assert.Equal(PartnerStep.EvolveShip, partners.NextStep(out _));
        Ship.levelEvolution = partners.Levels[0].mountDataRequire.star;
        Assert.Equal(PartnerStep.FindDrone, partners.NextStep(out var next));
        Assert.Equal(wanted[0], next);

        var drones = wanted.ConvertAll(drone => Save.petData.AddNewPet(drone.petType, 1));
        (drones[0].levelEvolution, drones[0].level) = (wanted[0].star, wanted[0].level);
        (drones[1].levelEvolution, drones[1].level) = (wanted[1].star - 1, wanted[1].level);
        // The second drone has its level but one star too few, so merging comes before training.
        Assert.Equal(PartnerStep.MergeDrone, partners.NextStep(out _));
        (drones[1].levelEvolution, drones[1].level) = (wanted[1].star, wanted[1].level - 1);
        // Now the stars are right and the level is 4 of the wanted 5; the increase below removes
        // this last lack.
        Assert.Equal(PartnerStep.TrainDrone, partners.NextStep(out _));
        drones[1].level++;
        // Within reach means that all is met but the drones do not fly together yet, so Reached
        // stays 0 until the button is pressed.
        Assert.Equal((PartnerStep.FlyTogether, 0, 1), (partners.NextStep(out _), partners.Reached, partners.WithinReach));

        // A second one with more stars and no training yet changes nothing.
        Save.petData.AddNewPet(wanted[0].petType, wanted[0].star + 1);
        // A choice by stars alone would take the new drone and ask for training again.
        Assert.Equal((PartnerStep.FlyTogether, 1), (partners.NextStep(out _), partners.WithinReach));

        // Nobody has to look for a drone that is on a hunt.
        TreasureLandV2Data isle = new() { State = TreasureLandV2State.Hunting, TimeEnd = DateTime.MaxValue, Drones = [new(drones[1])] };
        Save.treasureHuntV2Data.TreasureLandDatas.Add(isle);
        // A hunting drone still meets the demand but cannot fly now, so the level drops out of
        // reach.
        Assert.Equal((PartnerStep.AwaitDrone, 0, true), (partners.NextStep(out next), partners.WithinReach, partners.IsMet(wanted[1])));
        // Best must go on returning the drone that is away, or the player would be sent to find
        // another.
        Assert.Equal((wanted[1], drones[1]), (next, ShipPartners.Best(wanted[1].petType)));
        // The drone has to be free again, since the button below is expected to let both fly.
        isle.StopHunt();

        Open();
        var panel = Popup<UIPanelShipInfo_Controller>().Object;
        hand.Click(panel.Find("Panel/Tabs/Partners"));
        hand.Wait(0.3f);
        hand.Click(panel.Find("Panel/Partners/Next"));
        hand.Wait(2);
        // The button puts the drones left and right in the order of the demands, and the first
        // level counts as reached.
        Assert.Equal((drones[0], drones[1], 1), (Save.petData.currentPetOnLeftDetail, Save.petData.currentPetOnRightDetail, partners.Reached));
        // The next level asks for more stars of the ship, so the steps start over.
        Assert.Equal(PartnerStep.EvolveShip, partners.NextStep(out _));
        // Home does not call for who flies already.
        Assert.DoesNotContain(drones, drone => drone.isNew);

        // The hangar below shows them too.
        hand.Press(Key.Escape);
        hand.Wait(1);
        var stage = world.Root.GetInChildren<UIMountDetailMain_Controller>().Object;
        // The pool is chosen by the look of each drone, and one of its spawned objects must stand
        // below this ship's stage, not just anywhere.
        Assert.All(drones, drone => Assert.Contains(Pools.Of("ShownSquads")[drone.GetCurrentModelInfo().look].Spawned, shown => shown.IsChildOf(stage)));
    }

    /// <summary>A star comes to a drone whose levels are full.</summary>
    [Theory]
    [InlineData(9, "Train", false)]
    [InlineData(10, "Merge", true)]
    public void TheStepToAPartnersStarIsTheOneThatItSays(int level, string step, bool isMerge)
    {
        var partners = ShipPartners.Of(Ship);
        Ship.levelEvolution = partners.Levels[0].mountDataRequire.star;
        var drones = partners.Levels[0].petDataRequire.ConvertAll(wanted => Save.petData.AddNewPet(wanted.petType, wanted.star));
        // The first drone lacks nothing, so the step must be about the second. That one has a
        // single star, for which level 10 is full: at 9 it still has to train.
        drones[0].level = 5;
        (drones[1].levelEvolution, drones[1].level) = (1, level);
        Open();
        var panel = Popup<UIPanelShipInfo_Controller>().Object;
        hand.Click(panel.Find("Panel/Tabs/Partners"));
        hand.Wait(0.3f);
        var next = panel.Find("Panel/Partners/Next");
        Assert.StartsWith(step, next.Get<Button>().Caption);
        hand.Click(next);
        hand.Wait(1);
        // Exactly one of the two windows may open, and it must match the caption.
        Assert.Equal((!isMerge, isMerge),
            (world.Root.GetInChildren<UIPetDetailUpgrade_Leveling_Controller>() != null, world.Root.GetInChildren<UIPetDetailUpgrade_Evolution_Controller>() != null));
    }

    /// <summary>Where there is more of what a ship lacks, and back to that ship.</summary>
    [Fact]
    public void TheWayToStonesLeadsBackToTheShip()
    {
        (Save.storyModeData.currentMap, Save.playerData.level) = (60, 20);
        // Another ship than the one the constructor showed, so coming back to the wrong one is
        // noticed.
        var ship = Save.mountData.listMountDetail.Find(other => other != Ship);
        ship.hasSummoned = true;
        MainMenuScreenController.instance.GoToMountDetail(ship);
        hand.Wait(0.5f);
        ApplicationManager.PromptForSoulStones(ship, 0, 10);
        hand.Wait(0.5f);
        // Inactive buttons are left out, so the click lands on a way that is really offered.
        hand.Click(Popup<PromptForShipPartController>().Object.FindDeep("Go", includeInactive: false));
        hand.Wait(0.8f);
        Assert.Null(Popup<PromptForShipPartController>());
        // The ship's screen must be gone first, or finding it after GoBack would prove nothing.
        Assert.Null(world.Root.GetInChildren<UIMountDetail_Controller>());
        MainMenuScreenController.instance.GoBack();
        hand.Wait(0.8f);
        Assert.Equal(ship, world.Root.GetInChildren<UIMountDetail_Controller>().mountDetail);
    }

    /// <summary>
    /// Needs the ship's screen in view and leaves the ship panel open.
    /// </summary>
    private void Open()
    {
        hand.Click(world.Root.GetInChildren<UIMountDetail_Controller>().Object.FindDeep("Skills", includeInactive: false));
        hand.Wait(0.5f);
    }

    /// <summary>
    /// Null when the popup is missing or no longer open, so one that is closed but still in the
    /// scene counts as gone.
    /// </summary>
    private static T Popup<T>() where T : IPopupController => PopupManager.Instance.Object.GetInChildren<T>() is { IsOpen: true } popup ? popup : null;
}
