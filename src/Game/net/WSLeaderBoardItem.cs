/*
 * Describes a player on a leaderboard: identity, score, ship, drones, equipment and frame. Rows
 * are either filled from a reply, where the text setters turn times into DateTime fields, or built
 * by OfPlayer from the current save. The place on the board is not known here:
 * WSBaseLeaderboardResponse sorts the rows and sets the rank and its change. The defaults stand
 * for an empty drone side, a first ship at level 1 and a frame without an end.
 */
using System.Globalization;
using System.Text.Json.Serialization;

namespace Cindertide.Game.Drovemark;

/// <summary>One row of a leaderboard: a player with the squad that reached the score.</summary>
public partial class WSLeaderBoardItem
{
    /// <summary>On a side without a drone.</summary>
    public const IPetInfo.PetType NoDrone = (IPetInfo.PetType)(-1);

    /// <summary>Universal time. Who reached a score first stands before others with the same.</summary>
    public DateTime updatedAtTime;

    public string name = "";

    /// <summary>Where the portrait of a social account lies.</summary>
    public string avatar = "";

    /// <summary>The chosen portrait: an address, or the id of one that every player has.</summary>
    public string currentSelectingAvatar = "";

    [Limits(0, float.MaxValue)]
    public float score;
    public string playerId = "";
    public int level;

    public IMountInfo.MountType pombrelType = IMountInfo.MountType.Pombrel_00;
    public int pombrelLevelEvolution = 1;
    public int pombrelLevel = 1;

    /// <summary>
    /// NoDrone and the two -1 levels belong together; a side that has a drone must replace all
    /// three.
    /// </summary>
    public IPetInfo.PetType leftPetType = NoDrone;
    public int leftPetLevelEvolution = -1;
    public int leftPetLevel = -1;
    public IPetInfo.PetType rightPetType = NoDrone;
    public int rightPetLevelEvolution = -1;
    public int rightPetLevel = -1;

    public List<WSLeaderboardEquipment>? weapons;
    public List<WSLeaderboardEquipment>? hats;
    public List<WSLeaderboardEquipment>? jewels;

    public int vipLevel;
    public FrameId frameId;
    public League currentSeasonLeague = League.Trainers_I;
    public int trophies = 1000;

    /// <summary>When the frame's hire ends.</summary>
    public DateTime frameExpireTimeLocal = DateTime.MaxValue;

    public string fbId = "";
    public bool canReceiveStamina;
    public bool canRequestHelp;

    /// <summary>From 1.</summary>
    public int rank;

    public bool isRankChanged;

    /// <summary>Below 0 for a better place.</summary>
    public int rankChangedValue;

    public string pombrelDetail = "", leftPetDetail = "", rightPetDetail = "", weaponDetail = "", hatDetail = "", jewelDetail = "";

    /// <summary>As the service tells it.</summary>
    public string updatedAt
    {
        // Only a setter: the parsed value is kept in updatedAtTime. Text without a zone is taken
        // as universal, and 12:00+02:00 becomes 10:00. Text that can't be parsed leaves the
        // earlier value.
        set
        {
            if (DateTime.TryParse(value, CultureInfo.InvariantCulture, DateTimeStyles.AllowWhiteSpaces | DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal, out var date))
                updatedAtTime = date;
        }
    }

    public string frameExpireTime
    {
        set
        {
            // Unlike updatedAt, this gives local time: text with an offset is converted to the
            // device's zone, and text without one is kept as written. If parsing fails on a new
            // row, the end stays at MaxValue and the frame doesn't run out.
            if (DateTime.TryParse(value, CultureInfo.InvariantCulture, out var date))
                frameExpireTimeLocal = date;
        }
    }

    public string AvatarToGet => string.IsNullOrEmpty(currentSelectingAvatar) ? avatar : currentSelectingAvatar;

    /// <summary>
    /// Depends on whose save is loaded, so it is worked out at each reading and kept out of the
    /// JSON.
    /// </summary>
    [JsonIgnore]
    public bool isMe => playerId == DataManager.Instance.playerData.userId;

    /// <summary>
    /// A hire that ends at this very moment no longer counts.
    /// </summary>
    [JsonIgnore]
    public bool isFrameAvailable => frameId != FrameId.None && frameExpireTimeLocal > DateTimeHelper.Instance.GetTimeNow();

    /// <summary>The player as they are now.</summary>
    public static WSLeaderBoardItem OfPlayer(float score)
    {
        var save = DataManager.Instance;
        var player = save.playerData;
        // Rank stays 0, trophies stay 1000 and updatedAtTime stays at its default; a caller that
        // needs them must set them.
        var row = new WSLeaderBoardItem
        {
            name = player.name,
            avatar = player.avatarUrl,
            currentSelectingAvatar = player.CurrentSelectingAvatar,
            score = score,
            playerId = player.userId,
            level = player.level,
        };
        if (save.frameData.frames.Find(frame => frame.isEquipped) is { } worn)
        {
            row.frameId = worn.id;
            // A frame that isn't hired keeps the default end, MaxValue, and so stays available.
            if (worn.availableState == FrameAvailableState.Hired)
                row.frameExpireTimeLocal = worn.expiredDate;
        }
        // Without a current ship the row keeps the first type at level 1, and its equipment lists
        // stay null.
        if (save.mountData.currentMountDetail is { } ship)
        {
            (row.pombrelType, row.pombrelLevelEvolution, row.pombrelLevel) = (ship.mountType, ship.levelEvolution, ship.level);
            row.weapons = Worn(ship.cacheListWeapon);
            row.hats = Worn(ship.cacheListClothes);
            row.jewels = Worn(ship.cacheListJewelry);
        }
        // An empty side is skipped, which leaves NoDrone and the -1 levels in place.
        if (save.petData.currentPetOnLeftDetail is { } left)
            (row.leftPetType, row.leftPetLevelEvolution, row.leftPetLevel) = (left.petType, left.levelEvolution, left.level);
        if (save.petData.currentPetOnRightDetail is { } right)
            (row.rightPetType, row.rightPetLevelEvolution, row.rightPetLevel) = (right.petType, right.levelEvolution, right.level);
        return row;
    }

    /// <summary>
    /// A shallow copy: numbers and texts are its own, but the equipment lists are shared, so a
    /// change inside one shows in both rows.
    /// </summary>
    public WSLeaderBoardItem Clone() => (WSLeaderBoardItem)MemberwiseClone();

    /// <summary>
    /// Empty slots are kept as entries of -1, so that positions hold: an empty slot followed by a
    /// piece of level 3 gives two entries with levels -1 and 3. A null list stays null.
    /// </summary>
    private static List<WSLeaderboardEquipment>? Worn(List<EquipmentItemData?> pieces) =>
        pieces?.ConvertAll(piece => piece == null ? new WSLeaderboardEquipment() : new() { equipmentType = (int)piece.infoId, rarity = (int)piece.rarity, level = piece.level });
}

/// <summary>All -1 for an empty slot.</summary>
public class WSLeaderboardEquipment
{
    public int equipmentType = -1;
    public int rarity = -1;
    public int level = -1;
}
