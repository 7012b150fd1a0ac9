using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Before a battle: who waits there, what a first victory brings, whether the squad is up to it.</summary>
public sealed class UIPanelStoryMapDetail : IPopupController
{
    /// <summary>Around the boss, or in a row without one.</summary>
    private const int monstersShown = 3;

    /// <summary>At full size.</summary>
    private const int cellsInRow = 4;

    private Text txtTitle;
    private Text txtStage;
    private List<Image> monsters = [];
    private List<Image> elements = [];
    private List<UIStarItem> challenges = [];
    private Text txtReward;
    private SceneObject rewardHolder;
    private Template rewardCellPrefab;
    private Text txtPower;
    private Text txtAdvised;
    private Button btnStart;

    private readonly List<RewardCellController_v2> cells = [];
    private Func<bool> start;
    private int mapIndex;

    public void Init(int map)
    {
        mapIndex = map;
        var story = DataManager.Instance.storyModeData;
        var info = story.MapInfoAt(map);
        txtTitle.Content = MapStoryModeInfo.NameOf(map);
        txtStage.Content = FBUtils.SafeStringFormat(Terms.Get("Story/Stage"), FBUtils.StageLabel(map));
        ShowMonsters(info);
        bool[] earned = story.listStarData[map].stars;
        for (int i = 0; i < challenges.Count; i++)
            challenges[i].SetActive(earned[i]);
        ShowRewards(info, isClaimed: map < story.currentMap);
        ShowPower(map);
        ShowStart(info.staminaCost, () => BattleStart.Story(map));
    }

    /// <summary>The next battle of another mode.</summary>
    public void Init(GamePlayMode mode)
    {
        var offer = BattleMode.Of(mode).Offer;
        mapIndex = 0;
        txtTitle.Content = Terms.Get($"Modes/{mode}");
        txtStage.Content = offer.About;
        ShowMonsters(offer.Map ?? new());
        RewardCellController_v2.ShowAll(offer.Rewards, cells, rewardCellPrefab, rewardHolder);
        ShowStart(offer.Stamina, () => BattleController.Start(() => BattleStart.Play(mode)));
    }

    public void ButtonStartOnClick() => start();

    public void ShowPopupInfoElement() => PopupManager.Instance.CreatePopupElementInfo();

    /// <summary>Leaves for the hangar, whose way out leads back to the map.</summary>
    public void PointerClickShip()
    {
        Close();
        MainMenuScreenController.instance?.GoToScreen(ScreenID.PombrelDetail, _params: true);
    }

    private void ShowStart(int stamina, Func<bool> begin)
    {
        start = begin;
        btnStart.Caption = Markup.Priced(Terms.Get("UI/Battle"), $"{Markup.Icon("stamina")} {stamina}");
        TakeBackKey("UIPanelStoryMapDetail_ButtonCloseClick", Close);
        Show();
    }

    private void ShowMonsters(MapInfo info)
    {
        var known = info.listEnemyInfo.ConvertAll(enemy => GameInformation.instance.monsterInfos.FindByMonsterID(enemy.monsterType));
        known.RemoveAll(enemy => enemy == null);
        var ordinary = known.FindAll(enemy => !enemy.isBoss);
        // Each map of a chapter shows others of its monsters, and its last map the boss in their middle.
        var shown = Enumerable.Range(0, Math.Min(monstersShown, ordinary.Count)).Select(i => ordinary[(mapIndex * 2 + i) % ordinary.Count]).ToList();
        if (shown.Count == monstersShown && info.IsLastOfChapter && known.Find(enemy => enemy.isBoss) is { } boss)
            shown[1] = boss;
        for (int i = 0; i < monsters.Count; i++)
        {
            monsters[i].Object.Active = i < shown.Count;
            monsters[i].Picture = i < shown.Count ? shown[i].avatar : null;
        }
        for (int i = 0; i < elements.Count; i++)
        {
            elements[i].Object.Active = info.Elements.Contains(ICharacterController.Elements[i]);
            elements[i].Picture = GameInformation.instance.commonSprites.IconOf(ICharacterController.Elements[i]);
        }
    }

    private void ShowRewards(MapInfo info, bool isClaimed)
    {
        txtReward.Content = Terms.Get(isClaimed ? "Story/RewardTaken" : "Story/FirstReward");
        var rewards = info.GetRewards();
        RewardCellController_v2.ShowAll(rewards, cells, rewardCellPrefab, rewardHolder);
        rewardHolder.LocalScale = new(MathF.Min(1, (float)cellsInRow / rewards.Count));
        foreach (var cell in cells)
        {
            cell.SetTick(isClaimed);
            cell.SetGrayScale(isClaimed);
        }
    }

    private void ShowPower(int map)
    {
        float own = CalculateDps.GetDpsTeam(DataManager.Instance.mountData.currentMountDetail), advised = AdvisedPower(map);
        txtPower.Content = Powers("Story/SquadPower", own, own >= advised ? Markup.Gain : Markup.Lack);
        txtAdvised.Content = Powers("Story/Advised", advised, "#FFF3D6");
    }

    /// <summary>Of the first ship at the level that the map is made for.</summary>
    public static float AdvisedPower(int map)
    {
        int level = Assets.Load<StorySheet>("story").FittingLevel(map);
        return CalculateDps.GetDps(new MountDetail(BattleSetup.DefaultShip, MountData.LevelEvolutionAt(level)) { level = level });
    }

    private static string Powers(string term, float power, string color) =>
        $"{Terms.Get(term)} <b><size=27><color={color}>{AbbrevationUtility.AbbreviateAmount((int)power)}</color></size></b>";
}
