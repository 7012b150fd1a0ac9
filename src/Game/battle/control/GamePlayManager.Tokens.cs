using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

// What the events that run let enemies drop.
public partial class GamePlayManager
{
    public enum DropSource
    {
        boss,
        monster,
        magicChest,

        /// <summary>Of an event: likely to have something, as a chest is, but no more in a wave than other monsters.</summary>
        thief,
    }

    private const float TokensLieWithin = 2;

    /// <summary>Where an event names no limit of its own.</summary>
    private int UsualTokensOfWave =>
        Assets.Load<GamePlayModeInfo>(BattleMode.Of(GamePlayMode.SubmarineVolcano).Rules) is SubmarineVolcanoModeInfo { LimitMonsterDropPerWave: > 0 and var limit } ? limit : int.MaxValue;

    /// <summary>Those of the dive in play. A developer can have the first one's everywhere.</summary>
    private MapDetail.ItemDropConfig? DropsOfForge =>
        currentGamePlayInfo is SubmarineVolcanoModeInfo forge ? forge.GetSpecialItemDropConfig(waveManager.indexWave)
        : GameSetting.TestDropToken ? GameInformation.instance.mapSubmarineVolcanoInfo.listMapInfo.FirstOrDefault()?.mapDetail.itemDropConfig
        : null;

    /// <summary>A token on the field; which one, it learns when it drops.</summary>
    public Template dropItemPrefab;

    private readonly Dictionary<(int Wave, ItemInfo.ItemID Token), int> _dictWaveLimitTokens = [];
    private readonly HashSet<(int Wave, ItemInfo.ItemID Token)> _dictWaveBossSpawnedToken = [];
    private List<EventItemDropConfig> eventDrops;
    private float _timerTracking;
    private bool? hasEvents;

    /// <summary>What events change in this battle; null where they have no say.</summary>
    public EventInGameData? EventRules => currentGamePlayInfo is { canAddEventSetting: true } ? DataManager.Instance.eventInGameData : null;

    /// <summary>Called for every enemy that dies.</summary>
    public void CheckAndSpawnEventDropTokens(Vector2 pos, DropSource source, IEnemyController.TypeEnemy enemy = IEnemyController.TypeEnemy.Unknown)
    {
        if (source == DropSource.monster && EventRules is { } rules && rules.listTypeEnemyCheckToAddEventCurrency.Contains(enemy))
            source = DropSource.thief;
        if (GameSetting.IsDemoShip || waveManager == null || DataManager.Instance is not { } save)
            return;
        int wave = waveManager.indexWave;
        CheckAndSpawnTokens(ItemInfo.ItemID.EVENT_TOKEN_01, pos, DropsOfForge, source, wave, -1, -1);
        foreach (var rule in eventDrops ??= save.GetAvailableEventDropconfig())
        {
            if (rule.GamePlayMode != GameSetting.gamePlayMode || rule.startStage > 0 && save.storyModeData.currentMap < rule.startStage)
                continue;
            if (rule.LimitTimeBattle is { } span && (save.TimePlayBattleInDay < span.min || save.TimePlayBattleInDay > span.max))
                continue;
            CheckAndSpawnTokens(rule.ItemID, pos, rule.DropConfig, source, wave, rule.limitPerWave, IEventData.MostPerDay(rule));
        }
    }

    /// <summary>The limits stop further draws; the last one may pass them. A boss draws once for each wave, whatever comes of it.</summary>
    public void CheckAndSpawnTokens(
        ItemInfo.ItemID token, Vector2 pos, MapDetail.ItemDropConfig? drops, DropSource source, int wave, int limitPerWave, int limitPerDay)
    {
        if (drops == null)
            return;
        var (chance, amount) = source switch
        {
            DropSource.boss => (drops.bossDropPercent, drops.bossDropLimit),
            DropSource.monster => (drops.monsterPercent, drops.monsterDropLimit),
            _ => (drops.magicChestDropPercent, drops.magicChestDropLimit),
        };
        var key = (wave, token);
        if (limitPerWave < 0)
            limitPerWave = UsualTokensOfWave;
        bool isOfWave = source is DropSource.monster or DropSource.thief;
        if (chance <= 0 || isOfWave && _dictWaveLimitTokens.TryGetValue(key, out int dropped) && dropped >= limitPerWave)
            return;
        var today = DataManager.Instance.dayCounts;
        string counter = DayCounts.DropsOf(token);
        if (limitPerDay > 0 && today[counter] >= limitPerDay || source == DropSource.boss && !_dictWaveBossSpawnedToken.Add(key) || !World.Random.Chance(chance))
            return;
        int count = (int)amount.Random();
        SpawnTokens(token, pos, count);
        if (isOfWave)
            _dictWaveLimitTokens[key] = _dictWaveLimitTokens.GetValueOrDefault(key) + count;
        if (limitPerDay > 0)
            today[counter] += count;
    }

    private void SpawnTokens(ItemInfo.ItemID token, Vector2 pos, int count)
    {
        if (dropItemPrefab == null)
            return;
        for (int i = 0; i < count; i++)
        {
            var item = Pools.Of(Constant.poolNameItem).Spawn<ItemEventToken>(dropItemPrefab, pos);
            item.SetTokenData(token);
            item.Install(pos + new Vector2(World.Random.Range(-TokensLieWithin, TokensLieWithin), World.Random.Range(-TokensLieWithin, TokensLieWithin)));
            item.AddForceDefault();
        }
    }

    /// <summary>Some events give their tokens only to who has played long enough today, or not too long.</summary>
    private void TrackingTimePlayBattle()
    {
        if ((_timerTracking += Time.SteadyDelta) < 1)
            return;
        _timerTracking = 0;
        if (hasEvents ??= StageUnlockFeatureController.Instance.IsUnlocked(UnlockFeatureType.Event))
            DataManager.Instance.TimePlayBattleInDay++;
    }
}
