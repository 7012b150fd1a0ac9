using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;
using Cindertide.Engine;

namespace Cindertide.Game.Drovemark;

/// <summary>
/// Named sources of chance. Each is seeded from the device, its name and the day, so that starting the game anew does
/// not draw the day's goods anew.
/// </summary>
public class RandomProvider
{
    public class RandomAndId
    {
        public string id;
        public Random random;
    }

    public const string ShopEgg = nameof(ShopEgg);
    public const string ShopEquipment = nameof(ShopEquipment);
    public const string DailyShop = nameof(DailyShop);
    public const string MailBoxNormalEgg = "mailBoxNormalEgg";
    public const string MailBoxLegendaryEgg = "mailBoxLegendaryEgg";
    public const string MailBoxNormalChest = "mailBoxNormalChest";
    public const string MailBoxLegendaryChest = "mailBoxLegendaryChest";
    public const string ShopSuperBonus = nameof(ShopSuperBonus);
    public const string ShopShipShardChest = nameof(ShopShipShardChest);

    /// <summary>Of a nest, from 1 to 8.</summary>
    public static string HatchEggSlot(int slot) => FormattableString.Invariant($"HatchEggSlot{slot}");

    private readonly List<RandomAndId> randomAndIds = [];
    private int dayOfYear;

    public void Init() => dayOfYear = World.Current.Clock.Device().DayOfYear;

    public Random GetOrCreateNewRandomObject(string randomId)
    {
        var found = randomAndIds.Find(entry => entry.id == randomId);
        if (found == null)
        {
            found = new() { id = randomId, random = new(unchecked(StableHash(DeviceInfo.UniqueIdentifier) + StableHash(randomId) + dayOfYear)) };
            randomAndIds.Add(found);
        }
        return found.random;
    }

    private static int StableHash(string text) =>
        string.IsNullOrEmpty(text) ? 0 : BinaryPrimitives.ReadInt32LittleEndian(SHA256.HashData(Encoding.UTF8.GetBytes(text)));
}
