using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>How the stars of a ship read: five of each colour.</summary>
public sealed class PopupShipStarInfo : IPopupController
{
    private RecycledList starInfoRows;

    /// <param name="ship">The list begins where its stars are.</param>
    public void Init(MountDetail ship)
    {
        TakeBackKey("PopupShipStarInfo_Close", Close);
        Show();
        starInfoRows.Show(MountData.levelEvolutionMax, (row, i) => row.Get<StarInfoRow>()!.Load(i + 1));
        starInfoRows.ScrollTo(ship.levelEvolution - 1, atOnce: true);
    }
}
