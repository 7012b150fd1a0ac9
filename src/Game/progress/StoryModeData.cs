namespace Cindertide.Game;

/// <summary>How far the player has come in the story.</summary>
public partial class StoryModeData
{
    /// <summary>0 to 3 for each map.</summary>
    public List<int> stars = [];

    public List<StoryModeStarData> listStarData = [];
    private List<ExtraStageData> _listExtraStage = [];
    private int _extraStageVersion;
    private int _reSyncExtraCount;
    private int _currentMap;

    /// <summary>The first map that is not cleared yet.</summary>
    public int currentMap { get => _currentMap; set => _currentMap = value; }

    public List<ExtraStageData> ListExtraStage => _listExtraStage ??= [];

    public int extraStageVersion { get => _extraStageVersion; set => _extraStageVersion = value; }

    public int reSyncExtraCount { get => _reSyncExtraCount; set => _reSyncExtraCount = value; }

    public void InitData()
    {
    }

    public void ValidateData()
    {
    }

    public void CheckWhenLogin()
    {
    }
}

/// <summary>The three challenges of a map.</summary>
public class StoryModeStarData
{
    public bool[] stars = new bool[3];

    public StoryModeStarData()
    {
    }

    public StoryModeStarData(int starCount)
    {
        for (int i = 0; i < stars.Length; i++)
            stars[i] = i < starCount;
    }

    public int CountTotalStar() => stars.Take(3).Count(star => star);
}

public class ExpeditionStarData : StoryModeStarData
{
    public float MapProgress;
}

/// <summary>The extra stage beside one map of the story.</summary>
public class ExtraStageData
{
    public int parentMapIndex;
    public int currentExtraStage;
    public bool ObsoleteStage;
    public List<StoryModeStarData> extraStageStarsData = [];
}
