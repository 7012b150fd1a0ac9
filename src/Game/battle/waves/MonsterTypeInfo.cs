using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A group of monster types, of which a stage takes some.</summary>
public class ListWaveTypeInfo
{
    /// <summary>Whole numbers, both ends included.</summary>
    public RandomValue numTypesCanBeCreated = new(1, 1);

    public List<SecondaryMonsterTypeInfo> listMonsterTypeInfo = [];

    /// <summary>Come first, or at their own numbers, before anything is drawn.</summary>
    public List<WavePatternInfo> listSequenceWave = [];

    /// <summary>The same with some of its types.</summary>
    public ListWaveTypeInfo Only(List<int> places) =>
        new() { numTypesCanBeCreated = numTypesCanBeCreated, listMonsterTypeInfo = places.ConvertAll(place => listMonsterTypeInfo[place]), listSequenceWave = listSequenceWave };

    public int DrawCount() => World.Current.Random.Range((int)numTypesCanBeCreated.min, (int)numTypesCanBeCreated.max + 1);
}

public class SecondaryMonsterTypeInfo
{
    public MonsterTypeInfo monsterTypeInfo;
    public int weight = 1;
}

/// <summary>All formations in which a kind of monster comes.</summary>
public class MonsterTypeInfo : DataAsset
{
    public IEnemyController.TypeEnemy typeEnemy;
    public List<WavePatternInfo> listWavePatternInfo = [];

    /// <summary>Those that the design of the operators' choice draws. A kind that has only newer ones keeps them.</summary>
    public List<WavePatternInfo> ValidPatterns =>
        !WaveRules.UseLvlDesignAug23 && listWavePatternInfo.FindAll(static pattern => !pattern.NewPattern) is { Count: > 0 } older ? older : listWavePatternInfo;

    public MonsterTypeInfo UpTo(FormationSheet.Grace grace) => grace == FormationSheet.Grace.Wild ? this
        : new() { typeEnemy = typeEnemy, listWavePatternInfo = listWavePatternInfo.FindAll(pattern => pattern.grace <= grace) };

    /// <summary>So that those with many formations do not crowd out the others: four times as many come only twice as often.</summary>
    public MonsterTypeInfo LeavingRoom() =>
        new() { typeEnemy = typeEnemy, listWavePatternInfo = listWavePatternInfo.ConvertAll(pattern => pattern.WithRate(1 / MathF.Sqrt(listWavePatternInfo.Count))) };
}

/// <summary>A wave that can be drawn, and how likely it is.</summary>
public class WavePatternInfo
{
    [PathOf<Template>]
    public string wavePatternPath = "";

    /// <summary>How much of a wave's room it takes.</summary>
    public float wavePatternWeight;

    public float waveAppearanceRate = 1;

    public FormationSheet.Grace grace;

    /// <summary>Only drawn with the newer design of waves.</summary>
    public bool NewPattern;

    /// <summary>How often the older design may put it into one wave.</summary>
    public int waveNumberOfConcurrentWave = 10;

    /// <summary>It wants the field for itself.</summary>
    public bool PreventWaveOverlap = true;

    /// <summary>In a sequence: the wave after which this one comes, -1 for as soon as possible.</summary>
    public int StartIndex = -1;

    // The story's maps in which a sequence holds it.
    public int MinStoryStage;
    public int MaxStoryStage = 999;

    /// <summary>The same for the same formation as long as the program runs.</summary>
    public int waveInstanceId => wavePatternPath.GetHashCode(StringComparison.Ordinal);

    public WavePatternInfo WithRate(float rate)
    {
        var copy = (WavePatternInfo)MemberwiseClone();
        copy.waveAppearanceRate = rate;
        return copy;
    }

    /// <summary>The original of the wave; null when it cannot be loaded.</summary>
    public WaveController? GetWaveController
    {
        get
        {
            var wave = GamePlayModeInfo.LoadWave(wavePatternPath);
            if (wave == null)
                World.Current.Log.Error($"Load wave failed {wavePatternPath}");
            return wave;
        }
    }
}

/// <summary>The waves of one number in a stage.</summary>
public record WaveMonsterInfo(int indexWave, List<WaveController> listWaveMonster);

/// <summary>A guest that an event sends into battles.</summary>
public class WaveEventInfo
{
    private static readonly RandomValue timeToCome = new(15, 45);

    public WaveController? currentWaveController;

    /// <summary>Seconds of waves until it comes.</summary>
    public float timeSummon;

    /// <summary>Drawn as the battle begins: who comes, when, and in which formation.</summary>
    public static List<WaveEventInfo> Draw(EventInGameData? rules)
    {
        var random = World.Current.Random;
        return
        [
            .. (rules?.listTypeSpecialEnemyAppear ?? [])
                // A rate of 0 is still one of a hundred.
                .Where(guest => random.Range(0, 100) <= guest.summonRate && guest.typeEnemy == IEnemyController.TypeEnemy.EventMonster_01)
                .Select(_ => new WaveEventInfo
                {
                    timeSummon = timeToCome.Random(),
                    currentWaveController = random.Pick(Assets.Load<MonsterTypeInfo>("battle/kinds/jubilump")!.listWavePatternInfo).GetWaveController,
                }),
        ];
    }
}
