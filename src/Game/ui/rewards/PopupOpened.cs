using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// An egg or a chest drops in, trembles the longer the better its content is, and opens. The best comes last, a press brings
/// everything at once, and nothing hangs on it: see <see cref="Opening"/>.
/// </summary>
public sealed class PopupOpened : RewardPopup
{
    private const int MostNamed = 3, MostLarge = 10, MostLargeBelowHeading = 5;

    /// <summary>Of several, in canvas units.</summary>
    private const float NamedCell = 140, LargeCell = 126, SmallCell = 104;

    /// <summary>Seconds until the popup's own ground hides whatever is behind it.</summary>
    private const float GroundTime = 0.25f;

    private const float SpaceBetween = 10, SpaceForNames = 46, SpaceAbove = 14, SpaceForHeading = 82, SpaceForHeadingOfTwoRows = 72;

    /// <summary>Heights of the room for cells, and of the name below one.</summary>
    private const float Plate = 310, Name = 40;

    /// <summary>Between two rows, in the room that the heading leaves.</summary>
    private const float RowSpace = 20, RowSpaceBelowHeading = 14;

    /// <summary>What opens. It gives the moment its place and its colours.</summary>
    private Image egg;

    /// <summary>Darkens the screen until the ground has come.</summary>
    private SceneObject night;

    private Image rays, glow;

    /// <summary>Bursts behind five stars and more.</summary>
    private SceneObject burst;

    /// <summary>The only thing that came, or the best of several.</summary>
    private OpenedThing one, best;

    /// <summary>Shells around a drone that comes alone.</summary>
    private List<Image> shells = [];

    private SceneObject several;

    /// <summary>Stands in place of the best thing where only items came.</summary>
    private Image openShell;

    private Text heading;
    private Grid holder;
    private Template cellPrefab, namedCellPrefab;
    private List<RewardCellController_v2> cells = [], namedCells = [];

    private Text note;
    private Button btnLook, btnAgain, btnCollect;

    private Opening opening;
    private (string Caption, Action Open)? again;

    public void Init(Opening content)
    {
        opening = content;
        Panel.Object.Active = false;
        night.Active = egg.Object.Active = true;
        night.MoveToFront();
        egg.Object.MoveToFront();
        Fill();
        performance.Restart(this, Open());
    }

    /// <summary>At the drone that came.</summary>
    public void OnButtonLookClicked()
    {
        if (isClosing)
            return;
        if (DataManager.Instance.petData.GetPetDetail(opening.Best!.pet.id) is { } drone)
            onClose += () => DroneSteps.Open(drone, [drone]);
        Close();
    }

    public void OnButtonAgainClicked()
    {
        if (isClosing)
            return;
        onClose += again!.Value.Open;
        Close();
    }

    protected override void ShowChanges()
    {
        base.ShowChanges();
        ShowNext();
    }

    private void Fill()
    {
        var thing = opening.Best;
        bool isOne = thing != null && opening.Goods.Count == 1, isDrone = thing?.type == WSRewardData.RewardType.pet;
        (one.Object.Active, several.Active, best.Object.Active, openShell.Object.Active) = (isOne, !isOne, !isOne && thing != null, thing == null);
        var shown = isOne ? one : best;
        if (thing != null)
            shown.Show(thing, opening.IsNew(thing));
        FillCells([.. opening.Goods.Where(other => other != thing)]);

        egg.Picture = Assets.Load<Picture>(opening.IsChest ? "ui/scenes/chest-closed" : "ui/scenes/egg-hatch-1");
        openShell.Picture = Assets.Load<Picture>(opening.IsChest ? "ui/scenes/chest-open" : "ui/scenes/egg-hatch-3");
        string palette = isDrone && shown.Picture is { Palette: not "" } picture ? picture.Palette : opening.Palette;
        foreach (var part in (Image[])[egg, openShell, rays, glow, .. shells])
            part.Palette = palette;
        foreach (var shell in shells)
            shell.Object.Active = isDrone;
        burst.Active = opening.Steps == Opening.MostSteps;

        btnCollect.Caption = Terms.Get(isDrone ? "MountPetDetail/Welcome" : "UI/Collect");
        ShowNext();
    }

    private void ShowNext()
    {
        note.Content = opening.Note?.Invoke() ?? "";
        again = opening.Again?.Invoke();
        btnAgain.Object.Active = again != null;
        btnAgain.Caption = again?.Caption ?? "";
        btnLook.Object.Active = again == null && opening is { Goods.Count: 1, Best.type: WSRewardData.RewardType.pet } && DroneSteps.CanOpen;
    }

    private void FillCells(List<WSRewardData> goods)
    {
        bool areNamed = goods.Count <= MostNamed;
        RewardCellController_v2.ShowAll(areNamed ? goods : [], namedCells, namedCellPrefab, holder.Object);
        RewardCellController_v2.ShowAll(areNamed ? [] : goods, cells, cellPrefab, holder.Object);
        heading.Content = opening.Best != null ? "" : Terms.Get("UI/YouReceived");
        bool hasHeading = heading.Content != "";
        bool isOneRow = goods.Count <= MostLargeBelowHeading;
        holder.CellSize = new(areNamed ? NamedCell : isOneRow || !hasHeading && goods.Count <= MostLarge ? LargeCell : SmallCell);
        holder.Spacing = new(areNamed ? SpaceForNames : SpaceBetween, hasHeading ? RowSpaceBelowHeading : RowSpace);
        float middle = (Plate - holder.CellSize.Y - (areNamed ? Name : 0)) / 2;
        holder.Padding = holder.Padding with { Y = hasHeading ? isOneRow ? SpaceForHeading : SpaceForHeadingOfTwoRows : isOneRow ? middle : SpaceAbove };
    }

    private List<RewardCellController_v2> ShownCells() => [.. namedCells.Concat(cells).Where(cell => cell.Object.Active)];

    private string TitleText() => opening switch
    {
        { Goods.Count: 1, Best: { pet: not null } drone } =>
            opening.IsNew(drone) ? Terms.Get("MountPetDetail/NewDroneTitle") : FBUtils.SafeStringFormat(Terms.Get("MountPetDetail/OneMoreDrone"), one.Name),
        { Title: not "" } => opening.Title,
        { From: { } shell } => shell.myName,
        _ => Terms.Get("UI/Treasure"),
    };

    private IEnumerator Open()
    {
        yield return Drop();
        var others = ShownCells();
        // The best one first: it comes out of the large shell. The others lie where their cells will be.
        var shown = others.ConvertAll(PictureOf);
        var pictures = shown.Prepend(opening.Best == null ? shown[^1] : (one.Object.Active ? one : best).Picture).OfType<Picture>().ToList();
        bool isOpen = false;
        var show = Moment.Play(opening.Moment, egg.Object, Reveal, count: opening.Steps, pictures: pictures);
        egg.Object.Active = false;
        yield return show;
        if (!isOpen)
            Reveal();
        yield return Wait.RealSeconds(GroundTime);
        night.Active = false;

        void Reveal()
        {
            isOpen = true;
            night.MoveToBack();
            Begin(TitleText(), opening.IsRow ? [] : others.Select(cell => cell.Object), null);
        }
    }

    /// <summary>Shards and stones wear their drone or ship on the cell, but nobody gets that: what comes out is the thing itself.</summary>
    private static Picture? PictureOf(RewardCellController_v2 cell) => cell.CurrentItem is ItemInfo item ? item.icon : cell.Picture.Picture;

    /// <summary>From above where the home scene has its opener; elsewhere it grows.</summary>
    private IEnumerator Drop()
    {
        if (MainMenuScreenController.instance?.eggOpener is not { } opener || opener.isShowing())
        {
            yield return CommonTweenFunction.ZoomIn(egg.Object).InRealTime();
            yield break;
        }
        bool isDown = egg.Object.Active = false;
        opener.Show(egg.Picture!.In(egg.Palette));
        opener.Hide(() => isDown = egg.Object.Active = true, haveFinishAnimation: false);
        while (!isDown && opener.Alive())
            yield return null;
    }
}
