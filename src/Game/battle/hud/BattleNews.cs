using System.Collections;
using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Tells for two seconds which booster the ship has picked up, or who joins it. A new one takes the place of the last on this plate.</summary>
public sealed class CollectBoosterNoti : Component
{
    private const float TimeToRead = 2, TimeToSlide = 0.25f, Outside = -780;

    /// <summary>A drone flies in first.</summary>
    private const float PauseBeforeDrone = 0.5f;

    public SceneObject plate;
    public Image icon;
    public Image glow;
    public Text txtTitle;
    public Text txtDesc;

    /// <summary>Stars of a drone that joins.</summary>
    public UIStarList starList;

    private RoutineSlot telling;
    private bool isTelling;

    public void Show(EBoosterType type, string extendData) => Show(() => Load(type, extendData), type == EBoosterType.DROP_DRONE ? PauseBeforeDrone : 0);

    public void Show(PartnerInfo friend) => Show(() => Load(friend), 0);

    /// <summary>Who is announced across the field needs the place. A drone that is just coming is told after him.</summary>
    public void GiveWay()
    {
        if (isTelling)
            telling.Restart(this, Leave());
    }

    private void Show(Action load, float pause)
    {
        Object.Active = true;
        telling.Restart(this, Tell(load, pause));
    }

    private IEnumerator Tell(Action load, float pause)
    {
        plate.LocalPosition = new(Outside, 0);
        // A dash does not hurry it, and a battle that stands still holds it.
        isTelling = false;
        yield return Wait.SteadySeconds(pause);
        while (pause > 0 && GamePlayManager.instance is { IsAnnouncing: true })
            yield return null;
        load();
        isTelling = true;
        yield return Tween.MoveLocal(plate, default, TimeToSlide).Eased(Ease.OutBack).InRealTime();
        yield return Wait.SteadySeconds(TimeToRead);
        yield return Leave();
    }

    private IEnumerator Leave()
    {
        isTelling = false;
        yield return Tween.MoveLocal(plate, new(Outside, 0), TimeToSlide).Eased(Ease.InQuad).InRealTime();
        Object.Active = false;
    }

    private void Load(PartnerInfo friend)
    {
        friend.ShowFace(icon);
        txtTitle.Content = friend.myName;
        txtDesc.Content = Terms.Get("Battle/FriendComes");
        glow.Palette = "wood";
        (starList.Object.Active, txtDesc.Object.Active) = (false, true);
    }

    private void Load(EBoosterType type, string extendData)
    {
        var booster = ListBoosterConfig.Instance.Find(type);
        icon.Picture = booster?.icon;
        txtTitle.Content = booster?.DisplayName ?? "";
        txtDesc.Content = booster?.DisplayDesc ?? "";
        glow.Palette = "water";
        bool isDrone = type == EBoosterType.DROP_DRONE && LoadDrone(extendData.Split(':'));
        starList.Object.Active = isDrone;
        txtDesc.Object.Active = !isDrone;
    }

    private bool LoadDrone(string[] typeAndStars)
    {
        if (typeAndStars is not [var type, var stars, ..] || !int.TryParse(type, CultureInfo.InvariantCulture, out int number)
            || !int.TryParse(stars, CultureInfo.InvariantCulture, out int count) || DOListPet.Instance.GetPetInfo((IPetInfo.PetType)number) is not { } drone)
            return false;
        icon.Picture = drone.models.FirstOrDefault()?.icon ?? icon.Picture;
        glow.Palette = drone.element.PaletteOfSign();
        txtTitle.Content = Terms.Get(drone.petNameTerm);
        starList.StartShow(count);
        return true;
    }
}

/// <summary>Something that holds for a while: its picture, a ring that empties, the seconds that are left.</summary>
public abstract class CountdownRing : HudPart
{
    /// <summary>Then it beats.</summary>
    private const int LastSeconds = 3;

    private const float BeatScale = 0.1f;

    private static readonly Color ending = new(1, 0.42f, 0.55f);

    public Image ring;
    public Image icon;
    public Text txtSeconds;

    [NotCopied] private Color? usual;
    [NotCopied] private object? shown;
    private int secondsShown = -1;

    /// <summary>What holds, the seconds that are left of it, and all of them; nothing is left when it does not hold.</summary>
    protected abstract (object? What, float Left, float Whole) Rest { get; }

    /// <summary>It holds from now on, perhaps in the place of another one.</summary>
    protected abstract void Begin();

    protected virtual void AboutToEnd()
    {
    }

    protected override void OnStarted() => Hide(true);

    protected override void OnFrame()
    {
        // Nothing runs out any more when the battle has ended.
        var (what, left, whole) = GamePlayManager.instance is { currentState: GamePlayManager.State.endgame } ? default : Rest;
        if (left > 0 != IsShown)
        {
            if (IsShown)
                Hide();
            else
                Show();
        }
        if (left <= 0)
            return;
        KeepClearOfButton();
        if (what != shown)
        {
            shown = what;
            Begin();
        }
        ring.FillAmount = left / whole;
        int seconds = (int)MathF.Ceiling(left);
        bool isEnding = seconds <= LastSeconds;
        ring.Color = isEnding ? ending : usual ??= ring.Color;
        icon.Object.LocalScale = new(isEnding ? 1 + BeatScale * MathF.Abs(MathF.Sin(left * MathF.PI)) : 1);
        if (seconds == secondsShown)
            return;
        secondsShown = seconds;
        Span<char> letters = stackalloc char[8];
        seconds.TryFormat(letters, out int length, default, CultureInfo.InvariantCulture);
        txtSeconds.Write(letters[..length]);
        if (seconds == LastSeconds)
            AboutToEnd();
    }

    /// <summary>Who wants the skill's button below at the left finds the ring at the right, also when he has chosen so in a pause.</summary>
    private void KeepClearOfButton()
    {
        var place = Object.Position;
        if (place.X > 0 != (DataManager.Instance.positionOfButtonSkillInGame == PositionOfButtonSkillInGame.BottomLeft))
            Object.Position = place with { X = -place.X };
    }
}

/// <summary>How long the booster lasts.</summary>
public sealed class BoosterRing : CountdownRing
{
    private static Booster? Active => GamePlayManager.instance?.boosterManager?.activeBooster;

    protected override (object? What, float Left, float Whole) Rest => Active is { Config: { } config } booster ? (booster, booster.timeRemaining, config.duration) : default;

    protected override void Begin() => icon.Picture = Active!.Config.icon;

    protected override void AboutToEnd() => AudioManager.PlaySound("battle/booster-ending");
}

/// <summary>The friend who fights for the fallen ship, and for how long.</summary>
public sealed class PanelPartnerAppearController : CountdownRing
{
    private const int MaxLengthName = 11;

    public Text txtName;

    protected override (object? What, float Left, float Whole) Rest =>
        GamePlayManager.instance?.Mount is { isPartner: true, TimeAsPartner: > 0 and var left } ship ? (ship, left, GamePlayManager.instance.playerManager.timePartnerActive) : default;

    protected override void Begin()
    {
        var friend = GamePlayManager.Current.playerManager.partnerInfo;
        friend!.ShowFace(icon);
        // The mentor's name has room in every language.
        bool isLong = friend.myName.Length > MaxLengthName && friend.playerID != ListPartnerInfo.Mentor;
        txtName.Content = isLong ? friend.myName[..MaxLengthName] + "..." : friend.myName;
        AudioManager.PlaySound("battle/friend-join");
    }
}

/// <summary>What was won besides gold: tokens of events, an egg, a chest.</summary>
public class PanelLootItemsController : HudPart
{
    public Template itemNumPrefab;

    private readonly List<LootRow> rows = [];
    [NotCopied] private EventCallback tokenCollected;
    private int eggs, chests, letters;

    public void Refresh()
    {
        if (GamePlayManager.instance is not { collectionInfo: var tally })
            return;
        (eggs, chests, letters) = (tally.numberOfEgg, tally.numberOfAdditionalRewardChest, tally.wordEventCollected.Length);
        var won = tally.DictEventTokenCollected.Select(token => (Icon: DOListItem.Instance.GetItemInfo(token.Key)?.icon, Count: token.Value)).ToList();
        if (letters > 0)
            won.Add((Assets.Load<Picture>("ui/icons/letter-tile"), letters));
        if (eggs > 0)
            won.Add((DOListItem.Instance.GetItemInfo(tally.eggType)?.icon, eggs));
        if (chests > 0)
            won.Add((Assets.Load<Picture>("ui/icons/chest-gold"), chests));
        rows.Show(won.Count, itemNumPrefab, Object, (row, i) => row.Load(won[i].Icon, won[i].Count));
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        tokenCollected = _ => Refresh();
        EventSystemServiceStatic.AddListener(this, GameConstant.COLLECT_EVENT_TOKEN, tokenCollected);
    }

    protected override void OnDestroyed() => EventSystemServiceStatic.RemoveListener(this, GameConstant.COLLECT_EVENT_TOKEN, tokenCollected);

    protected override void OnFrame()
    {
        if (GamePlayManager.instance?.collectionInfo is { } tally
            && (eggs, chests, letters) != (tally.numberOfEgg, tally.numberOfAdditionalRewardChest, tally.wordEventCollected.Length))
            Refresh();
    }
}

/// <summary>One kind of thing that was won, and how many.</summary>
public sealed class LootRow : Component
{
    private const float Jump = 1.35f, TimeOfJump = 0.2f;

    public Image icon;
    public Text txtNumber;
    private int number;

    public void Load(Picture? picture, int count)
    {
        icon.Picture = picture;
        if (count == number)
            return;
        number = count;
        txtNumber.Content = count.ToString(CultureInfo.InvariantCulture);
        Tween.KillAll(icon.Object);
        icon.Object.LocalScale = new(Jump);
        Tween.Scale(icon.Object, 1, TimeOfJump);
    }
}

/// <summary>How many kills have followed each other without a pause.</summary>
public sealed class PanelComboInfoController : HudPart
{
    /// <summary>Fewer are nothing to tell.</summary>
    private const int Least = 5;

    private const float Jump = 1.25f;

    /// <summary>Seconds between two kills that end it.</summary>
    public float timeOver = 1.5f;

    public Text txtQuantity;

    private float tmpCountTime;
    private int numCombo;
    private float size = 1;

    /// <summary>With the first touch.</summary>
    public void StartCount() => GamePlayManager.Current.callbackManager.callbackEnemyDie += Count;

    protected override void OnStarted() => Hide(true);

    protected override void OnFrame()
    {
        if (numCombo == 0)
            return;
        txtQuantity.Object.LocalScale = new(size = MathF.Max(size - Time.Delta, 1));
        if ((tmpCountTime += Time.Delta) <= timeOver)
            return;
        numCombo = 0;
        Hide();
    }

    private void Count()
    {
        if (GamePlayManager.Current.IsEnding)
            return;
        tmpCountTime = 0;
        if (++numCombo < Least)
            return;
        if (!IsShown)
            Show();
        size = Jump;
        Span<char> letters = stackalloc char[12];
        letters[0] = 'x';
        numCombo.TryFormat(letters[1..], out int length, default, CultureInfo.InvariantCulture);
        txtQuantity.Write(letters[..(length + 1)]);
    }
}
