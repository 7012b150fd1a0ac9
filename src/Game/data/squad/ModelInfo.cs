using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The look of a ship or drone at one evolution level.</summary>
public class ModelInfo
{
    [PathOf<Picture>]
    public string modelSpritePath = "";

    [PathOf<Template>]
    public string prefabPath = "";

    public string lookPath = "";

    public Picture? modelSprite => Assets.Load<Picture>(modelSpritePath);

    public Picture icon => modelSprite!;

    public Template? prefab => Assets.Load<Template>(prefabPath);

    /// <summary>What is seen of it, without anything that a battle needs.</summary>
    public Template? look => Assets.Load<Template>(lookPath);
}

/// <summary>How the plain attack of a drone is shown.</summary>
public class BasicAttackInfo
{
    public string spritePath = "";
    public string myNameTerm = "";
    public string descriptionTerm = "";

    [PathOf<Template>]
    public string pathGunPrefab = "";

    public Picture? sprite => Assets.Load<Picture>(spritePath);

    public string myName => Terms.Get(myNameTerm);

    public string description => Terms.Get(descriptionTerm);
}
