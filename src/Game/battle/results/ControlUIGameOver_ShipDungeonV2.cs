using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>After a dive into a wreck: the score runs from star to star; then the haul, and the next deck.</summary>
public class ControlUIGameOver_ShipDungeonV2 : IGameOverUIController
{
    public PanelResultInfo_EndlessMode panelResult;
    public ScoreMarks way;

    /// <summary>As after every victory; where its panel still stands, those of the panel are seen.</summary>
    public List<UIStarItem> stars = [];

    /// <summary>How often one can still dive today.</summary>
    public Text txtDives;

    private List<float> marks = [];

    public override void Remember()
    {
        base.Remember();
        marks = BattleMode.Current.Marks;
    }

    protected override string PlaceOfChest => "additional_reward_dungeon";

    protected override string Title => Battle.isWin || Battle.didQuitByUser || Battle.Mount is not { hp: > 0 } ? base.Title : Terms.Get("ShipDungeonV2/TimeUp");

    protected override void Fill()
    {
        bool hasTitle = Battle.panelVictory is { Object.ActiveInScene: true };
        txtTitle.Object.Active = txtPlace.Object.Active = !hasTitle;
        base.Fill();
        foreach (var star in stars)
        {
            star.Object.Active = !hasTitle;
            star.SetActive(false);
        }
        panelResult.Install(Tally);
        panelResult.Counted = ShowScore;
        way.Install(marks);
        int left = ShipDungeonV2Storage.Instance.Data.TodayAttempt;
        txtDives.Content = $"{Markup.Icon("dive")} {FBUtils.SafeStringFormat(Terms.Get("ShipDungeonV2/DivesLeft"), left)}";
    }

    protected override void FillButtons()
    {
        var next = Battle.isWin && DungeonBattle.NextDeck() is { } pay ? new Way("ShipDungeonV2/NextDeck", () => Play(pay), BattleMode.Current.Stamina) : Again;
        SetButtons(next ?? new("ShipDungeonV2/Wreck", GoToPlace));
    }

    protected override IEnumerator ShowParts()
    {
        yield return panelResult.Show();
        yield return base.ShowParts();
    }

    private void ShowScore(float score)
    {
        int reached = way.Show(score);
        for (int i = 0; i < stars.Count; i++)
            stars[i].SetActive(i < reached);
    }
}

/// <summary>The way of a score, with a star at each mark that it has to reach.</summary>
public class ScoreMarks : Component
{
    public Slider bar;
    public Template markPrefab;
    public SceneObject holder;

    private readonly List<ScoreMark> marks = [];
    private List<float> needed = [];
    private int reached;

    public void Install(List<float> needed)
    {
        this.needed = needed;
        marks.Show(needed.Count, markPrefab, holder, (mark, i) => mark.Install(needed[i], needed[i] / needed[^1]));
        reached = 0;
        Show(0);
    }

    /// <summary>How many of them the score has reached; each one lights up as it passes.</summary>
    public int Show(float score)
    {
        bar.SetSilently(needed.Count == 0 ? 0 : Math.Clamp(score / needed[^1], 0, 1));
        int now = needed.Count(mark => mark <= score);
        if (now > reached)
            AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.sfxStarSuccess);
        reached = now;
        for (int i = 0; i < needed.Count; i++)
            marks[i].SetActive(i < reached);
        return reached;
    }
}

public class ScoreMark : Component
{
    private static readonly Color gained = Color.Parse("#9BEE7C");

    public UIStarItem star;
    public Text txtNeed;

    /// <param name="share">Where it stands on the bar.</param>
    public void Install(float needed, float share)
    {
        txtNeed.Content = AbbrevationUtility.AbbreviateAmount((long)needed);
        var frame = Object.Frame;
        (frame!.AnchorMin, frame.AnchorMax) = (new(share, frame.AnchorMin.Y), new(share, frame.AnchorMax.Y));
        frame.AnchoredPosition = default;
    }

    public void SetActive(bool isReached)
    {
        star.SetActive(isReached);
        txtNeed.Color = isReached ? gained : Color.White;
    }
}
