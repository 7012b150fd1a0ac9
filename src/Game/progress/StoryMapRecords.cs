namespace Cindertide.Game;

/// <summary>The three challenges of a map: won, without a hit, nine tenths of the enemies. Once earned they stay.</summary>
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

    /// <summary>The easiest that is still open: foes that got away are soon beaten, a flight without a hit takes practice.</summary>
    public int NextGoal => !stars[0] ? 0 : stars[2] ? 1 : 2;

    public void AddWin(bool withoutHit, bool killedMost)
    {
        stars[0] = true;
        stars[1] |= withoutHit;
        stars[2] |= killedMost;
    }
}

public class ExpeditionStarData : StoryModeStarData
{
    public float MapProgress;
}

/// <summary>The extra maps beside one map of the story.</summary>
public class ExtraStageData
{
    public int parentMapIndex;

    /// <summary>How many are cleared, and the next one to play.</summary>
    public int currentExtraStage;

    /// <summary>The story has no such maps any more.</summary>
    public bool ObsoleteStage;

    public List<StoryModeStarData> extraStageStarsData = [];
}

/// <summary>A reward on the way from one map to the next.</summary>
public class NodeRewardData
{
    public int parentStageId;
    public bool isClaimed;
}
