/*
 * Shows one ship with its stats and skills beside the list of ships, and runs the operations that
 * change it. Show reads the ship anew and sets texts, buttons and both lists; ShowShip and
 * ShowSkill fill the rows by index. Choosing a ship only redraws this page, while Fly, Summon,
 * Feed, Evolve and the skill upgrades change the save and then refresh the bench. The ship field
 * ties these together: the buttons act on the ship last shown.
 */
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>The page of the player bench on which ships are won, fed, evolved and taught.</summary>
public sealed class ShipBench : BenchPage
{
    private RecycledList ships, skills;
    private Image picture, pedestal;
    private Text title, stats, stones;
    private Slider exp;
    private Button fly, summon, feed, evolve;
    /// <summary>
    /// Null until the first Show, which then takes the ship being flown.
    /// </summary>
    private MountDetail ship;

    private static MountData Ships => DataManager.Instance.mountData;

    protected override void Show()
    {
        // Looked up again by type, not kept as an object, so that the page follows the current
        // save even when its ship objects have been replaced.
        ship = Ships.ShipOf(ship?.mountType ?? Ships.currentMountType);
        var power = CalculateDps.GetDisplayMountStats(ship);
        pedestal.Picture = ship.GetPedestialSprite();
        picture.Picture = ship.GetCurrentModelInfo().icon;
        title.Content = $"{ship.myInfo.mountName}  <size=72%><icon=ui/marks/star-full> {ship.levelEvolution}</size>";
        stats.Content = $"Level {ship.level} of {ship.levelMax}<br>"
            + $"Power <b><color=#FFD97A>{FBUtils.ConvertFloatToString(ship.GetShipPower())}</color></b>, for waves {TeamPower.OfShip(ship):N0}<br>"
            + $"Attack {FBUtils.ConvertFloatToString(power.atk)}   Speed {power.atkSpd}   Critical {power.critRate:0.#}%, x{power.critDmgPercent / 100:0.##}";
        // At the highest level the bar is full whatever the experience. Otherwise the cast keeps
        // the fraction: 30 of 120 fills a quarter.
        exp.Value = ship.IsMaxLevel ? 1 : ship.exp / (float)ship.expLimit;
        // Stones count towards the summoning until the ship is won, and towards its evolution
        // afterwards.
        stones.Content = $"{ship.soulStone} of {(ship.hasSummoned ? ship.numSoulStoneNeedToEvolve : ship.numSoulStonesNeedToSummon)} soul stones";

        fly.Interactable = ship.hasSummoned && ship != Ships.currentMountDetail;
        summon.Interactable = !ship.hasSummoned;
        summon.Role = ship.CanSummonV2() ? "confirm" : "secondary";
        // Take marks a ship whose condition is not met, which Summon then gives away by force. A
        // ship already won keeps the caption Summon, on a disabled button.
        summon.Caption = ship.hasSummoned || ship.CanSummonV2() ? "Summon" : "Take";
        feed.Interactable = ship.hasSummoned && !ship.IsMaxLevel && ship.HasEnoughMaterialToUpgrade();
        // The figure is the experience missing to the limit, the same amount that Feed hands over.
        feed.Caption = ship.IsMaxLevel ? "Feed" : $"Feed<br><size=72%><icon=ui/icons/gold> {FBUtils.ConvertFloatToString(ship.expLimit - ship.exp)}</size>";
        evolve.Interactable = ship.CanFeedToEvolve();

        ships.Show(Ships.listMountDetail.Count, ShowShip, fromTop: false);
        // Both kinds of skill share one list, so the count is their sum and ShowSkill must split
        // the index the same way.
        skills.Show(ship.activeSkills.Count + ship.passiveSkills.Count, ShowSkill, fromTop: false);
    }

    private void ShowShip(SceneObject cell, int index)
    {
        var other = Ships.listMountDetail[index];
        // Basic rarity 1 gives cell 2 and 3 gives cell 6; 4 would give 8 and is held at 7.
        cell.Get<Image>()!.Picture = Assets.Load<Picture>($"ui/cells/cell-{Math.Clamp(other.myInfo.basicRarity * 2, 1, 7)}");
        var icon = cell.Find("Icon")!.Get<Image>();
        icon!.Picture = other.myInfo.AvatarIcon;
        icon.Grey = other.hasSummoned ? 0 : 1;
        cell.Find("Amount")!.Get<Text>()!.Content = other.hasSummoned ? other.level.ToString() : "";
        cell.Find("Selected")!.Active = other == ship;
        cell.Get<Button>()!.Click = () =>
        {
            // This changes only what the page shows; the ship flown stays the same until Fly.
            ship = other;
            Show();
        };
    }

    private void ShowSkill(SceneObject row, int index)
    {
        // Active skills take the first rows. With two of them, row 3 is the passive skill at index
        // 1.
        if (index < ship.activeSkills.Count)
        {
            var skill = ship.activeSkills[index];
            var price = (MountData.SoulStoneNeedToUpgradeActiveSkill(skill.level), MountData.GoldNeedToUpgradeActiveSkill(skill.level));
            Fill(row, skill.myInfo!.spriteAvatar, skill.myInfo.myName, skill, $"{FBUtils.ConvertFloatToString(skill.ShowValueDetail(ship)!.value)} damage", price);
            // The check answers by callback, and only then does UpgradeIf decide whether to
            // upgrade.
            row.Find("Upgrade")!.Get<Button>()!.Click = () => ship.CheckUpgradeActiveSkill(skill, check => UpgradeIf(check, () => ship.UpgradeActiveSkill(skill)));
        }
        else
        {
            var skill = ship.passiveSkills[index - ship.activeSkills.Count];
            var price = (MountData.SoulStoneNeedToUpgradePassiveSkill(skill.level), MountData.GoldNeedToUpgradePassiveSkill(skill.level));
            // A passive skill's value depends on its level and on the ship's attack, so it is
            // worked out for this ship.
            var value = skill.myInfo!.GetMainValueDetailOnShip(skill.level, ship.currentAtkPower);
            string unit = value.typeValue switch { PassiveSkillValueDetailInfo.TypeValue.Percent => "%", PassiveSkillValueDetailInfo.TypeValue.Second => " s", _ => "" };
            Fill(row, skill.myInfo.avatar, skill.myInfo.myName, skill, $"{FBUtils.ConvertFloatToString(value.value)}{unit}", price);
            row.Find("Upgrade")!.Get<Button>()!.Click = () => ship.CheckUpgradePassiveSkill(skill, check => UpgradeIf(check, () => ship.UpgradePassiveSkill(skill)));
        }
    }

    /// <summary>
    /// Generic because active and passive skills rest on different asset types; the caller works
    /// out the value and price, which differ between them.
    /// </summary>
    private void Fill<T>(SceneObject row, Picture icon, string name, HostSkill<T> skill, string value, (int SoulStones, int Gold) price) where T : DataAsset
    {
        row.Find("Icon")!.Get<Image>()!.Picture = icon;
        row.Find("Title")!.Get<Text>()!.Content = name;
        // A locked skill tells the stars it needs in place of level and value.
        row.Find("About")!.Get<Text>()!.Content = skill.unLocked ? $"Level {skill.level} of {skill.levelMax}   {value}" : $"From {skill.levelCanBeUnlocked} stars on";
        var upgrade = row.Find("Upgrade")!.Get<Button>();
        upgrade!.Interactable = skill.CanLevelUp();
        // At the highest level there is no next price to show, so the one passed in is ignored.
        upgrade.Caption = skill.IsMaxLevel() ? "Full" : $"{price.SoulStones} <icon=ui/icons/soul-stone-neutral>  {FBUtils.ConvertFloatToString(price.Gold)} <icon=ui/icons/gold>";
    }

    private void UpgradeIf(UpgradeSkillMountResult check, Action upgrade)
    {
        if (check.status == UpgradeSkillMountStatus.Successful)
            upgrade();
        // Runs after a failed check too, so the rows show the state as it is.
        Bench.Refresh();
    }

    private void Fly()
    {
        Ships.SetCurrentMount(ship);
        Bench.Refresh();
    }

    /// <summary>A ship whose condition is not met is given away: this is a bench.</summary>
    private void Summon()
    {
        // The order matters: force is used only when the ship cannot be summoned by rule, and the
        // quick way goes before the plain one when unlock data or ads allow it.
        if (!ship.CanSummonV2())
            ship.ForcedSummon();
        else if (ship.CanUnlockFromUnlockShipData() || ship.CanAssembledByAds)
            ship.QuickSummon();
        else
            ship.Summon();
        Bench.Refresh();
    }

    private void Feed()
    {
        // Gives just what is missing: with a limit of 120 and 45 in hand, 75.
        ship.Feed(ship.expLimit - ship.exp);
        // Feeding can leave the power calculation blocked by a navy rank. The block is ended
        // before the refresh, which works out the team's power through CalculateDps.
        if (CalculateDps.isBlockByNavyRank)
            CalculateDps.FinishNavyRankUp();
        Bench.Refresh();
    }

    private void Evolve()
    {
        ship.Evolve();
        Bench.Refresh();
    }
}
