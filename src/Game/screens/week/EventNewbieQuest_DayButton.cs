using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A day of the first week: done, with something ready, chosen, or still to come.</summary>
public sealed class EventNewbieQuest_DayButton : Component
{
    private const string PaleText = "#98A1C8", ChosenText = "#2F2560";

    private static readonly Color dimmed = Color.Parse("#1D215266");

    private Image plate;
    private Text dayText, txtNumber;
    private SceneObject lockPanel, completeAllPanel, badge;

    public Action? onClickCallback;

    public void Load(int day, List<NewbieQuest_MissionDetail> missions, bool isOpen, bool isChosen)
    {
        plate.Picture = Assets.Load<Picture>(isChosen ? "ui/panels/tab-on" : "ui/panels/card");
        plate.Tint = isOpen ? Color.Clear : dimmed;
        dayText.Content = isOpen && !isChosen ? Terms.Get("Events/Day") : Markup.Coloured(Terms.Get("Events/Day"), isChosen ? ChosenText : PaleText);
        txtNumber.Content = isOpen ? $"{day + 1}" : Markup.Coloured($"{day + 1}", PaleText);
        // Dark letters on the light plate, without an outline.
        (dayText.Style, txtNumber.Style) = isChosen ? (TextStyles.Title, TextStyles.Title) : (TextStyles.Caption, TextStyles.Heading);
        lockPanel.Active = !isOpen;
        completeAllPanel.Active = isOpen && missions.TrueForAll(mission => mission.isClaimedReward);
        badge.Active = isOpen && missions.Exists(mission => mission.CanBeClaimed);
    }

    protected override void OnCreated() => Object.Get<Button>()!.Click = () => onClickCallback?.Invoke();
}
