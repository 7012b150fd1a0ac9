using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Up to five drones are eaten by one, which learns what they knew. Where its levels are full, the button leads on to its next star.</summary>
public sealed class UIPetDetailUpgrade_Leveling_Controller : UIPetDetailUpgrade_Controller
{
    private UIPetDetailUpgrade_LevelingEstimate_Controller estimateController;

    private LevelingPetResult result = new();

    protected override int MostGiven => 5;

    /// <summary>What is fed beyond the top level would be lost.</summary>
    protected override bool TakesMore => base.TakesMore && !IsFull && result.newLevel < petDetail.levelCap;

    protected override bool IsComplete => PetData.IsMaxLevel(petDetail.level);

    protected override string AcceptTerm => IsFull ? "MountPetDetail/Merge" : "MountPetDetail/Feed";

    protected override Deal NextStep => petDetail.LevelUp([.. Given]);

    protected override string NobodyWords => Terms.Get("MountPetDetail/NoDronesToGive");

    private bool IsFull => petDetail.level >= petDetail.levelCap;

    public override void OnClickButtonSubmit()
    {
        if (!IsFull)
            base.OnClickButtonSubmit();
        else if (!IsUpgrading)
            DroneSteps.Grow(petDetail);
    }

    protected override bool CanBeGiven(PetDetail other) => true;

    protected override IEnumerable<PetDetail> InOrder(IEnumerable<PetDetail> drones) =>
        drones.OrderBy(drone => !drone.IsFood).ThenBy(drone => drone.levelEvolution).ThenBy(drone => drone.level);

    protected override void ShowEstimate()
    {
        petDetail.CheckLeveling(Given, answer => result = answer);
        estimateController.Show(petDetail, result);
        view.textUpgradeGuide.Content = FBUtils.SafeStringFormat(Terms.Get(IsFull ? "MountPetDetail/LevelsFull" : "MountPetDetail/FeedWarning"), petDetail.levelCap);
    }

    protected override void ShowPrice()
    {
        base.ShowPrice();
        // No gold on the way to a star for which nobody can be given.
        view.buttonAccept.IsMain = !IsFull || Drones.CanMerge(petDetail);
        if (!IsFull)
            return;
        view.buttonAccept.Interactable = !IsComplete;
        if (!view.buttonAccept.IsMain)
            view.buttonAccept.Role = "secondary";
    }

    protected override IEnumerator ShowUpgrade()
    {
        ApplicationManager.LogEvent("pet_level_up", ("level", petDetail.level), ("pet_type", petDetail.petType.ToString()), ("player_lv", DataManager.Instance.playerData.level));
        var before = estimateController.Now;
        var meal = view.petSelectionController.SacrificePet("drone-fed", view.avatar.Object);
        StartReset(appears: false);
        var after = estimateController.Now;
        estimateController.ShowNow(petDetail, before);
        yield return meal;
        yield return estimateController.Animate(petDetail, after, () => Moment.Play("level-up", view.avatar.Object));
    }
}
