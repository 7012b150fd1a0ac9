using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One drone of the same kind, or food for skills, raises one skill by a level. The screen stays for the next one.</summary>
public sealed class UIPetDetailUpgrade_Skillup_Controller : UIPetDetailUpgrade_Controller
{
    /// <summary>Set before it opens.</summary>
    public PassiveSkillDetail skillDetail;

    private Image imageSkill;
    private Text textSkillName;
    private Text textSkillLevel;
    private Text textSkillStat;
    private Text textSkillDescription;

    protected override bool TakesMore => base.TakesMore && !IsComplete;

    protected override bool IsComplete => skillDetail.IsMaxLevel();

    protected override string AcceptTerm => "MountPetDetail/Raise";

    protected override Deal NextStep => petDetail.BetterSkill(skillDetail, [.. Given]);

    protected override string NobodyWords => FBUtils.SafeStringFormat(Terms.Get("MountPetDetail/NobodyForSkills"), petDetail.myInfo.petName, SkillFood);

    private static string SkillFood => IPetInfo.Of(IPetInfo.PetType.PetFoodSkill).petName;

    protected override bool CanBeGiven(PetDetail other) => petDetail.LearnsFrom(other);

    protected override void ShowEstimate()
    {
        var info = skillDetail.myInfo;
        bool grows = !IsComplete;
        int next = skillDetail.level + 1;
        imageSkill.Picture = info!.avatar;
        textSkillName.Content = info.myName;
        textSkillDescription.Content = info.description;
        textSkillLevel.Content = grows
            ? FBUtils.SafeStringFormat(Terms.Get("UI/LevelFromTo"), skillDetail.level, Markup.Coloured(Markup.Number(next), Markup.Gain))
            : FBUtils.SafeStringFormat(Terms.Get("MountPetDetail/LevelSkill"), skillDetail.level);
        string now = PassiveSkillView.StatOf(info.GetMainValueDetail(skillDetail.level));
        textSkillStat.Content = grows
            ? FBUtils.SafeStringFormat(Terms.Get("UI/ValueFromTo"), now, Markup.Coloured(PassiveSkillView.ValueOf(info.GetMainValueDetail(next)), Markup.Gain))
            : now;
        view.textUpgradeGuide.Content = FBUtils.SafeStringFormat(Terms.Get("MountPetDetail/SkillUpNeeds"), petDetail.myInfo.petName, SkillFood);
    }

    protected override IEnumerator ShowUpgrade()
    {
        ApplicationManager.LogEvent(
            "pet_skill_up", ("skill_id", skillDetail.myType.ToString()), ("skill_level", skillDetail.level),
            ("pet_type", petDetail.petType.ToString()), ("player_lv", DataManager.Instance.playerData.level));
        var show = view.petSelectionController.SacrificePet("skill-raised", imageSkill.Object, ShowEstimate);
        yield return show;
        StartReset(appears: false);
    }
}
