using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One timed event as the player has it.</summary>
public partial class IEventData : IResetOnNewDay, IHasDates
{
    public enum Type
    {
        Unknown = 0,
        MetaEvent_00, MetaEvent_01, MetaEvent_02, MetaEvent_03, MetaEvent_04, MetaEvent_05, MetaEvent_06, MetaEvent_07,
        MetaEvent_08, MetaEvent_09, MetaEvent_10, MetaEvent_11, MetaEvent_12, MetaEvent_13, MetaEvent_14, MetaEvent_15,
        MetaEvent_16, MetaEvent_17, MetaEvent_18, MetaEvent_19, MetaEvent_20, MetaEvent_21, MetaEvent_22,
        MetaEvent_PiggyBankStage_1,
        MetaEvent_PiggyBankStage_2,
        MetaEvent_PiggyBankStage_3,
        MetaEvent_DoubleFirstBuyDiamond,
        MetaEvent_ShipShardChest,
        MetaEvent_RefinedShipShardChest,
        EventInGame_00 = 101, EventInGame_01, EventInGame_02, EventInGame_03, EventInGame_04, EventInGame_05,
        EventInGame_06, EventInGame_07, EventInGame_08, EventInGame_09, EventInGame_10, EventInGame_11,
        DungeonEvent_00 = 201, DungeonEvent_01, DungeonEvent_02, DungeonEvent_03, DungeonEvent_04,
        DungeonEvent_SubmarineVolcano,
        EventInGame_GiftRoad = 400,
        EventInGame_ExchangeToken,
        EventInGame_TokenSpin,
        EventInGame_Expedition,
        EventInGame_Fireworks,
        EventInGame_GachaWheel,
    }

    private const int MostLetters = 100;

    public Type myType;
    protected string _timeExpire = "";

    /// <summary>Settings come anew with each start: they would only make the save longer.</summary>
    [NotSaved] private string _jSonData = "";

    /// <summary>End of the time in which it runs.</summary>
    public DateTime timeToInActive;

    public DateTime timeToActive;
    public string eventId = "";

    /// <summary>The <see cref="eventId"/> that it began with: it can go on under another one.</summary>
    public string begunAs = "";

    /// <summary>Proves the id; "not-using-event-hash" where the id is the number of a season.</summary>
    public string eventHash = "";

    public int featureVersion;
    protected string _timeStart = "";
    public bool IsEventPause;
    public DateTime LastResetMission;
    public DateTime DateMissionExpired;
    public List<WSOrderedMissionDetail> EventMissions = [];

    /// <summary>The player has not looked at it today.</summary>
    public bool FirstDailyOpenEvent = true;

    public IEventData()
    {
    }

    public IEventData(WSEventData description) => InitData(description);

    public string jSonData => _jSonData;

    public string timeExpire
    {
        get => _timeExpire;
        set
        {
            _timeExpire = value;
            timeToInActive = ReadTime(value);
        }
    }

    public string timeStart
    {
        get => _timeStart;
        set
        {
            _timeStart = value;
            timeToActive = ReadTime(value);
        }
    }

    public virtual bool hasStarted => DateTimeHelper.Instance.GetTimeNow() >= timeToActive;

    public virtual bool isStillActive => IsEnding || DateTimeHelper.Instance.GetTimeNow() is var now && now >= timeToActive && now < timeToInActive;

    /// <summary>Its last moment: what was reached can be had once more.</summary>
    protected bool IsEnding { get; private set; }

    /// <summary>What play has brought and the player has to take. Nobody loses it: see <see cref="SendPrizes"/>.</summary>
    public virtual IEnumerable<Deal> Prizes => [];

    /// <summary>The event's own tokens are worth nothing after it.</summary>
    private IEnumerable<Deal> MissionPrizes => EventMissions.Select(mission => mission.Reward).Where(reward => reward.Goods.Exists(good => good.item == null || Info?.tokens.Contains(good.item.infoId) != true));

    /// <summary>It runs until then. Whoever tells when something comes asks first: after the end nothing does.</summary>
    public bool Reaches(DateTime moment) => moment < timeToInActive;

    /// <summary>Within three days, or over already.</summary>
    public bool WillExpireSoon => (timeToInActive - DateTimeHelper.Instance.GetTimeNow()).TotalDays <= 3;

    /// <summary>The player has won all that it gives.</summary>
    public virtual bool IsDone => false;

    /// <summary>The player has come far enough to take part.</summary>
    public virtual bool IsEventUnlocked => true;

    /// <summary>It runs, and the player can take part.</summary>
    public bool IsEventActive => IsEventUnlocked && (IsEnding || !IsEventPause) && isStillActive;

    /// <summary>Its name, texts and pictures. Null for an event that players never see.</summary>
    public IEventInfo? Info => GameInformation.instance.GetEventInfo(myType);

    /// <summary>What it is played with: drops, missions and packs bring it. None for most.</summary>
    public ItemInfo.ItemID Token => Info?.Token ?? ItemInfo.ItemID.none;

    /// <summary>A mission of the event is done and not paid.</summary>
    public bool HasMissionReward => EventMissions.Exists(mission => mission.IsCompleted() && !mission.isClaimedReward);

    /// <summary>Its missions are worth a look.</summary>
    public virtual bool HasMissionNews => HasMissionReward;

    public virtual string Name => Info?.myName ?? "";

    /// <summary>Letters that bring its prizes are called by it: in the language of who reads them, unless operators have named it.</summary>
    protected virtual string LetterTitle => Info is { } info && Name == info.myName ? "localize:" + info.nameTerm : Name;

    /// <summary>One line. Whoever still holds tokens in the last days is asked first of all to use them: they go with it.</summary>
    public string Slogan => WillExpireSoon && Purse.Of(Token) > 0 ? Terms.Get("Events/UseTokens") : OwnSlogan;

    /// <summary>What it is about, or how far the player has come.</summary>
    protected virtual string OwnSlogan => Info?.mySlogan ?? "";

    /// <summary>What a bonus comes to, in a word.</summary>
    public virtual string Headline => "";

    /// <summary>How to play, or what it changes.</summary>
    public virtual IReadOnlyList<EventLine> Lines => Info is not { } info ? []
        : info is { IsBonus: true, steps: [] } ? [new(info.myDescription, info.eventIcon, Headline)]
        :
        [
            .. FBUtils.SafeStringFormat(Terms.Get(RulesTerm), RuleNumbers).Split("<br>").Select((words, i) => new EventLine(words, info.steps.ElementAtOrDefault(i))),
            .. Token == ItemInfo.ItemID.none ? [] : new[] { new EventLine((DropsPerDay is { } most ? FBUtils.SafeStringFormat(Terms.Get("Events/DropsPerDay"), most) + "<br>" : "") + Terms.Get("Events/TokensEnd"), ItemInfo.Of(Token).icon) },
        ];

    protected virtual string RulesTerm => Info?.rulesTerm ?? "";

    /// <summary>For the numbers in the text of its rules.</summary>
    protected virtual object[] RuleNumbers => [];

    /// <summary>What the very next draw can bring, as shares of 1. Empty where nothing is drawn.</summary>
    public virtual IReadOnlyList<(WSRewardData Reward, float Chance)> Chances => [];

    /// <summary>What reports of single deeds call it.</summary>
    public string ReportId => Info?.reportId ?? "";

    /// <summary>Under which name it is reported while it runs; null for events that are not.</summary>
    public virtual string? ReportedAs => null;

    /// <summary>A record that stays when its time is over keeps what the player left, for the next season.</summary>
    public virtual bool IsForgottenAtItsEnd => true;

    /// <summary>Packs that follow each other while it runs. Null for an event without.</summary>
    public virtual EventSubmarineVolcanoPackInfo? PackInfo => null;

    /// <summary>How far the player has come in them.</summary>
    public virtual EventSubmarineVolcanoPackData? PackData => null;

    /// <summary>What its tokens buy. Null for an event without a shop of its own.</summary>
    public virtual EventTrade? TokenShop => null;

    /// <summary>What enemies drop for it. Asked while it is active.</summary>
    public virtual IEnumerable<EventItemDropConfig> Drops => [];

    /// <summary>From all battles together; below 0 as many as they like. Thieves carry as many again: else they would only bring the day's tokens sooner.</summary>
    public static int MostPerDay(EventItemDropConfig drop) =>
        drop.limitPerDay * (DataManager.Instance.passingEvents.ContainsKey(Type.EventInGame_01) && drop.DropConfig is { magicChestDropPercent: > 0 } ? 2 : 1);

    /// <summary>Of its tokens, from all battles together. Null where they bring none, or as many as they like.</summary>
    public int? DropsPerDay => Drops.Where(drop => drop.ItemID == Token).Select(MostPerDay).ToList() is { Count: > 0 } limits && limits.TrueForAll(static limit => limit > 0)
        ? limits.Max() : null;

    /// <summary>The day's limit is not reached.</summary>
    public bool HasDropsLeft => DropsPerDay is not { } most || DataManager.Instance.dayCounts[DayCounts.DropsOf(Token)] < most;

    /// <summary>What it changes in a battle that begins while it runs.</summary>
    public virtual void ChangeBattle(EventInGameData battle)
    {
    }

    /// <summary>Whether the player's progress goes on under this description. Another occurrence begins anew.</summary>
    public virtual bool Continues(WSEventData description) => eventId == description.eventId;

    /// <summary>For records that outlast their time: none but a later occurrence begins anew, and it must prove its number.</summary>
    protected bool IsLatest(WSEventData description) => string.IsNullOrEmpty(description.eventHash) || description.eventHash != FBUtils.CalculateMD5(description.eventId)
        || DataHelper.ReadInt(eventId) >= DataHelper.ReadInt(description.eventId);

    /// <summary>The first time that an occurrence is met. Tokens of a former one are worth nothing.</summary>
    public virtual void Begin(WSEventData description)
    {
        foreach (var token in Info?.tokens ?? [])
            DataManager.Instance.playerData.SetStackableItemNum(token, 0);
        PackData?.Reset();
    }

    /// <summary>The time of a lasting record is over, or another season takes its place. What tokens were left is noted, once.</summary>
    public void SaveBeforeReset()
    {
        var player = DataManager.Instance.playerData;
        if (!hasStarted || Info is not { tokens: { Count: > 0 } tokens } || player.HasTokenRemainData(myType, eventId))
            return;
        List<StackableItemNum> left = [.. tokens.Select(token => new StackableItemNum(token, player.GetStackableItemNum(token)))];
        player.AddTokenRemainData(myType, eventId, eventHash, left, timeToInActive, DateTimeHelper.Instance.GetTimeNow(), "");
    }

    /// <summary>At its end. Prizes that were reached and not taken come by mail.</summary>
    public virtual void SendPrizes()
    {
        IsEnding = true;
        try
        {
            // One can open the next: a word is spelt several times.
            for (int i = 0; i < MostLetters && Prizes.Concat(MissionPrizes).FirstOrDefault(prize => prize.IsOpen) is { } prize; i++)
                prize.Send(LetterTitle);
        }
        finally
        {
            IsEnding = false;
        }
    }

    /// <summary>Missions that came too early wait no longer than others.</summary>
    public virtual void CheckAndFixDateTimeBug()
    {
        var early = LastResetMission.DaysAhead();
        (LastResetMission, DateMissionExpired) = (LastResetMission - early, DateMissionExpired - early);
    }

    /// <summary>What it keeps elsewhere in the save goes with it when it is laid aside, and comes back with it.</summary>
    public virtual void TakeAlong()
    {
    }

    /// <inheritdoc cref="TakeAlong"/>
    public virtual void PutBack()
    {
    }

    public void CheckWhenLogin()
    {
    }

    public virtual void ResetOnNewDay()
    {
        FirstDailyOpenEvent = true;
        PackData?.currentAdsWatchedToday = 0;
    }

    /// <summary>All that "missions.json" has for it, once each time that it comes.</summary>
    public void BeginMissions()
    {
        if (EventMissions.Count == 0)
            EventMissions = MissionCatalogue.Of(myType).ConvertAll(mission => new WSOrderedMissionDetail(mission.id));
    }

    /// <summary>The player looks at it.</summary>
    public void LogOpened()
    {
        if (FirstDailyOpenEvent && ReportId != "")
            ApplicationManager.LogEvent("event_clicked_open", ("event_id", ReportId));
        FirstDailyOpenEvent = false;
    }

    /// <summary>Takes a description. The player's progress stays.</summary>
    public virtual void InitData(WSEventData description)
    {
        myType = description.eventType;
        _jSonData = description.data;
        InitDataFromJsonString();
        if (PackInfo is { } packs)
            PackData?.Follow(packs);
        eventId = description.eventId;
        eventHash = description.eventHash;
        IsEventPause = description.IsEventPause;
        if (!string.IsNullOrEmpty(description.timeExpire))
            timeExpire = description.timeExpire;
        if (!string.IsNullOrEmpty(description.timeStart))
            timeStart = description.timeStart;
    }

    public virtual void InitDataFromJsonString()
    {
    }

    public virtual void ValidateData()
    {
    }

    /// <summary>The event's own settings; null, with an error line, when they cannot be read.</summary>
    protected T? ReadData<T>() where T : class => GameJson.TryRead(jSonData, $"The event {myType} {eventId}", out T? settings) ? settings : null;

    /// <summary>The clock reading that the text names, whatever the zone of this device.</summary>
    protected virtual DateTime ReadTime(string text) => DateTimeUtils.Parse(text);
}

/// <summary>One thing to know about an event.</summary>
/// <param name="Number">What it comes to, at the end of the line.</param>
public sealed record EventLine(string Words, Picture? Picture, string Number = "");
