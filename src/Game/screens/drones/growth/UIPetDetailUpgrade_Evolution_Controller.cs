using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>As many drones as one has stars stand round it and become its next star. Then it shows what it has learnt with that.</summary>
public sealed class UIPetDetailUpgrade_Evolution_Controller : UIPetDetailUpgrade_Controller
{
    // Those who are given stand on the lower half of an ellipse around the drone.
    private static readonly Vector2 radius = new(258, 182);
    private const float MostDegreesApart = 90, DegreesOfAll = 214;

    private Text textMaxLevel;
    private Text textSkillCount;
    private Text textLevel;
    private Text textPower;

    private Template lightWay;
    private SceneObject lights;
    private readonly List<LightWay> listLight = [];

    /// <summary>What is seen before, and what afterwards.</summary>
    private SceneObject choice;
    private SceneObject outcome;

    private UIMountDetailStatusSkillListItemController skillController;

    // As the player has seen it.
    private int skillCount;
    private float power;

    protected override int MostGiven => Math.Max(PetData.PetsSacrificeNeedToEvolve(petDetail.levelEvolution), 0);

    /// <summary>It begins at level 1 again.</summary>
    protected override bool TellsPower => false;

    protected override string AcceptTerm => "MountPetDetail/Merge";

    protected override Deal NextStep => petDetail.NextStar([.. Given]);

    protected override string NobodyWords => FBUtils.Counted("MountPetDetail/NobodyWithStars", petDetail.levelEvolution);

    public override void PanelWillOpen()
    {
        base.PanelWillOpen();
        choice.Active = true;
        outcome.Active = false;
    }

    public void OnClickButtonTryOut() => DroneSteps.TryOut(petDetail);

    protected override bool CanBeGiven(PetDetail other) => other.levelEvolution == petDetail.levelEvolution;

    protected override IEnumerable<PetDetail> InOrder(IEnumerable<PetDetail> drones) => base.InOrder(drones).OrderBy(drone => !drone.IsFood);

    protected override void ShowEstimate()
    {
        (skillCount, power) = (petDetail.passiveSkills.Count, CalculateDps.GetDps(petDetail));
        petDetail.CheckEvolve(Given, result =>
        {
            textMaxLevel.Content = Markup.Step(petDetail.levelCap, result.newLevelCap);
            textSkillCount.Content = Markup.Step(skillCount, skillCount + 1);
            textLevel.Content = Markup.Step(petDetail.level, result.newLevel);
            // What it will learn is not known yet.
            ShowPower(new(petDetail.petType, "", result.newLevelEvolution, isNew: false) { level = result.newLevel, passiveSkills = petDetail.passiveSkills });
        });
        PlaceAround();
    }

    protected override IEnumerator ShowUpgrade()
    {
        ApplicationManager.LogEvent("pet_evolve", ("star", petDetail.levelEvolution), ("pet_type", petDetail.petType.ToString()), ("player_lv", DataManager.Instance.playerData.level));
        var merging = view.petSelectionController.SacrificePet("drone-merged", view.avatar.Object, () => view.avatar.Show(petDetail.GetCurrentModelInfo()));
        choice.Active = false;
        yield return merging;
        ShowPower(petDetail);
        yield return Moment.Play("star-lands", view.nameTag.Needed(view.nameTag.Stars).StarAt(petDetail.levelEvolution - 1), () => view.nameTag.SetData(petDetail));
        outcome.Active = true;
        bool hasLearnt = petDetail.passiveSkills.Count > skillCount;
        skillController.Object.Active = hasLearnt;
        if (!hasLearnt)
            yield break;
        skillController.ShowPassiveSkill(petDetail.passiveSkills[^1]);
        yield return Moment.Play("card-unfolds", skillController.Object);
    }

    private void ShowPower(PetDetail then) => textPower.Content = Markup.PowerStep(power, CalculateDps.GetDps(then));

    private void PlaceAround()
    {
        int count = MostGiven;
        float apart = count > 1 ? Math.Min(MostDegreesApart, DegreesOfAll / (count - 1)) : 0;
        for (int i = 0; i < count; i++)
            view.petSelectionController.Places[i].Object.LocalPosition = Angles.Direction(270 + (i - (count - 1) / 2f) * apart) * radius;
        listLight.Show(Given.Count, lightWay, lights, (light, i) => light.Lay(view.petSelectionController.Places[i].Object.Frame!, view.avatar.Object.Frame!, Given[i].element.ToString()));
    }
}
