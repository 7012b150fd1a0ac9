using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public class StartUpTests
{
    private readonly string folder = TestFolder.New();

    [Fact]
    public void TheLoginOpensWithoutAnyNetwork() => StartUp(world => Assert.Empty(world.Log.Errors));

    [Fact]
    public void WhatTheOperatorsSetHoldsFromTheFirstScreenOn()
    {
        // As many as the game has; fewer are refused.
        string levels = string.Join(", ", Enumerable.Range(0, 12).Select(level => $"{{ \"vipPoint\": {7 * level} }}"));
        File.WriteAllText(Path.Combine(folder, "remote.json"), $$"""
            {
              "version_android": { "minimumRequiredVersion": "1", "newestVersion": "99999999" },
              "vipLevelInfo": [{{levels}}],
              "ThankYouLettersConfig": [{ "Id": "sorry", "rewardText": "1:100", "FromVersion": 1, "ToVersion": 99999999, "DateExpired": "2999-01-01" }]
            }
            """);
        for (int run = 0; run < 2; run++)
        {
            StartUp(world =>
            {
                world.Frames(30);
                var save = DataManager.Instance;
                Assert.Equal((true, false), (save.hasNewVersion, save.hasForceUpdate));
                Assert.Equal(77, GameInformation.instance.vipInfo.levels[^1].vipPoint);
                Assert.Single(save.mailBoxData.listMails, mail => mail.id == "sorry");
            });
        }
    }

    private void StartUp(Action<World> check)
    {
        using var world = new World(1);
        world.Set(new SettingsStore(Path.Combine(folder, "settings.json")));
        FirebaseInit.Instance.Source = new RemoteConfigFile(Path.Combine(folder, "remote.json"));
        DataManager.Init(folder);
        Scenes.LoadNow(Constant.SCENENAME_SPLASH);
        world.RunUntil(() => Scenes.Current == Constant.SCENENAME_Login);
        Assert.True(FirebaseInit.isRemoteConfigLoaded);
        check(world);
        world.Notify(AppNotice.Quitting);
    }
}
