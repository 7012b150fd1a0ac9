using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

public partial class GamePlayManager
{
    private const float TimeOfScoreTick = 0.2f;

    private double startGameTime, timeOfEnd = double.PositiveInfinity;

    /// <summary>Of game time, since the ship flew in.</summary>
    public float SecondsPlayed => (float)(Time.Now - startGameTime);

    /// <summary>In a battle against time; elsewhere there is no end of them.</summary>
    public float SecondsLeft => (float)(timeOfEnd - Time.Now);

    /// <summary>To the next thousand.</summary>
    public float RoundedUpTeamPower() => MathF.Ceiling(currentGamePlayInfo.GetTotalTeamPowerInWaveManager() / 1000) * 1000;

    /// <summary>Minutes, to the next tenth.</summary>
    public float RoundedUpTimePlayed() => MathF.Ceiling(SecondsPlayed / 60 / 0.1f) * 0.1f;

    public float RoundedUpScore()
    {
        float score = collectionInfo.score + MathF.Max(collectionInfo.bonusScore, 0);
        return Constant.CeilToNearestInterval(score, score < 10000 ? 500 : score < 100000 ? 5000 : 50000);
    }

    /// <summary>Survival pays: more with every five event items, nothing while the stage changes.</summary>
    private IEnumerator DoActionAddScoreByTime()
    {
        while (currentState != State.endgame)
        {
            if (waveManager.currentState == WaveManager.State.ChangeStage)
            {
                yield return null;
                continue;
            }
            yield return Wait.Seconds(TimeOfScoreTick);
            if (!CheckLogicGamePlay.CheckCanAddScoreBonus(this))
                yield break;
            collectionInfo.score += (collectionInfo.totalEventItemCollected / 5 * 0.5f + 1) * TimeOfScoreTick * 10;
        }
    }
}
