using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The endless battle, whose score counts in the league.</summary>
public class LeagueBattle : BattleMode
{
    public override string Rules => "battle/modes/endless";

    public override UnlockFeatureType Feature => UnlockFeatureType.League;

    public override bool IsNew => Save.needShowEndlessModeTutorial;

    public override ModeOffer Offer
    {
        get
        {
            var rules = GameInformation.instance.endlessModeInfo;
            int gifts = EndlessModeRewardData.Left;
            string about = Save.bestScoreInWeek2 is > 0 and var best
                ? FBUtils.SafeStringFormat(Terms.Get("Modes/Best"), AbbrevationUtility.AbbreviateAmount((int)best)) : Terms.Get("Modes/EndlessAbout");
            return new(Terms.Get("Modes/Endless"), about, rules.energyCost, null, gifts > 0 ? rules.dailyBattleGiftBoxInfo.Promise : [])
            {
                Words = gifts > 0 ? FBUtils.SafeStringFormat(Terms.Get("Modes/EndlessGifts"), gifts) : Terms.Get("Modes/EndlessWords"),
                PaysAgain = true,
            };
        }
    }

    public override bool ShowsScoreOfKills => true;

    public override bool CountsBonusScore => true;

    public override bool IsLeague => true;

    public override bool IsReported => IsLeague;

    public override (int Stage, int Plays, int Losses) Position => (0, Save.leaderboardDataV2.playIndex, 0);

    public override void TellStart(BattleEvents events)
    {
        if (IsLeague)
            events.StartedLeague();
    }

    public override void TellResult(BattleEvents events)
    {
        if (IsLeague)
            events.JudgedLeague();
    }

    public override void Enter()
    {
        var gifts = Save.endlessModeRewardData;
        gifts.lastPoint = gifts.currentPoint;
        gifts.limitPoint = GameInformation.instance.endlessModeInfo.dailyBattleGiftBoxInfo.limitPoint;
    }

    /// <summary>A flight counts in the week in which it began.</summary>
    public override long Term => IsLeague ? Save.leaderboardDataV2.endTimeFromServer : 0;

    public override BattlePromise Promise => !IsLeague ? base.Promise : base.Promise with
    {
        MoreGold = Save.playerData.GetBonusGold,
        MoreExp = Save.playerData.HasPerk(ItemInfo.ItemID.DoublePetEXPPerk) ? GameInformation.instance.petEXPIncreaseMultiplier - 1 : 0,
    };

    public override void Post(GamePlayManager battle, Action<WSError?> answered) =>
        WebserviceHelper.Instance.PostScore(battle.collectionInfo, battle.Promise, (isSuccess, error, reply) =>
        {
            if (isSuccess && reply != null)
            {
                UtilitiesForGamePlayManager.Count(battle, hasNewLevel: false);
                UtilitiesForGamePlayManager.HandleAfterSubmitScoreOnEndlessMode(battle, reply);
            }
            answered(isSuccess ? null : error);
        });

    public override object? Result(DataManager save) => save.dataSubmitScoreEndlessMode;

    public override BattleDefaultTab Tab => IsLeague ? BattleDefaultTab.Endless : BattleDefaultTab.Story;

    public override ScreenID Screen => ScreenID.LeaderboardLeague;

    public override string ResultScreen => "battle/results/endless";

    public override int Stamina => GameInformation.instance.endlessModeInfo.energyCost;

    public override ItemInfo.ItemID EggOf(DataManager save) => save.dataSubmitScoreEndlessMode?.response?.egg ?? ItemInfo.ItemID.none;

    public override bool Pay() => BattleStart.PayEndless();

    public override Func<bool>? PlayAgain() => Pay;
}

/// <summary>The first battle of all. It ends like one of the league, but counts for nothing there.</summary>
public class TutorialBattle : LeagueBattle
{
    public override string Rules => "battle/modes/tutorial";

    public override string Place => "";

    /// <summary>The player's ship, as strong as it will be after some days, and alone at first.</summary>
    public override SquadData Squad => new()
    {
        mountDetail = new(Save.mountData.currentMountDetail.mountType, levelEvolution: 3) { levelSkills = [.. Enumerable.Repeat(5, MountData.levelEvolutionMax)], hasSummoned = true },
    };

    public override int? LevelOfBoss => 1;

    public override BackgroundManager.TypeBackground Sky => BackgroundManager.TypeBackground.Tutorial;

    public override bool IsScripted => true;

    public override string Music(ListAudioInGamePlay sounds, string chosen) => sounds.BGMTutorial;

    public override bool ShowsScoreOfKills => false;

    public override bool IsLeague => false;

    public override bool IsLesson => true;

    public override void Enter()
    {
    }

    public override Func<bool>? PlayAgain() => null;
}
