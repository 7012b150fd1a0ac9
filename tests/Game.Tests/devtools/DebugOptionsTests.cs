using Cindertide.Engine;
using Options = Cindertide.Game.DebugOptions;

namespace Cindertide.Game.Tests;

public sealed class DebugOptionsTests : IDisposable
{
    private readonly World world = new(seed: 1);

    public DebugOptionsTests() => DataManager.ResetToDefault();

    private static DataManager Save => DataManager.Instance;

    public void Dispose() => world.Dispose();

    /// <summary>Nobody asks first whether there is a battle, a home screen or an event.</summary>
    [Theory]
    [InlineData("")]
    [InlineData("GamePlay")]
    [InlineData("MainMenu")]
    public void EveryOptionCanBePressedAnywhere(string scene)
    {
        var faults = new List<string>();
        foreach (var option in DebugOption.All.Where(option => option.IsAction))
        {
            // Each may lead elsewhere.
            if (scene != "" && Scenes.Current != scene)
            {
                Scenes.LoadNow(scene);
                world.Frames(30);
            }
            option.Press();
            world.RunUntil(() => !SceneLoader.Instance.isLoading);
            faults.AddRange(world.Log.Errors.Select(error => $"{option.Name}: {error}"));
            world.Log.ClearErrors();
        }
        Assert.Empty(faults);
    }

    [Theory]
    [InlineData(nameof(Options.NumAdd), " 12 ", true, "12")]
    [InlineData(nameof(Options.NumAdd), "many", false, "0")]
    [InlineData(nameof(Options.AttackSpeedMultiplier), "2.5", true, "2.5")]
    [InlineData(nameof(Options.AttackSpeedMultiplier), "NaN", false, "1")]
    [InlineData(nameof(Options.CheatItemId), "diamond", true, "diamond")]
    [InlineData(nameof(Options.CheatItemId), "-7", false, "gold")]
    [InlineData(nameof(Options.ShowDebugDmg), "True", true, "True")]
    public void AValueIsTakenOnlyWhenItFits(string name, string text, bool isTaken, string shown)
    {
        var option = DebugOption.All.Single(option => option.Name == name);
        Assert.Equal((isTaken, shown), (option.Set(text), option.ToString()));
    }

    [Theory]
    [InlineData(0, 5, 1, 5)]
    [InlineData(5, 100, 5, 50)]
    [InlineData(7, 0, 7, 1)]
    [InlineData(99, 99, 7, 70)]
    public void ADroneComesWithAsManySkillsAsStars(int star, int level, int stars, int levelMade)
    {
        (Options.Current.DroneType, Options.Current.DroneStar, Options.Current.DroneLevel) = (IPetInfo.PetType.Pet_00, star, level);
        Options.Current.CheatAddDrone();
        var drone = Save.petData.listPetDetail[^1];
        Assert.Equal((stars, levelMade, stars), (drone.levelEvolution, drone.level, drone.passiveSkills.Select(skill => skill.myType).Distinct().Count()));
    }

    [Fact]
    public void ChaptersAreClearedWithTheirStars()
    {
        int maps = GameInformation.instance.mapStoryModeInfo.listStageInfo.Take(2).Sum(chapter => chapter.listMapInfo.Count);
        (Options.Current.TargetChapter, Options.Current.cheatStageWithStar) = (2, 2);
        Options.Current.CheatStage();
        Assert.Equal((maps, 1), (Save.storyModeData.currentMap, Save.storyModeData.lastCurrentStage));
        Assert.Equal(Enumerable.Repeat(2, maps).Append(0), Save.storyModeData.stars.Take(maps + 1));
    }

    [Fact]
    public void AFullPurseStaysFull()
    {
        Save.playerData.Gold = int.MaxValue - 5;
        Options.Current.CheatGold();
        Assert.Equal(int.MaxValue - 100, Save.playerData.Gold);
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(8, 1)]
    [InlineData(7, 7)]
    public void GearComesInSevenRarities(int star, int made)
    {
        (Options.Current.EquipmentStar, Options.Current.EquipmentID) = (star, (int)ItemInfo.ItemID.Equipment_Weapon_01);
        Options.Current.CheatEquipmentByID();
        Assert.Equal(((Rarity)(made - 1), made), (Save.inventoryData.equipments[^1].rarity, Options.Current.EquipmentStar));
    }

    [Fact]
    public void UpgradesSucceedWhileTheyAreToldTo()
    {
        var piece = new EquipmentItemData { level = 9 };
        Options.Current.CheatRateUpgrade();
        Assert.Equal(90, piece.BasicUpgradeSuccessRate());
        Options.Current.ResetRateUpgrade();
        Assert.Equal(6, piece.BasicUpgradeSuccessRate());
    }

    [Theory]
    [InlineData(3)]
    [InlineData(2)]
    [InlineData(1)]
    public void ABattleIsWonWithTheWantedStars(int stars)
    {
        var battle = TestBattle.Begin(world);
        battle.Mount.myCallbackManager.onFirstTouch();
        world.Frames(300);
        DebugOption.All.Single(option => option.Name == $"WinBattle{stars}Star").Press();
        world.RunUntil(() => battle.panelResult.IsAsking);
        Assert.True(battle.isWin);
        Assert.Equal(stars, BattleMode.Current.Stars(battle).Count(star => star));
    }

    [Fact]
    public void AGunIsFasterOnlyUntilItIsToldToStop()
    {
        var battle = TestBattle.Begin(world);
        var gun = battle.Mount.currentActiveGun;
        float usual = gun.attackSpeedMultiplier;
        Options.Current.StopAttackSpeedMultiplier();
        Assert.Equal(usual, gun.attackSpeedMultiplier);
        foreach (float factor in (float[])[3, 5])
        {
            Options.Current.AttackSpeedMultiplier = factor;
            Options.Current.CheatAttackSpeedMultiplier();
            Assert.Equal(factor, gun.attackSpeedMultiplier);
        }
        Options.Current.StopAttackSpeedMultiplier();
        Assert.Equal(usual, gun.attackSpeedMultiplier);
    }
}
