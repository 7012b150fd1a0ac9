using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Which pickup a magic chest drops, by the level of the gun in use.</summary>
public class DODroprateItemGun : DataAsset
{
    /// <summary>Entry i belongs to gun level i + 1; the last one goes on.</summary>
    public List<DODropRatePerGunLevel> listDropRatePerGunLevel = [];

    /// <summary>Weapons for a while, the same at every level.</summary>
    [MayBeEmpty]
    public List<ItemTypeDrop> listWeightWeapon = [];

    private Template itemGunTutorial;

    /// <summary>The gun that new players are given.</summary>
    public Template ItemGunTutorial =>
        itemGunTutorial ??= listDropRatePerGunLevel[0].GetItemGunDrop(RemoteTables.Read(FirebaseRemoteConfigKey.kTutorialGunType, 0));

    /// <summary>The level counts from 1.</summary>
    /// <param name="others">In place of the table's things beside guns.</param>
    /// <param name="weightOf">Of those things, where it is not their own.</param>
    public Template GetItemDrop(int currentIndexGun, int gunLevel, List<ItemTypeDrop>? others = null, Func<ItemTypeDrop, float>? weightOf = null)
    {
        var rates = listDropRatePerGunLevel[Math.Clamp(gunLevel, 1, listDropRatePerGunLevel.Count) - 1];
        return rates.GetItemDrop(currentIndexGun, gunLevel, others ?? [.. rates.listWeightOtherItem, .. listWeightWeapon], weightOf ?? (static other => other.weight));
    }
}

public class DODropRatePerGunLevel
{
    /// <summary>Of the gun in use: it grows.</summary>
    public float weightCurrentGun;

    /// <summary>Of each other gun: the ship takes it up.</summary>
    public float weightOtherGun;

    /// <summary>In the order of the ship's guns.</summary>
    public List<Template> listItemGun = [];

    public List<ItemTypeDrop> listWeightOtherItem = [];
    public List<ItemTypeDrop> listWeightItemOnlyDropInEndlessMode = [];

    public Template GetItemGunDrop(int gunIndex) => listItemGun[Math.Clamp(gunIndex, 0, listItemGun.Count - 1)];

    public Template GetItemDrop(int currentIndexGun, int gunLevel, List<ItemTypeDrop> others, Func<ItemTypeDrop, float> weightOf)
    {
        var draws = new List<Draw> { new(GetItemGunDrop(currentIndexGun), weightCurrentGun, "item_gun_level_up_drop", currentIndexGun) };
        for (int gun = 0; gun < listItemGun.Count; gun++)
        {
            if (gun != currentIndexGun)
                draws.Add(new(listItemGun[gun], weightOtherGun, "item_gun_switch_drop", gun));
        }
        draws.AddRange(others.Select(other => new Draw(other.item, weightOf(other))));
        if (BattleMode.Current.IsLeague)
            draws.AddRange(listWeightItemOnlyDropInEndlessMode.Select(other => new Draw(other.item, weightOf(other))));
        var drawn = Weightable.Draw(draws, static draw => draw.Weight);
        if (drawn!.Event != null)
            Report(drawn, gunLevel);
        return drawn.Item;
    }

    private static void Report(Draw drawn, int gunLevel) => TallyHiveController.Instance.LogEvent(
        drawn.Event, ("ship_gun_gunlevel", $"{GamePlayManager.instance?.Mount?.mountDetail?.mountType}_{drawn.Gun}_{gunLevel}"));

    private sealed record Draw(Template Item, float Weight, string? Event = null, int Gun = 0);
}
