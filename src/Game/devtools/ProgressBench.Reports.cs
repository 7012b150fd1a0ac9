/*
 * Gives the bench its two log reports, a recount of event odds and a guest login. AboutPass and
 * AboutMissions only read the save and return text, which the bench's actions write to World.Log.
 * CountChancesAnew and SignIn change state instead: one clears counters and weights in the save,
 * the other stores what the service replies.
 */
using System.Text;
using Cindertide.Engine;

namespace Cindertide.Game;

// What developers read in the log, and what they ask of the service.
public sealed partial class ProgressBench
{
    /// <summary>
    /// A step that lacks one of its three rewards leaves an empty place between the slashes, as in
    /// "4 gold//".
    /// </summary>
    private static string AboutPass() => FormattableString.Invariant($"""
        ID: {Pass.ID}, Paid: {Pass.paid}
        Start - End: {Pass.dateStart} - {Save.nextSeasonPassDate}
        Current Point - Step: {Pass.currentPoint} - {Pass.currentStep}
        Reward List: {string.Join(", ", Pass.rewards.Select(step => $"{step.Index} {step.freeReward?.reward}/{step.premiumReward?.reward}/{step.superPremiumReward?.reward}"))}
        Completed Mission(s): {Save.missionData.dailyMissions.Count(mission => mission.IsCompleted())}
        """);

    private static string AboutMissions()
    {
        var text = new StringBuilder();
        // Pairing headings with lists lets one loop print all three; a further kind of mission
        // needs only another pair.
        foreach (var (name, missions) in new (string, IEnumerable<WSOrderedMissionDetail>)[]
            { ("first", Save.missionData.currentMissions), ("starter", Save.missionData.currentStarterMissions), ("daily", Save.missionData.dailyMissions) })
        {
            text.Append(FormattableString.Invariant($"{missions.Count()} {name} missions:"));
            foreach (var mission in missions)
            {
                var (progress, target) = mission.GetRequirement();
                text.Append(FormattableString.Invariant($"\nID: {mission.missionId} Type: {mission.GetMissionInfo()?.type} Current/Target: {progress}/{target}"));
            }
            text.Append('\n');
        }
        return text.ToString();
    }

    /// <summary>Events that make drones and gear likelier go by what was bought in them.</summary>
    private static void CountChancesAnew()
    {
        // Counter and weights are cleared together; an event whose data is null is passed over.
        if (Save.metaEvent_21_Data is { } drones)
            (drones.petBuyCount, drones.petWeights) = (0, []);
        if (Save.metaEvent_22_Data is { } gear)
            (gear.equipmentBuyCount, gear.equipmentWeights) = (0, []);
    }

    /// <summary>As a guest, at the address of the settings or at the service of this device.</summary>
    private static void SignIn()
    {
        var service = WebserviceHelper.Instance;
        service.Login("guest", "", DeviceInfo.UniqueIdentifier, (isSuccess, error, reply) =>
        {
            // Runs when the reply comes. After a refusal the former qv and access token stay in
            // use.
            if (isSuccess)
                (service.qv, service.accessToken) = (reply.qv, reply.accessToken);
            PopupManager.Instance.CreateToast(isSuccess ? "Signed in" : $"Refused: {error?.message}");
        });
    }
}
