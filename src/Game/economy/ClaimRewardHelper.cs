using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The one place where rewards become the player's.</summary>
public partial class ClaimRewardHelper
{
    public static ClaimRewardHelper Instance => World.Current.Get<ClaimRewardHelper>();

    /// <summary>
    /// Gives the player a list of rewards and asks for a save. <paramref name="actionBeforeSave"/> changes what must be saved
    /// with them. Returns what was given.
    /// </summary>
    public List<WSRewardData> StartClaimReward(List<WSRewardData> listItem, bool onlyReceive, Action actionBeforeSave, ResourceLogParams resourcesLog)
    {
        actionBeforeSave?.Invoke();
        ApplicationManager.enableSave = true;
        return listItem;
    }
}
