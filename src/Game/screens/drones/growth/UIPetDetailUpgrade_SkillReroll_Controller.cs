using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A drone gets new skills, except those that the player keeps: each of them makes it dearer.</summary>
public sealed class UIPetDetailUpgrade_SkillReroll_Controller : UIPetDetailUpgrade_Controller
{
    private Template prefabSkill;
    private SceneObject skillHolder;
    private readonly List<UIPetDetailUpgrade_SkillRerollEstimateItem_Controller> listSkillRerollEstimateItem = [];

    private Text textSkillName;
    private Text textSkillStat;
    private Text textSkillDescription;
    private Text textKept;
    private Text textChances;

    /// <summary>Shown in place of the chances where the new skills can be tried out.</summary>
    private SceneObject chances;
    private SceneObject trial;

    private readonly HashSet<PassiveSkillDetail> kept = [];
    private PassiveSkillDetail selected;

    /// <summary>By the service, for the step that is agreed to.</summary>
    private List<IPassiveSkillInfo.Type>? drawn;

    protected override string AcceptTerm => "MountPetDetail/NewSkills";

    protected override Deal NextStep => petDetail.NewSkills(GivenUp, [.. Given], () => drawn);

    protected override Func<Action<bool>, ServiceCall?>? Agree => answer => WebserviceHelper.Instance.RerollPassiveSkillPet(petDetail, GivenUp, Given.ConvertAll(drone => drone.id), (isSuccess, error, reply) =>
    {
        if (isSuccess && reply != null)
            drawn = reply.listPassiveSkillAfterRerolling;
        else
            PopupManager.Instance.CreatePopupError(error);
        answer(isSuccess);
    });

    protected override string PaleWords => petDetail.SkillsToLearn().Count == 0 ? "MountPetDetail/KnowsAllSkills" : base.PaleWords;

    protected override string NobodyWords => FBUtils.SafeStringFormat(
        Terms.Get("MountPetDetail/NobodyForSkills"), petDetail.myInfo.petName, IPetInfo.Of(IPetInfo.PetType.PetFoodSkill).petName);

    /// <summary>Places of the skills that are not kept.</summary>
    private List<int> GivenUp => [.. Enumerable.Range(0, petDetail.passiveSkills.Count).Where(place => !kept.Contains(petDetail.passiveSkills[place]))];

    public override void PanelWillOpen()
    {
        base.PanelWillOpen();
        kept.Clear();
        selected = petDetail.passiveSkills[0];
        ShowTrial(false);
    }

    public void OnClickChances() => PopupManager.Instance.Open<PopupSkills>("popups/skills", popup => popup.Init(
        Terms.Get("MountPetDetail/WhatCanCome"), petDetail.SkillsToLearn().ConvertAll(type => new PassiveSkillDetail(petDetail.id, new WSPassiveSkillDetail { type = type, level = 1 }, 0))));

    public void OnClickButtonTryOut() => DroneSteps.TryOut(petDetail);

    protected override bool CanBeGiven(PetDetail other) => petDetail.LearnsFrom(other);

    protected override void ShowEstimate()
    {
        ShowSkills();
        textKept.Content = FBUtils.SafeStringFormat(Terms.Get("MountPetDetail/KeptCount"), kept.Count, PetData.MaxSkillCanBeLocked(petDetail.levelEvolution));
        int others = petDetail.SkillsToLearn().Count, given = GivenUp.Count;
        textChances.Content = FBUtils.Counted("MountPetDetail/SkillsAsLikely", others);
        string about = others == 0 ? "MountPetDetail/KnowsAllSkills" : others < given ? "MountPetDetail/FewNewSkills" : "MountPetDetail/NewSkillsAbout";
        view.textUpgradeGuide.Content = FBUtils.SafeStringFormat(Terms.Get(about), others, given);
        if (Given.Count > 0)
            ShowTrial(false);
    }

    protected override IEnumerator ShowUpgrade()
    {
        var meal = view.petSelectionController.SacrificePet("drone-fed", view.avatar.Object);
        yield return meal;
        AudioManager.PlaySound("ui/shuffle");
        List<UIPetDetailUpgrade_SkillRerollEstimateItem_Controller> changed = [.. listSkillRerollEstimateItem.Where(item => item.HasChanged)];
        yield return Moment.PlayInTurn("row-turns", changed.ConvertAll(item => item.Picture), i => changed[i].Refresh(), gap: 0.25f);
        // A service can have drawn the same ones again.
        if (changed.Count > 0)
            selected = changed[0].Skill;
        ShowTrial(true);
        StartReset(appears: false);
    }

    private void ShowTrial(bool isShown) => (trial.Active, chances.Active) = (isShown, !isShown);

    private void ShowSkills()
    {
        int most = PetData.MaxSkillCanBeLocked(petDetail.levelEvolution);
        var skills = petDetail.passiveSkills;
        listSkillRerollEstimateItem.Show(skills.Count, prefabSkill, skillHolder, (item, i) =>
        {
            item.onSelect ??= Select;
            item.onKeep ??= Keep;
            item.Show(skills[i], skills.Count, isSelected: skills[i] == selected, isKept: kept.Contains(skills[i]), canBeKept: kept.Count < most);
        });
        textSkillName.Content = selected.myInfo!.myName;
        textSkillStat.Content = PassiveSkillView.StatOf(selected.ShowValueDetail());
        textSkillDescription.Content = selected.myInfo.description;
    }

    private void Select(PassiveSkillDetail skill)
    {
        if (IsUpgrading)
            return;
        selected = skill;
        ShowSkills();
    }

    private void Keep(PassiveSkillDetail skill)
    {
        if (IsUpgrading)
            return;
        selected = skill;
        if (!kept.Remove(skill))
        {
            if (kept.Count >= PetData.MaxSkillCanBeLocked(petDetail.levelEvolution))
            {
                PopupManager.Instance.CreateToast(Terms.Get("Error/CantLockMore"));
                return;
            }
            kept.Add(skill);
        }
        ShowEstimate();
        ShowPrice();
    }
}
