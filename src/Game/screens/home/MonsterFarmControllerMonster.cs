using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A drone that is at home: it drifts about in its place, and rests now and then.</summary>
public sealed class MonsterFarmControllerMonster : Component
{
    /// <summary>The place, around where the template has put it.</summary>
    private Vector2 area = new(44, 40);

    private Vector2 middle;

    protected override void OnCreated() => middle = Object.Frame!.AnchoredPosition;

    protected override void OnEnabled() => StartRoutine(MoveAround());

    private IEnumerator MoveAround()
    {
        var random = World.Random;
        while (true)
        {
            var from = Object.Frame!.AnchoredPosition;
            var to = middle + area * new Vector2(random.Range(-0.5f, 0.5f), random.Range(-0.5f, 0.5f));
            yield return Tween.Value(0, 1, random.Range(1f, 2f), way => Object.Frame.AnchoredPosition = Vector2.Lerp(from, to, way)).Eased(Ease.InOutSine).LinkTo(this);
            yield return Wait.Seconds(random.Range(0.1f, 1f));
        }
    }
}
