/*
 * Feeds mouse, finger, key and text events to a WindowInput by hand and reads what arrives in the
 * Input of a small world. Events sent between two calls of Step belong to one frame, so where Step
 * stands in a test decides what counts as new, held or released. xUnit builds the class anew for
 * each test, so no press is carried from one to another.
 */
using System.Numerics;
using Cindertide.Engine.Desktop;
using SDL;

namespace Cindertide.Engine.Tests;

public class WindowInputTests : IDisposable
{
    private readonly World world = new(1);
    private readonly Input input;
    private readonly WindowInput window;

    public WindowInputTests()
    {
        input = world.Get<Input>();
        window = new(input, world.Get<Display>());
    }

    public void Dispose() => world.Dispose();

    /// <summary>
    /// The frame has to run before EndFrame, which drops released pointers and keys; the other way
    /// round, the world would miss a tap that began and ended between frames.
    /// </summary>
    private void Step()
    {
        world.Frame();
        input.EndFrame();
    }

    private static SDL_KeyboardEvent Key(SDL_Scancode place, SDL_Keycode letter = 0, SDL_Keymod with = 0, bool isRepeat = false) =>
        new() { scancode = place, key = letter, mod = with, repeat = isRepeat };

    [Fact]
    public void TapsBetweenTwoFramesAllCount()
    {
        int clicks = 0;
        var button = new SceneObject("Button", Canvas.Create("Canvas").Object).Add<Button>();
        button.Object.Add<Image>();
        button.Click = () => clicks++;
        Step();
        for (int i = 0; i < 2; i++)
        {
            window.PressMouse(SDLButton.SDL_BUTTON_LEFT, Vector2.Zero);
            window.ReleaseMouse(SDLButton.SDL_BUTTON_LEFT, Vector2.Zero);
        }
        // A single frame has to deliver both clicks, though the button was already up again when
        // it began.
        Step();
        Assert.Equal(2, clicks);
        Step();
        Assert.Empty(input.Pointers);
    }

    [Fact]
    public void WhatWasHeldWhenTheWindowWentCountsAnewWhenItIsPressed()
    {
        const SDL_MouseButtonFlags left = SDL_MouseButtonFlags.SDL_BUTTON_LMASK;
        window.PressMouse(SDLButton.SDL_BUTTON_LEFT, Vector2.Zero);
        Step();
        window.ReleaseAll();
        Step();
        // Still held while the window is back: that is no new press.
        window.LookAtMouse(left, Vector2.Zero);
        Assert.Empty(input.Pointers);
        // A look that finds the button up must come first; only then is the next look with it down
        // a new press, starting at its own position.
        window.LookAtMouse(0, Vector2.Zero);
        window.LookAtMouse(left, Vector2.One);
        Assert.Equal((left, Vector2.One, true), (window.Held, input.Pointers.Single().Position, input.Pointers[0].IsNew));
        window.ReleaseMouse(SDLButton.SDL_BUTTON_LEFT, Vector2.One);
        Step();
        // The release came as an event, and no look has seen the button up since. A look that
        // still reports it down is therefore out of date and starts no pointer.
        window.LookAtMouse(left, Vector2.One);
        Assert.Empty(input.Pointers);
    }

    [Fact]
    public void ASyllableThatStandsIsNotTypedAgainByTheSystem()
    {
        var field = new SceneObject("Field", Canvas.Create("Canvas").Object).Add<TextField>();
        // Lets the input tell the window that a draft is over, so that the window can ignore the
        // system's own delivery of that syllable.
        input.ForgetDraft = window.ForgetDraft;
        field.Focus();
        input.Draft = "그";
        Step();
        // Losing the focus leaves the drafted syllable standing in the field; the Type that
        // follows is the system's echo of it and must add nothing.
        world.Get<KeyFocus>().Set(null);
        window.Type("그");
        field.Focus();
        Step();
        Assert.Equal("그", field.Content);
        // Only one echo is swallowed: the same syllable typed once more is real input.
        window.Type("그");
        Step();
        Assert.Equal("그그", field.Content);
    }

    [Fact]
    public void AnotherSizeOfTheWindowDragsNothing()
    {
        window.PressMouse(SDLButton.SDL_BUTTON_LEFT, Vector2.Zero);
        Step();
        window.Displace();
        window.MoveMouse(new(-2, -3));
        // The first move after Displace only sets the position, so the delta is -2.5 - (-3) = 0.5
        // downwards, not the whole way from zero.
        window.MoveMouse(new(-2, -2.5f));
        Assert.Equal((new Vector2(0, 0.5f), new Vector2(-2, -2.5f)), (input.Pointers[0].Delta, input.Pointers[0].Position));
    }

    [Fact]
    public void FingersKeepTheirNumbersWhileOthersComeAndGo()
    {
        window.PressFinger((SDL_FingerID)70, Vector2.Zero);
        window.PressFinger((SDL_FingerID)71, Vector2.One);
        Step();
        window.ReleaseFinger((SDL_FingerID)70);
        window.MoveFinger((SDL_FingerID)71, new(2, 1));
        // Number 0 is free again at once, although the released pointer stays listed until the
        // frame ends; so 0 appears twice, once released and once new.
        window.PressFinger((SDL_FingerID)72, Vector2.Zero);
        Assert.Equal([(0, true, false), (1, false, false), (0, false, true)], input.Pointers.Select(pointer => (pointer.Number, pointer.IsReleased, pointer.IsNew)));
        Assert.Equal(Vector2.UnitX, input.Pointers[1].Delta);
        window.ReleaseAll();
        Step();
        Assert.Empty(input.Pointers);
    }

    [Fact]
    public void KeysCountByPlaceAndShortcutsByLetter()
    {
        // A French keyboard: the key in the place of Q writes an A.
        window.PressKey(Key(SDL_Scancode.SDL_SCANCODE_Q, SDL_Keycode.SDLK_A));
        Assert.True(input.IsHeld(Engine.Key.Q));
        window.ReleaseKey(Key(SDL_Scancode.SDL_SCANCODE_Q, SDL_Keycode.SDLK_A));
        // A released key still counts as held until the frame ends, or a quick tap would go
        // unseen.
        Assert.True(input.IsHeld(Engine.Key.Q));
        Step();
        Assert.False(input.IsHeld(Engine.Key.Q));

        window.PressKey(Key(SDL_Scancode.SDL_SCANCODE_Q, SDL_Keycode.SDLK_A, SDL_Keymod.SDL_KMOD_LCTRL));
        // Control was let go first.
        window.ReleaseKey(Key(SDL_Scancode.SDL_SCANCODE_Q, SDL_Keycode.SDLK_A));
        // With Control the letter decides, so this is A and not Q. The release came without
        // Control and must still free A, or it would stay held after the next Step.
        Assert.True(input.IsPressed(Engine.Key.A));
        Step();
        Assert.False(input.IsHeld(Engine.Key.A) || input.IsHeld(Engine.Key.Q));

        window.PressKey(Key(SDL_Scancode.SDL_SCANCODE_RETURN, with: SDL_Keymod.SDL_KMOD_LALT));
        Assert.True(world.Get<Display>().FullScreen);
        // Alt was let go first.
        window.PressKey(Key(SDL_Scancode.SDL_SCANCODE_RETURN, isRepeat: true));
        // A repeat of the Enter that switched to full screen must not reach the game as a press of
        // its own.
        Assert.False(input.IsPressed(Engine.Key.Enter));
    }
}
