using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>All that an egg or chest can hold, with the exact chance of each thing. One rank is open at a time.</summary>
public sealed class PopupOdds : IPopupController
{
    /// <summary>Of the list at most, with the note below it and without.</summary>
    private const float HeightAboveNote = 800, HeightAlone = 1000;

    private Text txtAbout, txtNote;
    private Template rowPrefab;
    private SceneObject note, rowHolder;
    private GrowsWithContent list;
    private List<OddsRow> rows = [];
    private Func<List<OddsOfRank>> look;
    private bool isOfShips;

    /// <param name="look">What the chances are now: events change them.</param>
    /// <param name="isOfShips">Their ranks are grades; all else has stars.</param>
    /// <param name="sure">What comes in any case, if anything does.</param>
    public void Init(string about, Func<List<OddsOfRank>> look, bool isOfShips, string sure)
    {
        (this.look, this.isOfShips) = (look, isOfShips);
        (txtAbout.Content, txtNote.Content) = (about, sure);
        note.Active = sure != "";
        list.MaxHeight = note.Active ? HeightAboveNote : HeightAlone;
        Fill();
        Unfold(rows[0]);
        TakeBackKey("PopupOdds_Close", Close);
        Show();
    }

    /// <summary>0.23%, and what is rarer still with the digits that it needs.</summary>
    public static string Percent(double share) => (100 * share).ToString(share < 0.0001 ? "0.####" : "0.##", Terms.Culture) + "%";

    protected override void ShowChanges()
    {
        var open = rows.Find(static row => row.IsOpen);
        Fill();
        if (open is { Object.Active: true })
            Unfold(open);
    }

    private void Fill()
    {
        var odds = look();
        rows.Show(odds.Count, rowPrefab, rowHolder,
            (row, i) => row.Load(odds[i], isOfShips ? Markup.Grade(odds[i].Rank) : string.Concat(Enumerable.Repeat(Markup.Star, odds[i].Rank)), () => Unfold(row)));
    }

    private void Unfold(OddsRow chosen)
    {
        foreach (var row in rows)
            row.IsOpen = row == chosen && !row.IsOpen;
    }
}

public sealed class OddsRow : Component
{
    /// <summary>From here on a fraction with a small number below the line says more than "1 in 2".</summary>
    private const double Often = 0.2;

    private const int MostParts = 10;

    private Text txtRank, txtChance, txtShare;
    private SceneObject arrow, list;
    private Template cellPrefab;
    private List<RectFrame> cells = [];
    private OddsOfRank odds;

    public bool IsOpen
    {
        get => list.Active;
        set
        {
            list.Active = value;
            arrow.LocalRotation = value ? 90 : -90;
            // Long lists are made when somebody wants to see them.
            if (value)
                cells.Show(odds.Things.Count, cellPrefab, list, (cell, i) =>
                {
                    cell.Object.GetInChildren<RewardCellController_v2>()!.SetData(odds.Things[i].Thing);
                    cell.Object.Find("Chance")!.Get<Text>()!.Content = PopupOdds.Percent(odds.Things[i].Share);
                });
        }
    }

    public void Load(OddsOfRank rank, string sign, Action click)
    {
        odds = rank;
        (txtRank.Content, txtChance.Content, txtShare.Content) = (sign, PopupOdds.Percent(rank.Share), InWords(rank.Share));
        Get<Button>()!.Click = click;
        list.Active = false;
    }

    /// <summary>"1 in 200", "2 in 5".</summary>
    private static string InWords(double share)
    {
        var (count, of) = share < Often ? (1, (int)Math.Round(1 / share))
            : Enumerable.Range(1, MostParts).Select(of => ((int)Math.Round(share * of), of)).Where(part => part.Item1 > 0).MinBy(part => Math.Round(Math.Abs((double)part.Item1 / part.of - share), 2));
        return FBUtils.SafeStringFormat(Terms.Get("Kiln/OneIn"), count, of);
    }
}
