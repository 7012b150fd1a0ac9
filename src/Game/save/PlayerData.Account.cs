namespace Cindertide.Game;

public partial class PlayerData
{
    public int Gold { get => gold; set => gold = value; }

    public int Diamond { get => diamond; set => diamond = value; }

    public void InitData()
    {
        level = 1;
        exp = 50;
    }
}
