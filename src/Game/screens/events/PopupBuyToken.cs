using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>More of what an event is played with: its next gift, and packs.</summary>
public sealed class PopupBuyToken : BasePopup
{
    private Text txtTitle, txtDesc;
    private NextPackCard gift;
    private SceneObject packHolder;
    private Template packItemPrefab;
    private List<EventFireworksPackItem> packs = [];

    /// <summary>Leads to where more drop.</summary>
    private SceneObject battle;

    private IEventData run;

    /// <summary>Takes the event.</summary>
    public override void Load(params object[] args)
    {
        run = (IEventData)args[0];
        txtTitle.Content = FBUtils.SafeStringFormat(Terms.Get("UI/GetMore"), Terms.Get(FormattableString.Invariant($"Item/EventToken{run.Token - ItemInfo.ItemID.EVENT_TOKEN_01 + 1:00}_Name")));
        var goods = run.TokenPacks;
        packs.Show(goods.Count, packItemPrefab, packHolder, (row, i) => row.Load(goods[i].rewards, i, () => run.PackOf(goods[i]), _ => Refresh(), _ => null));
        Refresh();
    }

    /// <summary>The day turns, or the event ends, while the player looks at it.</summary>
    protected override void ShowChanges()
    {
        if (!run.isStillActive)
        {
            Close();
            return;
        }
        Refresh();
    }

    /// <summary>Where monsters drop them, or dives bring them.</summary>
    public void OnButtonBattleClick()
    {
        Close();
        MainMenuScreenController.instance?.GoToScreen(run is DungeonEventData ? ScreenID.SubmarineVolcano : ScreenID.StoryMode);
    }

    private void Refresh()
    {
        txtDesc.Content = FBUtils.SafeStringFormat(Terms.Get(run.HasDropsLeft ? "Events/TokensHeld" : "Events/TokensFound"), Purse.Of(run.Token));
        battle.Active = run.HasDropsLeft;
        gift.Show(run, Refresh);
    }
}
