/*
 * Checks the sale of frames and the end of a hired one. A purchase goes through WebserviceHelper
 * and answers by callback while the world runs; the hire is tested directly on the save's frame
 * data, with a clock the test moves.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class FrameTests : IDisposable
{
    private readonly World world = new(1);

    public FrameTests() => DataManager.Instance = new DataManager();

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData(FrameId.Coffin, 300, true, 0)]
    [InlineData(FrameId.Coffin, 299, false, 0)]
    [InlineData(FrameId.None, 9999, false, 0)]
    public void AFrameCostsWhatTheTableSays(FrameId frame, int diamonds, bool isSold, int left)
    {
        DataManager.Instance.playerData.diamond = diamonds;
        (bool IsSuccess, WSError Error, WSBuyFrameResponse Reply)? answer = null;
        WebserviceHelper.Instance.BuyFrame(frame, (isSuccess, error, reply) => answer = (isSuccess, error, reply));
        world.RunUntil(() => answer != null);
        Assert.Equal(isSold, answer!.Value.IsSuccess);
        if (isSold)
            Assert.Equal(left, answer.Value.Reply.diamond);
        else
            Assert.DoesNotContain("Error/", answer.Value.Error.message);
        // The new balance is only in the reply: BuyFrame itself leaves the player's diamonds as
        // they were, sold or not.
        Assert.Equal(diamonds, DataManager.Instance.playerData.diamond);
    }

    [Fact]
    public void AHireEndsAndAFrameThatIsGoneIsNotWorn()
    {
        var now = new DateTime(2026, 3, 10, 12, 0, 0);
        world.Clock.Trusted = () => now;
        var data = DataManager.Instance.frameData;
        data.frames = [new() { id = FrameId.Gold, availableState = FrameAvailableState.Hired, timeLeft = 60 }, new() { id = FrameId.Ice, availableState = FrameAvailableState.Owned }];
        data.selectedFrame = FrameId.Gold;
        data.RefreshAllFramesState();
        Assert.True(data.frames[0].isEquipped);
        // One second past the 60 of the hire. The refresh then has to take off the worn frame as
        // well as end its hire, and leave the owned one alone.
        now = now.AddSeconds(61);
        data.RefreshAllFramesState();
        Assert.Equal((FrameId.None, FrameAvailableState.None, FrameAvailableState.Owned), (data.selectedFrame, data.frames[0].availableState, data.frames[1].availableState));
    }
}
