/*
 * Plays the start from the splash screen to the login with no remote file in the folder, and
 * expects the configuration to count as loaded and the log to hold no errors.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public class StartUpTests
{
    [Fact]
    public void TheLoginOpensWithoutAnyNetwork()
    {
        string folder = Directory.CreateTempSubdirectory().FullName;
        // The inner block disposes the world before its folder is deleted.
        using (var world = new World(1))
        {
            world.Set(new SettingsStore(Path.Combine(folder, "settings.json")));
            FirebaseInit.Instance.Source = new RemoteConfigFile(Path.Combine(folder, "remote.json"));
            DataManager.Init(folder);
            Scenes.LoadNow(Constant.SCENENAME_SPLASH);
            world.RunUntil(() => Scenes.Current == Constant.SCENENAME_Login);
            Assert.True(FirebaseInit.isRemoteConfigLoaded);
            Assert.Empty(world.Log.Errors);
            world.Notify(AppNotice.Quitting);
        }
        Directory.Delete(folder, recursive: true);
    }
}
