/*
 * Holds the portrait frames with their prices for hire and for good, loaded as one asset. Code
 * looks a frame up by id through Instance, and Problems checks the list's data.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The frames that can be had around a portrait.</summary>
public class FrameInfo : DataAsset
{
    public List<FrameItemInfo> frames = [];

    /// <summary>Seconds of one hire.</summary>
    public int hireDuration;

    public static FrameInfo Instance => Assets.Load<FrameInfo>("DataObject/Account/FrameInfo")!;

    /// <summary>
    /// Null for an unknown id. A frame that is not enabled is found too, so callers check that
    /// themselves.
    /// </summary>
    public FrameItemInfo? GetFrameInfoWithId(FrameId id) => frames.Find(frame => frame.id == id);

    public override IEnumerable<string> Problems()
    {
        var flaws = new Flaws();
        flaws.Expect(frames.Select(frame => frame.id).Distinct().Count() == frames.Count, "a portrait's frame stands in the list twice");
        foreach (var frame in frames)
        {
            flaws.Text(frame.nameTerm, $"frame {frame.id}");
            // Equal prices fail as well: hire at 100 needs a purchase at 101 or more, and hire may
            // not be free.
            flaws.Expect(frame.hirePrice.price > 0 && frame.buyPrice.price > frame.hirePrice.price, $"frame {frame.id} is cheaper for good than for some days");
        }
        return flaws;
    }
}

public class FrameItemInfo
{
    public FrameId id;
    public string nameTerm = "";
    public Picture sprFramePath;
    public PriceInfo hirePrice = new();
    public PriceInfo buyPrice = new();
    public bool enabled = true;

    public string myName => Terms.Get(nameTerm);

    public Picture sprFrame => sprFramePath;
}
