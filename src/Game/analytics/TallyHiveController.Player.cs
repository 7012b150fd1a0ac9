namespace Cindertide.Game;

// Who plays: what travels with each event, and when the player comes and goes.
public sealed partial class TallyHiveController
{
    private static readonly Dictionary<ItemInfo.ItemID, string> tokens = Enum.GetValues<ItemInfo.ItemID>().Where(item => (int)item is >= 60000 and < 60020)
        .Distinct().ToDictionary(item => item, item => "balance_" + item.ToString().ToLowerInvariant());

    private static readonly string[] experiments = [FirebaseRemoteConfigKey.kLdVersion];

    /// <summary>The save is there.</summary>
    public void LogStart()
    {
        var story = DataManager.Instance.storyModeData;
        (properties["stage_current"], properties["stage_max"]) = (story.currentMap, story.currentMap);
        (properties["chapter_current"], properties["chapter_max"]) = (story.currentStage, story.currentStage);
        properties["firebase_exp"] = experiments.Select(key => $"{key}:{FirebaseInit.GetValueRemoteConfig(key)}").ToList();
        GetCountryCode(code => CachedCountryCode = code);
        LogEvent("app_started");
    }

    public void LogEnd() => LogEvent("user_logout");

    /// <summary>Whatever changes all the time is looked up when it is told.</summary>
    private void Sync()
    {
        if (DataManager.Instance is not { } save)
            return;
        var player = save.playerData;
        properties["user_id"] = player.TallyhiveUUID;
        properties["player_name"] = player.PlayerName;
        properties["player_level"] = player.level;
        properties["player_vip_level"] = player.vipData?.vipLevel ?? 0;
        properties["balance_coin"] = player.gold;
        properties["balance_diamond"] = player.diamond;
        properties["is_iap_user"] = save.isPayingUser ? 1 : 0;
        properties["active_day"] = player.DayActiveCountForTallyhive;
        properties["iap_count"] = player.listPurchasedIAP?.Count ?? 0;
        properties["mode_current"] = GameSetting.gamePlayMode.ToString();
        (properties["win_streak"], properties["lose_streak"]) = (GameSetting.WinStreakStoryMode, GameSetting.LoseStreakStoryMode);
        if (player.isGuest)
        {
            properties.Remove("SocialType");
            properties.Remove("SocialId");
        }
        else
        {
            var kind = ApplicationManager.LoginKind;
            (properties["SocialType"], properties["SocialId"]) = (kind == LoginType.GooglePlay ? "Google" : kind.ToString(), player.socialId);
        }
        if (save.mountData != null)
            properties["navy_rank"] = NavyRankData.GetCurrentRankIndex();
        // What the player never had is not told.
        foreach (var held in player.stackableItemNums)
            if (tokens.TryGetValue(held.itemId, out string? key))
                properties[key] = held.quantity;
    }
}
