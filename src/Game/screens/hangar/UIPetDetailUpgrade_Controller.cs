#nullable disable
using System.Collections;
using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Other drones are given up for one: for levels any of them, for the next star as many of the same stars as it has. The
/// drone's record says what would come of it before anything is spent.
/// </summary>
public sealed class UIPetDetailUpgrade_Controller : IPopupController
{
    private const int mostFood = 5;

    private Text txtTitle;
    private Text txtAbout;
    private RewardCellController_v2 avatar;
    private UIEstimateControllerNumber levelController;
    private UIPetSelectionListController petSelectionController;
    private UIPetScrollViewController scrollViewController;
    private Button btnSubmit;

    /// <summary>Shown in place of an empty list.</summary>
    private SceneObject guide;

    private PetDetail petDetail;
    private Action onChanged;
    private bool isEvolving;
    private bool isBusy;

    /// <summary>Of the last look ahead.</summary>
    private bool canSubmit;

    private static PetData Drones => DataManager.Instance.petData;

    private List<PetDetail> Food => petSelectionController.listPetSelected;

    public void Init(PetDetail drone, Action callbackOnChanged)
    {
        (petDetail, onChanged, isBusy) = (drone, callbackOnChanged, false);
        petSelectionController.callbackOnClickPet = Choose;
        petSelectionController.imageAvatar = avatar.Object.Frame;
        scrollViewController.callbackOnClickPet = (other, _) => Choose(other);
        StartReset();
        TakeBackKey("UIPetDetailUpgrade_Controller_Close", Close);
        Show();
    }

    public void StartSubmit()
    {
        if (!isBusy && canSubmit)
            StartRoutine(Submit());
    }

    private void StartReset()
    {
        isEvolving = PetData.CanEvolve(petDetail.levelEvolution, petDetail.level);
        txtTitle.Content = Terms.Get(isEvolving ? "MountPetDetail/Evolve" : "MountPetDetail/LevelUp");
        txtAbout.Content = isEvolving
            ? FBUtils.SafeStringFormat(Terms.Get("MountPetDetail/DroneEvolveRule"), PetData.PetsSacrificeNeedToEvolve(petDetail.levelEvolution), PetData.NextLvToEvolve(petDetail.levelEvolution + 1) is > 0 and var cap ? cap : PetData.levelMax)
            : Terms.Get("MountPetDetail/DroneFeedRule");
        petSelectionController.petDetailMain = petDetail;
        petSelectionController.maxAmount = isEvolving ? PetData.PetsSacrificeNeedToEvolve(petDetail.levelEvolution) : mostFood;
        petSelectionController.StartReset();
        StartRefresh();
    }

    private void StartRefresh()
    {
        avatar.LoadDroneData(petDetail);
        petSelectionController.StartRefresh();
        List<PetDetail> free = [.. Drones.listPetDetail
            .Where(other => other != petDetail && other.IsFree && !Food.Contains(other) && (!isEvolving || other.levelEvolution == petDetail.levelEvolution))
            .OrderBy(other => other.petType == IPetInfo.PetType.PetFoodExp ? 0 : other.levelEvolution).ThenBy(other => other.level)];
        guide.Active = free.Count == 0 && Food.Count == 0;
        scrollViewController.Object.Active = !guide.Active;
        scrollViewController.StartChange(free);
        if (isEvolving)
            petDetail.CheckEvolve(Food, result => Estimate($"{petDetail.levelEvolution}", result.newLevelEvolution.ToString(CultureInfo.InvariantCulture), "MountPetDetail/StarCount",
                petDetail.goldNeedToEvolve, result.status == EvolvePetResult.Status.Successful));
        else
            petDetail.CheckLeveling(Food, result => Estimate($"{petDetail.level}", result.newLevel.ToString(CultureInfo.InvariantCulture), "MountPetDetail/LevelCount",
                result.goldNeedToLeveling, result.status == LevelingPetResult.Status.Successful));
    }

    private void Estimate(string now, string then, string term, int gold, bool isPossible)
    {
        canSubmit = isPossible;
        levelController.Show(Terms.Get(term), now, Food.Count > 0 ? then : "");
        btnSubmit.Interactable = isPossible;
        btnSubmit.Caption = Markup.Priced(txtTitle.Content, Markup.Price("gold", gold, DataManager.Instance.playerData.gold));
    }

    private void Choose(PetDetail other)
    {
        if (other == null || isBusy)
            return;
        if (!Food.Remove(other) && Food.Count < petSelectionController.maxAmount)
            Food.Add(other);
        StartRefresh();
    }

    private IEnumerator Submit()
    {
        isBusy = true;
        List<PetDetail> food = [.. Food];
        // Spent and saved at once; what follows only shows it.
        if (isEvolving)
            petDetail.Evolve(food, null);
        else
            petDetail.Leveling(food, null);
        yield return petSelectionController.SacrificePet();
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.sfxMountLevelUp);
        EventSystemServiceStatic.DispatchAll(GameConstant.REFRESH_CURRENCY);
        isBusy = false;
        StartReset();
        onChanged();
    }
}
