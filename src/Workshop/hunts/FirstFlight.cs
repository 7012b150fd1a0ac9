/*
 * Plays the tutorial battle until the main menu comes up, and returns the faults the session has
 * gathered. Play runs one loop: the newcomer acts, the session runs a frame, and now and then
 * Disturb throws in a pause, a notice, a hit or a key. Leave handles the interruptions that have
 * to be ended again before the battle can go on. A tutorial step that lasts too long ends the run
 * and is told to the session.
 */
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>A new player's first battle, flown by somebody who does only what the screen suggests, while other things happen.</summary>
internal sealed class FirstFlight(World world, Rng dice)
{
    private const int LongestStep = 100 * Clock.FramesPerSecond, Longest = 12 * 60 * Clock.FramesPerSecond;

    private readonly BattleSession session = new(world) { Place = "first flight" };

    public List<string> Play()
    {
        Scenes.LoadNow(Constant.SCENENAME_GamePlay_Tutorial);
        var newcomer = new Newcomer(world);
        (object? step, int since, int next) = (null, 0, 300);
        for (int frame = 0; frame < Longest; frame++)
        {
            newcomer.Step();
            session.Frames(1);
            if (SceneLoader.Instance.isLoading)
                Thread.Sleep(1);
            else if (Scenes.Current == Constant.SCENENAME_MainMenu)
                return session.Faults;
            if (GameplayTutorialManager.instance is not { } battle || !battle.Alive())
                continue;
            if (!battle.tutorialController.currentStep.Equals(step))
                (step, since) = (battle.tutorialController.currentStep, frame);
            // Only the loop's own frames count; those that pass inside Leave do not bring this
            // limit nearer.
            if (frame - since > LongestStep)
                break;
            if (frame < next)
                continue;
            Disturb(battle);
            next = frame + 10 + dice.Range(0, 400);
        }
        session.Tell($"stands still at {step}");
        return session.Faults;
    }

    private void Disturb(GamePlayManager battle)
    {
        // Null while time stands still, or when the mount is not flying or is immortal. Cases 3
        // and 4 then match nothing, and the turn passes without a disturbance.
        var ship = Time.Scale > 0 && battle.Mount is { currentState: IMountController.State.fly, immortal: false } flying ? flying : null;
        switch (dice.Range(0, 6))
        {
            case 0:
                Leave(battle, "pause", battle.OpenPauseScreen, null);
                break;
            case 1:
                Leave(battle, "lost focus", () => world.Notify(AppNotice.FocusLost), AppNotice.FocusGained);
                break;
            case 2:
                Leave(battle, "put aside", () => world.Notify(AppNotice.Paused), AppNotice.Resumed);
                break;
            case 3 when ship != null:
                session.Did("hit");
                ship.SetUpHitByEnemy();
                break;
            case 4 when ship != null:
                session.Did("fall");
                ship.hp = 1;
                ship.SetUpHitByEnemy();
                break;
            case 5:
                // The key stays down through all the frames that Leave runs, and is released only
                // afterwards.
                var key = dice.Pick([Key.Escape, Key.Space, Key.E, Key.Enter]);
                Leave(battle, key.ToString(), () => world.Get<Input>().Press(key), null);
                world.Get<Input>().Release(key);
                break;
        }
    }

    private void Leave(GamePlayManager battle, string how, Action leave, AppNotice? back)
    {
        session.Did(how);
        leave();
        session.Frames(1 + dice.Range(0, 150));
        if (back is { } notice)
            world.Notify(notice);
        session.Frames(5);
        // The battle can end during the frames above, so it is asked for again before a pause that
        // is still open gets closed.
        if (battle.Alive() && battle.IsPauseGame)
            battle.ClosePauseScreen();
    }
}
