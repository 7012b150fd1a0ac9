namespace Cindertide.Game;

public partial class GachaData;

/// <summary>The gacha wheel as it stands for the player.</summary>
public partial class GachaWheelData
{
    [NotSaved] public bool DoesBuyDiamondInThisSession;

    public void ValidateData()
    {
    }
}
