using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Pieces of gear in a grid. The screen decides which ones, in which order, and what a click does. Empty places can fill it up
/// to the room that the player has.
/// </summary>
public sealed class UIMountDetailEquipmentListScrollviewController : Component
{
    // Seconds between two rows and between two cells of a row, as they appear.
    private const float RowDelay = 0.04f;
    private const float CellDelay = 0.02f;

    public Action<EquipmentItemData>? callbackOnClickEquipment;

    /// <summary>Ticked.</summary>
    public IReadOnlyCollection<EquipmentItemData> Chosen = [];

    private RecycledList scrollRect;

    /// <summary>Stands in the first place, if there is one.</summary>
    private SceneObject? head;

    /// <summary>Said in place of an empty list.</summary>
    private Text? textEmpty;

    private List<EquipmentItemData> listEquipment = [];
    private Dictionary<string, MountDetail> wearers = [];
    private bool isAppearing;

    private int First => head == null ? 0 : 1;

    /// <param name="room">Places to show at least, unless words stand there instead.</param>
    /// <param name="appears">From the top, one row after the other; otherwise the player stays where he is.</param>
    public void Show(List<EquipmentItemData> pieces, int room = 0, bool appears = false)
    {
        (listEquipment, wearers) = (pieces, DataManager.Instance.mountData.Wearers());
        int places = pieces.Count == 0 && textEmpty != null ? 0 : Math.Max(pieces.Count, room), rows = (places + First + scrollRect.Columns - 1) / scrollRect.Columns;
        isAppearing = appears;
        scrollRect.Show(places == 0 ? First : rows * scrollRect.Columns, Fill, appears);
        isAppearing = false;
        textEmpty?.Object.Active = pieces.Count == 0;
    }

    public void SayIfEmpty(string words) => textEmpty?.Content = words;

    /// <summary>Where a piece lies, while it is in sight.</summary>
    public SceneObject? PlaceOf(EquipmentItemData piece) =>
        listEquipment.IndexOf(piece) is >= 0 and var index ? scrollRect.RowOf(index + First) : null;

    private void Fill(SceneObject row, int index)
    {
        var cell = row.Get<UIMountDetailEquipmentListScrollviewRowItem_Controller>()!;
        cell.callbackOnClick ??= OnClick;
        cell.ShowInstead(index < First ? head : null);
        int place = index - First;
        var piece = place >= 0 && place < listEquipment.Count ? listEquipment[place] : null;
        cell.Show(piece, piece == null ? null : wearers.GetValueOrDefault(piece.id), isAppearing ? index % scrollRect.Columns * CellDelay + index / scrollRect.Columns * RowDelay : -1);
        cell.SetTick(piece != null && Chosen.Contains(piece));
    }

    private void OnClick(UIMountDetailEquipmentListScrollviewRowItem_Controller cell) => callbackOnClickEquipment?.Invoke(cell.equipmentDetail!);
}
