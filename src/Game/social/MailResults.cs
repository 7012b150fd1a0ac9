namespace Cindertide.Game;

public class GetMailBoxResult
{
    public enum Status
    {
        Unknown,
        Successful,
        ErrorFromServer,
    }

    public Status status;
    public WSError? error;
}

public class ClaimMailResult
{
    public enum Status
    {
        Unknown,
        Successful,
        FullPetSot,
        FullEquipmentSlot,
        IAPPackage,
        ErrorFromServer,
    }

    public Status status;
    public WSRewardData? reward;
    public WSError error;
}

public class ClaimAllMailsResult
{
    public enum Status
    {
        Unknown,
        Successful,
        CanNotClaimAll,
        ErrorFromServer,
    }

    public Status status;
    public List<WSRewardData>? rewards;
    public WSError? error;
}
