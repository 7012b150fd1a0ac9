using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The player's level and the experience towards the next one. What was gained flies in, piece by piece, and fills the bar.</summary>
public sealed class LevelBarController : Component
{
    /// <summary>What the player has seen, in this run of the game.</summary>
    private sealed class Shown
    {
        /// <summary>Another game may be taken out of the cloud.</summary>
        public PlayerData? Player;

        public int Level;
        public int Exp;
    }

    private const float DelayBetweenPieces = 0.07f;
    private const float FillTime = 1;
    private const int ExpOfPiece = 8;

    /// <summary>For each level that the bar has reached, once it stands still.</summary>
    public Action<int> onLevelUp;

    private Text txtLevel;
    private Slider sliderExp;

    /// <summary>Tells the experience in numbers, for who points at it.</summary>
    private Hint txtExp;

    /// <summary>What the pieces fly to.</summary>
    private SceneObject gobjGetExp;

    private Template expPiece;

    private readonly List<IEnumerator> listEffectGainExp = [];
    private readonly List<SceneObject> expPieces = [];
    private int level = 1;
    private int exp;

    private static GameInformation Tables => GameInformation.instance;

    /// <summary>Something that was gained is still on its way.</summary>
    public bool IsFilling => listEffectGainExp.Count > 0;

    /// <summary>The player as he is now. What he gained since he last looked flies in, once he can see it.</summary>
    public void Show(PlayerData player, Vector2 fromPosition)
    {
        var shown = World.Get<Shown>();
        if (shown.Player != player)
            (shown.Player, shown.Level, shown.Exp) = (player, player.level, player.exp);
        if (listEffectGainExp.Count > 0)
            return;
        // Another screen has told of the new level: it is not taken back here.
        if (player.level > shown.Level && !DataManager.Instance.HasUntoldLevel)
            (shown.Level, shown.Exp) = (player.level, 0);
        SetLevel(shown.Level, shown.Exp, animated: false);
        if (SceneLoader.Instance.isLoading || !Object.ActiveInScene)
            return;
        int gained = player.exp - shown.Exp + Enumerable.Range(shown.Level, Math.Max(player.level - shown.Level, 0)).Sum(Tables.GetExpForLevel);
        (shown.Level, shown.Exp) = (player.level, player.exp);
        if (gained > 0)
            ShowEffectAndGainExp(gained, fromPosition);
        else
            SetLevel(player.level, player.exp, animated: false);
    }

    public void SetLevel(int newLevel, int newExp, bool animated)
    {
        if (animated)
        {
            StartRoutine(Fill(newLevel, newExp));
            return;
        }
        (level, exp) = (newLevel, newExp);
        ShowRest();
    }

    /// <summary>One gain after another; each begins with what the one before has left.</summary>
    public void ShowEffectAndGainExp(int gained, Vector2 fromPosition)
    {
        listEffectGainExp.Add(Gain(gained, fromPosition));
        if (listEffectGainExp.Count == 1)
            StartRoutine(ShowEffects(fromPosition));
    }

    /// <summary>Another screen covers the bar; it is up to date when it comes back.</summary>
    protected override void OnDisabled()
    {
        listEffectGainExp.Clear();
        expPieces.ForEach(piece => piece.Destroy());
        expPieces.Clear();
    }

    private void ShowRest()
    {
        UpdateUI(level, Tables.ShareOfLevel(level, exp));
        int needed = Tables.GetExpForLevel(Tables.isLevelMaxed(level) ? level - 1 : level);
        txtExp.Text = FBUtils.SafeStringFormat(Terms.Get("UI/ExperienceOf"),
            AbbrevationUtility.AbbreviateAmount(Tables.isLevelMaxed(level) ? needed : exp), AbbrevationUtility.AbbreviateAmount(needed));
    }

    private void UpdateUI(int shownLevel, float share)
    {
        txtLevel.Content = FBUtils.SafeStringFormat(Terms.Get("Battle/Level"), shownLevel);
        sliderExp.SetSilently(share);
    }

    private IEnumerator ShowEffects(Vector2 fromPosition)
    {
        while (listEffectGainExp.Count > 0)
        {
            yield return listEffectGainExp[0];
            listEffectGainExp.RemoveAt(0);
        }
        // More may have come while the bar was filling.
        Show(DataManager.Instance.playerData, fromPosition);
    }

    private IEnumerator Gain(int gained, Vector2 from)
    {
        int newLevel = level, newExp = exp + gained;
        while (!Tables.isLevelMaxed(newLevel) && newExp >= Tables.GetExpForLevel(newLevel))
            newExp -= Tables.GetExpForLevel(newLevel++);
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.mission_collectExp);
        int count = Math.Clamp(gained / ExpOfPiece, 4, 15);
        int flying = count;
        for (int i = 0; i < count; i++)
            StartRoutine(Fly(from, DelayBetweenPieces * (i + 1), DelayBetweenPieces * (count - 1 - i) / 2, () => flying--));
        while (flying > 0)
            yield return null;
        yield return Fill(newLevel, newExp);
    }

    /// <summary>Out of the crowd, then all of them to the bar.</summary>
    private IEnumerator Fly(Vector2 from, float delay, float pause, Action arrived)
    {
        var random = World.Current.Random;
        yield return Wait.Seconds(delay);
        var piece = expPiece.Instantiate(Object);
        expPieces.Add(piece);
        piece.Position = from;
        piece.LocalScale = new(0.3f);
        Tween.Scale(piece, 1, 0.27f).Eased(Ease.OutQuad);
        yield return Tween.Move(piece, from + new Vector2(random.Range(-0.5f, 0.5f), random.Range(0, 2)), 0.3f).Eased(Ease.OutQuad);
        yield return Wait.Seconds(pause);
        Tween.Scale(piece, 0.5f, 0.9f).Eased(Ease.OutQuad);
        yield return Tween.Move(piece, gobjGetExp.Position, 1).Eased(Ease.InOutQuart);
        expPieces.Remove(piece);
        piece.Destroy();
        arrived();
    }

    private IEnumerator Fill(int newLevel, int newExp)
    {
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.levelProgress);
        int before = level;
        float from = level + Tables.ShareOfLevel(level, exp), to = newLevel + Tables.ShareOfLevel(newLevel, newExp);
        (level, exp) = (newLevel, newExp);
        yield return Tween.Value(from, to, FillTime, value =>
        {
            int reached = Math.Min((int)value, newLevel);
            UpdateUI(reached, value - reached);
        }).LinkTo(this);
        ShowRest();
        for (int reached = before + 1; reached <= newLevel; reached++)
            onLevelUp?.Invoke(reached);
    }
}
