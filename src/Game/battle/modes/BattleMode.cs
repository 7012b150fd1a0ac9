using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// What a battle of one game mode is: its rules and its map, what it costs, when it is won, who is told of its result, and
/// what it looks and sounds like. Whoever behaves differently in a mode asks <see cref="Current"/>; the mode's name is
/// compared nowhere else. How strong and how many the enemies are stands in the mode's record (<see cref="GamePlayModeInfo"/>).
/// </summary>
public abstract class BattleMode
{
    private static readonly Dictionary<GamePlayMode, BattleMode> all = new()
    {
        [GamePlayMode.Endless] = new LeagueBattle(),
        [GamePlayMode.Tutorial] = new TutorialBattle(),
        [GamePlayMode.InterChange] = new InterchangeBattle(),
        [GamePlayMode.ElementalLand] = new ElementalLandBattle(),
        [GamePlayMode.SurvivalDodging] = new SurvivalBattle(),
        [GamePlayMode.StoryMode] = new StoryBattle(),
        [GamePlayMode.TowerOfTrials] = new TowerBattle(),
        [GamePlayMode.TourDeSky] = new SkyTourBattle(),
        [GamePlayMode.ShipDungeon] = new DungeonBattle(),
        [GamePlayMode.TestGamePlay] = new TestBattle(),
        [GamePlayMode.SubmarineVolcano] = new VolcanoBattle(),
        [GamePlayMode.Expeditionary] = new ExpeditionBattle(),
        [GamePlayMode.SubStoryMap] = new SideStoryBattle(),
    };

    /// <summary>Of the battle in play, or of the next one.</summary>
    public static BattleMode Current => Of(GameSetting.gamePlayMode);

    public static IEnumerable<GamePlayMode> Known => all.Keys;

    public static BattleMode Of(GamePlayMode mode) =>
        all.GetValueOrDefault(mode) ?? throw new InvalidOperationException($"There are no battles of the mode {mode}");

    protected static DataManager Save => DataManager.Instance;

    /// <summary>The path of the mode's record.</summary>
    public abstract string Rules { get; }

    /// <summary>Null where the enemies come without end.</summary>
    public virtual MapInfo? Map => null;

    /// <summary>The place's name, as titles show it.</summary>
    public virtual string Place => Offer is not { } offer ? "" : offer.Map == null ? offer.Name : $"{offer.Name}  {offer.About}";

    /// <summary>What opens the mode to the player; always open with none.</summary>
    public virtual UnlockFeatureType Feature => UnlockFeatureType.Event;

    public virtual bool IsUnlocked => Feature == UnlockFeatureType.None || StageUnlockFeatureController.Instance.IsUnlocked(Feature);

    /// <inheritdoc cref="StageUnlockFeatureController.CanOpen"/>
    public bool CanOpen => Feature == UnlockFeatureType.None || StageUnlockFeatureController.Instance.CanOpen(Feature);

    /// <summary>Maps of the story that open it.</summary>
    public virtual int OpensAt => StageUnlockFeatureController.Instance.GetUnlockStage(Feature);

    /// <summary>The player has never looked at it.</summary>
    public virtual bool IsNew => false;

    /// <summary>What its battles cost.</summary>
    public virtual ItemInfo.ItemID Fuel => ItemInfo.ItemID.stamina;

    /// <summary>Where a mode lets the player choose a place: the one that he has not won yet.</summary>
    public virtual void ChooseNext() { }

    /// <summary>Null while the mode is not there: its event does not run.</summary>
    public virtual ModeOffer? Offer => null;

    /// <summary>To which its battles belong, while that runs.</summary>
    public virtual IEventData? Event => null;

    // The battle begins and ends.

    /// <summary>As things stand now. <see cref="BattleStart"/> asks for it with the payment, and the battle keeps it.</summary>
    public virtual BattlePromise Promise => new() { Mode = all.First(entry => entry.Value == this).Key, Place = Place, Term = Term };

    /// <summary>The day, week or run whose books the result goes into, in whole seconds: another one as soon as that has given way to the next.</summary>
    public virtual long Term => 0;

    /// <summary>The battle could not be made: what it has cost comes back.</summary>
    public virtual void GiveBack(BattlePromise promise)
    {
        if (promise.Price is { } price)
            Purse.GiveBack(price.infoId, price.quantity);
    }

    /// <summary>Chooses the place of a battle that the program left behind.</summary>
    public virtual void ReturnTo(BattlePromise promise)
    {
    }

    /// <summary>The player enters, before anything is made.</summary>
    public virtual void Enter()
    {
    }

    /// <summary>It is made, and its start has been told.</summary>
    public virtual void Begun()
    {
    }

    /// <summary>The friend of new pilots watches over the ship.</summary>
    public virtual bool HasHelp => false;

    /// <summary>A script leads through it: its boss waits for his cues.</summary>
    public virtual bool IsScripted => false;

    /// <summary>The flags of the stars that a victory brings, as its panel shows them; empty where there are none.</summary>
    public virtual bool[] Stars(GamePlayManager battle) => [];

    /// <summary>What each of the stars asks for.</summary>
    public virtual List<string> Goals => MapStars.Goals;

    /// <summary>The same in two words.</summary>
    public virtual List<string> ShortGoals => [.. MapStars.ShortTerms.Select(term => Terms.Get(term))];

    /// <summary>The stars of this place that the player has; null where there are none to win.</summary>
    public virtual bool[]? StarsWon => null;

    /// <summary>Seconds after which the battle is over; 0 for none.</summary>
    public virtual float TimeLimit => 0;

    /// <summary>With a <see cref="TimeLimit"/>: the score that each star asks for, rising.</summary>
    public virtual List<float> Marks => [];

    /// <summary>What the squad's bonuses add at the end counts, too. Where stars and records are won in flight it does not.</summary>
    public virtual bool CountsBonusScore => false;

    /// <summary>The one number that the result shows and that records and boards go by.</summary>
    public float ScoreOf(CollectionInfo tally) => CountsBonusScore ? tally.score + tally.bonusScore : tally.score;

    /// <summary>What counts, when the ship fell or the last stage is over.</summary>
    public virtual bool IsWon(GamePlayManager battle, bool hasReachedTheEnd) => hasReachedTheEnd;

    /// <summary>
    /// Hands the result to the service. Its answer fills the record that the home scene waits for; without an answer nothing
    /// of the battle counts, and the caller gets the error.
    /// </summary>
    public virtual void Post(GamePlayManager battle, Action<WSError?> answered) => answered(null);

    /// <summary>The squad that flies; the player's own in most modes.</summary>
    public virtual SquadData Squad => new()
    {
        mountDetail = Save.mountData.currentMountDetail,
        leftPet = Save.petData.currentPetOnLeftDetail,
        rightPet = Save.petData.currentPetOnRightDetail,
    };

    /// <summary>Those that follow when its ship falls, in their order; the present one may be among them.</summary>
    public virtual List<SquadData> WaitingSquads => [];

    /// <summary>The points that a ship brings along.</summary>
    public virtual float HpAtStart(MountDetail ship, float full) => full;

    /// <summary>A ship was hit, has fallen or is back, for modes that remember it after the battle.</summary>
    public virtual void KeepHp(IMountController ship)
    {
    }

    /// <summary>Each drone learns from the points that were made while it flew. Otherwise the player's two learn from all of them.</summary>
    public virtual bool DronesLearnAlone => false;

    /// <summary>Who learns when these drones fly. A squad on loan teaches the player's own.</summary>
    public virtual IEnumerable<PetDetail?> Learners(IEnumerable<PetDetail?> flying) => flying;

    /// <summary>Takes what a battle costs and chooses its map. False when something is missing, of which the player is told.</summary>
    public virtual bool Pay() => false;

    /// <summary>The record that the home scene shows; null until the result is written. A mode without one keeps nobody waiting.</summary>
    public virtual object? Result(DataManager save) => save;

    /// <summary>What the service gave for the battle, besides what was picked up in it.</summary>
    public List<WSRewardData> RewardsOf(DataManager save) => (Result(save) as DataSubmitScoreOfMap)?.response?.rewards ?? [];

    public virtual ItemInfo.ItemID EggOf(DataManager save) => (Result(save) as DataSubmitScoreOfMap)?.response?.egg ?? ItemInfo.ItemID.none;

    /// <summary>What its result can multiply, a few times a day; null when there is nothing, or no time left today.</summary>
    public virtual MoreOfIt? MoreOf(CollectionInfo tally) => null;

    /// <summary>Pays for the same battle once more. Made before the result moves the player on; null where it cannot be had.</summary>
    public virtual Func<bool>? PlayAgain() => null;

    /// <summary>Fuel that one battle costs; 0 where it costs something else.</summary>
    public virtual int Stamina => 0;

    /// <summary>What the hub remembers when one of its battles has begun.</summary>
    public virtual BattleDefaultTab Tab => BattleDefaultTab.Story;

    /// <summary>Of the home scene, where its battles are chosen.</summary>
    public virtual ScreenID Screen => ScreenID.Modes;

    /// <summary>The template that shows the result, an <see cref="IGameOverUIController"/>.</summary>
    public virtual string ResultScreen => "battle/results/story";

    /// <summary>A victory leaves the map behind for good: <see cref="Pay"/> begins the next one.</summary>
    public virtual bool MovesOn => false;

    /// <summary>With <see cref="MovesOn"/>: there is a next map.</summary>
    public virtual bool HasNext => false;

    /// <summary>Of the notice that the service has refused the result.</summary>
    public virtual string LeaveButton => Constant.kOk;

    // What falls, and how it comes back.

    public virtual ReviveRules Revives => ReviveRules.Usual(ReviveHelper.GetCurrentReviveNumEachBattleConfig().numReviveInEndlessModeEachBattle);

    /// <summary>After a paid revive any squad of the battle can fly on.</summary>
    public virtual bool ChoosesWhoReturns => false;

    /// <summary>Each battle's beginning and end is told with the whole squad.</summary>
    public virtual bool IsReported => false;

    /// <summary>Told when the battle was joined, and when its result is in; before that is applied.</summary>
    public virtual void TellStart(BattleEvents events)
    {
    }

    /// <inheritdoc cref="TellStart"/>
    public virtual void TellResult(BattleEvents events)
    {
    }

    /// <summary>Where the battle is, for reports: map, battles begun there and lost.</summary>
    public virtual (int Stage, int Plays, int Losses) Position => default;

    // How it looks and sounds.

    public virtual BackgroundManager.TypeBackground Sky => BackgroundManager.TypeBackground.Begin;

    /// <summary>Between bosses; <paramref name="chosen"/> is the tune that was drawn for this battle.</summary>
    public virtual string Music(ListAudioInGamePlay sounds, string chosen) => chosen;

    public virtual string BossMusic(ListAudioInGamePlay sounds) => World.Current.Random.Pick(sounds.listBGMFightBoss);

    /// <summary>The enemies wear what the event has for them.</summary>
    public virtual bool HasCostumes => false;

    // What the display tells.

    /// <summary>The score is what counts.</summary>
    public virtual bool ShowsScore => true;

    /// <summary>Announced with a boss: the level that a ship should have. Null where nobody can say.</summary>
    public virtual int? LevelOfBoss => null;

    /// <summary>What is said now, before a boss comes or when he is beaten; null for a silent one.</summary>
    public virtual DataDialogueList? TakeWordsOfBoss(bool isBeaten) => null;

    /// <summary>Whose scores one passes on the way.</summary>
    public List<WSLeaderBoardItem>? Board => IsEvent
        ? Save.leaderboardDataV2.eventLeaderboards.GetValueOrDefault(Save.currentDungeonEventData?.eventId ?? "") : Save.leaderboardDataV2.leaderboards;

    /// <summary>A number flies up for each kill.</summary>
    public virtual bool ShowsScoreOfKills => false;

    /// <summary>How many waves are left can be told.</summary>
    public virtual bool CountsWaves => false;

    // Which of the special rules hold.

    /// <summary>A map can go on after its last boss, with gifts.</summary>
    public virtual bool HasExtraStages => false;

    /// <summary>The story, its extra stages too.</summary>
    public virtual bool IsStory => false;

    public virtual bool IsExtraStage => false;

    /// <summary>The season's favours, featured monsters and doubled gains of the league.</summary>
    public virtual bool IsLeague => false;

    /// <summary>Everything goes the same way for everybody.</summary>
    public virtual bool IsLesson => false;

    /// <summary>A timed event, with prices and squads of its own.</summary>
    public virtual bool IsEvent => false;

    /// <summary>Enemies are as strong as on the furthest map that the player has cleared.</summary>
    public virtual bool FollowsTheStory => false;

    /// <summary>Its maps say how many waves of each kind come, and how many monsters may be left when the next one does.</summary>
    public virtual bool HasPlannedWaves => false;

    /// <inheritdoc cref="HasPlannedWaves"/>
    public virtual bool LeavesStragglers => HasPlannedWaves;

    /// <summary>Bosses are drawn anew for each player.</summary>
    public virtual bool DrawsBosses => false;

    /// <summary>Formations that can come at the same time.</summary>
    public virtual int MostFormations => int.MaxValue;

    /// <summary>Null where bosses keep the temper that they have.</summary>
    public virtual BossAngryConfig? TemperOfBosses => null;

    /// <summary>How far an earlier battle in the same place came; null to begin at its beginning.</summary>
    public virtual MapResumeData? Resume => null;

    /// <summary>As much of a moment as a save keeps.</summary>
    protected static long Seconds(DateTime time) => time.Ticks / TimeSpan.TicksPerSecond;

    protected static T? Load<T>(string path) where T : class => Assets.Load<T>(path);
}

/// <summary>Something that a battle has brought, once more or several times.</summary>
/// <param name="Bonus">What comes to it.</param>
public sealed record MoreOfIt(ItemInfo.ItemID Item, int Bonus, int Multiplier, FreeOffer Offer, ResourceLogParams Log);

/// <summary>How often a fallen ship can come back in one battle, and for what.</summary>
/// <param name="Times">In one battle, however they are paid.</param>
/// <param name="ForDiamonds">Those of them that diamonds can pay, free ones included.</param>
/// <param name="ForVideos">Those that others pay with a video; here they cost nothing.</param>
/// <param name="Prices">Of the first, the second ...; the last one for all that follow.</param>
/// <param name="CanBeFree">The daily free ones count here.</param>
public sealed record ReviveRules(int Times, int ForDiamonds, int ForVideos, List<int> Prices, bool CanBeFree)
{
    public static ReviveRules Usual(int times)
    {
        var rules = GameInformation.instance.endlessModeInfo;
        var prices = ReviveHelper.GetCurrentReviveDiamondCostEachBattleConfig().reviveDiamondCost;
        return new(times, rules.limitTimeUseDiamondRevive, rules.limitNumberOfVideoAdsRevive, prices.Count > 0 ? prices : rules.diamondNeedToRevive, CanBeFree: true);
    }

    public static ReviveRules OfEvent(int times, List<int> prices) => Usual(times) with { Prices = prices, CanBeFree = false };
}
