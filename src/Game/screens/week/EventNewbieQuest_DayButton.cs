using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A day of the first week: done, with something ready, chosen, or still to come.</summary>
public sealed class EventNewbieQuest_DayButton : Component
{
    private const string paleText = "#98A1C8", chosenText = "#2F2560";

    private static readonly Color dimmed = Color.Parse("#1D215266");

    private Image plate;
    private Text dayText, txtNumber;
    private SceneObject lockPanel, completeAllPanel, badge;

    public Action? onClickCallback;

    public void Load(int day, List<NewbieQuest_MissionDetail> missions, bool isOpen, bool isChosen)
    {
        plate.Picture = Assets.Load<Picture>(isChosen ? "ui/panels/tab-on" : "ui/panels/card");
        plate.Tint = isOpen ? Color.Clear : dimmed;
        string number = $"{day + 1}", word = Terms.Get("Events/Day");
        dayText.Content = isChosen ? Markup.Coloured(word, chosenText) : isOpen ? word : Markup.Coloured(word, paleText);
        txtNumber.Content = isChosen ? Markup.Coloured(number, chosenText) : isOpen ? number : Markup.Coloured(number, paleText);
        lockPanel.Active = !isOpen;
        completeAllPanel.Active = isOpen && missions.TrueForAll(mission => mission.isClaimedReward);
        badge.Active = isOpen && missions.Exists(mission => mission.CanBeClaimed);
    }

    protected override void OnCreated() => Object.Get<Button>()!.Click = () => onClickCallback?.Invoke();
}
