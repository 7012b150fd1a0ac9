using System.Numerics;
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>Somebody goes on pressing while one scene gives way to another: the next one knows nothing of it.</summary>
internal sealed class HastyHunt : TriesHunt
{
    public override string Name => "hasty";

    public override string Help => "presses while a scene gives way to another one";

    protected override int Tries => 8;

    protected override SamplePlayer MakePlayer() => new() { map = Random.Next(10, 100), hasEvents = Random.Next(2) == 0, isRich = Random.Next(2) == 0 };

    /// <summary>From home into a battle, out of it and home again.</summary>
    protected override IEnumerable<string> Try()
    {
        GoHome();
        Homecomer.ComeHome(World);
        if (!Homecomer.IsFree)
        {
            yield return $"home is locked below {World.Get<Screens>().At(Vector2.Zero)?.Object.PathInScene}, keys {PressBackKeyController.instance.GetCurrentKeyBackStack()}";
            yield break;
        }
        DataManager.Instance.playerData.ResetStaminaInfo();
        // A screen may lie open.
        if (Random.Next(2) == 0)
            Do();
        Hand.Wait(Random.NextSingle());
        if (Scenes.Current != Constant.SCENENAME_MainMenu || IsLoading)
            yield break;
        var button = Home.Object.GetInChildren<HomePanelController>()?.ButtonBattle;
        Steps.Add("[into battle]");
        if (Random.Next(3) > 0 && button != null && Hand.Reaches(button))
            Hand.Click(button);
        else
            BattleStart.Story(DataManager.Instance.storyModeData.currentMap, -1);
        for (int press = Random.Next(1, 5); press > 0; press--)
        {
            Wait(Random.Next(6));
            Do();
        }
        WaitForScene();
        if (Scenes.Current != Constant.SCENENAME_GamePlay)
            yield break;
        Hand.Wait(0.5f);
        string keys = PressBackKeyController.instance.GetCurrentKeyBackStack();
        if (keys.Contains("MainMenu", StringComparison.Ordinal) || PopupManager.Instance.HasActivePopup && GamePlayManager.Current.currentState == GamePlayManager.State.play)
            yield return $"over the battle lies {keys}";
        Hand.Wait(Random.NextSingle() * 6);
        Steps.Add("[the end]");
        GamePlayManager.Current.SetUpEndGame(Random.Next(2) == 0);
        for (int i = 0; i < LongestLoad * Clock.FramesPerSecond && !IsLoading && Scenes.Current == Constant.SCENENAME_GamePlay; i++)
        {
            if (i % 40 == 39)
                Do();
            Hand.Frame();
        }
        for (int press = Random.Next(1, 5); press > 0; press--)
        {
            Wait(Random.Next(20));
            Do();
        }
        WaitForScene();
    }

    private void Do()
    {
        switch (Random.Next(6))
        {
            case 0:
                Press(Random.Next(4) switch { 0 => Key.Escape, 1 => Key.Enter, 2 => Key.Tab, _ => Key.Down });
                break;
            case 1:
                Press(Key.Enter);
                break;
            case 2:
                var place = new Vector2(Random.NextSingle() - 0.5f, Random.NextSingle() - 0.5f) * View.Size;
                Steps.Add($"{place:0.0}");
                Hand.Click(place);
                break;
            default:
                if (Hand.Choices(World.Root) is { Count: > 0 } choices && choices[Random.Next(choices.Count)] is var chosen)
                {
                    Steps.Add($"{chosen.Object.Parent?.Name}/{chosen.Object.Name}");
                    Hand.Click(chosen.Object);
                }
                break;
        }
    }

    private void Press(Key key)
    {
        Steps.Add($"{key}");
        Hand.Press(key);
    }

    private void Wait(int frames)
    {
        for (int i = 0; i < frames; i++)
            Hand.Frame();
    }
}
