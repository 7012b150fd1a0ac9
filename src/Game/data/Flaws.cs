/*
 * Gathers readable complaints about data assets by being a list of strings itself. Each check ends
 * in Expect, which adds a message only when its condition fails, so a run continues past the first
 * flaw and an empty list means that none was found.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Collects what is wrong with a data asset: missing texts and pictures, rewards that do not exist, and broken rules.</summary>
public sealed class Flaws : List<string>
{
    /// <summary>
    /// Unfolds the pool's text into rewards and leaves judging them to Rewards.
    /// </summary>
    public void Pool(string text, string owner) => Rewards(RewardPool.Parse(text).SelectMany(row => RewardPool.ToRewards(row, null, 0, givesShips: true)), owner);

    public void Rewards(IEnumerable<WSRewardData> rewards, string owner)
    {
        // Only item rewards are checked, for a quantity above 0 and a catalogue entry; other types
        // pass.
        foreach (var reward in rewards)
            Expect(
                reward.type != WSRewardData.RewardType.item || reward.item.quantity > 0 && DOListItem.Instance.GetItemInfo(reward.item.infoId) != null,
                $"{owner} gives {reward}, which does not exist");
    }

    public void Effect(IBonusEffectInfo effect, string owner)
    {
        Text($"BonusEffectInfo/Type_{effect.myType}", owner);
        Text($"BonusEffectInfo/Bonus_{effect.myTarget}_{effect.myType}_Description", owner);
        Expect(effect.Avatar != null, $"{owner} has an effect without a picture, {effect.myTarget} {effect.myType}");
    }

    public void Text(string term, string owner) => Expect(Terms.Has(term) && Terms.Get(term) != "", $"{owner} has no text \"{term}\"");

    /// <summary>A single thing needs words of its own.</summary>
    public void Goal(string term, int target, string owner)
    {
        Text(term, owner);
        // With target 1, a text like "Win {0} battles" also needs the term ending in "1"; with
        // target 3, or without "{0}", it does not.
        Expect(target != 1 || !Terms.Get(term).Contains("{0}") || Terms.Has(term + "1"), $"{owner} has no text \"{term}1\" for a single one");
    }

    public void Expect(bool isRight, string problem)
    {
        if (!isRight)
            Add(problem);
    }
}
