namespace Cindertide.Game;

/// <summary>The way to the VIP levels says which one the player has.</summary>
public sealed class VipEntry : HomeEntry
{
    protected override string Caption => DataManager.Instance.playerData.vipData is { IsKnown: true } vip ? $"{Name} {vip.vipLevel}" : Name;
}
