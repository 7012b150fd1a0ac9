using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What the player sees between two scenes: a ship on its way, a piece of advice, and how far it is.</summary>
public sealed class SceneLoaderController : Component
{
    private const float FadeTime = 0.25f;

    /// <summary>Terms of the pieces of advice.</summary>
    private string[] tips = [];

    /// <summary>Advice for a player who has not won a stage yet, and has seen nothing but the sky.</summary>
    private string[] firstTips = [];

    private Text txtTip;
    private CanvasGroup myCanvasGroup;
    private Slider mySliderLoading;
    private Image ship;
    private Text shipName;
    private RosterEntry next;
    private Tween fade;
    private Tween bar;

    /// <summary>The screen is covered.</summary>
    public bool showFinished { get; private set; }

    /// <summary>The new scene lies open.</summary>
    public bool hideFinished { get; private set; }

    public float Progress
    {
        get => mySliderLoading.Value;
        set => mySliderLoading.Value = MathF.Max(mySliderLoading.Value, value);
    }

    public void Show()
    {
        showFinished = hideFinished = false;
        Object.Active = true;
        bar.Kill();
        mySliderLoading.Value = 0;
        // The language may have changed since its picture was drawn.
        shipName.Content = DOListShip.Instance.GetMountInfo((IMountInfo.MountType)next.Type)?.mountName ?? next.Name;
        txtTip.Content = RemarkOnBattle() ?? World.Random.Pick(AllTips().FindAll(tip => tip != txtTip.Content));
        Fade(0, 1, () => showFinished = true);
    }

    public void Hide()
    {
        Fade(1, 1, null);
        MoveProgress(1, FadeTime).OnComplete(() => Fade(1, 0, () =>
        {
            hideFinished = true;
            Object.Active = false;
            // Long before it is seen: while a scene loads there is no time to draw a large picture.
            ShowShip(World.Random.Pick(Assets.Load<Roster>("roster")!.Ships));
        }));
    }

    /// <summary>Goes on by itself while nothing can be measured.</summary>
    public Tween MoveProgress(float to, float seconds)
    {
        bar.Kill();
        return bar = Tween.Value(mySliderLoading.Value, to, seconds, value => mySliderLoading.Value = value).InRealTime().LinkTo(this);
    }

    /// <summary>First comes the ship that the player knows from the title.</summary>
    protected override void OnCreated() => ShowShip(Assets.Load<Roster>("roster")!.Ships[0]);

    /// <summary>Now and then the mentor says something about the flight that has just ended. Null otherwise.</summary>
    private string? RemarkOnBattle()
    {
        const int oneOf = 3;
        if (GamePlayManager.instance is not { IsEnding: true, didQuitByUser: false } battle || World.Random.Range(0, oneOf) != 0
            || Assets.Load<DataDialogueList>($"DataObject/Dialogues/Remark_{(battle.isWin ? "Victory" : "Defeat")}") is not { listDialogue.Count: > 0 } remarks)
            return null;
        var remark = World.Random.Pick(remarks.listDialogue);
        return $"{Terms.Get(remark.name)}: {Terms.Get(remark.message)}";
    }

    private List<string> AllTips()
    {
        bool isNewcomer = DataManager.Instance is { storyModeData.currentMap: 0 };
        List<string> texts = [.. (isNewcomer ? firstTips : tips).Select(Terms.Get)];
        if (DataManager.Instance?.playerData.vipData is { IsKnown: true, vipLevel: var level } && GameInformation.instance.vipInfo is { } vip)
        {
            AddAdvantage("Tutorial/Tip17", vip.FindFirstVipLevelWithFreeVideoRewardBox());

            void AddAdvantage(string term, int from)
            {
                if (level < from)
                    texts.Add(FBUtils.SafeStringFormat(Terms.Get(term), from));
            }
        }
        return texts;
    }

    private void Fade(float from, float to, Action? finished)
    {
        fade.Kill();
        myCanvasGroup.Alpha = from;
        fade = Tween.Value(from, to, FadeTime, value => myCanvasGroup.Alpha = value).Eased(Ease.InOutSine).InRealTime().LinkTo(this).OnComplete(finished!);
    }

    private void ShowShip(RosterEntry entry)
    {
        next = entry;
        ship.Picture = World.Find<PictureSource>()?.Get($"{entry.Picture}-{entry.Steps}", entry.Element);
        ship.Picture?.ShowAtWidth(ship.Object.Frame!.Width);
    }
}
