namespace Cindertide.Game.Tests;

internal sealed class NoNetwork : IConnectionProbe
{
    public bool IsThere { get; set; }

    public Task<bool> Answers() => Task.FromResult(IsThere);
}
