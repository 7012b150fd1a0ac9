using System.Numerics;
using System.Text.RegularExpressions;
using Cindertide.Engine;

namespace Cindertide.Devtools;

// A walk of impatient hands.
public sealed partial class ScreenTour
{
    /// <summary>Homes of a new player, of some on the way, and of some who can pay for everything.</summary>
    private static readonly string[] homes =
        [Constant.SCENENAME_MainMenu, "gallery/menu", "gallery/full-bag", "gallery/hunts", "gallery/nests",
        "gallery/late", "gallery/hangar", "gallery/great-wheel", "gallery/forge", "gallery/festival"];

    /// <summary>Second presses that something heard, and those of them that took something from the player.</summary>
    public (int Heard, int Paid) SecondPresses { get; private set; }

    /// <summary>
    /// Each press is followed by a second one, by pointer or by Enter, while days turn. What the second one pays must be what
    /// the first one meant: the same button, which still says the same.
    /// </summary>
    /// <param name="presses">For each player.</param>
    public void PressTwice(int presses)
    {
        // Here it is about payments, and a press may change the language.
        isOnBench = true;
        foreach (string home in homes)
        {
            Begin($"{home}, pressed twice");
            DataManager.ResetToDefault();
            MovedClock.GoTo(null);
            Load(home);
            for (int i = 0; i < presses; i++)
            {
                if (Scenes.Current != home || SceneLoader.Instance.isLoading)
                    Load(home);
                Wander();
                Wait(random.NextSingle());
            }
            ClosePopups(byPointer: true);
        }
        MovedClock.GoTo(null);
        isOnBench = false;
    }

    private void Wander()
    {
        switch (random.Next(16))
        {
            case 0:
                Press(Key.Escape);
                break;
            case 1:
                Drag(Somewhere(), Somewhere());
                break;
            case 2:
                MovedClock.GoTo(DateTimeHelper.Instance.GetTimeNow().AddDays(1));
                ApplicationManager.ApplyNewServerDate(DateTimeHelper.Instance.GetTimeNow().Date);
                break;
            case 3 when !Popups.HasActivePopup:
                ScreenID[] screens = [.. Enum.GetValues<ScreenID>().Where(MainMenuScreenController.HasScreen)];
                MainMenuScreenController.Current.GoToScreen(screens[random.Next(screens.Length)]);
                break;
            default:
                if (Choose(control => control.Caption.Contains("<icon=", StringComparison.Ordinal) || IsNew(control)) is { } chosen)
                    PressTwice(chosen);
                else
                    Click(Vector2.Zero, "what has no button");
                break;
        }
    }

    private void PressTwice(Selectable first)
    {
        string path = PathOf(first.Object), meant = Meaning(first);
        var at = first.Object.Frame!.WorldMiddle;
        if (Click(at, path) == null)
            return;
        for (int i = random.Next(2, 16); i > 0; i--)
            Frame();
        var opened = Possessions.Unopened;
        var before = Possessions.Now(opened);
        // What is bought last changes what its button says.
        var said = Hand.Choices(world.Root).ToDictionary(control => control, Meaning);
        var second = random.Next(3) == 0 ? Press(Key.Enter) : Click(at, path);
        // What was ignored has paid nothing, even if the first press only does so now.
        if (second == null)
            return;
        string now = said.GetValueOrDefault(second, ""), what = PathOf(second.Object);
        Wait(0.2f);
        string change = Possessions.Now(opened).Since(before);
        bool hasPaid = change.Contains(" -", StringComparison.Ordinal);
        SecondPresses = (SecondPresses.Heard + 1, SecondPresses.Paid + (hasPaid ? 1 : 0));
        if (hasPaid && (second != first || now != meant))
            Report($"\"{meant}\" ({path}) was meant, a second press on \"{now}\" ({what}) took {change}");
    }

    /// <summary>What a button says, whatever the numbers and whether the purse holds them.</summary>
    private static string Meaning(Selectable control) => Regex.Replace(control.Caption, "<color[^>]*>|</color>|[0-9][0-9.,:]*[KMB%]?", "").Trim();
}
