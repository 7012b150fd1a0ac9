/*
 * Plays the opening of a gift box: Init fills in the texts and reward cells, hides what comes
 * later and starts the DoActionOpen routine. The routine lets the box jump twice and tremble,
 * swaps its picture, grows the cells one after another, and only then brings up the words and the
 * collect object. Its waits and tweens run in real time, not in game time.
 */
using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A full gift box jumps, gathers itself, opens, and shows what was in it. Nothing is given here.</summary>
public class PanelGiftBoxOpenerController : IPopupController
{
    private const float JumpHeight = 46, JumpTime = 0.16f;

    /// <summary>Seconds, times, and degrees at the end.</summary>
    private const float TrembleTime = 0.5f, Trembles = 7, TrembleAngle = 6;

    private Text count;
    private Text words;
    private Image box;
    private Picture closedBox;
    private Picture openBox;
    private SceneObject rewardHolder;
    private Template rewardCellPrefab;
    private SceneObject collect;

    private readonly List<RewardCellController_v2> cells = [];
    private int shown;

    public void Init(List<WSRewardData> rewards, int limit, int left)
    {
        count.Content = Markup.Share(limit, limit);
        words.Content = left > 0 ? FBUtils.SafeStringFormat(Terms.Get("Battle/NextBoxFills"), left) : Terms.Get("Battle/LastBoxToday");
        RewardCellController_v2.ShowAll(rewards, cells, rewardCellPrefab, rewardHolder);
        shown = rewards.Count;
        box.Picture = closedBox;
        foreach (var cell in cells)
            cell.Object.LocalScale = new(0);
        words.Object.Active = collect.Active = false;
        TakeBackKey("PanelGiftBoxOpenerController_Close", Close);
        Show();
        performance.Restart(this, DoActionOpen());
    }

    private IEnumerator DoActionOpen()
    {
        var sounds = DataAudioList.Instance.listAudioInGamePlay;
        AudioManager.PlaySound(sounds.soundBeginShowGiftBox);
        yield return Wait.RealSeconds(0.4f);
        // Read once before the first jump, so that both jumps start from and land on the same
        // height.
        float ground = box.Object.Frame!.AnchoredPosition.Y;
        for (int jump = 0; jump < 2; jump++)
        {
            AudioManager.PlaySound(sounds.soundGiftBoxJump);
            yield return Tween.Value(0, 1, 2 * JumpTime, Lift).InRealTime().LinkTo(this);
            AudioManager.PlaySound(sounds.soundGiftBoxLane);
        }
        AudioManager.PlaySound(sounds.soundGiftBoxCharge);
        yield return Tween.Value(0, 1, TrembleTime, Tremble).InRealTime().LinkTo(this);
        box.Picture = openBox;
        for (int i = 0; i < shown; i++)
        {
            AudioManager.PlaySound(sounds.soundRewardAppear);
            // This tween is not waited for: the next cell starts after 0.12 seconds, while this
            // one still grows for 0.25.
            Tween.Scale(cells[i].Object, 1, 0.25f).Eased(Ease.OutBack).InRealTime();
            yield return Wait.RealSeconds(0.12f);
        }
        words.Object.Active = collect.Active = true;

        // The swing widens with way, up to 6 degrees. Seven whole turns of the sine end at zero,
        // so the box stands upright when it opens.
        void Tremble(float way) => box.Object.LocalRotation = TrembleAngle * way * MathF.Sin(way * Trembles * MathF.Tau);

        // A parabola that is 0 at both ends and 46 at way 0.5; at 0.25 the lift is 46 * 4 * 0.25 *
        // 0.75 = 34.5.
        void Lift(float way) => box.Object.Frame.AnchoredPosition = new(box.Object.Frame.AnchoredPosition.X, ground + JumpHeight * 4 * way * (1 - way));
    }
}
