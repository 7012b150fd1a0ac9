#nullable disable
using Cindertide.Engine;

namespace Cindertide.Game;

// Which feature opens which screen, and the links that lead there from outside.
public sealed partial class MainMenuScreenController
{
    /// <summary>Words of a link, and where they lead. The first that fits counts, open or not.</summary>
    private static readonly (string Word, Action<MainMenuScreenController> Lead)[] linkWords =
    [
        ("halloween", LeadToForge), ("thanks-giving", LeadToForge), ("xmas", LeadToForge),
        ("battlepass", static menu => menu.LeadTo(ScreenID.BattlePass)),
    ];

    /// <summary>None for what is open from the start.</summary>
    public static UnlockFeatureType FeatureOf(ScreenID screenId) => screenId switch
    {
        ScreenID.Modes or ScreenID.LeaderboardLeague or ScreenID.LeaderboardFriend => UnlockFeatureType.League,
        ScreenID.LuckyWheel => UnlockFeatureType.Lucky_wheel,
        ScreenID.Mission => UnlockFeatureType.Starter_mission,
        ScreenID.BattlePass => UnlockFeatureType.Battle_pass,
        ScreenID.ShipPatrol => UnlockFeatureType.Patrol,
        ScreenID.TreasureHunt or ScreenID.TreasureHuntEvolveScreen => UnlockFeatureType.Treasure_hunt,
        ScreenID.Dungeon => UnlockFeatureType.Tower_of_trial,
        ScreenID.ShipDungeonV2 or ScreenID.ShipDungeonV2EvolveScreen => UnlockFeatureType.Dungeon,
        _ => UnlockFeatureType.None,
    };

    public static bool IsOpen(ScreenID screenId) => FeatureOf(screenId) is var feature && (feature == UnlockFeatureType.None || StageUnlockFeatureController.Instance.IsUnlocked(feature));

    /// <summary>The stage or the level that opens it.</summary>
    private static void SayWhatOpens(ScreenID screenId)
    {
        var gates = StageUnlockFeatureController.Instance;
        int stage = gates.GetUnlockStage(FeatureOf(screenId));
        PopupManager.Instance.CreateToast(DataManager.Instance.storyModeData.currentMap < stage
            ? FBUtils.GetUnlockAtStageText(stage)
            : FBUtils.SafeStringFormat(Terms.Get("TreasureHunt/Feature will unlock at level"), gates.GetUnlockLevel(FeatureOf(screenId))));
    }

    /// <summary>The program was opened by a link: it leads on each time the player comes home.</summary>
    private Routine FollowLink()
    {
        string link = World.Get<DeepLink>().Text;
        if (linkWords.FirstOrDefault(entry => link.Contains(entry.Word, StringComparison.Ordinal)) is { Word: not null } found)
            found.Lead(this);
        return null;
    }

    private void LeadTo(ScreenID place)
    {
        if (IsOpen(place))
            GoToScreen(place);
    }

    private static void LeadToForge(MainMenuScreenController menu)
    {
        if (DataManager.Instance.SubmarineVolcanoData is { IsEventActive: true })
            menu.GoToScreen(ScreenID.SubmarineVolcano);
    }
}

/// <summary>The link that opened the program; empty when none did.</summary>
public sealed class DeepLink
{
    public string Text = "";
}
