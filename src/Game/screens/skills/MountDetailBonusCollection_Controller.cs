using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A ship with its favourite drones: the skill that they have together, what each level of it asks for, and the next step there.</summary>
public sealed class MountDetailBonusCollection_Controller : Component
{
    private FormationPrefabHolder left;
    private FormationPrefabHolder ship;
    private FormationPrefabHolder right;
    private Image glow;

    private Image imageSkill;
    private Text textSkill;

    private ScrollView rowHolder;
    private Template prefabRow;
    private readonly List<UICollectionBonusRow> createdItem = [];

    private Text textNote;
    private Button buttonNext;

    private ShipPartners partners;
    private Action? leadToShip;

    /// <param name="callbackOnShip">Leads to the ship, or to its next star.</param>
    public void StartShow(ShipPartners newPartners, Action? callbackOnShip)
    {
        (partners, leadToShip) = (newPartners, callbackOnShip);
        if (Object.ActiveInScene)
            StartRefresh();
    }

    public void OnClickButtonNext()
    {
        switch (partners.NextStep(out var drone))
        {
            case PartnerStep.FlyTogether:
                partners.FlyTogether();
                StartRefresh();
                // They light up, and the skill with them.
                Moment.Play("set-bonus", imageSkill.Object, from: createdItem.Find(row => row.Level == partners.Reached)!.Places);
                break;
            case PartnerStep.WinShip or PartnerStep.EvolveShip:
                leadToShip?.Invoke();
                break;
            case PartnerStep.MergeDrone or PartnerStep.TrainDrone:
                DroneSteps.Grow(ShipPartners.Best(drone!)!);
                break;
            case PartnerStep.FindDrone:
                DroneSteps.Open(drone!.petType);
                break;
        }
    }

    protected override void OnEnabled()
    {
        if (partners != null)
            StartRefresh();
    }

    private void StartRefresh()
    {
        var drones = partners.Levels[0].petDataRequire;
        ship.Show(partners.Ship.GetCurrentModelInfo(), partners.Ship.hasSummoned);
        glow.Palette = partners.Ship.element.ToString();
        ShowDrone(left, drones[0].petType);
        ShowDrone(right, drones[1].petType);
        var skill = partners.SkillAt(Math.Max(partners.Reached, 1)).myInfo;
        (imageSkill.Picture, textSkill.Content) = (skill!.avatar, skill.myName);

        // The highest level is on top. Those below the one that is reached say nothing more.
        int reached = partners.Reached, lowest = Math.Max(reached, 1);
        createdItem.Show(partners.Levels.Count - lowest + 1, prefabRow, rowHolder.Content.Object, (row, i) => row.LoadSkill(partners, partners.Levels.Count - i, reached));
        rowHolder.Content.RebuildNow();
        rowHolder.NormalizedPosition = new(0, 0);
        ShowNextStep();
    }

    private static void ShowDrone(FormationPrefabHolder place, IPetInfo.PetType type) =>
        place.Show((ShipPartners.Best(type) ?? PetDetail.Preview(IPetInfo.Of(type))).GetCurrentModelInfo(), ShipPartners.Best(type) != null);

    private void ShowNextStep()
    {
        var step = partners.NextStep(out var wanted);
        var drone = wanted == null ? null : ShipPartners.Best(wanted);
        string name = wanted == null ? partners.Ship.myInfo.mountName : IPetInfo.Of(wanted.petType).petName;
        int stars = partners.Levels.ElementAtOrDefault(partners.WithinReach)?.mountDataRequire.star ?? 0;
        textNote.Content = step switch
        {
            PartnerStep.AwaitDrone => DroneSteps.TellWhereIs(drone!),
            PartnerStep.TrainDrone => Say("AtLevelOf", name, drone!.level, wanted!.level),
            PartnerStep.MergeDrone => Say("AtStarOf", name, drone!.levelEvolution, wanted!.star),
            PartnerStep.EvolveShip => Say("AtStarOf", name, partners.Ship.levelEvolution, stars),
            PartnerStep.None => Terms.Get("MountPetDetail/Complete"),
            _ => "",
        };
        buttonNext.Object.Active = step is not (PartnerStep.None or PartnerStep.AwaitDrone) && (leadToShip != null || step is not (PartnerStep.WinShip or PartnerStep.EvolveShip));
        buttonNext.Caption = step switch
        {
            PartnerStep.FlyTogether => Terms.Get("MountPetDetail/FlyTogether"),
            PartnerStep.WinShip => Terms.Get("MountPetDetail/HowToWin"),
            PartnerStep.EvolveShip => Terms.Get("MountPetDetail/Evolve"),
            // Its levels have to be full first.
            PartnerStep.MergeDrone when PetData.CanEvolve(drone!.levelEvolution, drone.level) => Say("MergeOf", name),
            PartnerStep.MergeDrone or PartnerStep.TrainDrone => Say("Train", name),
            _ => Say("Find", name),
        };
    }

    private static string Say(string term, params object[] words) => FBUtils.SafeStringFormat(Terms.Get("MountPetDetail/" + term), words);
}
