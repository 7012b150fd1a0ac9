using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>An event that lets packs of the shop hold more.</summary>
public abstract class PackBonusData : IEventData
{
    protected PackBonusData() { }

    protected PackBonusData(WSEventData description) : base(description) { }

    /// <summary>"1.5": a pack holds so many times as much.</summary>
    public string Times => string.Create(Terms.Culture, $"{1 + Percent / 100:#,0.0}");

    public override string Headline => "x" + Times;

    protected override string OwnSlogan => FBUtils.SafeStringFormat(base.OwnSlogan, Times);

    public override IReadOnlyList<EventLine> Lines => [new(FBUtils.SafeStringFormat(Info?.myDescription ?? "", Times), Info?.eventIcon)];

    protected abstract float Percent { get; }
}
