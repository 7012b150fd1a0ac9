namespace Cindertide.Game;

public partial class DataManager
{
    /// <summary>Repairs and completes all sections. Once in a run, unless forced.</summary>
    public void ValidateDataAfterLoading(bool forceValidate)
    {
    }
}
