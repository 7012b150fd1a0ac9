using Cindertide.Engine;
using Counted = Cindertide.Game.MissionInfomation.MissionValueType;

namespace Cindertide.Game.Tests;

public sealed class DeepForgeTests : IDisposable
{
    private readonly World world = new(1);
    private readonly DungeonEvent_SubmarineVolcano_Data forge;
    private DateTime now = new(2026, 3, 10, 12, 0, 0);

    public DeepForgeTests()
    {
        world.Clock.Trusted = () => now;
        DataManager.Instance = new();
        Save.SubmarineVolcanoData = forge = new() { timeToInActive = now.AddDays(60) };
        Save.playerData.Diamond = 1000;
        forge.Prepare();
    }

    private static DataManager Save => DataManager.Instance;

    public void Dispose() => world.Dispose();

    [Fact]
    public void KeysADiscountAndAFreeRoadComeBackEachWeek()
    {
        // Whoever is stuck at the first dive can leave it behind.
        Assert.Equal((1, 0), (forge.NextRegion.Left!(), forge.currentMap));
        Assert.Equal([30, 60, 60], GoOn(3));
        Assert.Equal((0, 3, "16"), (forge.currentKey, forge.resetCount, forge.NameOf(0)));
        Assert.Empty(GoOn(1));
        forge.currentKey = 1;
        var asked = forge.NextRegion;
        now = now.AddDays(7).AddSeconds(1);
        forge.Prepare();
        Assert.Null(asked.Take());
        // The free one takes a key as well, and leaves the discount.
        Assert.Equal([0, 30, 60], GoOn(4));
        // The clock was a month ahead.
        forge.timeToRegainMaxKey = now.AddDays(30);
        forge.Prepare();
        Assert.Equal((DateTimeHelper.Instance.GetTimeNow().AddDays(7), 0), (forge.timeToRegainMaxKey, forge.currentKey));

        List<int> GoOn(int times)
        {
            List<int> paid = [];
            for (int i = 0; i < times; i++)
            {
                forge.Prepare();
                forge.currentMap = forge.listMapId.Count;
                int before = Save.playerData.diamond;
                if (forge.NextRegion.Take() != null)
                    paid.Add(before - Save.playerData.diamond);
            }
            return paid;
        }
    }

    [Fact]
    public void ASideDoorHangsOnOneOfTheLastDives()
    {
        for (int i = 0; i < 50; i++)
        {
            forge.DrawMaps();
            int parent = Assert.Single(forge.listExtraMapId.Index(), entry => entry.Item >= 0).Index;
            Assert.InRange(parent, 3, 4);
            Assert.DoesNotContain(forge.ExtraAt(parent).mapDetail, forge.listMapId.Select((_, map) => forge.MapAt(map).mapDetail));
        }
    }

    /// <summary>Whoever comes back the next day finds what yesterday's missions have earned in the mail, and nothing for the others.</summary>
    [Fact]
    public void DoneMissionsAreNotLostOvernight()
    {
        var done = forge.EventMissions[..3];
        done.ForEach(mission => mission.currentValue = mission.GetRealTargetValue());
        int earned = done.Sum(mission => mission.Reward.Goods.Sum(good => good.item.quantity));
        now = now.AddDays(1).AddSeconds(1);
        forge.Prepare();
        Assert.Equal((3, earned), (Save.mailBoxData.listMails.Count, Save.mailBoxData.listMails.Sum(mail => mail.Rewards.Sum(good => good.item.quantity))));
    }

    /// <summary>Operators leave the text of an event that is over where it is. Its tokens buy nothing any more.</summary>
    [Fact]
    public void AfterItsEndTheForgeSendsNothing()
    {
        forge.EventMissions.ForEach(mission => mission.currentValue = mission.GetRealTargetValue());
        now = now.AddDays(61);
        forge.Prepare();
        Assert.Empty(Save.mailBoxData.listMails);
    }

    [Theory]
    [InlineData(4, 0, 4)]
    [InlineData(4, 61, 5)]
    [InlineData(4, 150, 6)]
    [InlineData(4, 100_000, 10)]
    [InlineData(14, 100_000, 14)]
    public void AirComesBackByTheHour(int left, int minutes, int then)
    {
        Assert.Equal(10, forge.EventStamina.stamina);
        forge.ConsumeStamina(10 - left);
        now = now.AddMinutes(minutes);
        forge.ReCaculateStamina();
        Assert.Equal(then, forge.EventStamina.stamina);
    }

    [Fact]
    public void OneMissionOfEachKindIsThereForADay()
    {
        var first = forge.EventMissions;
        Assert.Equal(5, first.Count);
        Assert.Equal(Region.MissionPools.Select(pool => true), Region.MissionPools.Zip(first, (pool, mission) => pool.Exists(info => info.id == mission.missionId)));
        DungeonEvent_SubmarineVolcano_Data.HasJustResetMissions = false;
        now = now.AddHours(23);
        forge.Prepare();
        Assert.Equal((true, false), (first == forge.EventMissions, forge.HasMissionNews));
        now = now.AddHours(1);
        forge.Prepare();
        Assert.Equal((false, true, 5), (first == forge.EventMissions, forge.HasMissionNews, forge.EventMissions.Count));
    }

    /// <summary>They are worth nothing afterwards.</summary>
    [Fact]
    public void ShellsThatComeByMailLieThereAsLongAsTheEventRuns()
    {
        forge.timeToInActive = now.AddHours(36);
        forge.EventMissions[0].currentValue = forge.EventMissions[0].GetRealTargetValue();
        now = now.AddDays(1);
        forge.Prepare();
        var letter = Assert.Single(Save.mailBoxData.listMails);
        Assert.Equal((ItemInfo.ItemID.EVENT_TOKEN_01, forge.timeToInActive), (letter.Rewards.Single().item.infoId, letter.expireIn));
    }

    /// <summary>Nobody is asked for levels that no ship can gain any more.</summary>
    [Fact]
    public void MissionsCanBeDone()
    {
        Save.mountData.listMountDetail.ForEach(ship => (ship.hasSummoned, ship.levelEvolution, ship.level) = (true, MountData.levelEvolutionMax, ship.levelMax));
        Save.mountData.listMountDetail.ForEach(ship => ship.level = ship.levelMax);
        // One is left, and ten are asked for.
        Save.mountData.listMountDetail[0].level--;
        for (int i = 0; i < 30; i++)
        {
            forge.ResetEventMissionData();
            Assert.DoesNotContain(forge.EventMissions, mission => mission.IsOfType(Counted.LevelUpPombrel));
        }
    }

    /// <summary>The program may end while somebody is still greeted.</summary>
    [Fact]
    public void TheFirstVisitBringsItsGiftOnce()
    {
        int fuel = Save.playerData.staminaInfo.stamina;
        Assert.NotNull(forge.Welcome.Take());
        DataManager.Instance = SaveFormat.Read<DataManager>(SaveFormat.Write(Save));
        Assert.Equal(fuel + 10, Save.playerData.staminaInfo.stamina);
        Assert.Null(Save.SubmarineVolcanoData.Welcome.Take());
    }

    private static MapSubmarineVolcanoInfo Region => GameInformation.instance.mapSubmarineVolcanoInfo;
}
