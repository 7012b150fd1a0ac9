using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A new level, or several at once: what grows with it, what it brings and what it opens. Everything is the player's already.</summary>
public sealed class LevelUpPanelController : RewardPopup
{
    private const float BadgeTime = 0.35f;
    private const float CountTime = 0.7f;
    private const int MostLargeCells = 4;
    private const float LargeCell = 128, SmallCell = 100;
    private const float UpperRow = 164, OnlyRow = 130;

    private SceneObject badge;
    private Text txtIconNewLevel;
    private GrowthRow tank;
    private GrowthRow fuel;
    private Text txtReason;
    private Template rewardCellPrefab;
    private Grid rewardContainer;

    /// <summary>What can be done from now on, as a cell behind the rewards.</summary>
    private SceneObject opened;
    private Image openedIcon;
    private Text openedName;

    private List<RewardCellController_v2> rewardCells = [];

    /// <param name="before">The level that the player had.</param>
    /// <param name="stamina">Before it was filled up.</param>
    /// <param name="opens">Null when the level opens nothing.</param>
    public void Init(int before, int level, int stamina, List<WSRewardData> rewards, (Picture? Icon, string Name)? opens)
    {
        var player = DataManager.Instance.playerData;
        int room = player.maxStamina;
        tank.Show(room - (level - before) * GameInformation.instance.levelUpInfos.staminaIncreasePerLevel, room, CountTime);
        // A tank that was full before has not been filled.
        bool isFilled = player.staminaInfo.stamina > stamina;
        fuel.Object.Active = isFilled;
        fuel.Show(stamina, player.staminaInfo.stamina, CountTime);
        tank.Object.Frame!.AnchoredPosition = new(0, isFilled ? UpperRow : OnlyRow);
        txtReason.Content = FBUtils.SafeStringFormat(Terms.Get("UI/ForLevel"), level);
        RewardCellController_v2.ShowAll(rewards, rewardCells, rewardCellPrefab, rewardContainer.Object);
        opened.Active = opens != null;
        opened.MoveToFront();
        if (opens is { } way)
            (openedIcon.Picture, openedName.Content) = way;
        int cells = rewards.Count + (opens == null ? 0 : 1);
        rewardContainer.CellSize = new(cells > MostLargeCells ? SmallCell : LargeCell);
        Begin(Terms.Get("UI/LevelUpTitle"), [tank.Object, fuel.Object, .. rewardCells.Take(rewards.Count).Select(cell => cell.Object), opened], null);
        Drop(before, level);
    }

    /// <summary>The badge falls into its place and turns the number over.</summary>
    private void Drop(int before, int level)
    {
        txtIconNewLevel.Content = before.ToString(CultureInfo.InvariantCulture);
        Tween.KillAll(badge);
        badge.LocalScale = new(1.4f);
        Tween.Scale(badge, 1, BadgeTime).Eased(Ease.OutBack).InRealTime().OnComplete(() => txtIconNewLevel.Content = level.ToString(CultureInfo.InvariantCulture));
    }
}

/// <summary>A number before and after.</summary>
public sealed class GrowthRow : Component
{
    private Text txtBefore;
    private Text txtAfter;

    /// <summary>The second number counts up from the first.</summary>
    public void Show(int before, int after, float seconds)
    {
        txtBefore.Content = Number(before);
        txtAfter.Content = Number(before);
        Tween.KillAll(this);
        Tween.Value(before, after, seconds, value => txtAfter.Content = Number((int)MathF.Round(value))).InRealTime().LinkTo(this);
    }

    private static string Number(int value) => AbbrevationUtility.AbbreviateAmount(value);
}
