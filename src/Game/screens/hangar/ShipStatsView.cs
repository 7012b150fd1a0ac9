using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The four numbers of a ship, counting up where they grow.</summary>
public sealed class ShipStatsView : Component
{
    private GrowingNumber power;
    private GrowingNumber attack;
    private GrowingNumber speed;
    private GrowingNumber critical;

    private MountDetail? shown;

    public void Show(MountDetail ship)
    {
        bool isSame = ship == shown;
        shown = ship;
        var stats = CalculateDps.GetDisplayMountStats(ship);
        power.Show(ship.GetShipPower(), isSame);
        attack.Show(stats.atk, isSame, stats.vipAtk);
        speed.Show(stats.atkSpd, isSame);
        critical.Show(stats.critRate, isSame);
    }
}

/// <summary>A number that counts up when it grows, in green until a moment later.</summary>
public sealed class GrowingNumber : Component
{
    private const float CountTime = 0.4f;
    private const float GlowTime = 1.5f;

    private static readonly Color gain = Color.Parse(Markup.Gain);

    private Text text;

    /// <summary>Words around the number: "&lt;icon=ui/icons/critical&gt; {0}%".</summary>
    private string pattern = "{0}";

    /// <summary>Shows tenths, and hundredths of what is small.</summary>
    private bool hasFractions;

    private Color rest;
    private float value;
    private float written;
    private float bonus;

    /// <param name="bonusInIt">Shown apart, behind the rest of the number.</param>
    public void Show(float newValue, bool canCount, float bonusInIt = 0)
    {
        if (canCount && newValue == value && bonusInIt == bonus)
            return;
        bool isGrowing = canCount && newValue > value;
        (value, bonus) = (newValue, bonusInIt);
        Tween.KillAll(this);
        if (!isGrowing)
        {
            text.Color = rest;
            Write(newValue);
            return;
        }
        text.Color = gain;
        Tween.Value(written, newValue, CountTime, Write).Eased(Ease.OutQuad).InRealTime().LinkTo(this);
        Tween.Call(GlowTime, () => text.Color = rest).InRealTime().LinkTo(this);
    }

    protected override void OnCreated()
    {
        text ??= Get<Text>()!;
        rest = text.Color;
    }

    private void Write(float now)
    {
        written = now;
        string number = hasFractions ? now.ToString(now < 10 ? "0.##" : "0.#", Terms.Culture) : AbbrevationUtility.AbbreviateAmount((int)(now - bonus));
        text.Content = FBUtils.SafeStringFormat(pattern, bonus > 0 ? number + Markup.Small(Markup.Coloured($" +{AbbrevationUtility.AbbreviateAmount((int)bonus)}", Markup.Gain)) : number);
    }
}
