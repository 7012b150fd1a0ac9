/*
 * Actions on the account, currency, eggs, season pass, missions, league week and mail. Each button
 * runs on its own and mostly writes straight into the live save objects reached through Save,
 * Player, Pass and Nests. Saving and redrawing are largely left to OptionsList.Press, which allows
 * the save and refreshes the screens once the method has returned. SignIn is answered through a
 * callback, so its outcome is told apart from the press.
 */
using System.ComponentModel;
using System.Text;
using Cindertide.Engine;

namespace Cindertide.Devtools;

// Who plays, what is in his nests and his mail, and the season's pass in detail.
public sealed partial class DebugOptions
{
    private static readonly ItemInfo.ItemID[] eggs = [ItemInfo.ItemID.silverEgg, ItemInfo.ItemID.goldEgg, ItemInfo.ItemID.MagicalEgg, ItemInfo.ItemID.SuperMagicalEgg];

    /// <summary>
    /// Looked up at each use and not kept, so that a replaced save object is picked up at once.
    /// </summary>
    private static SeasonPassData Pass => Player.seasonPassData;

    private static EggStoreData Nests => Save.inventoryData.eggStoreData;

    [Category("Account")]
    public void NewPlayer()
    {
        // The login goes together with the save, so that the fresh data does not stand under the
        // former account.
        ApplicationManager.ClearLoginInfo();
        DataManager.ResetToDefault();
        // Home and battles belong to the former one.
        if (MainMenuScreenController.instance != null || Battle != null)
            SceneLoader.Instance.LoadLevel(Constant.SCENENAME_Login);
    }

    /// <summary>As a guest, at the address of the settings or at the service of this device.</summary>
    [Category("Account")]
    public void SignIn()
    {
        var service = WebserviceHelper.Instance;
        service.Login("guest", "", DeviceInfo.UniqueIdentifier, (isSuccess, error, reply) =>
        {
            // Both values are taken over only from a successful reply; a refusal leaves the former
            // ones in place.
            if (isSuccess && reply != null)
                (service.qv, service.accessToken) = (reply.qv, reply.accessToken);
            Tell(isSuccess ? "Signed in" : $"Refused: {error?.message}");
        });
    }

    [Category("Currency")] public void Gain10Energy() => Player.staminaInfo.stamina += 10;

    [Category("Currency")]
    public void FillStamina()
    {
        // Added to what is there, not set: 30 becomes 1030.
        Player.staminaInfo.stamina += 1000;
        Player.timeToRegainStamina = PlayerData.zeroTime;
    }

    [Category("AddItem")] public void AddBoosters() => (Player.specialSkillItem, Player.petDoubleExpItem) = (Player.specialSkillItem + 666, Player.petDoubleExpItem + 666);

    [Category("Eggs")] public void EmptyNests() => Nests.slots.ForEach(nest => nest.ResetData());

    [Category("Eggs")]
    public void FillNests()
    {
        EmptyNests();
        // Each egg must take up one empty slot, for that alone ends the loop. The nests were
        // emptied before, so all of them get a new egg.
        while (Nests.numberOfEmptySlot > 0)
            Nests.AddEgg(World.Current.Random.Pick(eggs), IMountInfo.MountType.None);
    }

    /// <summary>Events that make drones and gear likelier go by what was bought in them: now by nothing.</summary>
    [Category("Eggs")]
    public void CountChancesAnew()
    {
        // An event without a record in the save is passed by.
        if (Save.metaEvent_21_Data is { } drones)
            (drones.petBuyCount, drones.petWeights) = (0, []);
        if (Save.metaEvent_22_Data is { } gear)
            (gear.equipmentBuyCount, gear.equipmentWeights) = (0, []);
    }

    [Category("Battle Pass")]
    public void FirstSeasonPass()
    {
        // The zeros must stand before the call: written after it, they would overwrite the season
        // that it sets.
        Pass.ID = Pass.operatingSeason = 0;
        CheatNextSeasonPass();
    }

    /// <summary>
    /// Writes the highest step and points directly, not by way of AddPoints as the next option
    /// does.
    /// </summary>
    [Category("Battle Pass")] public void BuyPassAndAllSteps() => (Pass.paid, Pass.currentStep, Pass.currentPoint) = (true, Pass.maxStep, Pass.maxPoint);

    [Category("Battle Pass")] public void CheatAddBattlePassRewardLevel() => Pass.AddPoints(Pass.maxPoint, dispatchChanged: true);

    /// <summary>
    /// One step back, but not below 0, with the points held under a full measure: step 4 with 100
    /// of 100 points becomes step 3 with 99. Both right sides are worked out before either is
    /// written, so maxPoint is still read at the former step.
    /// </summary>
    [Category("Battle Pass")]
    public void CheatRemoveBattlePassRewardLevel()
    {
        (Pass.currentStep, Pass.currentPoint) = (Math.Max(Pass.currentStep - 1, 0), Math.Min(Pass.currentPoint, Pass.maxPoint - 1));
        // Nothing is left to be seen coming.
        Pass.ShownPoints = Pass.TotalPoints;
    }

    /// <summary>With the pass: the next start takes them from whoever has not paid for it.</summary>
    [Category("Battle Pass")]
    public void UnlockAllPerks()
    {
        Pass.paid = true;
        // Goes by the item list, so a perk added there is unlocked without a change here.
        DOListItem.Instance.ListItemData.FindAll(item => ItemInfo.IsItemAPerk(item.id)).ForEach(perk => Player.UnlockPerk(perk.id));
    }

    /// <summary>
    /// Leaves Pass.paid alone: the pass travels as one item attached to a mail.
    /// </summary>
    [Category("Battle Pass")]
    public void SendPassByMail() =>
        Save.mailBoxData.CreateAndAddNewMail("Reward", MailDetail.MailType.SeasonPassReward, new WSRewardData(new StackableItemData(ItemInfo.ItemID.battlePass, 1)), Month);

    /// <summary>
    /// Each step prints as its index and three rewards between slashes; a missing reward leaves its
    /// place empty, as in "3 x//".
    /// </summary>
    [Category("Battle Pass")]
    public void WritePassToLog() => World.Current.Log.Info(FormattableString.Invariant($"""
        ID: {Pass.ID}, Paid: {Pass.paid}
        Start - End: {Pass.dateStart} - {Save.nextSeasonPassDate}
        Current Point - Step: {Pass.currentPoint} - {Pass.currentStep}
        Reward List: {string.Join(", ", Pass.rewards.Select(step => $"{step.Index} {step.freeReward?.reward}/{step.premiumReward?.reward}/{step.superPremiumReward?.reward}"))}
        Completed Mission(s): {Missions.dailyMissions.Count(mission => mission.IsCompleted())}
        """));

    [Category("Mission&Achievement")]
    public void WriteMissionsToLog()
    {
        var text = new StringBuilder();
        // An empty list still gets its heading, with a count of 0.
        foreach (var (name, missions) in new (string, IEnumerable<WSOrderedMissionDetail>)[]
            { ("first", Missions.currentMissions), ("starter", Missions.currentStarterMissions), ("daily", Missions.dailyMissions) })
        {
            text.Append(FormattableString.Invariant($"{missions.Count()} {name} missions:"));
            foreach (var mission in missions)
            {
                var (progress, target) = mission.GetRequirement();
                // A mission whose info is not found prints an empty type and does not stop the
                // listing.
                text.Append(FormattableString.Invariant($"\nID: {mission.missionId} Type: {mission.GetMissionInfo()?.type} Current/Target: {progress}/{target}"));
            }
            text.Append('\n');
        }
        World.Current.Log.Info(text.ToString());
    }

    /// <summary>Twice as good as the best one of the week.</summary>
    [Category("Cheat Finish League")] public void FlyWell() => Save.bestScoreInWeek2 = Save.bestScoreInWeek2 * 2 + 1000;

    /// <summary>Its prize comes, and all begin again.</summary>
    [Category("Cheat Finish League")]
    public void EndWeek()
    {
        // The order counts: the week is closed, then paid for, and only then does the league turn.
        League.EndWeek();
        League.PayPrize();
        ApplicationManager.TurnLeague();
    }

    [Category("Mails")] public void EmptyMailBox() => Save.mailBoxData.listMails.Clear();
}
