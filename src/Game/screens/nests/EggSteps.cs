using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What a press on an egg does, wherever it lies.</summary>
public static class EggSteps
{
    private static EggStoreData Eggs => DataManager.Instance.inventoryData.eggStoreData;

    /// <summary>False while others have to hatch first.</summary>
    public static bool Hatch(EggSlotData nest)
    {
        if (!Eggs.StartHatching(Eggs.slots.IndexOf(nest)))
            return false;
        AudioManager.PlaySound("ui/nest-warm");
        return true;
    }

    /// <summary>Together with all others that cost nothing now; what was in them is shown at once.</summary>
    /// <param name="changed">Called before that.</param>
    public static void OpenAllLike(EggSlotData nest, Action changed)
    {
        var (egg, deals) = (nest.egg, Eggs.AllLike(nest));
        if (deals is [var single])
        {
            Open(nest, single, changed);
            return;
        }
        Purchase.Together(() =>
        {
            bool isMixed = Eggs.slots.Exists(other => other.status == nest.status && other.egg != egg);
            CalculateDps.Record();
            var given = Deal.TakeAll(deals);
            changed();
            CalculateDps.CheckUpdate(false, true);
            MainMenuScreenController.instance?.UpdateCashValue();
            PopupManager.Instance.ShowOpening(new(given, egg) { Title = isMixed ? Terms.Get("UI/Treasure") : "" });
        });
    }

    /// <param name="deal">One of the ways to open it.</param>
    /// <param name="changed">Called before its content is shown, also when it could not be opened.</param>
    public static void Open(EggSlotData nest, Deal deal, Action changed) => Purchase.Start(deal, given =>
    {
        changed();
        if (given != null)
            PopupManager.Instance.ShowOpening(new(given, nest.egg));
    }, shows: false);
}
