#nullable disable
using System.Collections;
using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The fuel tank, and three ways to fill it: waiting costs nothing, a little is free, and diamonds buy the rest.</summary>
public sealed class PromptForResourceController : IPopupController
{
    private const float pourTime = 0.6f;

    private Text txtTitle;
    private Image tankLevel;
    private Text txtHave;
    private Text txtWantGetSome;
    private Text txtWait;
    private FuelOffer free;
    private FuelOffer small;
    private FuelOffer large;

    /// <summary>Of the flight that it is about; 0 for none.</summary>
    private int cost;

    private float shownLevel;

    private static PlayerData Player => DataManager.Instance.playerData;

    public void Init(int flightCost)
    {
        cost = flightCost;
        shownLevel = 0;
        var (first, second) = ChoosePacks();
        small.Load(first, () => Buy(first));
        large.Load(second, () => Buy(second));
        free.Show(GameInformation.instance.videoAdInfo.wingEarnedPerVideo);
        free.Get<RvAdButton>().Load(FreeOffers.Fuel, () => Purchase.Start(FreeOffers.Fuel.Deal("resource_prompt_wing"), given => Take(given != null), shows: false));
        Refresh();
        TakeBackKey("PromptForResourceController_OnButtonBackClicked", Close);
        Show();
        StartRoutine(Count());
    }

    /// <summary>A cheap one, and the first that fills the tank.</summary>
    private static (WSWingPack Small, WSWingPack Large) ChoosePacks()
    {
        var packs = GameInformation.instance.cashShopInfo.wingPacks;
        int missing = Player.maxStamina - Player.staminaInfo.stamina;
        int large = packs.FindIndex(1, pack => pack.wing >= missing);
        return (packs[0], packs[large < 0 ? packs.Count - 1 : large]);
    }

    private void Buy(WSWingPack pack)
    {
        Purchase.Start(CashShop.Fuel(pack), given => Take(given != null), shows: false);
    }

    private void Take(bool isGiven)
    {
        if (isGiven)
            AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.shopWing);
        MainMenuScreenController.instance?.UpdateCashValue();
        Refresh();
    }

    private IEnumerator Count()
    {
        while (true)
        {
            yield return Wait.RealSeconds(1);
            Player.reCaculateStamina();
            Refresh();
        }
    }

    private void Refresh()
    {
        int stamina = Player.staminaInfo.stamina, max = Player.maxStamina;
        bool isEnough = stamina >= cost;
        txtTitle.Content = Terms.Get(!isEnough ? "UI/NotEnoughWing" : cost > 0 ? "UI/FuelReady" : "UI/FuelTitle");
        txtHave.Content = string.Create(CultureInfo.InvariantCulture, $"{stamina}<size=60%> /{max}</size>");
        txtWantGetSome.Content = cost > 0 ? FBUtils.SafeStringFormat(Terms.Get("UI/FuelForFlight"), $"{Markup.Icon("stamina")} {cost}") : Terms.Get("UI/FuelAbout");
        int goal = isEnough ? max : cost;
        txtWait.Content = stamina >= max ? Terms.Get("UI/FuelIsFull") : TimeLeft.Text(isEnough ? "UI/FuelFullIn" : "UI/FuelEnoughIn", Player.TimeUntilStamina(goal), TimeForm.Short);
        Pour((float)stamina / max);
        free.Get<RvAdButton>().Refresh();
    }

    private void Pour(float level)
    {
        if (level == shownLevel)
            return;
        Tween.KillAll(tankLevel);
        Tween.Value(shownLevel, level, pourTime, value => tankLevel.FillAmount = value).Eased(Ease.OutQuad).InRealTime().LinkTo(tankLevel);
        shownLevel = level;
    }
}

/// <summary>One way to get fuel.</summary>
public sealed class FuelOffer : Component
{
    private Image level;
    private Text txtAmount;
    private Text txtNote;
    private Button btnTake;

    /// <summary>Says that it fills the tank.</summary>
    private SceneObject full;

    public void Load(WSWingPack pack, Action take)
    {
        Show(pack.wing);
        btnTake.Click = take;
        txtNote.Content = FBUtils.SafeStringFormat(Terms.Get("UI/FuelFlights"), pack.wing / Math.Max(DataManager.Instance.storyModeData.MapInfoAt(0).staminaCost, 1));
        btnTake.Caption = $"{Markup.Icon("diamond")} {pack.diamond}";
    }

    public void Show(int amount)
    {
        var player = DataManager.Instance.playerData;
        txtAmount.Content = $"{Markup.Icon("stamina")} +{amount}";
        float share = (float)(player.staminaInfo.stamina + amount) / player.maxStamina;
        level.FillAmount = Math.Clamp(share, 0.15f, 1);
        if (full != null)
            full.Active = share >= 1;
    }
}
