namespace Cindertide.Game;

/// <summary>How far the player has come in the packs of an event, which follow each other.</summary>
public class EventSubmarineVolcanoPackData
{
    /// <summary>In their order.</summary>
    public List<string> boughPacks = [];

    /// <summary>Towards the next pack.</summary>
    public int currentAdsWatched;

    public int currentAdsWatchedToday;

    /// <summary>The next pack, counted from 0.</summary>
    public int currentLevel;

    /// <summary>Packs under another id begin at the first one again.</summary>
    public string eventDungeonPackEventId = "";

    /// <summary>Bought, or earned.</summary>
    public void OnBuy(string packId)
    {
        boughPacks.Add(packId);
        currentAdsWatched = 0;
        currentLevel++;
    }

    /// <summary>The packs that the event offers from now on. Those without an id are no new ones: somebody has left it out.</summary>
    public void Follow(EventSubmarineVolcanoPackInfo packs)
    {
        if (packs.eventDungeonPackEventId == "" || eventDungeonPackEventId == packs.eventDungeonPackEventId)
            return;
        Reset();
        eventDungeonPackEventId = packs.eventDungeonPackEventId;
    }

    public void Reset()
    {
        boughPacks.Clear();
        (currentAdsWatched, currentAdsWatchedToday, currentLevel) = (0, 0, 0);
    }
}
