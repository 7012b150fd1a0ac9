using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

// The league's boards, prizes and scores. What a failure means for the league is decided by whoever asks.
public partial class WebserviceHelper
{
    /// <summary>The setting with the text that service and game put before a score, so that others can't post any. Without it no score leaves this device.</summary>
    public const string SaltKey = "SERVICE_SALT";

    private static string Version => VersionInfoData.fullVersionCode;

    public virtual ServiceCall LoadOfflineLeagueEndReward(int version, string deviceId, string socialId, ServiceAnswer<WSLeagueRewardResponse> onFinished) =>
        GetWS($"{serviceCheckVersionURL}/game/reward?{Query("device", deviceId)}&{Query("version", Text(version))}{Social(socialId)}", onFinished);

    public virtual ServiceCall LoadLeagueLeaderboard(int level, string deviceId, string socialId, string appVersion, ServiceAnswer<WSLeagueLeaderboardResponse> onFinished) =>
        GetWS($"{serviceCheckVersionURL}/game?{Query("device", deviceId)}{Social(socialId)}&{Query("level", Text(level))}&{Query("v", appVersion)}", onFinished);

    /// <summary>The league of this week, for a player whose best flight has that score.</summary>
    public virtual ServiceCall LoadLeagueLeaderboardV2(float score, string deviceId, string socialId, string appVersion, ServiceAnswer<WSLeagueLeaderboardV2Response> onFinished) =>
        GetWS($"{serviceCheckVersionURL}/league?{Query("device", deviceId)}{Social(socialId)}&{Query("score", Text(score))}&{Query("v", appVersion)}", onFinished);

    public virtual ServiceCall CheckBanUser(string deviceId, string socialId, ServiceAnswer<WSCheckBanResponse> onFinished) =>
        GetWS($"{serviceCheckVersionURL}/league/checkban?{Query("device", deviceId)}{Social(socialId)}&{Query("version", Version)}", onFinished);

    public virtual ServiceCall LoadSeasonPrize(ServiceAnswer<WSLeagueSeasonPrizeResponse> onFinished) =>
        GetWS($"{serviceCheckVersionURL}/game/league", onFinished, handleDefaultError: true);

    /// <summary>Posts the squad that reached a score.</summary>
    public virtual void PostScoreOffline(int level, WSLeaderBoardItem team, ServiceAnswer<WSBaseDataResponse> onFinished)
    {
        var form = new List<KeyValuePair<string, string>>
        {
            new("device", DeviceInfo.UniqueIdentifier),
            new("score", Text(team.score)),
            new("team", GameJson.Write(team)),
            new("level", Text(level)),
        };
        PostSigned(form, Text(team.score), DataManager.Instance.playerData.socialId, onFinished);
    }

    /// <summary>Tells the league which account plays on this device.</summary>
    public virtual void UpdateSocialIdOffline(string deviceId, string socialId, ServiceAnswer<WSBaseDataResponse>? onFinished)
    {
        const string noScore = "-1";
        PostSigned([new("device", deviceId), new("score", noScore)], noScore, socialId, onFinished);
    }

    public static string CalculateMD5Hash(string input) => FBUtils.CalculateMD5(input);

    private void PostSigned(List<KeyValuePair<string, string>> form, string score, string socialId, ServiceAnswer<WSBaseDataResponse>? onFinished)
    {
        string salt = World.Current.Get<SettingsStore>().GetText(SaltKey);
        if (salt == "" && !IsLocal)
        {
            World.Current.Log.Warning($"No score is posted without the setting {SaltKey}");
            onFinished?.Invoke(false, nullResponseError, null);
            return;
        }
        form.Add(new("checksum", CalculateMD5Hash(salt + score)));
        if (!string.IsNullOrEmpty(socialId))
            form.Add(new("socialId", socialId));
        form.Add(new("v", Version));
        PostWS($"{serviceCheckVersionURL}/game", form, onFinished);
    }

    private static string Social(string socialId) => string.IsNullOrEmpty(socialId) ? "" : $"&{Query("socialId", socialId)}";

    /// <summary>Whole numbers only, the same in every country.</summary>
    private static string Text(float number) => number.ToString("F0", CultureInfo.InvariantCulture);
}
