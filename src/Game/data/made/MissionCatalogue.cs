using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The author's lines of assets/data/missions.json.</summary>
public sealed class MissionSheet : DataAsset
{
    /// <summary>By the names of the mission and achievement kinds; some kinds are both.</summary>
    public Dictionary<string, Kind> texts = [];

    public List<Mission> starter = [], daily = [], forge = [];

    /// <summary>A new line belongs at the end of its event's: the player's progress goes by their places.</summary>
    public Dictionary<IEventData.Type, List<Mission>> events = [];

    /// <summary>For each week of a month.</summary>
    public List<Week> weekly = [];

    /// <summary>For each of the first days, kinds and targets.</summary>
    public List<Dictionary<MissionInfomation.MissionValueType, int>> quest = [];

    /// <summary>Those of them that count on their own day only, by the number of the day from 1 on. When it is over they have expired.</summary>
    [MayBeEmpty]
    public Dictionary<int, List<MissionInfomation.MissionValueType>> questOfItsDay = [];

    /// <summary>Rewards by the tokens of the first days that they ask for.</summary>
    public Dictionary<int, string> questPrizes = [];

    public List<Ladder> achievements = [];

    public sealed class Kind
    {
        public string name = "", about = "", one = "", icon = "";
    }

    public sealed class Mission
    {
        public MissionInfomation.MissionValueType type;
        public int target = 1;

        /// <summary>How often it can be done in a day.</summary>
        public int loops = 1;

        public string rewards = "";
    }

    public sealed class Week
    {
        public List<Mission> easy = [], medium = [], hard = [];
    }

    public sealed class Ladder
    {
        public AchievementValueType type;
        public int[] targets = [], diamonds = [];
    }
}

/// <summary>Makes the catalogues of missions and achievements from the sheet.</summary>
public sealed class MissionCatalogue : IAssetSource
{
    // The range of an id says what kind of mission it is.
    private const int FirstStarter = 1;
    private const int FirstDaily = 2000;
    private const int FirstWeekly = 3000, IdsOfWeek = 100, IdsOfGrade = 30;
    private const int FirstOfForge = 5000;
    private const int FirstOfFireworks = 5500;
    private const int FirstQuest = 6000;
    private const int FirstOfEvents = 10000, IdsOfEvent = 100;

    private const int TokensOfQuestMission = 10;
    private const string Terms = "MissionDesc";

    private static MissionSheet Sheet => Assets.Load<MissionSheet>("missions")!;

    /// <summary>The missions of the first days, day by day.</summary>
    public static List<List<MissionInfomation>> QuestDays()
    {
        int id = FirstQuest;
        return [.. Sheet.quest.Select((day, number) => day.Select(pair =>
            Make(id++, new() { type = pair.Key, target = pair.Value, rewards = $"{ItemInfo.ItemID.EVENT_TOKEN_NEWBIE_QUEST}:{TokensOfQuestMission}" },
                new EventNewbieQuest_MissionInformation { isForceUpdate = true, isDailyQuest = Sheet.questOfItsDay.GetValueOrDefault(number + 1, []).Contains(pair.Key) })).ToList())];
    }

    /// <summary>What the tokens of the first days bring.</summary>
    public static List<EventNewbieQuestMilestoneData> QuestPrizes() =>
        [.. Sheet.questPrizes.Select(prize => new EventNewbieQuestMilestoneData { tokenRequire = prize.Key, rewards = ItemText.ReadRewards(prize.Value) })];

    public static List<MissionInfomation> Of(IEventData.Type type)
    {
        int first = type == IEventData.Type.EventInGame_Fireworks ? FirstOfFireworks : FirstOfEvents + (int)type * IdsOfEvent;
        return [.. Sheet.events.GetValueOrDefault(type, []).Select((line, i) => Make(first + i, line))];
    }

    /// <summary>Of a kind of missions or achievements.</summary>
    public static Picture? IconOf(string kind) => Sheet.texts.TryGetValue(kind, out var texts) ? Assets.Load<Picture>("ui/icons/" + texts.icon) : null;

    public object? Make(Type type, string path) => path switch
    {
        DOListMission.PATH_FILE => new DOListMission(
            starter: [.. Sheet.starter.Select((line, i) => Make(FirstStarter + i, line))],
            daily: [.. Sheet.daily.Select((line, i) => Make(FirstDaily + i, line))],
            weekly: [.. Sheet.weekly.Select(Make)],
            ofEvents: [.. Sheet.forge.Select((line, i) => Make(FirstOfForge + i, line)), .. Sheet.events.Keys.SelectMany(Of)]),
        DOListAchievement.PATH_FILE => new DOListAchievement([.. Sheet.achievements.Select(Make)]),
        _ => null,
    };

    public IEnumerable<string> Paths(Type type) => type == typeof(DataAsset) ? [DOListMission.PATH_FILE, DOListAchievement.PATH_FILE] : [];

    public IEnumerable<KeyValuePair<string, string>> Texts(string folder)
    {
        if (folder != Terms)
            yield break;
        foreach (var (kind, texts) in Sheet.texts)
        {
            yield return new(kind, texts.name);
            yield return new(kind + "desc", texts.about);
            if (texts.one != "")
                yield return new(kind + "desc1", texts.one);
        }
    }

    private static WeeklyMissionInformation Make(MissionSheet.Week missions, int place)
    {
        int id = FirstWeekly + place * IdsOfWeek;
        return new() { week = place + 1, easyMissionList = Grade(missions.easy, 0), mediumMissionList = Grade(missions.medium, 1), hardMissionList = Grade(missions.hard, 2) };

        List<MissionInfomation> Grade(List<MissionSheet.Mission> lines, int grade) => [.. lines.Select((line, i) => Make(id + grade * IdsOfGrade + i, line))];
    }

    /// <param name="mission">To be filled, if it is more than a plain one.</param>
    private static MissionInfomation Make(int id, MissionSheet.Mission line, MissionInfomation? mission = null)
    {
        mission ??= new();
        mission.id = id;
        mission.nameTerm = $"{Terms}/{line.type}";
        mission.descriptionTerm = $"{Terms}/{line.type}desc";
        mission.type = line.type;
        mission.valueTarget = line.target;
        mission.DailyLoop = line.loops;
        mission.rewards = ItemText.Read(line.rewards).ConvertAll(reward => new MissionRewardInfo { rewardItem = reward.Item, numberOfRewardItem = reward.Number });
        mission.missionIcon = IconOf(line.type.ToString());
        return mission;
    }

    /// <summary>The ids are those of the kinds, so that a new line never moves the player's progress.</summary>
    private static AchievementInfomation Make(MissionSheet.Ladder ladder)
    {
        var achievement = new AchievementInfomation { isSequence = ladder.targets.Length > 1 };
        Fill(achievement, 0);
        if (achievement.isSequence)
        {
            for (int step = 0; step < ladder.targets.Length; step++)
                achievement.sequenceTask.Add(Fill(new(), step));
        }
        return achievement;

        AchievementInfomation Fill(AchievementInfomation part, int step)
        {
            part.id = (int)ladder.type + 1;
            part.type = ladder.type;
            part.nameTerm = $"{Terms}/{ladder.type}";
            part.descriptionTerm = $"{Terms}/{ladder.type}desc";
            part.valueTarget = ladder.targets[step];
            part.rewards = [new() { rewardItem = ItemInfo.ItemID.diamond, numberOfRewardItem = ladder.diamonds[step] }];
            return part;
        }
    }
}
