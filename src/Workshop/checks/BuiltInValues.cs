using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>The values that hold until operators set others: what the program would refuse from them is refused here.</summary>
internal static class BuiltInValues
{
    public static List<string> Run()
    {
        var log = World.Current.Log;
        int known = log.Errors.Count;
        var code = new ProgramCode(static _ => false);
        foreach (var (type, key) in code.TypesWithTexts(typeof(RemoteTables).GetMethod(nameof(RemoteTables.Get))!, typeof(RemoteTables).GetMethod(nameof(RemoteTables.Read))!).Distinct())
            GameJson.TryRead(type, FirebaseInit.GetValueRemoteConfigDefault(key), key, out _);
        return [.. log.Errors.Skip(known)];
    }
}
