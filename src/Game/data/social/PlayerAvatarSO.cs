using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The portraits that players choose from.</summary>
public class PlayerAvatarSO : DataAsset
{
    public List<PlayerAvatarConfig> Avatars = [];
}

public class PlayerAvatarConfig
{
    public string Id = "";
    public Picture Sprite;
}
