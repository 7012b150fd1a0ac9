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

    /// <summary>Rivals of the device have numbers for names; on boards they fly under those of pilots.</summary>
    public static string NameOf(WSLeaderBoardItem pilot)
    {
        string[] names = Terms.Get("Leaderboard/Rivals").Split(',');
        return int.TryParse(pilot.playerId.AsSpan(Math.Max(pilot.playerId.Length - 2, 0)), CultureInfo.InvariantCulture, out int number) && LeaderboardDataV2.IsRival(pilot)
            ? names[number % names.Length].Trim()
            : pilot.name == "" ? Terms.Get("UI/NewPilot") : pilot.name;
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
        portrait.Picture = GameInformation.instance.PlayerAvatarSO.Avatars[0].Sprite;
        WebserviceHelper.Instance.GetAvatarImage(pilot.AvatarToGet, this, picture =>
        {
            if (picture != null && this.Alive())
                portrait.Picture = picture;
        });
        frame.Object.Active = pilot.isFrameAvailable;
        frame.Picture = FrameInfo.Instance.GetFrameInfoWithId(pilot.frameId)?.sprFrame ?? frame.Picture;
        portrait.Object.LocalScale = new(pilot.isFrameAvailable ? FramedPortrait : 1);
    }

    public void ShowRank(int rank) => txtRank.Content = rank.ToString(CultureInfo.InvariantCulture);
}
