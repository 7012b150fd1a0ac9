using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Who waits on a map, all of them as far as there are places; the boss stands larger in the middle.</summary>
public sealed class UIMonserList_Controller : Component
{
    private List<Image> listItem = [];
    private float sizeMonster = 142, sizeBoss = 190;

    /// <summary>More of them stand closer together.</summary>
    private float width = 520;

    public void Show(List<MapInfo.EnemyInfo> enemies)
    {
        var known = enemies.ConvertAll(enemy => (Kind: GameInformation.instance.monsterInfos.FindByMonsterID(enemy.monsterType), enemy.element));
        known.RemoveAll(enemy => enemy.Kind == null);
        int boss = known.FindLastIndex(enemy => enemy.Kind!.isBoss);
        var shown = known.Where((_, i) => i != boss).Take(boss < 0 ? listItem.Count : listItem.Count - 1).ToList();
        if (boss >= 0)
            shown.Insert((shown.Count + 1) / 2, known[boss]);
        float scale = MathF.Min(1, width / MathF.Max(shown.Sum(enemy => SizeOf(enemy.Kind)), 1));
        for (int i = 0; i < listItem.Count; i++)
        {
            listItem[i].Object.Active = i < shown.Count;
            if (i >= shown.Count)
                continue;
            var (kind, element) = shown[i];
            listItem[i].Picture = kind!.AvatarOf(element);
            listItem[i].Object.Frame!.Size = new(SizeOf(kind) * scale);
        }
    }

    private float SizeOf(MonsterInfoItem? enemy) => enemy!.isBoss ? sizeBoss : sizeMonster;
}

/// <summary>What makes a map harder than its monsters, one by one.</summary>
public sealed class UITrialList_Controller : Component
{
    private Template assetTrialItem;
    private readonly List<UITrialListItem_Controller> listFloorTrial = [];

    public void Show(MapInfo? map)
    {
        var trials = map == null ? [] : GameInformation.instance.trialInfoData.Of(map);
        listFloorTrial.Show(trials.Count, assetTrialItem, Object, (item, i) => item.Show(trials[i].spriteAvatar, trials[i].description));
    }
}

/// <summary>A sign that says what it means, beside it or when one points at it.</summary>
public sealed class UITrialListItem_Controller : Component
{
    private Image imageTrialIcon;
    private Text? textTrialDetail;
    private Hint? hint;

    public void Show(Picture? sign, string words)
    {
        imageTrialIcon.Picture = sign;
        textTrialDetail?.Content = words;
        hint?.Text = words;
    }
}

/// <summary>What a map brings; pale when it is won.</summary>
public sealed class UIRewardList_Controller : Component
{
    private const float Paleness = 0.55f;

    private Template assetRewardCell;
    private readonly List<RewardCellController_v2> cells = [];

    public void Show(List<WSRewardData> rewards, bool isCleared)
    {
        RewardCellController_v2.ShowAll(rewards, cells, assetRewardCell, Object);
        Object.GetOrAdd<CanvasGroup>().Alpha = isCleared ? Paleness : 1;
    }
}
