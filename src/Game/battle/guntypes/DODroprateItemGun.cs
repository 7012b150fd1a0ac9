using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Which gun a chest drops, by the level of the gun in use.</summary>
public class DODroprateItemGun : DataAsset;
