namespace Cindertide.Game;

// Selling drones and making room for more.
public partial class PetData
{
    public bool petSlotHasExtendedMax => (basicSlotPetInfo?.priceInfoNeedToExtend?.price ?? -1) < 0;

    /// <summary>Also one that flies in the squad: it leaves it first.</summary>
    public void Sell(PetDetail petDetail, Action<SellPetResult> result)
    {
        IsDirty = true;
        if (petDetail is { isLocked: false, IsAway: false })
            LeaveSquad(petDetail);
        var status = petDetail == null || listPetDetail?.Contains(petDetail) != true ? SellPetResult.Status.Unknown
            : petDetail.isLocked ? SellPetResult.Status.PetIsBeingLocked
            : petDetail.Sale().Take() != null ? SellPetResult.Status.Successful : SellPetResult.Status.ErrorFromServer;
        result?.Invoke(new() { status = status });
    }

    public void ExtendPetSlot(Action<ExtendPetSlotResult>? result)
    {
        var status = ExtendSlotResult.Check(basicSlotPetInfo);
        if (status != ExtendSlotResult.Status.Successful)
        {
            result?.Invoke(new() { status = status });
            return;
        }
        WebserviceHelper.Instance.ExtendPetSlot((isSuccess, error, reply) =>
        {
            if (isSuccess && reply != null)
            {
                var save = DataManager.Instance;
                basicSlotPetInfo = reply.basicSlotPetInfo;
                save.playerData.Gold = reply.gold;
                save.playerData.Diamond = reply.diamond;
                save.achievementData.AddValueToAchievement(AchievementValueType.ExpandPetInventory, 1);
            }
            result?.Invoke(new() { status = isSuccess ? ExtendSlotResult.Status.Successful : ExtendSlotResult.Status.ErrorFromServer, error = error });
        });
    }

    /// <summary>Out of the squad, too.</summary>
    internal void GiveAway(PetDetail? pet)
    {
        LeaveSquad(pet);
        listPetDetail.Remove(pet!);
        IsDirty = true;
        LogPetBalance();
    }

    private void LeaveSquad(PetDetail? pet)
    {
        if (pet!.id == petOnLeftId)
            currentPetOnLeftDetail = null;
        else if (pet.id == petOnRightId)
            currentPetOnRightDetail = null;
    }
}
