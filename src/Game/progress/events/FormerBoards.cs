using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// What lies on an event's board, by the design of which its text speaks. Another design has a board of its own: when the first one comes
/// back, everything is where the player left it.
/// </summary>
public sealed class FormerBoards<T>
{
    /// <summary>Each can be as long as a season's own.</summary>
    private const int Most = 3;

    /// <summary>The one that is played. Empty before it was first noted.</summary>
    public string design = "";

    public List<FormerBoard<T>> boards = [];

    /// <summary>What lay there when the text last said this; else what lies there now, for the caller to fit.</summary>
    public List<T> Turn(string design, List<T> board)
    {
        string former = this.design;
        this.design = design;
        if (former == "" || former == design || board.Count == 0)
            return board;
        var known = boards.Find(other => other.design == design);
        boards.RemoveAll(other => other == known || other.design == former);
        boards.Add(new() { design = former, things = known == null ? [.. board.Select(thing => (T)DeepCopy.Of((object)thing!))] : board });
        if (boards.Count > Most)
            boards.RemoveAt(0);
        return known?.things ?? board;
    }

    /// <summary>The player has gone on to another board.</summary>
    public void Clear() => (design, boards) = ("", []);
}

public sealed class FormerBoard<T>
{
    public string design = "";
    public List<T> things = [];
}
