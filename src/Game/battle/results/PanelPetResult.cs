using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What each drone has learned in a battle.</summary>
public class PanelPetResult : Component
{
    /// <summary>More get smaller.</summary>
    private const int MostAtFullSize = 2;

    public Template petViewPrefab;
    public SceneObject Holder;

    /// <summary>Canvas units from the upper edge, of the card where there is one, to the middle of the squad's new power, where nothing is read meanwhile.</summary>
    private float roomForPower = 40;

    /// <summary>While it lies there, no room is above the card. The power is told at the upper edge of the screen then, so far below it.</summary>
    private SceneObject? aboveCard;

    private const float BelowEdge = 42;

    private readonly List<PetView> _listViews = [];
    private int running;

    /// <summary>Without drones there is no panel.</summary>
    public void Install(IEnumerable<PetDetail?> _listPets)
    {
        var drones = _listPets.OfType<PetDetail>().ToList();
        Object.Active = drones.Count > 0;
        _listViews.Show(drones.Count, petViewPrefab, Holder, (view, i) => view.Install(drones[i]));
        Holder.LocalScale = new(MathF.Min(1, (float)MostAtFullSize / Math.Max(drones.Count, 1)));
    }

    /// <summary>Ends when the bars have begun to run.</summary>
    public IEnumerator Show()
    {
        if (!Object.Active)
            yield break;
        foreach (var view in _listViews)
        {
            if (!view.Object.Active)
                break;
            running++;
            StartRoutine(Run(view));
            yield return null;
        }
    }

    /// <summary>When the last bar stands, the squad's new strength is told.</summary>
    private IEnumerator Run(PetView view)
    {
        yield return view.ShowRoutine();
        if (--running > 0)
            yield break;
        CalculateDps.ignoreCheckUpdate = false;
        // Above the drones, and above what else the card tells: all of it is read now.
        var frame = (Object.Parent?.Get<Column>()?.Object ?? Object).Frame!;
        CalculateDps.CheckUpdate(new Vector2(0, aboveCard is { ActiveInScene: true }
            ? View.Height / 2 * View.CanvasScale - BelowEdge
            : frame.WorldMiddle.Y * View.CanvasScale + frame.Size.Y / 2 + roomForPower));
    }
}

/// <summary>One drone; its bar runs through all the levels that the battle has brought.</summary>
public class PetView : Component
{
    /// <summary>Of the bar, in a second.</summary>
    private const float Speed = 1.5f;

    /// <summary>Either of them shows the drone.</summary>
    public RewardCellController_v2? cell;

    public Image? imgHull;
    public Text? txtName;
    public Text txtLevelOfPet;
    public Text txtGain;
    public Slider expOfPet;
    public SceneObject goLevelup;

    private PetDetail petDetail;
    private int level;

    public void Install(PetDetail _detail)
    {
        petDetail = _detail;
        // A record that no battle has touched.
        level = _detail.LastLevel > 0 ? _detail.LastLevel : _detail.level;
        int gain = _detail.exp - (int)_detail.LastExp;
        for (int passed = level; passed < _detail.level; passed++)
            gain += PetData.ExpNeedToUpLevel(passed);
        cell?.LoadDroneData(_detail);
        if (imgHull != null)
            imgHull.Picture = _detail.GetCurrentModelInfo()?.modelSprite;
        if (txtName != null)
            txtName.Content = _detail.KnownInfo?.petName ?? "";
        txtGain.Content = gain > 0 && _detail.LastLevel > 0 ? $"+{AbbrevationUtility.AbbreviateAmount(gain)}" : "";
        expOfPet.SetSilently(Share(_detail.LastExp, level));
        goLevelup.Active = false;
        ShowLevel();
    }

    public IEnumerator ShowRoutine()
    {
        for (; level < petDetail.level; ShowLevel())
        {
            yield return Fill(1);
            goLevelup.Active = true;
            AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.soundPetLevelUp);
            expOfPet.SetSilently(0);
            level++;
        }
        yield return Fill(Share(petDetail.exp, level));
    }

    private IEnumerator Fill(float target)
    {
        while (expOfPet.Value < target)
        {
            yield return null;
            expOfPet.SetSilently(MathF.Min(expOfPet.Value + Speed * Time.Delta, target));
        }
    }

    private void ShowLevel() => txtLevelOfPet.Content = Markup.ShortLevel(level);

    /// <summary>Who has to grow first, or can learn no more, has a full bar.</summary>
    private float Share(float exp, int level) =>
        !PetData.CanEvolve(petDetail.levelEvolution, level) && !PetData.IsMaxLevel(level) && PetData.ExpNeedToUpLevel(level) is > 0 and var needed ? Math.Clamp(exp / needed, 0, 1) : 1;
}
