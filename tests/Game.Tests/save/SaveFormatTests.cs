using System.Collections;
using System.Diagnostics;
using System.Reflection;
using System.Text;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class SaveFormatTests : IDisposable
{
    private readonly World world = new(1);

    public void Dispose() => world.Dispose();

    /// <summary>Every field of every record gets a value of its own, so that one that is dropped or mixed up shows.</summary>
    [Fact]
    public void AFullSaveComesBackWhole()
    {
        var filler = new Filler();
        var save = (DataManager)filler.Make(typeof(DataManager), 0);
        byte[] written = SaveFormat.Write(save);
        byte[] again = SaveFormat.Write(SaveFormat.Read<DataManager>(written));
        Assert.Equal(Encoding.UTF8.GetString(written), Encoding.UTF8.GetString(again));
        Assert.True(filler.Count > 1500, $"only {filler.Count} values");
    }

    /// <summary>A record that cannot be written empty would end the look at all others, and nobody would notice.</summary>
    [Fact]
    public void EveryRecordCanBeLearntAhead() => SaveFormat.Learn<DataManager>();

    [Fact]
    public void ListsFromConstructionAreReplacedAndMissingOnesStay()
    {
        var player = SaveFormat.Read<PlayerData>("""{ "allPremiumCardIds": ["a"], "level": 7, "noSuchField": { "x": [1] } }"""u8);
        Assert.Equal(["a"], player.allPremiumCardIds);
        Assert.Equal((7, 1), (player.level, player.DayActiveCount));
        Assert.NotNull(player.stackableItemNums);
    }

    [Fact]
    public void ANumberGoneWrongDoesNotStopTheSave()
    {
        var player = SaveFormat.Read<PlayerData>(SaveFormat.Write(new PlayerData { piggyBank = float.NaN, gold = 5 }));
        Assert.Equal((0, 5), (player.piggyBank, player.gold));
        Assert.Equal(float.MaxValue, SaveFormat.Read<float>(SaveFormat.Write(float.PositiveInfinity)));
    }

    [Fact]
    public void DatesKeepTheirSeconds()
    {
        var date = new DateTime(2031, 2, 3, 4, 5, 6).AddMilliseconds(789);
        Assert.Equal("\"02/03/2031 04:05:06\"", Encoding.UTF8.GetString(SaveFormat.Write(date)));
        Assert.Equal(date.AddMilliseconds(-789), SaveFormat.Read<DateTime>(SaveFormat.Write(date)));
        Assert.Equal(DateTime.MinValue, SaveFormat.Read<DateTime>(SaveFormat.Write(DateTime.MinValue)));
    }

    [Fact]
    public void ALateSaveIsTextWithinAFrame()
    {
        var save = LateGame();
        double best = double.PositiveInfinity;
        // On a busy machine a write is interrupted again and again; one that is left alone shows what it takes.
        for (var patience = Stopwatch.StartNew(); best >= 16 && patience.Elapsed < Frames.Patience;)
        {
            long start = Stopwatch.GetTimestamp();
            SaveFormat.Write(save);
            best = Math.Min(best, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        Assert.True(best < 16, $"{best:0.0} ms");
    }

    private static DataManager LateGame()
    {
        var save = new DataManager();
        for (int i = 0; i < 300; i++)
        {
            var pet = new PetDetail { id = $"{i}", uId = "abcdefghij", level = 50, petType = (IPetInfo.PetType)(i % 100 + 1) };
            for (int skill = 0; skill < 7; skill++)
                pet.passiveSkills.Add(new() { petID = pet.id, level = 3, levelMax = 6, myIndex = skill, unLocked = true, myType = (IPassiveSkillInfo.Type)(skill + 5) });
            save.petData.listPetDetail.Add(pet);
        }
        for (int i = 0; i < 24; i++)
        {
            save.mountData.listMountDetail.Add(new()
            {
                mountType = (IMountInfo.MountType)(i + 1),
                passiveSkills = [.. Enumerable.Range(0, 19).Select(skill => new PassiveSkillDetail { level = 4, myIndex = skill })],
            });
        }
        for (int i = 0; i < 500; i++)
            save.mailBoxData.listRemovedMails.Add(new() { id = $"{i}", name = "Cindertide", message = "UI/MailThankYou_Info_01", reward = new(new StackableItemData(ItemInfo.ItemID.gold, 500)) });
        for (int i = 0; i < 200; i++)
            save.inventoryData.equipments.Add(new(ItemInfo.ItemID.Equipment_Weapon_00, Rarity.Rare) { id = $"{i}", substats = [new(), new(), new()] });
        return save;
    }

    private sealed class Filler
    {
        public int Count { get; private set; }

        public object Make(Type type, int depth)
        {
            Count++;
            if (type == typeof(string))
                return $"text {Count}";
            if (type == typeof(bool))
                return true;
            if (type == typeof(DateTime))
                return new DateTime(2030, 1, 1).AddSeconds(Count);
            if (type.IsEnum)
                return Enum.GetValues(type).GetValue(Count % Enum.GetValues(type).Length);
            if (type.IsPrimitive)
                return Convert.ChangeType(type == typeof(float) || type == typeof(double) ? Count + 0.25 : Count, type);
            if (type.IsArray)
            {
                var array = Array.CreateInstance(type.GetElementType()!, 2);
                for (int i = 0; i < 2; i++)
                    array.SetValue(Make(type.GetElementType(), depth + 1), i);
                return array;
            }
            object record = Activator.CreateInstance(type);
            if (record is IList list)
            {
                for (int i = 0; i < 2 && depth < 9; i++)
                    list.Add(Make(type.GetGenericArguments()[0], depth + 1));
                return record;
            }
            if (record is IDictionary entries)
            {
                var of = type.GetGenericArguments();
                entries.Add(Make(of[0], depth + 1), Make(of[1], depth + 1));
                return record;
            }
            for (var place = type; place != typeof(object); place = place.BaseType)
            {
                foreach (var field in place!.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                {
                    if (SaveFormat.IsSaved(field) && depth < 9)
                        field.SetValue(record, Make(field.FieldType, depth + 1));
                }
            }
            return record;
        }
    }
}
