using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One side of the ship: the drone that flies there, or the way to the next one.</summary>
public sealed class UIPetListUsingListItem_Controller : Component
{
    public enum Side
    {
        Left,
        Right,
    }

    /// <summary>What a question in the hangar makes of it.</summary>
    public enum Part
    {
        /// <summary>Nothing is asked.</summary>
        None,

        /// <summary>A click answers.</summary>
        Meant,
        Other,
    }

    public Side side;

    public Action<UIPetListUsingListItem_Controller>? callbackOnClick, callbackOnClickChange;

    private FormationPrefabHolder _imgAvatar;
    private Hint hint;
    private SceneObject empty;
    private Button button;

    /// <summary>Shown in the next empty place, while a drone waits for it.</summary>
    private Button join;

    private Button change;

    /// <summary>Shines around the place that a question is about.</summary>
    private SceneObject chosen;

    private SceneObject canEvolve;

    /// <summary>What the player has seen here; drones that come and go later are seen to fly.</summary>
    private PetDetail? seen;
    private bool hasBeenSeen;

    public PetDetail? petDetail => side == Side.Left ? Drones.currentPetOnLeftDetail : Drones.currentPetOnRightDetail;

    private static PetData Drones => DataManager.Instance.petData;

    public SceneObject ButtonJoin => join.Object;

    public bool CanJoin => join.Object.Active;

    /// <param name="isNext">The next drone joins here.</param>
    /// <param name="changes">Another one can be chosen.</param>
    /// <param name="placeOf">Where a drone can be seen that comes.</param>
    public void StartRefresh(Part part, bool isNext, bool changes, Func<PetDetail, SceneObject?> placeOf)
    {
        var (former, drone) = (seen, petDetail);
        hint.Text = drone == null ? Terms.Get("MountPetDetail/EmptySide") : $"{Markup.Named(drone.element, drone.myInfo.petName)}<br>{Markup.ShortLevel(drone.level)}  {drone.levelEvolution}{Markup.Star}";
        join.Object.Active = drone == null && isNext && part == Part.None;
        change.Object.Active = drone != null && changes && part == Part.None;
        chosen.Active = part == Part.Meant;
        canEvolve.Active = part == Part.None && Drones.CanMerge(drone);
        button.Interactable = part != Part.Other;
        _imgAvatar.SetColor(part == Part.Other ? UIMountDetailMain_Controller.DimColor : Color.White);
        if (!hasBeenSeen || drone == former)
            Show();
        else if (drone == null)
            Moment.Play("drone-goes", _imgAvatar.Object, Show, pictures: [former!.GetCurrentModelInfo()!.icon]);
        else
            Moment.Play("drone-joins", placeOf(drone) ?? _imgAvatar.Object, Show, to: Object, pictures: [drone.GetCurrentModelInfo()!.icon]);
        (seen, hasBeenSeen) = (drone, true);
    }

    protected override void OnCreated()
    {
        button.Click = join.Click = () => callbackOnClick?.Invoke(this);
        change.Click = () => callbackOnClickChange?.Invoke(this);
    }

    /// <summary>Who comes back finds everybody in place.</summary>
    protected override void OnDisabled() => hasBeenSeen = false;

    /// <summary>As it is when its turn has come.</summary>
    private void Show()
    {
        var drone = petDetail;
        _imgAvatar.Object.Active = drone != null;
        _imgAvatar.Show(drone?.GetCurrentModelInfo());
        empty.Active = drone == null && !join.Object.Active;
    }
}
