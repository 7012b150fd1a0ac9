using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class PlayersSquadTests
{
    /// <summary>Battles are judged with it: ship, drones, skills and gear are those of the table, and the ship is as strong with them as a player's.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(17)]
    [InlineData(99)]
    public void WhoBoardsASquadHasAllOfIt(int map)
    {
        using var world = new World(seed: 1);
        DataManager.Instance = new();
        for (int player = 0; player < PlayersSquads.Instance.players.Count; player++)
        {
            var squad = PlayersSquads.Instance.At(map, player);
            BattleSetup.Story(map);
            float bare = CalculateDps.GetDps(DataManager.Instance.mountData.currentMountDetail);
            squad.Board();
            Assert.Equal(PlayersSquads.Instance.players[player][map], PlayersSquad.Now.ToString());
            Assert.Equal(map > 0, CalculateDps.GetDps(DataManager.Instance.mountData.currentMountDetail) > bare);
        }
    }
}
