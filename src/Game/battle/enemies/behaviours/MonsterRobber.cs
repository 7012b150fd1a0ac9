using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Hunts the coins and diamonds that lie about and flees with them. Shot down in time, it gives each one back twice.</summary>
public class MonsterRobber : MonsterMover
{
    private const float TopOfHunt = 1;

    public FindTargetController findTargetController;

    public int maxGoldCollect = 5;

    // Units: from here coins come to it, and here it has them.
    public float reach = 1;
    public float mouth = 0.35f;

    /// <summary>Units a second at which coins come.</summary>
    public float pull = 2.5f;

    /// <summary>Seconds without any coins after which it leaves.</summary>
    public float patience = 9;

    public AudioClip sfxGulp;

    private readonly List<Template> robbed = [];
    private float timeToLeave;
    private bool isHunting;

    public override void Run()
    {
        base.Run();
        robbed.Clear();
        isHunting = false;
        timeToLeave = patience;
    }

    public override void OnDied()
    {
        if (GamePlayManager.instance?.itemManager is not { } items)
            return;
        foreach (var piece in robbed)
        {
            for (int i = 0; i < 2; i++)
                items.CreateItem(piece, Object.Position, itemLevel: monster.hpLevel);
        }
        robbed.Clear();
    }

    protected override void Move(float step)
    {
        if (!isHunting)
        {
            Object.Position -= new Vector2(0, speed * step);
            isHunting = Object.Position.Y <= Constant.CameraTopRight().Y - TopOfHunt;
            return;
        }
        Rob(step);
        if (robbed.Count > maxGoldCollect)
            monster.Retreat();
        else if (findTargetController.FindTarget() is { } coin)
        {
            timeToLeave = patience;
            var way = coin.Position - Object.Position;
            float length = way.Length();
            if (length > 0)
                Object.Position += way / length * MathF.Min(length, speed * step);
        }
        else if ((timeToLeave -= SecondsPassed) <= 0)
            monster.Retreat();
    }

    /// <summary>Down and away, still greedy.</summary>
    protected override void Retreat(float step)
    {
        Rob(step);
        Object.Position -= new Vector2(0, speed * step);
    }

    private void Rob(float step)
    {
        var coins = GamePlayManager.instance?.itemGoldContainer?.listItem;
        for (int i = (coins?.Count ?? 0) - 1; i >= 0; i--)
        {
            var way = Object.Position - coins![i].Object.Position;
            float length = way.Length();
            if (length > reach)
                continue;
            if (length > mouth)
            {
                coins[i].Object.Position += way / length * pull * step;
                continue;
            }
            robbed.Add(coins[i].Object.Template!);
            coins[i].SelfDestruction();
            monster.Clips.Trigger("Gulp");
            if (sfxGulp != null)
                AudioManager.PlaySound(sfxGulp);
        }
    }
}
