/*
 * Fills the named parts of two pages with sample values when they start. GalleryWidgets sets up
 * badges, clocks, bars and tags, one group after another. GalleryUpgrades shows previews of
 * upgrades, drawn partly from the player's current ship and partly from fixed texts. Both find
 * their parts by name below their own object, so the names here and on the page must agree.
 */
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Brings the widgets of its page to life: badges, clocks, bars, lights.</summary>
public sealed class GalleryWidgets : Component
{
    /// <summary>
    /// In rising order. The progress of 5200 set below lies past the first two and short of the
    /// third.
    /// </summary>
    private readonly List<float> milestones = [1500, 4000, 10_000];

    /// <summary>
    /// A missing part is not reported here; it ends in a null reference where it is first used.
    /// </summary>
    private SceneObject Part(string name) => Object.Find(name)!;

    protected override void OnStarted()
    {
        DataManager.BeginIfNobodyPlays();
        ShowBadges();
        ShowClocks();
        ShowBars();
        Part("Tag").Get<PanelNameTagController>()!.SetData(DataManager.Instance.mountData.currentMountDetail);
        Part("Long tag").Get<PanelNameTagController>()!.SetData("Extraordinary Rumblehorn", ICharacterController.Element.water, 12);
        Part("Stars").Get<StarInfoRow>()!.Load(7);
        Part("Dropped").Get<MapDropItemTutorial>()!.Load(Assets.Load<Picture>("ui/icons/gift"), collected: false);
        Part("Collected").Get<MapDropItemTutorial>()!.Load(Assets.Load<Picture>("ui/icons/gift"), collected: true);
        Part("Volume").Get<UILabelSlider>()!.Refresh(70);
        EventSystemServiceStatic.DispatchAll(GameConstant.REFRESH_CURRENCY);
    }

    private void ShowBadges()
    {
        var badges = Object.Add<NoticeBadgeManager>();
        badges.ShowBadgeOnPanel(Part("Red").Frame, NoticeBadgeType.Red);
        badges.ShowBadgeOnPanel(Part("Green").Frame, NoticeBadgeType.Green);
        badges.ShowBadgeOnPanel(Part("Number").Frame, NoticeBadgeType.Red, 12);
        badges.ShowBadgeOnPanel(Part("Small").Frame, NoticeBadgeType.Red, 0, default, NoticeBadgeManager.Size.Small, isRight: false);
    }

    private void ShowClocks()
    {
        // Read once, so the three clocks count from the same moment. The spans are 12 days 7 hours
        // 5 minutes, then 2 hours 3 minutes 4 seconds, then 3 minutes 4 seconds.
        var now = DateTimeHelper.Instance.GetTimeNow();
        foreach (var (name, time) in new[] { ("Days", new TimeSpan(12, 7, 5, 0)), ("Hours", new TimeSpan(2, 3, 4)), ("Minutes", new TimeSpan(0, 3, 4)) })
        {
            var clock = Part(name).Get<CDTimeView>();
            // Load takes the moment at which the time is up, not the span, and comes before Play.
            clock!.Load(now + time);
            clock.Play();
        }
        // Begins at 00:18. The colon needs its backslash, as a TimeSpan format takes no bare
        // separators.
        Part("Timer").Get<UITimer>()!.ShowCountdown(18, @"mm\:ss");
    }

    private void ShowBars()
    {
        HighlighterManager.StartSetVisible(Part("Finished").Find("Room/Fill")!.Get<Image>(), true);
        Part("Labelled").Get<SliderBarController>()!.SetValueForAnimation(2, 7, 10, 1);
        var way = Part("Milestones").Get<UIProgressBarMilestone>();
        // The milestones are installed before the progress that is measured against them.
        way!.Install(milestones);
        way.SetProgress(5200);
    }
}

/// <summary>What upgrades will bring, with the ship that is flown.</summary>
public sealed class GalleryUpgrades : Component
{
    private SceneObject Part(string name) => Object.Find(name)!;

    protected override void OnStarted()
    {
        DataManager.BeginIfNobodyPlays();
        var ship = DataManager.Instance.mountData.currentMountDetail;
        // Gives the ship two fifths of the stones it needs, 20 of 50 for example. This is written
        // to the player's own ship, not to a copy. Multiplying first matters with whole numbers,
        // as 2 / 5 alone would be 0.
        ship.soulStone = ship.numSoulStoneNeedToEvolve * 2 / 5;
        // Compares the ship as it is with the same ship two evolutions higher.
        Part("Ship").Get<UIEstimateControllerImageShip>()!.Show(ship.myInfo, ship.levelEvolution, ship.levelEvolution + 2);
        Part("Stars").Get<UIEstimateControllerStars>()!.Show(4, 6);
        Part("Attack").Get<UIEstimateControllerNumber>()!.Show("Attack", "1,860", "1,980");
        Part("Cap").Get<UIEstimateControllerNumber>()!.Show("Highest level of the ship and its drones", "9,999,999");
        Part("Shards").Get<UIEstimateShipPartController>()!.SetIndicatorForShipPartRequirement(ship, 1_000_000, true);
        Part("Few shards").Get<UIEstimateShipPartController>()!.FillInProgressBar(1, 1, 1000);
        Part("No shards").Get<UIEstimateShipPartController>()!.FillInProgressBar(0, 0, 30);
        var progress = Part("Level").Get<UIMountProgessController>();
        (progress!.textLabel.Content, progress.textQuantity.Content, progress.imageValue.fillAmount) = ("Level 24", "1,240 / 2,000", 0.62f);
        // Takes the first passive skill, and below the first bonus effect, so the current ship
        // must have one of each.
        var skill = ship.passiveSkills[0];
        Part("Skill").Get<UISkillEvolutionScreen>()!.ShowNewSkillForShipEvolution(skill, skill.myInfo!.avatar, skill.myInfo.myName);
        var bonus = ship.bonusEffects[0];
        Part("Bonus").Get<UISkillEvolutionScreen>()!.ShowBonusEffectForShipEvolution(bonus, bonus.myInfo!.Avatar!, bonus.myInfo.Name, bonus.myInfo.Tag);
        Part("Skills").Get<UIEstimateControllerSkills>()!.Show(ship.passiveSkills.ConvertAll(known => known.myInfo!.avatar));
        Part("Icon").Get<UIIconLabelController>()!.Show(Assets.Load<Picture>("ui/icons/critical"), "Critical hits", "12.5%");
    }
}
