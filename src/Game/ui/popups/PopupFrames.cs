using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>All frames for the player's portrait that can be had, and those that the player has.</summary>
public sealed class PopupFrames : IPopupController
{
    private SceneObject rowHolder;
    private Template rowPrefab;

    private readonly List<ShopFrameRowController> rows = [];

    public override void StartShow()
    {
        TakeBackKey("PopupFrames_Close", Close);
        Show();
        RefreshList();
    }

    protected override void ShowChanges() => RefreshList();

    private void RefreshList()
    {
        var own = DataManager.Instance.frameData;
        own.RefreshAllFramesState();
        var listed = FrameInfo.Instance.frames.FindAll(frame => frame.enabled || own.frames.Exists(held => held.id == frame.id && held.availableState != FrameAvailableState.None));
        rows.Show(listed.Count, rowPrefab, rowHolder, (row, i) => row.SetData(listed[i], own.frames.Find(held => held.id == listed[i].id), RefreshList));
    }
}
