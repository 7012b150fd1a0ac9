using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class EggOpenerTests : IDisposable
{
    private readonly World world = new(1);
    private readonly Hand hand;
    private readonly PanelEggOpener opener;
    private int ends;

    public EggOpenerTests()
    {
        hand = new(world);
        opener = Assets.Load<Template>("ui/egg-opener").Instantiate<PanelEggOpener>(Canvas.Create("Home").Object);
    }

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    [Fact]
    public void ItTremblesUntilItsContentIsKnownAndNoKeyEndsIt()
    {
        bool left = false;
        PressBackKeyController.instance.RegisterCallback("Screen", () => left = true);
        opener.Show(null);
        hand.Wait(4);
        hand.Press(Key.Escape);
        hand.Wait(1);
        Assert.True(opener.isShowing());
        opener.Hide(() => ends++, haveFinishAnimation: true);
        hand.Wait(2);
        Assert.Equal((1, false, false), (ends, opener.isShowing(), left));
        hand.Press(Key.Escape);
        Assert.True(left);
    }

    [Fact]
    public void ItsEndCanOpenTheNextOne()
    {
        opener.Show(null);
        opener.HideWaitFrame(Next, waitFrame: true);
        hand.Wait(2.2f);
        Assert.Equal((1, true), (ends, opener.isShowing()));
        hand.Wait(2);
        Assert.Equal((2, false), (ends, opener.isShowing()));

        void Next()
        {
            ends++;
            opener.ShowNew(null);
            opener.Hide(() => ends++, haveFinishAnimation: true);
        }
    }

    /// <summary>A button that Enter presses calls it while that key goes down.</summary>
    [Fact]
    public void OnlyTheNextPressHurriesIt()
    {
        world.Get<Input>().Press(Key.Enter);
        opener.ShowNew(null);
        opener.Hide(() => ends++, haveFinishAnimation: true);
        hand.Wait(0.6f);
        Assert.Equal(0, ends);
        world.Get<Input>().Release(Key.Enter);
        hand.Press(Key.Enter);
        hand.Wait(0.5f);
        Assert.Equal(1, ends);
    }

    [Fact]
    public void ItAnswersAlsoWithoutAnimationAndWhenNobodyHasSaidWhatIsInIt()
    {
        opener.Show(null);
        opener.Hide(() => ends++, haveFinishAnimation: false);
        hand.Wait(0.6f);
        Assert.Equal((1, false), (ends, opener.isShowing()));
        opener.Show(null);
        hand.Wait(12);
        Assert.False(opener.isShowing());
        opener.Hide(() => ends++, haveFinishAnimation: true);
        Assert.Equal(2, ends);
    }
}
