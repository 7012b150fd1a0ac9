using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Beside the shot of a special skill: shots of enemies that it touches turn into coins.</summary>
public sealed class CauldronBurstController : Component
{
    public Template effCreateGold;
    public Template itemGoldHolder;

    public void TransformBulletToGold(Vector2 posOfBullet)
    {
        if (GamePlayManager.instance is not { } battle)
            return;
        battle.effectManager?.CreateEffect(effCreateGold, posOfBullet);
        battle.itemManager?.CreateItem(itemGoldHolder, posOfBullet, itemLevel: battle.waveManager?.waveHpLevel ?? 1);
    }
}
