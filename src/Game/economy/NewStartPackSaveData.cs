namespace Cindertide.Game;

/// <summary>How far the player came in the packs for beginners.</summary>
public partial class NewStartPackSaveData
{
    public void ValidateData()
    {
    }
}
