using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Lets the strip of chapters go where it is told.</summary>
public sealed class ChapterStripShow : Component
{
    protected override void OnStarted()
    {
        var strip = Object.Get<UIStageList_Controller>();
        strip!.StartShow(strip.StartChange);
    }
}
