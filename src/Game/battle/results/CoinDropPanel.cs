/*
 * Offers more of one item from the battle's tally. Load picks the offer or hides the panel, Show
 * lets it grow into view, and a click passes the current offer to the video helper. Give, run as
 * the helper's callback, books the goods, saves, and adds them to the collected items.
 */
using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A few times a day the gold of a story battle can be multiplied, or the tokens of an event.</summary>
public class CoinDropPanel : Component
{
    public Button btnWatchAds;

    private PanelItemCollectedController collected;
    private MoreOfIt? offer;

    public void Load(CollectionInfo tally, PanelItemCollectedController collected)
    {
        this.collected = collected;
        // A chest brings gold of its own.
        offer = BattleMode.Current.MoreOf(tally) is { } more && !(collected.HasChest && more.Item == ItemInfo.ItemID.gold) ? more : null;
        Object.Active = offer != null;
        if (offer == null)
            return;
        // Stays at zero size, though active, until Show scales it up to 1.
        Object.LocalScale = new(0);
        btnWatchAds.Caption = Markup.Priced($"{RewardAdHelper.SignOf(offer.Offer.Placement)}<icon={ItemInfo.Of(offer.Item).icon.Path}> +{Markup.Number(offer.Bonus)}",
            FBUtils.SafeStringFormat(Terms.Get("Battle/FreeLeft"), offer.Offer.Left));
    }

    public IEnumerator Show()
    {
        if (!Object.Active)
            yield break;
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.soundRewardAppear);
        yield return Tween.Scale(Object, 1, 0.3f).Eased(Ease.OutBack);
    }

    public void OnButtonWatchAds()
    {
        // The callback keeps the offer that was clicked, because the field may have changed by the
        // time it runs.
        if (offer is { } seen)
            RewardAdHelper.ShowRv(() => Give(seen), seen.Offer.Placement!);
    }

    private void Give(MoreOfIt taken)
    {
        // A second callback, or one that comes after Load has set a different offer, gives
        // nothing.
        if (offer != taken)
            return;
        // Withdrawn before Use is asked, so the panel goes away even when Use refuses and nothing
        // is given.
        offer = null;
        Object.Active = false;
        if (!taken.Offer.Use())
            return;
        List<WSRewardData> more = [new(new StackableItemData(taken.Item, taken.Bonus))];
        ClaimRewardHelper.Instance.StartClaimReward(more, onlyReceive: true, null, taken.Log);
        DataManager.Save(true, false);
        collected.Add(more);
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.soundRewardAppear);
        Assets.Load<Template>("ui/moment-parts/burst-gold")?.Instantiate(collected.Object);
        Tween.Shake(collected.Object, 0.2f, 5, swings: 20);
    }
}
