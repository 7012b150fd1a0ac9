using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class SeasonPassTests : IDisposable
{
    private readonly World world = new(1);
    private DateTime now = new(2026, 3, 10, 12, 0, 0);

    public SeasonPassTests()
    {
        world.Clock.Trusted = () => now.AddHours(4);
        DataManager.ResetToDefault();
    }

    private static DataManager Save => DataManager.Instance;

    private static SeasonPassData Pass => Save.playerData.seasonPassData;

    public void Dispose() => world.Dispose();

    [Fact]
    public void AStarterPassIsFollowedByOnesThatEndWithTheMonth()
    {
        Assert.Equal((true, 1, 1, now.Date.AddDays(14)), (Pass.IsStarterSeasonPass, Pass.ID, Pass.currentStep, Save.nextSeasonPassDate));
        Pass.AddPoints(250, false);
        Assert.Equal((3, 50), (Pass.currentStep, Pass.currentPoint));
        Pass.rewards[0].freeReward.claim = true;
        now = now.AddDays(15);
        Save.ValidatePreSeasonPassData();
        Assert.Equal((2, 2, 1, 0, new DateTime(2026, 4, 1)), (Pass.StarterPassStatus, Pass.ID, Pass.currentStep, Pass.currentPoint, Save.nextSeasonPassDate));
        Assert.False(Pass.rewards[0].freeReward.claim);
        // The second and third step of the free track were reached and not taken.
        Assert.Equal(2, Save.mailBoxData.listMails.Count(mail => mail.kind == MailDetail.MailType.SeasonPassReward));
        Save.ValidatePreSeasonPassData();
        Assert.Equal(2, Pass.ID);
    }

    /// <summary>Who needs longer than the first season to get to it has missed nothing.</summary>
    [Fact]
    public void NobodyIsToldOfASeasonThatHeCouldNotSee()
    {
        now = now.AddDays(20);
        Save.ValidatePreSeasonPassData();
        Save.storyModeData.currentMap = 12;
        Save.OnIncreaseMap();
        Assert.Equal((true, false), (Save.missionData.enableSeasonPass, Pass.reset));
        now = Save.nextSeasonPassDate;
        Save.ValidatePreSeasonPassData();
        Assert.True(Pass.reset);
    }

    /// <summary>It waits in the mail, and the player is told so.</summary>
    [Fact]
    public void ClaimAllSendsWhatWantsAChoice()
    {
        Pass.AddPoints(200, false);
        (Pass.rewards[0].freeReward, Pass.rewards[1].freeReward, Pass.rewards[2].freeReward) =
            (new(ItemInfo.ItemID.diamond, 4, false), new(ItemInfo.ItemID.SelectSoulstone, 7, false), new(ItemInfo.ItemID.diamond, 5, false));
        Assert.Equal(["diamond:4", "diamond:5"], Pass.ClaimAll().Select(reward => reward.ToString()));
        Assert.Equal((0, "SelectSoulstone:7"), (Pass.ReadySteps, Assert.Single(ClaimRewardHelper.Instance.Sent).ToString()));
        Assert.Equal("SelectSoulstone:7", Assert.Single(Save.mailBoxData.listMails).reward.ToString());
    }

    /// <summary>The clock of the device goes wrong by more than a month, and right again before the pass ends.</summary>
    /// <param name="tellsTheWeb">In the running game.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void APassThatEndedTooEarlyGoesOn(bool tellsTheWeb)
    {
        now = now.AddDays(15);
        Save.ValidatePreSeasonPassData();
        Pass.AddPoints(250, false);
        Pass.paid = true;
        var right = now;
        now = right.AddDays(40);
        Restart.Now();
        Assert.Equal((1, false), (Pass.currentStep, Pass.paid));
        int mails = PassMails();
        Pass.AddPoints(120, false);

        now = right;
        if (tellsTheWeb)
            ApplicationManager.SettleDate();
        else
            Restart.Now();
        Assert.Equal((4, 70, true, new DateTime(2026, 4, 1)), (Pass.currentStep, Pass.currentPoint, Pass.paid, Save.nextSeasonPassDate));
        now = right.AddDays(10);
        Restart.Now();
        Restart.Now();
        // Both rewards of the step that was reached since; the others have come before.
        Assert.Equal((mails + 2, 1, false), (PassMails(), Pass.currentStep, Pass.paid));

        int PassMails() => Save.mailBoxData.listMails.Count(mail => mail.kind == MailDetail.MailType.SeasonPassReward);
    }

    [Fact]
    public void StepsThatASaveLacksComeFromTheirDesign()
    {
        Pass.rewards[4].premiumReward = null;
        Pass.currentStep = 29;
        Pass.AddPoints(1000, false);
        Assert.Equal((30, true, true), (Pass.currentStep, Pass.IsMaxedLevels(), Pass.IsMaxedPointsInLevel()));
        Restart.Now();
        Assert.Equal(GameInformation.instance.GetCurrentSeasonRewardList().rewards[4].premiumReward.reward, Pass.rewards[4].premiumReward.reward);
    }
}
