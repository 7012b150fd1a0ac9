/*
 * Runs the screen that follows a battle, from its figures and rewards to the choice of the next
 * scene. Remember has to run before the result is saved, because Fill later compares the save with
 * the map, level and experience noted there. Ask then fills the panel, starts Unfold for the
 * animation and waits frame by frame until sceneChosen is set. The button handlers set that field,
 * and its first value stands; Ask hands it to the caller. Keyboard input is held back at first and
 * restored when the choice is made or the panel is destroyed.
 */
using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What a battle brought, after a victory and after a defeat, and where to go from here.</summary>
public class PanelBattleResult : HudPart
{
    /// <summary>Who still fires or steers when the result comes up shall not press its buttons with that.</summary>
    private const float TimeWithoutKeys = 0.7f;

    /// <summary>
    /// The same name registers and removes the back key's callback, so both calls have to use it.
    /// </summary>
    private const string backKey = "PanelBattleResult_GoHome";
    private const float TimeOfCount = 0.7f;
    /// <summary>
    /// Shorter than the 0.2 seconds in which a cell grows, so neighbouring cells overlap in their
    /// movement.
    /// </summary>
    private const float PauseBetweenCells = 0.07f;

    /// <summary>Of the ship, after a victory.</summary>
    private const int LevelsWorthTheWay = 3;

    /// <summary>At full size; more get smaller.</summary>
    private const int MostCells = 4;

    public SceneObject backdropOfVictory;
    public SceneObject backdropOfDefeat;
    public Text txtTitle;
    public Text txtPlace;
    public Image imgShip;
    public Image imgDroneLeft;
    public Image imgDroneRight;
    public RectFrame card;
    public Text txtKills;
    public Text txtSecondName;
    public Text txtSecond;
    public Text txtLevel;
    public Text txtExp;
    public Slider barLevel;
    public SceneObject cellHolder;
    public Template cellPrefab;

    /// <summary>Shown where nothing was won.</summary>
    public SceneObject nothing;

    public Button btnMain;
    public Button btnSecond;

    /// <summary>Home, where neither of the others leads there.</summary>
    public SceneObject btnHome;

    private static readonly TextStyle titleOfDefeat = TextStyles.Banner with
    {
        Color = Color.Parse("#E6E0FF"),
        OutlineColor = Color.Parse("#4A3A9C"),
        ShadowColor = Color.Parse("#171A3E"),
    };

    /// <summary>
    /// Filled by ShowAll in Fill and walked by Unfold. It can hold inactive cells behind those in
    /// use.
    /// </summary>
    private readonly List<RewardCellController_v2> cells = [];
    /// <summary>
    /// Kept apart from the save, whose selected map may have changed by the time the place is named
    /// and the next stage is worked out.
    /// </summary>
    private int mapPlayed;
    private int levelBefore;
    private int expBefore;
    /// <summary>
    /// Null as long as the choice is open. Ask waits on it, and the handlers check it so that a
    /// second press changes nothing.
    /// </summary>
    private string sceneChosen;

    /// <summary>Pays for the battle that was fought once more.</summary>
    private Func<bool> playAgain;

    /// <summary>The player has not chosen yet.</summary>
    public bool IsAsking { get; private set; }

    /// <summary>Before the result is written, which moves the story on.</summary>
    public void Remember()
    {
        var save = DataManager.Instance;
        // Null means that this battle cannot be repeated; Fill then counts it out when it decides
        // whether there is more to play.
        playAgain = BattleMode.Current.PlayAgain();
        (mapPlayed, levelBefore, expBefore) = (save.storyModeData.currentMapSelected, save.playerData.level, save.playerData.exp);
    }

    /// <summary>Waits for the player's choice and hands on the scene to go to.</summary>
    public IEnumerator Ask(GamePlayManager battle, Action<string> choose)
    {
        // Cleared first, since a scene left from an earlier call would end the wait below at once.
        sceneChosen = null;
        Object.Active = true;
        Fill(battle);
        Hide(true);
        Show();
        LetKeysWait();
        var sounds = DataAudioList.Instance.listAudioInGamePlay;
        // A victory outranks a best score, and the sound of failure is left for battles with
        // neither.
        AudioManager.PlaySound(battle.isWin ? sounds.showResult : battle.collectionInfo.hasBestScore ? sounds.soundNewBest : sounds.showResultFail);
        // It goes on without a break when the player goes home.
        AudioManager.PlayMusic(DataAudioList.Instance.listAudioInUi.bgmHome);
        StartRoutine(Unfold(battle.collectionInfo));
        IsAsking = true;
        // Looks once a frame. A payment that fails leaves the field null, so the screen stays
        // open.
        while (sceneChosen == null)
            yield return null;
        IsAsking = false;
        // Done before the caller learns of the scene, so that the back key no longer points to
        // this panel when the change begins.
        LetGoOfKeys();
        choose(sceneChosen);
    }

    public void GoHome() => sceneChosen ??= Constant.SCENENAME_MainMenu;

    public void PlayAgain() => Play(playAgain);

    /// <summary>
    /// Counts from the map noted by Remember: after map 4 this pays for map 5, wherever the save
    /// stands now.
    /// </summary>
    public void PlayNext() => Play(() => BattleStart.PayStory(mapPlayed + 1));

    /// <summary>Home, where the hangar stands open.</summary>
    public void Upgrade()
    {
        MainMenuScreenController.OpensWith = ScreenID.PombrelDetail;
        GoHome();
    }

    /// <summary>
    /// Covers a panel that goes away before a choice was made; otherwise the callback would outlive
    /// it and the space bar would stay without effect.
    /// </summary>
    protected override void OnDestroyed() => LetGoOfKeys();

    private void LetKeysWait()
    {
        var canvas = Object.Get<Canvas>();
        canvas.TakesKeys = false;
        World.Get<KeyFocus>().SpacePresses = false;
        // A button can be chosen by pointer during the delay. Ask has then released the keys
        // already, and registering the back key now would leave a callback behind.
        Tween.Call(TimeWithoutKeys, () =>
        {
            if (sceneChosen != null)
                return;
            canvas.TakesKeys = true;
            PressBackKeyController.instance.RegisterCallback(backKey, GoHome);
        }).LinkTo(this);
    }

    private void LetGoOfKeys()
    {
        PressBackKeyController.instance.RemoveCallback(backKey);
        World.Get<KeyFocus>().SpacePresses = true;
    }

    private void Play(Func<bool> pay)
    {
        // The order matters: payment is tried only while no scene is chosen, so a quick second
        // press does not pay twice. When pay returns false, nothing is chosen.
        if (sceneChosen == null && pay())
            sceneChosen = Constant.SCENENAME_GamePlay;
    }

    private void Fill(GamePlayManager battle)
    {
        var save = DataManager.Instance;
        var tally = battle.collectionInfo;
        bool isStory = BattleMode.Current.IsStory;
        // Outside the story a best score is enough for the bright backdrop, even if the battle was
        // not won.
        backdropOfVictory.Active = battle.isWin || !isStory && tally.hasBestScore;
        backdropOfDefeat.Active = !backdropOfVictory.Active;
        // While the victory panel is still in the scene its own title and place remain visible, so
        // those of this panel are switched off.
        bool hasTitle = battle.panelVictory is { Object.ActiveInScene: true };
        txtTitle.Object.Active = txtPlace.Object.Active = !hasTitle;
        txtTitle.Style = backdropOfVictory.Active ? TextStyles.Banner : titleOfDefeat;
        // The first match counts: turning back is named before a story defeat or a record.
        txtTitle.Content = Terms.Get(
            battle.isWin ? "Battle/Victory"
            : battle.didQuitByUser ? "Battle/TurnedBack"
            : isStory ? "Battle/Defeat"
            : tally.hasBestScore ? "Battle/NewRecord"
            : "Battle/WellFlown");
        txtPlace.Content = isStory ? StoryPlace.Name(mapPlayed) : tally.score.ToString("N0");

        var squad = battle.playerManager;
        // The ship that flew comes first, and the one selected in the save stands in where the
        // battle has none.
        imgShip.Picture = (squad?.mainMountDetail ?? save.mountData.currentMountDetail)?.GetCurrentModelInfo()?.modelSprite;
        imgShip.Grey = battle.isWin || !isStory ? 0 : 0.6f;
        ShowDrone(imgDroneLeft, squad?.mainPetLeftDetail);
        ShowDrone(imgDroneRight, squad?.mainPetRightDetail);

        bool tellsWaves = isStory && !battle.isWin;
        var (wave, waves) = StoryPlace.Waves(battle);
        txtSecondName.Content = Terms.Get(tellsWaves ? "Battle/WaveReached" : "Battle/TimePlayed");
        // A story defeat shows the wave reached out of all waves; everything else shows time, with
        // 125 seconds as 2:05.
        txtSecond.Content = tellsWaves ? $"{wave}/{waves}" : TimeSpan.FromSeconds(battle.SecondsPlayed).ToString(@"m\:ss");

        // The plain difference is wrong across levels, so the loop adds what each completed level
        // needed. From level 3 with 80 to level 5 with 20, where the levels need 100 and 150, it
        // is 20 - 80 + 100 + 150 = 190.
        int exp = save.playerData.exp - expBefore;
        for (int level = levelBefore; level < save.playerData.level; level++)
            exp += GameInformation.instance.GetExpForLevel(level);
        txtLevel.Content = string.Format(Terms.Get("Battle/Level"), save.playerData.level);
        txtExp.Content = exp > 0 ? $"+{exp}" : "";
        // MathF.Max yields a float, which keeps the division from being cut to whole numbers, and
        // its lower bound of 1 avoids dividing by zero.
        barLevel.SetSilently(save.playerData.exp / MathF.Max(GameInformation.instance.GetExpForLevel(save.playerData.level), 1));

        var rewards = RewardsOf(tally);
        RewardCellController_v2.ShowAll(rewards, cells, cellPrefab, cellHolder);
        // Up to four cells keep full size; eight give 4 / 8 = 0.5. The inner Max covers an empty
        // list.
        cellHolder.LocalScale = new(MathF.Min(1, (float)MostCells / Math.Max(rewards.Count, 1)));
        nothing.Active = rewards.Count == 0;

        var story = save.storyModeData;
        // Reads the save after the result was written, so a victory on map 5 that raised
        // currentMap to 6 lets 6 pass. Extra stages and a ship on trial do not lead on.
        bool canGoOn = battle.isWin && isStory && story.currentExtraMapSelected < 0 && !GameSetting.IsDemoShip
            && mapPlayed + 1 <= story.currentMap && story.IsStageUnlocked(story.GetStageIndexByMapIndex(mapPlayed + 1));
        // The next step is the golden one: a stronger ship where the purse allows it, else on after a victory, once more after a defeat.
        (string Term, Action Click) onwards = canGoOn ? ("Battle/NextStage", PlayNext) : ("UI/Again", PlayAgain), home = ("Battle/Home", GoHome);
        bool canUpgrade = CanUpgrade(battle.isWin), hasMore = canGoOn || playAgain != null;
        bool leadsOn = hasMore && (canGoOn || !battle.isWin);
        // An affordable upgrade takes the main button and moves the next step to the second.
        // Without one, a victory with a next stage offers that and then a repeat, a repeatable
        // defeat offers a repeat and then home, and a victory without a next stage offers home and
        // then a repeat.
        SetButton(btnMain, canUpgrade ? ("MountPetDetail/Upgrade", Upgrade) : leadsOn ? onwards : home);
        SetButton(btnSecond, canUpgrade && hasMore ? onwards : leadsOn && !canGoOn ? home : ("UI/Again", PlayAgain));
        btnSecond.Object.Active = hasMore;
        btnHome.Active = canUpgrade || canGoOn;
    }

    /// <summary>A star, or as many levels as are worth the way to the hangar. Who has lost needs each of them.</summary>
    private static bool CanUpgrade(bool isWin)
    {
        var save = DataManager.Instance;
        var ship = save.mountData.currentMountDetail;
        // Evolving is not checked against gold here. For a level, an expLimit of 200 asks for 600
        // gold after a victory and 200 after a defeat.
        return !save.isInGamePlayTutorial && (ship.CanFeedToEvolve()
            || ship.CanFeedToUpLevel() && ship.HasEnoughShardToUpgrade() && save.playerData.gold >= (isWin ? LevelsWorthTheWay : 1) * ship.expLimit);
    }

    private static void SetButton(Button button, (string Term, Action Click) way) => (button.Caption, button.Click) = (Terms.Get(way.Term), way.Click);

    private static void ShowDrone(Image image, PetDetail drone)
    {
        // The parent goes too, so that no empty frame remains without a drone.
        image.Object.Parent.Active = drone != null;
        image.Picture = drone?.GetCurrentModelInfo()?.modelSprite;
    }

    /// <summary>What was picked up, and what a first clear gives; one cell for each kind of thing.</summary>
    private static List<WSRewardData> RewardsOf(CollectionInfo tally)
    {
        var save = DataManager.Instance;
        var rewards = new List<WSRewardData>();
        void Add(ItemInfo.ItemID item, int quantity)
        {
            // Experience has its own line.
            if (quantity <= 0 || item is ItemInfo.ItemID.none or ItemInfo.ItemID.exp)
                return;
            // Sums equal items: 50 gold picked up and 100 from the mode become one cell of 150.
            // Rewards of other types may carry no item, hence the null check.
            if (rewards.Find(reward => reward.item?.infoId == item) is { } same)
                same.item.quantity += quantity;
            else
                rewards.Add(new(WSRewardData.RewardType.item) { item = new(item, quantity) });
        }
        Add(ItemInfo.ItemID.gold, tally.gold);
        Add(ItemInfo.ItemID.diamond, tally.diamond);
        Add(BattleMode.Current.EggOf(save), 1);
        foreach (var (token, count) in tally.DictEventTokenCollected)
            Add(token, count);
        foreach (var reward in BattleMode.Current.RewardsOf(save))
        {
            // Items go through Add to be merged and filtered; other types get a cell of their own.
            if (reward.type == WSRewardData.RewardType.item)
                Add(reward.item.infoId, reward.item.quantity);
            else
                rewards.Add(reward);
        }
        return rewards;
    }

    /// <summary>The card comes up, the numbers run, the rewards drop in one by one.</summary>
    private IEnumerator Unfold(CollectionInfo tally)
    {
        // The resting place has to be read before the tween moves the card, as each step is
        // reckoned from it.
        var place = card.AnchoredPosition;
        Tween.Value(1, 0, 0.35f, away => card.AnchoredPosition = place - new System.Numerics.Vector2(0, 60 * away)).Eased(Ease.OutQuad).LinkTo(this);
        Tween.Value(0, tally.numEnemiesKilled, TimeOfCount, kills => txtKills.Content = ((int)kills).ToString()).Eased(Ease.OutQuad).LinkTo(this);
        // All are shrunk before the first wait, so that they stay unseen while the card moves.
        foreach (var cell in cells)
            cell.Object.LocalScale = new(0);
        yield return Wait.Seconds(0.35f);
        foreach (var cell in cells)
        {
            // Cells in use stand at the front of the list, so the first inactive one ends the row.
            if (!cell.Object.Active)
                break;
            AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.soundRewardAppear);
            Tween.Scale(cell.Object, 1, 0.2f).Eased(Ease.OutBack);
            yield return Wait.Seconds(PauseBetweenCells);
        }
    }
}
