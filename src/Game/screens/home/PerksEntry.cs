namespace Cindertide.Game;

/// <summary>Stands on the home screen while the season's pass makes something better, and tells what.</summary>
public sealed class PerksEntry : HomeEntry
{
    public override bool Exists => DataManager.Instance.playerData.Perks.Count > 0;

    public override NoticeBadgeType Notice => NoticeBadgeType.None;

    public override void Open() => PopupManager.Instance.CreatePopupPerkInfo(DataManager.Instance.playerData.Perks);
}
