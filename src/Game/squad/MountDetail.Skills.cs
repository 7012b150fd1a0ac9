/*
 * Raises the levels of a ship's active and passive skills. The two public checks feed Check, which
 * answers at once from the soul stones, gold and levels held locally and changes nothing. The two
 * upgrades feed Upgrade, which does not repeat those tests: it asks the server and takes balances
 * and level from the reply. Both paths answer through a result object made for the kind of skill.
 */
namespace Cindertide.Game;

// Raising the ship's skills for its own soul stones and gold.
public partial class MountDetail
{
    /// <summary>
    /// Arguments are evaluated from left to right, so the passiveSkills getter unlocks what the
    /// stars allow before unLocked is read. A null skill passes as locked at level 0 and is turned
    /// down inside Check.
    /// </summary>
    public void CheckUpgradePassiveSkill(PassiveSkillDetail skill, Action<UpgradePassiveSkillMountResult> result) =>
        Check(passiveSkills, skill, skill?.unLocked == true, skill?.IsMaxLevel() == true, skill?.level ?? 0,
            MountData.SoulStoneNeedToUpgradePassiveSkill, MountData.GoldNeedToUpgradePassiveSkill, result);

    public void CheckUpgradeActiveSkill(ActiveSkillDetail skill, Action<UpgradeActiveSkillMountResult> result) =>
        Check(activeSkills, skill, skill?.unLocked == true, skill?.IsMaxLevel() == true, skill?.level ?? 0,
            MountData.SoulStoneNeedToUpgradeActiveSkill, MountData.GoldNeedToUpgradeActiveSkill, result);

    /// <summary>Callers ask <see cref="CheckUpgradePassiveSkill"/> first.</summary>
    public void UpgradePassiveSkill(PassiveSkillDetail skill, Action<UpgradePassiveSkillMountResult>? result = null) =>
        Upgrade(skill.myIndex, () => skill.level, level => skill.level = level, result);

    /// <summary>Callers ask <see cref="CheckUpgradeActiveSkill"/> first.</summary>
    public void UpgradeActiveSkill(ActiveSkillDetail skill, Action<UpgradeActiveSkillMountResult>? result = null) =>
        Upgrade(skill.myIndex, () => skill.level, level => skill.level = level, result);

    /// <summary>
    /// Locked skills count too, and an empty list counts as complete.
    /// </summary>
    public bool IsMaxAllSkill() => activeSkills.TrueForAll(skill => skill.IsMaxLevel()) && passiveSkills.TrueForAll(skill => skill.IsMaxLevel());

    /// <summary>It has all stars and skills that they pay for.</summary>
    public bool NeedsNoSoulStones => hasSummoned && IsMaxLevelEvolution && IsMaxAllSkill();

    private void Check<TSkill, TResult>(List<TSkill> skills, TSkill skill, bool isUnlocked, bool isMaxLevel, int level, Func<int, int> soulStones,
        Func<int, int> gold, Action<TResult> result) where TSkill : class where TResult : UpgradeSkillMountResult, new()
    {
        // The first match wins, so the later tests can rely on a summoned ship and a listed skill.
        // Prices are looked up by the current level: at level 3 with a price of 50 and 40 soul
        // stones, the answer is NotEnoughSoulStone with newLevel 4.
        var (status, newLevel) = !hasSummoned ? (UpgradeSkillMountStatus.NotBeSummonedYet, -1)
            : skills.Count == 0 ? (UpgradeSkillMountStatus.SkillIsNull, -1)
            : skill == null || !skills.Contains(skill) ? (UpgradeSkillMountStatus.IndexSkillIsWrong, -1)
            : !isUnlocked ? (UpgradeSkillMountStatus.IndexSkillIsNotUnlocked, -1)
            // A skill can have more levels than there are prices.
            : isMaxLevel || soulStones(level) < 0 || gold(level) < 0 ? (UpgradeSkillMountStatus.IndexSkillIsMax, level)
            : soulStone < soulStones(level) ? (UpgradeSkillMountStatus.NotEnoughSoulStone, level + 1)
            : Player.gold < gold(level) ? (UpgradeSkillMountStatus.NotEnoughGold, level + 1)
            : (UpgradeSkillMountStatus.Successful, level + 1);
        var answer = new TResult();
        answer.Init(status, newLevel, null);
        result?.Invoke(answer);
    }

    private void Upgrade<TResult>(int index, Func<int> getLevel, Action<int> setLevel, Action<TResult>? result) where TResult : UpgradeSkillMountResult, new()
    {
        CalculateDps.Record();
        WebserviceHelper.Instance.UpgradeMountSkill(mountType, index, (isSuccess, error, reply) =>
        {
            if (isSuccess && reply != null)
            {
                // Runs before the balances are overwritten, while the old ones are still in place.
                ReportSpent("upgrade_skill_ship", reply.gold, reply.soulStone);
                soulStone = reply.soulStone;
                Player.Gold = reply.gold;
                setLevel(reply.levelSkills[index]);
                DataManager.Instance.achievementData.ValidateDataForMount();
            }
            var answer = new TResult();
            // getLevel runs only now, so it yields the new level after setLevel and the unchanged
            // one after a refusal.
            answer.Init(isSuccess ? UpgradeSkillMountStatus.Successful : UpgradeSkillMountStatus.ErrorFromServer, getLevel(), error);
            result?.Invoke(answer);
            if (isSuccess)
                CalculateDps.CheckUpdate(true, true);
        });
    }
}
