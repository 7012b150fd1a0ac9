/*
 * Shows what the player sees and can choose before the battle begins: the stage with its star
 * goals, the gift that can be won, and friends to call for help. PanelStageGoals picks one of two
 * star layouts and also shows the gift box, which decides for itself whether the mode has a gift.
 * The friends' list has to be installed before it is shown. Taps on a row and digit keys both end
 * in Choose, which holds the one selection, and the rows redraw their marks from it.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Until the first touch: where the battle is, and which of its stars the player has.</summary>
public sealed class PanelStageGoals : HudPart
{
    public Text txtPlace;
    public SceneObject challengesParent;
    public List<UIStarItem> listStars = [];

    /// <summary>In their place where a goal needs a whole line.</summary>
    public SceneObject linesParent;
    public List<UIStarItem> listLines = [];

    public Picture spStarYellow;

    /// <summary>A star of the story's extra stages.</summary>
    public Picture spStarBlue;

    public PanelGiftBox_StartGameplay_Controller giftBox;

    public override void Show(bool setNow = false)
    {
        // A ship that is tried out flies for no stars.
        var stars = GameSetting.IsDemoShip ? null : BattleMode.Current.StarsWon;
        // A battle without a place name shows none of this; the return below also skips the gift
        // box.
        Object.Active = GamePlayManager.Current.Promise.Place != "";
        if (!Object.Active)
            return;
        txtPlace.Content = GameSetting.IsDemoShip ? Terms.Get("Events/TryOut") : GamePlayManager.Current.Promise.Place;
        // Battles with a time limit use the full goal texts, one to a line; the others use the
        // short ones beside the stars.
        bool isLong = BattleMode.Current.TimeLimit > 0;
        challengesParent.Active = stars != null && !isLong;
        linesParent.Active = stars != null && isLong;
        var shown = isLong ? listLines : listStars;
        if (stars != null)
            shown.ShowGoals(isLong ? BattleMode.Current.Goals : BattleMode.Current.ShortGoals);
        // Does nothing without stars, although a layout has been picked by then.
        for (int i = 0; i < shown.Count && stars != null; i++)
        {
            shown[i].StarImage = GameSetting.IsPlayingStoryExtraStage() ? spStarBlue : spStarYellow;
            // Missing entries count as not won: with a single true, the first star is lit and the
            // rest stay dark.
            shown[i].SetActive(stars.ElementAtOrDefault(i));
        }
        // Both star layouts are hidden now, so the box moves into the space they leave.
        if (stars == null)
            giftBox.Object.LocalPosition = challengesParent.LocalPosition;
        giftBox.Show();
        base.Show(setNow);
    }

    protected override void OnStarted() => Hide(true);
}

/// <summary>The gift that the battle can bring: the day's next box in endless flights, elsewhere that of the first victory.</summary>
public sealed class PanelGiftBox_StartGameplay_Controller : Component
{
    private const float GreyOfAway = 0.9f;

    public Image imageGiftBox;
    public Slider imageProgress;
    public Text textDescription;
    public Text textLimit;

    /// <summary>
    /// Runs only once the day's boxes are used up, and rewrites the description with the time left.
    /// </summary>
    private readonly Countdown nextDay = new();

    private static StoryModeData Story => DataManager.Instance.storyModeData;

    public void Show()
    {
        // A ship on trial is treated as the tutorial, which matches none of the modes below, so no
        // gift is shown.
        var mode = GameSetting.IsDemoShip ? GamePlayMode.Tutorial : GameSetting.gamePlayMode;
        // In the story the box belongs to the furthest stage alone: replaying stage 3 with
        // currentMap at 7 shows none.
        Object.Active = mode is GamePlayMode.Endless or GamePlayMode.TowerOfTrials || mode == GamePlayMode.StoryMode && Story.currentMapSelected == Story.currentMap;
        if (!Object.Active)
            return;
        bool isEndless = mode == GamePlayMode.Endless;
        int left = EndlessModeRewardData.Left;
        // Grey is for endless flights whose boxes are all taken; in other modes the number left
        // has no bearing.
        imageGiftBox.Grey = isEndless && left == 0 ? GreyOfAway : 0;
        imageProgress.Object.Active = textLimit.Object.Active = isEndless && left > 0;
        if (!isEndless)
            textDescription.Content = Terms.Get("GamePlay/Clear stage to get reward");
        else if (left > 0)
            ShowProgress(left);
        else
            nextDay.Start(this, DateTimeHelper.Instance.CalculateNextDay(), rest => textDescription.Content = TimeLeft.Text("Battle/NextBoxIn", rest));
    }

    private void ShowProgress(int left)
    {
        int all = GameInformation.instance.endlessModeInfo.dailyBattleGiftBoxInfo.limitPoint, reached = DataManager.Instance.endlessModeRewardData.lastPoint;
        // With a limit of 100 and 40 reached, the bar stands at 0.4 and the text asks for 60 more.
        // The cast keeps the fraction, and Max prevents a division by zero.
        imageProgress.SetSilently((float)reached / Math.Max(all, 1));
        textDescription.Content = FBUtils.SafeStringFormat(Terms.Get("GamePlay/Shoot {0} enemies to open"), all - reached);
        textLimit.Content = FBUtils.SafeStringFormat(Terms.Get("Battle/LeftToday"), left);
    }
}

public static class StarGoals
{
    /// <summary>The words beside each star.</summary>
    public static void ShowGoals(this List<UIStarItem> stars, List<string> goals)
    {
        // Stops at the shorter list, so stars beyond the goals keep the words they had. Each star
        // reached needs a child called Words with a Text on it.
        for (int i = 0; i < stars.Count && i < goals.Count; i++)
            stars[i].Object.Find("Words")!.Get<Text>()!.Content = goals[i];
    }
}

/// <summary>Friends who can be called once, when the player's own ship falls. One at most is chosen, before the first touch.</summary>
public sealed class PanelListPartnerController : HudPart
{
    /// <summary>
    /// Has to name the same digit as FirstDigit: one is what is pressed, the other what the row
    /// displays.
    /// </summary>
    private const Key FirstKey = Key.D7;
    private const int FirstDigit = 7;

    public Template rowPrefab;
    public SceneObject holder;
    public Text txtTime;

    /// <summary>
    /// Rows may remain from a longer list, which is why the keys check whether a row is active.
    /// </summary>
    private readonly List<PanelPartnerInfoController> rows = [];

    /// <summary>Null when nobody shall come.</summary>
    public PartnerInfo? panelPartnerSelected { get; private set; }

    public bool isInstalled { get; private set; }

    public void Install(List<PartnerInfo> partners, float seconds)
    {
        // Cleared before the rows are built, because each row reads the selection while it is set
        // up.
        panelPartnerSelected = null;
        isInstalled = partners.Count > 0;
        txtTime.Content = FBUtils.SafeStringFormat(Terms.Get("Battle/FriendFor"), (int)seconds);
        // The row's position gives its digit: the first friend gets 7, the second 8.
        rows.Show(partners.Count, rowPrefab, holder, (row, i) => row.Init(this, partners[i], FirstDigit + i));
    }

    public override void Show(bool setNow = false)
    {
        Object.Active = isInstalled;
        if (isInstalled)
            base.Show(setNow);
    }

    /// <summary>A second tap on the same one takes the choice back.</summary>
    public void Choose(PartnerInfo partner)
    {
        // Guards both ways in, tap and key, so a friend who is unavailable cannot be selected.
        if (!partner.canUseInGame)
            return;
        // With one friend chosen, tapping another replaces the choice; tapping that one again
        // leaves null.
        panelPartnerSelected = panelPartnerSelected == partner ? null : partner;
        // Both the old and the new choice have to change their marks, so the whole list is
        // redrawn.
        foreach (var row in rows)
            row.Refresh();
    }

    protected override void OnStarted() => Hide(true);

    /// <summary>Their keys follow those of the things to take along.</summary>
    protected override void OnFrame()
    {
        var input = World.Get<Input>();
        // Digits end at 9, so three rows at most have a key; a fourth can still be tapped. Hidden
        // panels ignore the keys.
        for (int i = 0; IsShown && i < rows.Count && FirstDigit + i <= PanelPartnerInfoController.MostDigit; i++)
        {
            // Adding the index relies on the digit keys following one another in Key.
            if (input.IsPressed(FirstKey + i) && rows[i].Object.Active)
                rows[i].OnSelected();
        }
    }
}

/// <summary>One of them.</summary>
public sealed class PanelPartnerInfoController : Component
{
    internal const int MostDigit = 9;
    private const float GreyOfAway = 0.9f;

    public Text txtName;
    public Text txtLevel;
    public Text txtKey;
    public Image imgAvatarPombrel;
    public SceneObject imgSelected;
    public UIStarListV3 stars;

    /// <summary>Of the ship that would come.</summary>
    public Image imgElement;

    /// <summary>
    /// Set by Init, which has to run before Refresh or OnSelected can be used.
    /// </summary>
    private PanelListPartnerController listManager;

    public PartnerInfo partnerInfo { get; private set; }

    /// <param name="key">The digit that chooses this one; there is none beyond 9.</param>
    public void Init(PanelListPartnerController list, PartnerInfo partner, int key)
    {
        // Hides the whole key sign, not just its text, for rows past the last digit.
        txtKey.Object.Parent!.Active = key <= MostDigit;
        txtKey.Content = $"{key}";
        (listManager, partnerInfo) = (list, partner);
        var ship = partner.mountDetail;
        txtName.Content = partner.myName;
        txtLevel.Content = FBUtils.SafeStringFormat(Terms.Get("Battle/Level"), ship.level);
        imgAvatarPombrel.Picture = ship.GetCurrentModelInfo()?.icon;
        imgAvatarPombrel.Grey = partner.canUseInGame ? 0 : GreyOfAway;
        stars.StartShow(ship.levelEvolution);
        imgElement.Picture = Assets.Load<Picture>($"ui/icons/{ship.element.PaletteOfSign()}");
        // Comes after the list and the friend are stored, since the mark is worked out from both.
        Refresh();
    }

    /// <summary>
    /// The row keeps no selected state of its own, so it cannot disagree with the list once
    /// redrawn.
    /// </summary>
    public void Refresh() => imgSelected.Active = listManager.panelPartnerSelected == partnerInfo;

    public void OnSelected() => listManager.Choose(partnerInfo);
}
