#nullable disable
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// A control of the home screen that leads to another screen. It comes with that screen and shows itself once its feature is
/// open to the player.
/// </summary>
public class HomeEntry : Component
{
    private ScreenID screen = ScreenID.NONE;

    private string term = "";
    protected Image icon;

    /// <summary>Wears the notice badge; the own frame if nothing is set.</summary>
    private RectFrame mark;

    public ScreenID Screen => screen;

    public Picture Icon => icon.Picture;

    public string Name => Terms.Get(term);

    public RectFrame Mark => mark ?? Object.Frame;

    /// <summary>There is something to lead to.</summary>
    public virtual bool Exists => MainMenuScreenController.HasScreen(screen);

    public virtual NoticeBadgeType Notice => HomeNotices.Of(screen);

    public bool IsOpen => MainMenuScreenController.IsOpen(screen);

    private UnlockFeatureType Feature => MainMenuScreenController.FeatureOf(screen);

    /// <summary>Of the player; 0 when a stage opens it, or nothing has to.</summary>
    public int UnlockLevel => Feature == UnlockFeatureType.None ? 0 : StageUnlockFeatureController.Instance.GetUnlockLevel(Feature);

    /// <summary>How near the player is to what opens it: 3 of 5 stages, 4 of 8 levels.</summary>
    public (int Reached, int Needed) Way
    {
        get
        {
            var gates = StageUnlockFeatureController.Instance;
            int stage = gates.GetUnlockStage(Feature), cleared = DataManager.Instance.storyModeData.currentMap;
            return cleared < stage ? (cleared, stage) : (DataManager.Instance.playerData.level, gates.GetUnlockLevel(Feature));
        }
    }

    /// <summary>"After 1-5" or "Level 8".</summary>
    public string WhatOpens
    {
        get
        {
            int stage = StageUnlockFeatureController.Instance.GetUnlockStage(Feature);
            return DataManager.Instance.storyModeData.currentMap < stage
                ? FBUtils.SafeStringFormat(Terms.Get("Story/AfterStage"), FBUtils.StageLabel(stage - 1))
                : FBUtils.SafeStringFormat(Terms.Get("Battle/Level"), Way.Needed);
        }
    }

    public virtual void Refresh()
    {
        Object.Active = Exists && IsOpen;
        ShowCaption(Name);
    }

    public virtual void Open() => MainMenuScreenController.instance.GoToScreen(screen);

    protected void ShowCaption(string caption) => Object.Get<Selectable>().Caption = caption;

    protected override void OnCreated()
    {
        if (Object.Get<Button>() is { } button)
            button.Click ??= Open;
    }
}
