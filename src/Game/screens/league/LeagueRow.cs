using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A pilot on a board: place, portrait, name, ship and score. The player's own row is the light one.</summary>
public sealed class LeagueRow : Component
{
    private const float FramedPortrait = 0.86f;

    private Image plate;
    private Picture ownPlate;
    private Picture? usualPlate;
    private Text txtRank;
    private Image portrait;
    private Image frame;
    private Text txtName;
    private Image ship;
    private Text txtScore;

    /// <summary>Rivals of the device have numbers for names; on boards they fly under those of pilots, and under another one where the player is called the same.</summary>
    public static string NameOf(WSLeaderBoardItem pilot)
    {
        if (!LeaderboardDataV2.IsRival(pilot) || !int.TryParse(pilot.playerId.AsSpan(Math.Max(pilot.playerId.Length - 2, 0)), CultureInfo.InvariantCulture, out int number))
            return pilot.name == "" ? Terms.Get("UI/NewPilot") : pilot.name;
        string name = Drawn("Leaderboard/Rivals");
        return name.Equals(DataManager.Instance.playerData.name, StringComparison.OrdinalIgnoreCase) ? Drawn("LoginIntroRegister/NameIdeas") : name;

        string Drawn(string term)
        {
            string[] names = Terms.Get(term).Split(',');
            return names[number % names.Length].Trim();
        }
    }

    public static Picture? PictureOf(WSLeaderBoardItem pilot)
    {
        var models = DOListShip.Instance.GetMountInfo(pilot.pombrelType)?.models;
        return models is { Count: > 0 } ? models[Math.Clamp(pilot.pombrelLevelEvolution - 1, 0, models.Count - 1)].modelSprite : null;
    }

    public void SetData(WSLeaderBoardItem pilot)
    {
        bool isOwn = pilot.isMe;
        usualPlate ??= plate.Picture;
        plate.Picture = isOwn ? ownPlate : usualPlate;
        foreach (var text in (Text[])[txtRank, txtName, txtScore])
            text.Style = isOwn ? TextStyles.Title : text == txtName ? TextStyles.RowTitle : TextStyles.Heading;
        ShowRank(pilot.rank);
        txtName.Content = NameOf(pilot);
        txtScore.Content = Markup.Score(pilot.score);
        ship.Picture = PictureOf(pilot);
        portrait.ShowFace(pilot.AvatarToGet);
        frame.Picture = pilot.isFrameAvailable ? FrameInfo.Instance.GetFrameInfoWithId(pilot.frameId)?.sprFrame : null;
        frame.Object.Active = frame.Picture != null;
        portrait.Object.LocalScale = new(frame.Object.Active ? FramedPortrait : 1);
    }

    public void ShowRank(int rank) => txtRank.Content = rank.ToString(CultureInfo.InvariantCulture);
}
