namespace Cindertide.Game;

/// <summary>The gacha wheel as it stands for the player. It cannot be turned yet.</summary>
public partial class GachaWheelData
{
    [NotSaved] public bool DoesBuyDiamondInThisSession;

    public void ValidateData()
    {
    }
}
