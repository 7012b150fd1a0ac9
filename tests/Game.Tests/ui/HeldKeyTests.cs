using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>What comes under a key or a finger that is still busy with something else was not meant.</summary>
public sealed class HeldKeyTests : IDisposable
{
    private readonly World world = new(1);
    private readonly Hand hand;

    public HeldKeyTests()
    {
        hand = new(world);
        world.Get<BackgroundWork>().HasWorkers = true;
    }

    private static KeyFocus Keys => World.Current.Get<KeyFocus>();

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    /// <summary>In the fuel's popup Enter buys fuel, in the hangar it makes the ship stronger.</summary>
    [Theory]
    [InlineData("Plus", true)]
    [InlineData("Hangar", false)]
    public void WhatAHeldKeyOpensIsNotPressedByIt(string button, bool opensPopup)
    {
        GoTo(ScreenID.Home);
        LeadTo(button);
        var owned = Possessions.Now([]);
        Hold(Key.Enter, 1.2f);
        Assert.Equal((opensPopup, ""), (PopupManager.Instance.HasActivePopup, Possessions.Now([]).Since(owned)));
        Assert.Equal(!opensPopup, MainMenuScreenController.Current.Place != null);
    }

    [Fact]
    public void TheSpaceBarThatEndsAPauseDoesNotFireHoweverLongItIsHeld()
    {
        var battle = TestBattle.Begin(world, map: 14);
        battle.Mount.myCallbackManager.RaiseFirstTouch();
        battle.Mount.movermentController.FirstTouch = true;
        hand.Wait(1);
        battle.btnSkill.FillNow();
        battle.OpenPauseScreen();
        hand.Wait(0.5f);
        Hold(Key.Space, 1);
        Assert.Equal((false, 0), (battle.IsPauseGame, battle.collectionInfo.specialSkillUsedCount));
        hand.Press(Key.Space);
        Assert.Equal(1, battle.collectionInfo.specialSkillUsedCount);
    }

    [Fact]
    public void WhoLooksAtAPieceOfGearGoesOnFromThere()
    {
        GoTo(ScreenID.PombrelDetailEquipment);
        LeadTo("gear-cell");
        hand.Press(Key.Right);
        var piece = Keys.Marked;
        hand.Press(Key.Enter);
        hand.Wait(1);
        Assert.True(PopupManager.Instance.HasActivePopup);
        hand.Press(Key.Escape);
        hand.Wait(1);
        Assert.Same(piece, Keys.Marked);
    }

    [Fact]
    public void ANoticeOverTheChosenButtonDoesNotSendEnterElsewhere()
    {
        GoTo(ScreenID.PombrelDetail);
        LeadTo("Gold");
        ApplicationManager.ShowOrQueueInGameNoti(IN_GAME_NOTI.BATTLE_PASS, "Win 5 stages", 5, 5);
        hand.Wait(1);
        Assert.False(Hand.Reaches(Keys.Marked.Object));
        world.Get<Input>().Press(Key.Enter);
        hand.Frame();
        Assert.Null(Keys.Held);
    }

    /// <summary>Who leaves home before he could read it is told again when he is back.</summary>
    [Fact]
    public void ANoticeThatWaitsAboveTheScreenIsNoPlaceForTheKeys()
    {
        GoTo(ScreenID.Home);
        ApplicationManager.ShowOrQueueInGameNoti(IN_GAME_NOTI.BATTLE_PASS, "Win 5 stages", 5, 5);
        hand.Wait(0.5f);
        Assert.True(BattleStart.Story(3));
        var battle = world.WaitForBattle();
        hand.Until(() => battle.currentState == GamePlayManager.State.play, 10, () => hand.Click(battle.Mount.Object.Position));
        battle.OpenPauseScreen();
        hand.Wait(1);
        for (int i = 0; i < 6; i++)
        {
            hand.Press(Key.Tab);
            Assert.True(Keys.Marked.Object.IsChildOf(battle.panelPause.Object), Keys.Marked.Object.PathInScene);
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void APopupThatComesByItselfIsNotAnsweredByAPressOnItsWay(bool isKey)
    {
        GoTo(ScreenID.Home);
        int answers = 0;
        var popup = PopupManager.Instance.CreatePopupDialog("Notice", "Buy it?", "Yes", "No", onSubmit: () => answers++);
        hand.Wait(0.1f);
        Press();
        Assert.Equal(0, answers);
        hand.Wait(0.5f);
        Press();
        Assert.Equal(1, answers);

        void Press()
        {
            if (isKey)
                hand.Press(Key.Enter);
            else
                hand.Click(Hand.Choices(popup.Object).Find(static choice => choice is Button { IsMain: true }).Object);
        }
    }

    [Fact]
    public void ADragOutOfAPopupDoesNotCloseIt()
    {
        GoTo(ScreenID.Home);
        PopupManager.Instance.CreatePopupElementInfo();
        hand.Wait(0.7f);
        var panel = PopupManager.Instance.Object.FindDeep("Panel");
        hand.Drag(panel, new Vector2(0, View.Height / 2 - 0.15f) - panel.Frame.WorldMiddle);
        hand.Wait(0.7f);
        Assert.True(PopupManager.Instance.HasActivePopup);
        hand.ClickBesideThePopup();
        hand.Wait(0.7f);
        Assert.False(PopupManager.Instance.HasActivePopup);
    }

    [Fact]
    public void NoShipIsTurnedBehindWords()
    {
        GoTo(ScreenID.PombrelDetail);
        var page = world.Root.GetInChildren<UIMountDetail_Controller>();
        var ship = page.mountDetail;
        Dialogue_Manager.StartShowDialogueList(new DataDialogueList { listDialogue = [new Dialogue()] });
        hand.Wait(1);
        hand.Press(Key.PageDown);
        Assert.Same(ship, page.mountDetail);
        hand.Press(Key.Escape);
        hand.Wait(1);
        hand.Press(Key.PageDown);
        Assert.NotSame(ship, page.mountDetail);
    }

    private void GoTo(ScreenID screen)
    {
        DataManager.ResetToDefault();
        new SceneObject("Player").Add(new SamplePlayer { map = 45, isRich = true });
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        hand.Wait(1);
        Homecomer.LeaveAll(world);
        MainMenuScreenController.Current.GoToScreen(screen, forceSetTab: true);
        hand.Wait(1.5f);
        for (int i = 0; i < 8 && (Dialogue_Manager.isShow || PopupManager.Instance.HasActivePopup); i++)
        {
            hand.Press(Key.Escape);
            hand.Wait(0.6f);
        }
    }

    private void LeadTo(string name)
    {
        for (int i = 0; i < 60 && Keys.Marked?.Object.Name != name; i++)
            hand.Press(Key.Tab);
        Assert.Equal(name, Keys.Marked?.Object.Name);
        hand.Wait(0.6f);
    }

    /// <summary>The system repeats it after a while.</summary>
    private void Hold(Key key, float seconds)
    {
        const int untilRepeat = 36;
        var input = world.Get<Input>();
        for (int i = 0; i < seconds * Clock.FramesPerSecond; i++)
        {
            if (i == 0 || i >= untilRepeat)
                input.Press(key);
            hand.Frame();
        }
        input.Release(key);
        hand.Frame();
    }
}
