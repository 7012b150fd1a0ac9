using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Lost Letters: enemies drop the letters of a word, and the whole word is traded for a reward.</summary>
public partial class EventInGame_04_Data : IEventData, IDeals
{
    private const string Alphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZ";

    /// <summary>In capitals, without spaces. It stays as long as the event.</summary>
    public string wordEvent = "";

    // 0 to 100.
    public float percentDropRateFromMagicChest, percentDropRateFromBoss;

    public int exchangedRewardCount;
    public int maxExchangeReward;

    /// <summary>Letters that the player has, from A to Z.</summary>
    public List<int> listGlobalQuantity = [.. new int[Alphabet.Length]];

    public List<WSRewardData> rewards = [];

    /// <summary>Places of the word whose letters the player has seen land.</summary>
    public List<int> seenPlaces = [];

    public EventInGame_04_Data() { }

    public EventInGame_04_Data(WSEventData description) : base(description) { }

    /// <summary>
    /// How many letters lie at each place of the word. A letter that the word has several times goes to its first place, then to the others from
    /// the last one on, until each has one; then they begin anew.
    /// </summary>
    public List<int> myWordQuantity
    {
        get
        {
            List<int> held = [.. new int[wordEvent.Length]];
            foreach (var places in Enumerable.Range(0, wordEvent.Length).GroupBy(place => wordEvent[place]))
            {
                int[] order = [places.First(), .. places.Skip(1).Reverse()];
                for (int i = 0; i < order.Length; i++)
                    held[order[i]] = (Held(places.Key) + order.Length - 1 - i) / order.Length;
            }
            return held;
        }
    }

    public bool IsWordComplete => wordEvent != "" && myWordQuantity.TrueForAll(held => held > 0);

    /// <summary>The whole word for its reward.</summary>
    public Deal Word => new("lost-letters", wordEvent)
    {
        Goods = rewards,
        Left = () => IsEventActive && IsWordComplete ? maxExchangeReward - exchangedRewardCount : 0,
        Mark = () =>
        {
            ConsumeWordQuantity();
            exchangedRewardCount++;
        },
    };

    public override IEnumerable<Deal> Prizes => [Word];

    public override bool IsDone => exchangedRewardCount >= maxExchangeReward;

    protected override string OwnSlogan => IsDone ? FBUtils.SafeStringFormat(Terms.Get("Events/LettersTraded"), exchangedRewardCount, maxExchangeReward)
        : FBUtils.SafeStringFormat(Terms.Get("Events/LettersFound"), myWordQuantity.Count(held => held > 0), wordEvent.Length);

    public override NoticeBadgeType Notice => Word.IsOpen ? NoticeBadgeType.Red : base.Notice;

    protected override object[] RuleNumbers => [maxExchangeReward];

    static IEnumerable<Deal> IDeals.All() => DataManager.Instance.eventInGame_04_Data is { } letters ? [letters.Word] : [];

    static void IDeals.Prepare()
    {
        // It always runs, for whom there are events.
        if (DataManager.Instance.eventInGame_04_Data is { } letters)
            letters.SetWordItemCollected(letters.wordEvent + letters.wordEvent);
    }

    public override void InitDataFromJsonString()
    {
        if (ReadData<FireBase_EventInGame_04_Value>() is not { } settings)
            return;
        if (wordEvent == "")
            wordEvent = settings.words.GetValueOrDefault(Terms.Language, settings.wordEvent).ToUpperInvariant().Replace(" ", "");
        (percentDropRateFromMagicChest, percentDropRateFromBoss) = (Math.Clamp(settings.percentDropRateFromMagicChest, 0, 100), Math.Clamp(settings.percentDropRateFromBoss, 0, 100));
        (maxExchangeReward, rewards) = (settings.maxExchangeReward, EventRewardData.Rewards(settings.rewards));
    }

    /// <summary>Nobody drops letters that buy nothing any more.</summary>
    public override void ChangeBattle(EventInGameData battle)
    {
        if (IsDone)
            return;
        (battle.wordEvent, battle.percentDropRateWordEventFromMagicChest, battle.percentDropRateWordEventFromBoss) = (wordEvent, percentDropRateFromMagicChest, percentDropRateFromBoss);
    }

    /// <summary>After a battle.</summary>
    public void SetWordItemCollected(string letters)
    {
        foreach (char letter in letters.ToUpperInvariant())
            Add(letter, 1);
    }

    /// <summary>The word is traded: one letter for each of its places.</summary>
    public void ConsumeWordQuantity()
    {
        foreach (char letter in wordEvent)
            Add(letter, -1);
    }

    private int Held(char letter) => Alphabet.IndexOf(letter) is >= 0 and var place ? listGlobalQuantity[place] : 0;

    private void Add(char letter, int count)
    {
        if (Alphabet.IndexOf(letter) is >= 0 and var place)
            listGlobalQuantity[place] = Math.Max(listGlobalQuantity[place] + count, 0);
    }
}
