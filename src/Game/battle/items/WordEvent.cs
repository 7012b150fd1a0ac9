using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One letter of the event's word; the player's after the battle.</summary>
public sealed class ItemWordEventController : ItemController
{
    public Label myTextSprite;
    private string myContent = "";

    protected override ItemContainerController? Container => Battle?.itemContainer;

    public void SetWordInfo(char letter) => myTextSprite.Text = myContent = char.ToUpperInvariant(letter).ToString();

    protected override void Give(IMountController ship) => GamePlayManager.Current.collectionInfo.wordEventCollected += myContent;
}

/// <summary>Lets bosses and magic chests drop letters while the event runs.</summary>
public sealed class WordEventManager : Component
{
    public Template itemWordEventPrefab;

    private static GamePlayManager? Battle => GamePlayManager.instance;

    /// <summary>Letters that the word has twice come twice as often. Whoever only tries something out brings none home.</summary>
    public void CreateItemWordEvent(Vector2 position, bool isBoss)
    {
        if (GameSetting.IsDemoShip || Battle?.EventRules is not { haveEventCollectWord: true } rules
            || !World.Random.Chance((isBoss ? rules.percentDropRateWordEventFromBoss : rules.percentDropRateWordEventFromMagicChest) / 100))
            return;
        var letter = Pools.Of(Constant.poolNameItem).Spawn<ItemWordEventController>(itemWordEventPrefab, position);
        letter.SetWordInfo(rules.wordEvent[World.Random.Range(0, rules.wordEvent.Length)]);
        letter.Install(position + new Vector2(World.Random.Range(-1f, 1f), World.Random.Range(-1f, 1f)));
    }

    /// <summary>The battle is over.</summary>
    public static void KeepLetters(CollectionInfo tally) => DataManager.Instance.eventInGame_04_Data?.SetWordItemCollected(tally.wordEventCollected);
}
