namespace Cindertide.Game;

// Frames for some days, and for good.
public partial class FrameData : IDeals
{
    public Deal Hire(FrameItemInfo frame) => Offer("frame-hire", frame, frame.hirePrice, FrameAvailableState.Hired);

    public Deal Buy(FrameItemInfo frame) => Offer("frame-buy", frame, frame.buyPrice, FrameAvailableState.Owned);

    static IEnumerable<Deal> IDeals.All()
    {
        var data = DataManager.Instance.frameData;
        return FrameInfo.Instance.frames.SelectMany(frame => new[] { data.Hire(frame), data.Buy(frame) });
    }

    private FrameAvailableState StateOf(FrameId id) => frames.Find(frame => frame.id == id)?.availableState ?? FrameAvailableState.None;

    /// <summary>A hired one can be bought. The first one that a player has is worn at once.</summary>
    private Deal Offer(string kind, FrameItemInfo frame, PriceInfo price, FrameAvailableState state) => new(kind, frame.id)
    {
        Price = price.Things(),
        Changes = [new(frame.nameTerm, () => (int)StateOf(frame.id), (int)state)],
        Left = () => frame.enabled && StateOf(frame.id) < state ? 1 : 0,
        Mark = () =>
        {
            var record = RecordOf(frame.id);
            record.availableState = state;
            if (state == FrameAvailableState.Hired)
                record.timeLeft = FrameInfo.Instance.hireDuration;
            if (selectedFrame == FrameId.None)
                selectedFrame = frame.id;
        },
    };
}
