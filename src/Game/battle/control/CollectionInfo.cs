namespace Cindertide.Game;

/// <summary>The tally of one battle: pickups, enemies, the squad and the waves write it, the end of the battle reads it.</summary>
public class CollectionInfo
{
    public Action<float> OnScoreChangeCallback { get; set; }

    /// <summary>One entry for each kind, in the order of first use.</summary>
    public List<ConsumableItemDetail> listConsumableItemUseInGame;

    private int _gold;
    private float _score;
    private int _dualShotContinuouslyCollectedCount;

    // Before and after the bonuses of the battle's end.
    public int basicGold;
    public int basicDiamond;
    public int equipmentBonusGold;
    public float basicScore;
    public float bonusScore;
    public int basicExp;
    public int exp;

    // What the squad adds then, in percent.
    public float percentGoldBonus;
    public float percentScoreBonus;
    public float percentExpBonus;

    public float highScore;
    public bool hasBestScore;
    public int stars;
    public int numberOfEgg;

    /// <summary>What was found belongs to the player.</summary>
    public bool isTaken;
    public int numberOfAdditionalRewardChest;
    public bool isFullEgg;
    public ItemInfo.ItemID eggType;
    public List<ItemData> rewards = [];

    /// <summary>In story battles: the ship was hit.</summary>
    public bool mountLostHp;

    // Pickups.
    public int gold01Count;
    public int gold10Count;
    public int gold20Count;
    public int gold30Count;
    public int gold50Count;
    public int teamPowerUpCollectedCount;
    public int dualShotCollectedCount;
    public int doubleScoreCollectedCount;
    public int specialSkillCollectedCount;
    public string wordEventCollected = "";
    public int totalEventItemCollected;
    public Dictionary<ItemInfo.ItemID, int> DictEventTokenCollected = [];

    // Enemies.
    public int totalNumberOfEnemies;
    public int numEnemiesKilled;
    public int numEnemiesAlived;
    public int totalNumberOfMonster;
    public int numMonstersKilled;
    public int numMonstersKilledUsingSuperShot;
    public int numMonstersKilledUsingSpecialSkill;
    public int numMonstersKilledWith1SpecialSkillMax;
    public int numMonstersKilledUsingMelee;
    public int numMonstersKilledUsingPet;
    public int numMonstersPoisoned;
    public int numBulletsDestroyed;
    public int numScoreCollectedDuringDoubleScore;
    public int levelPassed;
    public int numMonsterMagicChestKilled;
    public int numMonsterMagicChestKilledInLeague;
    public int numMonsterMagicChestAlived;
    public int numEventMonster01Killed;
    public int numMonsterKilledUsingMonster21Bomb;

    /// <summary>By the monster's number, 1 to 60.</summary>
    public int[] numMonsterKilled = new int[61];

    public int totalNumberOfBosses;
    public int numBossesKilled;

    /// <summary>By the boss's number, 1 to 10.</summary>
    public int[] numBossKilled = new int[11];

    public int numBossKilledUsingSpecialSkill;
    public int numBossKilledUsingPet;

    // Deeds that missions count.
    public int specialSkillUsedCount;
    public int maxDualShotContinuouslyCollectedCount;
    public int trihueSwitchElementCount;
    public int gulperEatBulletCount;
    public int coinDrakeGoldCount;
    public int bossKilledByDuskHartCount;
    public int maxStageWithoutSpecialSkill;
    public int maxStageWithoutAnyPowerUp;
    public int maxStageWithoutLosingHealth;

    /// <summary>Hits taken.</summary>
    public int healthLost;

    /// <summary>Ships lost in an expedition.</summary>
    public List<IMountInfo.MountType> ListMountDieInBattle = [];

    public int totalWave;
    public int numWaveCleared;

    /// <summary>Kinds of enemies killed, by number.</summary>
    public List<int> typeMonstersKilled { get; set; } = [];

    // As the drones came out of the battle.
    public int lastLvOfPetOnLeft { get; set; }

    public int lastExpOfPetOnLeft { get; set; }

    public int lastLvOfPetOnRight { get; set; }

    public int lastExpOfPetOnRight { get; set; }

    public List<PetDetail> listPetJoinBattle { get; set; } = [];

    /// <summary>Whose squad has helped; empty without a partner.</summary>
    public string requestFriend = "";

    // What the battle did for missions and achievements that are open.
    public List<WSMissionStatistic> missionStatistics { get; set; } = [];

    public List<WSAchievementStatistic> achievementStatistics { get; set; } = [];

    public int diamond;

    public int gold
    {
        get => _gold;
        set
        {
            _gold = value;
            GamePlayManager.instance?.collectObject?.RefreshGoldInfoPanel();
        }
    }

    /// <summary>Final as soon as the battle is ending.</summary>
    public float score
    {
        get => _score;
        set
        {
            var battle = GamePlayManager.instance;
            if (battle is { IsEnding: true })
                return;
            _score = value;
            battle?.collectObject?.RefreshScoreInfoPanel();
            OnScoreChangeCallback?.Invoke(value);
        }
    }

    /// <summary>From 0 to 1: all of them where there was nobody to beat.</summary>
    public float percentEnemiesKilled => totalNumberOfEnemies > 0 ? numEnemiesKilled / (float)totalNumberOfEnemies : 1;

    public float percentMonsterKilled => totalNumberOfMonster > 0 ? numMonstersKilled / (float)totalNumberOfMonster : 0;

    /// <summary>The running streak; the best one is kept.</summary>
    public int dualShotContinuouslyCollectedCount
    {
        get => _dualShotContinuouslyCollectedCount;
        set
        {
            _dualShotContinuouslyCollectedCount = value;
            maxDualShotContinuouslyCollectedCount = Math.Max(maxDualShotContinuouslyCollectedCount, value);
        }
    }

    public void AddConsumableItemUseInGame(ConsumableItemInfo.Type type, int quantityUsed)
    {
        listConsumableItemUseInGame ??= [];
        var entry = listConsumableItemUseInGame.Find(item => item.type == type);
        if (entry == null)
            listConsumableItemUseInGame.Add(new(type, quantityUsed));
        else
            entry.quantity += quantityUsed;
    }

    public void CountLeaveEnemyAlive() => numEnemiesAlived++;

    public void CountCoin(int worth)
    {
        switch (worth)
        {
            case 1:
                gold01Count++;
                break;
            case 10:
                gold10Count++;
                break;
            case 20:
                gold20Count++;
                break;
            case 30:
                gold30Count++;
                break;
            case 50:
                gold50Count++;
                break;
        }
        gold += worth;
    }

    public void CountDualShot()
    {
        dualShotCollectedCount++;
        dualShotContinuouslyCollectedCount++;
    }
}
