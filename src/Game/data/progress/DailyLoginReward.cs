using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A calendar of rewards for coming back; its length is a multiple of 7.</summary>
public class DailyLoginRewardInfoV2 : DataAsset
{
    public List<DailyRewardInfoV2> dailyRewardInfos = [];

    /// <summary>The rewards of a list take the place of those of the first days; later days keep theirs.</summary>
    public void ImportJson(string rawJson)
    {
        if (GameJson.Read<List<RewardInfo>>(rawJson) is not { } rewards)
            return;
        foreach (var (day, reward) in dailyRewardInfos.Zip(rewards))
            day.reward = reward;
    }
}

public class DailyRewardInfoV2
{
    public RewardInfo reward = new();

    /// <summary>Stands out in the calendar.</summary>
    public bool isSpecial;
}

public partial class GameInformation
{
    /// <summary>The calendars in the order in which players go through them; the last one stays.</summary>
    private static readonly string[] loginRewardInfoPaths = ["DataObject/Login/FirstWeek", "DataObject/Login/Month"];

    private DailyLoginRewardInfoV2? _loginRewardInfo;

    /// <summary>The first calendar that is longer than what the player has received. It is the player's own copy.</summary>
    public DailyLoginRewardInfoV2? loginRewardInfo
    {
        get
        {
            var record = DataManager.Instance.dailyLoginRewardData;
            if (_loginRewardInfo == null || record.IsDirty)
            {
                var calendars = loginRewardInfoPaths.Select(Assets.Load<DailyLoginRewardInfoV2>).ToList();
                _loginRewardInfo = DeepCopy.Of((calendars.Find(calendar => calendar!.dailyRewardInfos.Count > record.numberOfRewardReceived) ?? calendars[^1])!);
                record.IsDirty = false;
            }
            return _loginRewardInfo;
        }
    }
}
