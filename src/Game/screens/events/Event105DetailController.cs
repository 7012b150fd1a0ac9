using System.Globalization;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Lost Letters: a boat waits for each letter of the word. The whole word is traded, battles bring what is missing.</summary>
public sealed class Event105DetailController : EventScreen<EventInGame_04_Data>
{
    /// <summary>Boats side by side, and the place for all of them.</summary>
    private const int MostInRow = 4;
    private static readonly Vector2 room = new(704, 348);

    private SceneObject wordItemContainer, rewardItemContainer;
    private Template panelWordPrefab, rewardPrefab;
    private Text txtExchanged;

    /// <summary>Says where letters are.</summary>
    private SceneObject hint;

    private Button btnClaimReward, btnBattle;
    private List<Event105_WordItem_Controller> listPanelWord = [];
    private List<RewardCellController_v2> rewards = [];

    public void OnBtnClaimRewardClicked() => Purchase.Start(Event!.Word, given =>
    {
        if (given == null)
            return;
        // The boats leave with their letters; then all that is left comes into view.
        Moment.PlayInTurn("boat-sails", [.. listPanelWord.Where(boat => boat.Object.Active).Select(boat => boat.Object)], _ => Show());
    });

    public void OnBattleClicked()
    {
        int map = HomePanelController.NextMap;
        UIPanelTrialShip.Play(map, () => BattleStart.Story(map));
    }

    public override void PanelDidAppear()
    {
        base.PanelDidAppear();
        if (Event is { IsEventActive: true } letters)
            LandNewLetters(letters, letters.myWordQuantity);
    }

    protected override void Refresh()
    {
        var (letters, held) = (Event!, Event!.myWordQuantity);
        int rows = (held.Count + MostInRow - 1) / MostInRow, inRow = (held.Count + rows - 1) / Math.Max(rows, 1);
        float scale = MathF.Min(1, 2f / rows);
        listPanelWord.Show(held.Count, panelWordPrefab, wordItemContainer, (boat, i) =>
        {
            int row = i / inRow, here = Math.Min(inRow, held.Count - row * inRow);
            boat.Object.LocalScale = new(scale);
            boat.Object.Frame!.AnchoredPosition = new((i % inRow - (here - 1) / 2f) * room.X / MostInRow, room.Y / rows * ((rows - 1) / 2f - row));
            boat.SetData(letters.wordEvent[i], held[i]);
        });
        LandNewLetters(letters, held);
        RewardCellController_v2.ShowAll(letters.rewards, rewards, rewardPrefab, rewardItemContainer);
        txtExchanged.Content = FBUtils.SafeStringFormat(Terms.Get("Events/LettersTraded"), letters.exchangedRewardCount, letters.maxExchangeReward);
        // The golden button is the next step: to find letters, or to trade them. When all is traded nobody drops any.
        bool isReady = letters.Word.IsOpen, isSearching = !isReady && !letters.IsDone;
        hint.Active = !letters.IsDone;
        btnClaimReward.Interactable = isReady;
        btnBattle.Role = isSearching ? "primary" : "secondary";
        (btnClaimReward.IsMain, btnBattle.IsMain) = (isReady, isSearching);
        btnBattle.Caption = UIPanelTrialShip.CaptionOf(HomePanelController.NextMap);
    }

    /// <summary>What was found since the player was here falls into its boat, as soon as he can see it.</summary>
    private void LandNewLetters(EventInGame_04_Data letters, List<int> held)
    {
        List<int> there = [.. Enumerable.Range(0, held.Count).Where(place => held[place] > 0)], found = [.. there.Except(letters.seenPlaces)];
        foreach (int place in found)
            listPanelWord[place].SetQuantityInfo(0);
        if (!isVisible)
            return;
        if (found.Count > 0 || there.Count < letters.seenPlaces.Count)
        {
            letters.seenPlaces = there;
            ApplicationManager.enableSave = true;
        }
        if (found.Count > 0)
            Moment.PlayInTurn("letter-lands", [.. found.Select(place => listPanelWord[place].Tile)], i => listPanelWord[found[i]].SetQuantityInfo(held[found[i]]));
    }
}

/// <summary>A paper boat with a letter of the word. Without one the sail says which is missing.</summary>
public sealed class Event105_WordItem_Controller : Component
{
    private SceneObject tile, sail;
    private Text txtQuantity;

    public SceneObject Tile => tile;

    public void SetData(char content, int quantity)
    {
        tile.Find("Letter")!.Get<Text>()!.Content = sail.Find("Letter")!.Get<Text>()!.Content = content.ToString();
        SetQuantityInfo(quantity);
    }

    public void SetQuantityInfo(int quantity)
    {
        (tile.Active, sail.Active) = (quantity > 0, quantity <= 0);
        string count = string.Create(CultureInfo.InvariantCulture, $"x{quantity}");
        txtQuantity.Content = quantity > 0 ? count : Markup.Coloured(count, Markup.Lack);
    }
}
