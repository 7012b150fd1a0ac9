using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;

namespace Cindertide.Game.Drovemark;

/// <summary>
/// Named sources of chance that go on after a restart: how far each has come is saved together with what it brought. Whoever
/// closes the game, or ends it by force, meets the same draws again, and no others.
/// </summary>
public class RandomProvider
{
    public class RandomAndId
    {
        public string id = "";
        public ulong state;

        [NotSaved] private Random? random;

        public Random Random => random ??= new Source(this);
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

    private List<RandomAndId> randomAndIds = [];

    /// <summary>A new source begins with the device, its name and the day.</summary>
    public Random GetOrCreateNewRandomObject(string randomId)
    {
        var found = randomAndIds.Find(entry => entry.id == randomId);
        if (found == null)
        {
            int seed = unchecked(StableHash(DeviceInfo.UniqueIdentifier) + StableHash(randomId) + DateTimeHelper.Instance.GetTimeNow().DayOfYear);
            randomAndIds.Add(found = new() { id = randomId, state = (uint)seed });
        }
        return found.Random;
    }

    private static int StableHash(string text) =>
        string.IsNullOrEmpty(text) ? 0 : BinaryPrimitives.ReadInt32LittleEndian(SHA256.HashData(Encoding.UTF8.GetBytes(text)));

    /// <summary>A generator whose whole state is one number (SplitMix64).</summary>
    private sealed class Source(RandomAndId place) : Random
    {
        public override int Next() => (int)(Sample() * int.MaxValue);

        public override void NextBytes(byte[] buffer) => NextBytes(buffer.AsSpan());

        public override void NextBytes(Span<byte> buffer)
        {
            foreach (ref byte part in buffer)
                part = (byte)Next(256);
        }

        protected override double Sample()
        {
            ulong mixed = place.state += 0x9E3779B97F4A7C15;
            mixed = (mixed ^ (mixed >> 30)) * 0xBF58476D1CE4E5B9;
            mixed = (mixed ^ (mixed >> 27)) * 0x94D049BB133111EB;
            return ((mixed ^ (mixed >> 31)) >> 11) * (1.0 / (1ul << 53));
        }
    }
}
