using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What a drone can do: its numbers, its shot and how far it has come; and the skills that it has learnt.</summary>
public sealed class UIPetDetailStatus_Controller : Component
{
    private TabPages tabs;

    /// <summary>Drones that only feed others have a worth in its place, those without a gun a line.</summary>
    private SceneObject normalStatZone;
    private GrowingNumber atkStat;
    private GrowingNumber spdStat;
    private GrowingNumber critStat;
    private GrowingNumber critDmgStat;
    private SceneObject onlyExpZone;
    private Text expText;

    private Image imageSkillIcon;
    private Text textSkillName;
    private Text textSkillDescription;

    private Text textLevel;
    private Slider levelBar;
    private Image levelFill;

    /// <summary>A skill can be raised now.</summary>
    private SceneObject badge;
    private Template prefabItem;
    private ScrollView scrollView;
    private readonly List<UIMountDetailStatusSkillListItemController> listItem = [];

    private PetDetail? shown;

    /// <summary>The next drone is shown from its first page on, also if it is the same one.</summary>
    public void BeginAnew() => shown = null;

    public void StartShow(PetDetail drone, bool canCount)
    {
        bool isSame = drone == shown;
        shown = drone;
        bool hasSkills = drone is { isSummoned: true, IsFood: false };
        tabs.Tabs[1].Object.Active = hasSkills;
        if (!hasSkills || !isSame)
            tabs.Show(0);
        bool fires = !drone.IsFood && drone.myInfo.basicAttackInfo.pathGunPrefab != "";
        normalStatZone.Active = fires;
        onlyExpZone.Active = !fires;
        if (drone.IsFood)
            expText.Content = FBUtils.SafeStringFormat(Terms.Get("MountPetDetail/ExpAsFood"), Constant.FormatMoneyDisplay(drone.ExpAsFood));
        else if (fires)
            ShowStats(drone, canCount && isSame);
        else
            expText.Content = Terms.Get("MountPetDetail/HelpsWithoutGun");
        imageSkillIcon.Picture = drone.IsFood ? drone.myInfo.Icon : drone.myInfo.basicAttackInfo.sprite;
        textSkillName.Content = drone.IsFood ? drone.myInfo.petName : drone.myInfo.basicAttackInfo.myName;
        textSkillDescription.Content = drone.IsFood ? drone.myInfo.description : drone.myInfo.basicAttackInfo.description;
        ShowWay(drone);
        badge.Active = hasSkills && drone.passiveSkills.Exists(drone.CanUpgradeNow);
        listItem.Show(drone.passiveSkills.Count, prefabItem, scrollView.Content.Object, (item, i) => ShowSkill(item, drone, drone.passiveSkills[i]));
        if (!isSame)
            scrollView.NormalizedPosition = new(0, 1);
    }

    private static void ShowSkill(UIMountDetailStatusSkillListItemController item, PetDetail drone, PassiveSkillDetail skill)
    {
        item.ShowPassiveSkill(skill);
        int gold = PetData.GoldNeedToUpgradePassiveSkill(skill.level);
        item.ShowUpgrade(
            Terms.Get("MountPetDetail/Raise"), skill.IsMaxLevel() ? "" : Markup.Price("gold", gold, DataManager.Instance.playerData.gold),
            drone.CanUpgradeNow(skill), () => DroneSteps.RaiseSkill(drone, skill));
    }

    private void ShowStats(PetDetail drone, bool canCount)
    {
        var stats = CalculateDps.GetDisplayPetStats(drone);
        atkStat.Show(stats.atk, canCount, stats.vipAtk);
        spdStat.Show(stats.atkSpd, canCount);
        critStat.Show(stats.critRate, canCount);
        critDmgStat.Show(stats.critDmgPercent, canCount);
    }

    /// <summary>To the next level, or to the drone itself.</summary>
    private void ShowWay(PetDetail drone)
    {
        int shards = drone.isSummoned ? 0 : Purse.Of(ItemInfo.ItemIdFromPetType(drone.petType)), needed = drone.myInfo.shardRequired;
        textLevel.Content = drone.isSummoned
            ? Markup.Level(drone.level, drone.levelCap)
            : $"{Markup.Icon("drone-shard")} {shards}  {Markup.Aside(FBUtils.SafeStringFormat(Terms.Get("MountPetDetail/Of"), needed))}";
        levelBar.SetSilently(drone.isSummoned ? drone.level < drone.levelCap ? drone.exp / (float)drone.expLimit : 1 : Math.Min(1, shards / (float)needed));
        levelFill.Palette = drone.isSummoned ? "secondary" : shards < needed ? "primary" : "confirm";
    }
}
