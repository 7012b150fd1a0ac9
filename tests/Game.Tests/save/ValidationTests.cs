using System.Text.Json.Nodes;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class ValidationTests : IDisposable
{
    private readonly World world = new(1);
    private readonly DateTime now = new(2026, 3, 10, 12, 0, 0);

    public ValidationTests()
    {
        world.Clock.Trusted = () => now.AddHours(4);
        DataManager.ResetToDefault();
    }

    public void Dispose() => world.Dispose();

    [Fact]
    public void ANewPlayerHasNothingToRepair()
    {
        Assert.Empty(world.Log.Errors);
        string complete = DataManager.GenerateDataJsonString();
        DataManager.Instance.ValidateDataAfterLoading(true);
        Assert.Equal(complete, DataManager.GenerateDataJsonString());
    }

    /// <summary>Each section once with every list and record of it missing, as a save from before they came would have it.</summary>
    [Fact]
    public void ASectionWithoutItsListsIsCompleted()
    {
        string complete = DataManager.GenerateDataJsonString();
        foreach (string section in JsonNode.Parse(complete)!.AsObject().Where(entry => entry.Value is JsonObject).Select(entry => entry.Key).ToList())
        {
            var save = JsonNode.Parse(complete)!.AsObject();
            var fields = save[section]!.AsObject();
            foreach (string field in fields.Where(entry => entry.Value is JsonObject or JsonArray).Select(entry => entry.Key).ToList())
                fields[field] = null;
            DataManager.Instance = DataManager.Load(save.ToJsonString());
            DataManager.Instance.ValidateDataAfterLoading(true);
            Assert.True(world.Log.Errors.Count == 0, $"{section}: {string.Join('\n', world.Log.Errors)}");
            Assert.NotNull(DataManager.GenerateDataJsonString());
        }
    }

    /// <summary>Designs come and go; a save holds what there was.</summary>
    [Fact]
    public void WhatTheTablesNoLongerKnowIsReplacedOrDropped()
    {
        var save = DataManager.Instance;
        var ship = save.mountData.currentMountDetail;
        var skills = ship.passiveSkills.ConvertAll(skill => skill.myType);
        save.petData.AddNewPet(IPetInfo.PetType.Pet_00, 2);
        save.petData.AddNewPet(IPetInfo.PetType.Pet_01, 2);
        save.petData.SetPetOnLeftSlot(save.petData.listPetDetail[0]);
        save.inventoryData.AddEquipment(new(ItemInfo.ItemID.Equipment_Weapon_00, Rarity.Rare), null);
        save.inventoryData.AddEquipment(new((ItemInfo.ItemID)199, Rarity.Rare), null);
        ship.passiveSkills[1].myType = (IPassiveSkillInfo.Type)999;
        ship.passiveSkills[1].level = 3;
        save.petData.listPetDetail[0].petType = (IPetInfo.PetType)999;
        DataManager.Instance = save = DataManager.Load(DataManager.GenerateDataJsonString());
        save.ValidateDataAfterLoading(true);
        ship = save.mountData.currentMountDetail;
        Assert.Equal(skills, ship.passiveSkills.ConvertAll(skill => skill.myType));
        Assert.Equal(3, ship.passiveSkills[1].level);
        Assert.Equal((1, 1), (save.petData.listPetDetail.Count, save.inventoryData.equipments.Count));
        Assert.Equal(CalculateDps.GetDps(ship), CalculateDps.GetDpsTeam(ship));
    }

    /// <summary>A piece of a newer version lies aside at once, and is worn again with the first start where it is known.</summary>
    [Fact]
    public void ShipsLookForTheirGearInABagThatIsSorted()
    {
        var piece = new EquipmentItemData(ItemInfo.ItemID.Equipment_Weapon_00, Rarity.Rare);
        DataManager.Instance.inventoryData.AddEquipment(piece, null);
        DataManager.Instance.mountData.currentMountDetail.EquipEquipment(piece, true, false);
        string known = $"\"infoId\":{(int)piece.infoId}", unknown = "\"infoId\":399";
        Restart.With(DataManager.GenerateDataJsonString().Replace(known, unknown));
        Assert.Empty(DataManager.Instance.mountData.currentMountDetail.WornEquipment);
        Restart.With(DataManager.GenerateDataJsonString().Replace(unknown, known));
        Assert.Single(DataManager.Instance.mountData.currentMountDetail.WornEquipment);
    }

    [Fact]
    public void OneSectionBeyondRepairStopsNoOther()
    {
        DataManager.Instance.mailBoxData.listMails = [null];
        DataManager.Instance.lastSaveTime = now.AddDays(1);
        DataManager.Instance.metaEvent_PiggyBankStages = null;
        DataManager.Instance.ValidateDataAfterLoading(true);
        Assert.NotEmpty(world.Log.Errors);
        Assert.Equal(now, DataManager.Instance.lastSaveTime);
        Assert.Empty(DataManager.Instance.metaEvent_PiggyBankStages);
        Assert.False(CalculateDps.ignoreRecord);
    }

    [Theory]
    [InlineData(AppUpdateContentInfo.STATUS.LIVE, "", "UPDATE_09 UPDATE_01", ApplicationUpdateData.APP_UPDATE_ENUM.UPDATE_09)]
    [InlineData(AppUpdateContentInfo.STATUS.LIVE, "2026-03-09", "UPDATE_01", ApplicationUpdateData.APP_UPDATE_ENUM.NONE)]
    [InlineData(AppUpdateContentInfo.STATUS.HALT, "", "UPDATE_01", ApplicationUpdateData.APP_UPDATE_ENUM.NONE)]
    public void PlayersFromBeforeAreToldOfUpdatesOnce(AppUpdateContentInfo.STATUS status, string end, string mails, ApplicationUpdateData.APP_UPDATE_ENUM shown)
    {
        GameInformation.instance.appUpdateContentInfo.listUpdates =
        [
            new() { type = ApplicationUpdateData.APP_UPDATE_ENUM.UPDATE_01 },
            new() { type = ApplicationUpdateData.APP_UPDATE_ENUM.UPDATE_09, status = status, DateExpired = end },
        ];
        StageUnlockFeatureController.Instance.defaultConfig = [new() { featureType = UnlockFeatureType.Banner_update }];
        DataManager.OldUserUpdateNewVersion = true;
        var news = DataManager.Instance.appUpdateData;
        news.ValidateData();
        news.ValidateData();
        Assert.Equal(mails, string.Join(' ', DataManager.Instance.mailBoxData.listMails.Select(mail => mail.message)));
        Assert.Equal(shown, news.appUpdatePanelToShow);

        GameInformation.instance.appUpdateContentInfo.listUpdates.ForEach(update => update.status = AppUpdateContentInfo.STATUS.HALT);
        news.ValidateData();
        Assert.Empty(DataManager.Instance.mailBoxData.listMails);
    }
}
