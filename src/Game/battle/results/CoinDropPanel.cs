using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A few times a day the gold of a story battle can be multiplied.</summary>
public class CoinDropPanel : Component
{
    public Button btnWatchAds;

    private PanelItemCollectedController collected;
    private int bonus;

    private static int Left => GameInformation.instance.videoAdInfo.MaxCoinDropTimeStoryMode - DataManager.Instance.videoAdData.coinDropRVCount;

    public void Load(CollectionInfo tally, PanelItemCollectedController collected)
    {
        this.collected = collected;
        var ads = GameInformation.instance.videoAdInfo;
        int multiplier = BattleMode.Current.IsExtraStage ? ads.CoinDropExtraStageStoryModeMultiplier : ads.CoinDropStoryModeMultiplier;
        bonus = tally.gold * (multiplier - 1);
        bool isOffered = BattleMode.Current.IsStory && bonus > 0 && Left > 0 && !collected.HasChest
            && StageUnlockFeatureController.Instance.IsUnlocked(UnlockFeatureType.Gold_collected_bonus);
        Object.Active = isOffered;
        Object.LocalScale = new(0);
        btnWatchAds.Caption = Markup.Priced($"{Markup.Icon("gold")} x{multiplier}", string.Format(Terms.Get("Battle/FreeLeft"), Left));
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
        if (!Object.Active || Left <= 0)
            return;
        Object.Active = false;
        var save = DataManager.Instance;
        save.videoAdData.coinDropRVCount++;
        DataHelper.UpdateBalance(save.playerData, PriceInfo.Currency.gold, bonus, "battle", "null", "coin_drop_story_mode", "null");
        DataManager.Save(true, false);
        collected.Add([new(new StackableItemData(ItemInfo.ItemID.gold, bonus))]);
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.soundRewardAppear);
        Tween.Shake(collected.Object, 0.2f, 5, swings: 20);
    }
}
