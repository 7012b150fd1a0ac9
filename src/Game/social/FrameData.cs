using Cindertide.Engine;

namespace Cindertide.Game;

public enum FrameId
{
    None,
    Gold,
    Platinum,
    Gothic,
    Ice,
    Coffin,
    Toilet,
    ColdSteel,
    DragonScale,
    IceDragon,
    Meoterious,
    Hero,
    Legendary,
}

public enum FrameAvailableState
{
    None,
    Hired,
    Owned,
}

/// <summary>The frames around the player's portrait.</summary>
public partial class FrameData : IHasDates
{
    public FrameId selectedFrame;
    public List<FrameItemData> frames = [];

    /// <summary>The one that was worn when its hire ended.</summary>
    private FrameId endedFrame;

    /// <summary>Around the portrait at this moment; null without one.</summary>
    public Picture? Worn()
    {
        RefreshAllFramesState();
        return FrameInfo.Instance.GetFrameInfoWithId(selectedFrame)?.sprFrame;
    }

    /// <summary>The record of a frame that the player takes.</summary>
    public FrameItemData RecordOf(FrameId id)
    {
        var record = frames.Find(frame => frame.id == id);
        if (record == null)
            frames.Add(record = new() { id = id });
        return record;
    }

    public void CheckAndFixDateTimeBug()
    {
        foreach (var frame in frames.Where(static frame => frame.availableState != FrameAvailableState.Owned))
        {
            frame.expiredDate = frame.expiredDate.WithinCalendar(FrameInfo.Instance.hireDuration);
            if (frame.availableState == FrameAvailableState.Hired || frame.expiredDate <= DateTimeHelper.Instance.GetInternetTimeNow())
                continue;
            frame.availableState = FrameAvailableState.Hired;
            if (selectedFrame == FrameId.None && endedFrame == frame.id)
                (selectedFrame, endedFrame) = (frame.id, FrameId.None);
        }
    }

    /// <summary>Ends hires that are over. A frame that is gone is not worn any longer.</summary>
    public void RefreshAllFramesState()
    {
        foreach (var frame in frames)
        {
            frame.onStateChanged = () =>
            {
                if (frame.id == selectedFrame && frame.availableState == FrameAvailableState.None)
                    (selectedFrame, endedFrame) = (FrameId.None, frame.id);
            };
            frame.RefreshState();
        }
    }
}

public partial class FrameItemData
{
    public FrameId id;
    public FrameAvailableState availableState;

    /// <summary>When a hire ends.</summary>
    public DateTime expiredDate;

    [NotSaved] public Action onStateChanged;

    /// <summary>Seconds of hire from now on.</summary>
    public int timeLeft
    {
        set => expiredDate = DateTimeHelper.Instance.GetTimeNow().AddSeconds(value);
    }

    public bool isEquipped => DataManager.Instance.frameData.selectedFrame == id;

    public void RefreshState()
    {
        if (availableState != FrameAvailableState.Hired || DateTimeHelper.Instance.GetInternetTimeNow() < expiredDate)
            return;
        availableState = FrameAvailableState.None;
        onStateChanged?.Invoke();
    }
}
