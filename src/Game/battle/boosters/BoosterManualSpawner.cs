namespace Cindertide.Game;

/// <summary>Lets one booster of its own list float in. Its wave is over when that is collected or lost.</summary>
public sealed class BoosterManualSpawner : PeacefulMember
{
    public List<CustomBoosterItemConfig> config = [];

    public override void Run()
    {
        base.Run();
        var open = config.FindAll(static entry => DOBoostersDroprateConfig.Instance.GetConfigs().Exists(row => row.Type == entry.Type && row.IsAvailableToSpawn(GameSetting.gamePlayMode)));
        if (Weightable.Draw(open, static entry => entry.Weight) is not { } drawn)
        {
            End();
            return;
        }
        var row = DOBoostersDroprateConfig.Instance.GetConfigs().Find(row => row.Type == drawn.Type);
        var item = (ItemBoosterDrop?)GamePlayManager.Current.itemManager.CreateItem(row!.dropItemPrefab, Object.Position);
        item!.SetBoosterType(drawn.Type, drawn.Extent);
        item.onDestroy = End;
    }
}

/// <summary>One booster that a wave can bring.</summary>
public class CustomBoosterItemConfig
{
    public EBoosterType Type;
    public float Weight = 1;

    /// <summary>Handed to the booster.</summary>
    public string Extent = "";
}
