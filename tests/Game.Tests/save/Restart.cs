namespace Cindertide.Game.Tests;

/// <summary>The program ends, and goes on with what it has written.</summary>
internal static class Restart
{
    public static void Now() => With(DataManager.GenerateDataJsonString());

    /// <param name="save">Perhaps an older one.</param>
    public static void With(string save)
    {
        DataManager.Instance = DataManager.Load(save);
        DataManager.Instance.ValidateDataAfterLoading(true);
    }
}
