namespace Cindertide.Game;

/// <summary>How far the player came in the packs for beginners. None are sold yet.</summary>
public partial class NewStartPackSaveData
{
    public void ValidateData()
    {
    }
}
