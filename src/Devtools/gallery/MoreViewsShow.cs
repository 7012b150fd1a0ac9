/*
 * Feeds a page of small widgets with inputs that change from pass to pass. A single counter,
 * raised before anything else, supplies most of those inputs, so the pass run at the start already
 * shows turn 1. Widgets are found by path below this object, so the page must keep those names.
 */
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Plays the small parts of its page again, each time with other numbers.</summary>
public sealed class MoreViewsShow : Component
{
    private static readonly ItemInfo.ItemID[] items = [ItemInfo.ItemID.diamond, ItemInfo.ItemID.goldEgg, ItemInfo.ItemID.Shard_Fire];

    private Template battleStars;
    private int turn;

    public void Again()
    {
        turn++;
        var place = Part("Battle");
        // The new stars are named Stars below, which lets the next pass find and remove them
        // instead of piling up copies.
        place.Find("Stars")?.Destroy();
        var stars = battleStars.Instantiate<PanelStarController>(place);
        stars.Object.Name = "Stars";
        // Turns 1, 2 and 3 pass true with that count, turn 4 passes false with 0, and then the
        // round repeats.
        stars.Install(turn % 4 != 0, turn % 4);
        stars.Show();
        var lights = Part("Lights/Row").Get<PanelStarInfo_StoryMode_Controller>()!;
        lights.Install(turn);
        lights.Show();
        Part("Wave/Dot").Get<WaveProgressDot>()!.SetSprite(Assets.Load<Picture>("ui/icons/boss")!, isBoss: turn % 2 == 1);
        Part("Picked/Plate").Get<PowerUp_NotificationController>()!.Init((PowerUp_NotificationController.Type)(turn % 5));
        Part("Explained/Cell").Get<PossibleRewardCell>()!.SetData(items[turn % items.Length]);
        Part("Clock/Face").Get<ClockController>()!.Tick();
        Part("Lifted/Pair").Get<IncreaseSpriteRenderOrderHelper>()!.Increase();
    }

    protected override void OnStarted() => Again();

    private SceneObject Part(string path) => Object.Find(path)!;
}
