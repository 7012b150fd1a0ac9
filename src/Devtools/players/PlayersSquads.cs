using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>
/// What players have when they come to each map of the story, as "workshop fight career --keep" found it: battles are judged with
/// such squads. That command writes the table anew.
/// </summary>
public sealed class PlayersSquads : DataAsset
{
    public static PlayersSquads Instance => Assets.Load<PlayersSquads>("gallery/squads")!;

    /// <summary>For each player a line for each map.</summary>
    public List<List<string>> players = [];

    /// <summary>Each seed is the next player.</summary>
    /// <param name="map">From 0.</param>
    public PlayersSquad At(int map, int seed) => PlayersSquad.Read(players[seed % players.Count][map]);

    /// <summary>When the player's ship has this level, or the last one.</summary>
    public PlayersSquad WithLevel(int level, int seed) =>
        players[seed % players.Count].Select(PlayersSquad.Read).FirstOrDefault(squad => squad.Level >= level) ?? At(StoryCatalogue.MapCount - 1, seed);

    /// <summary>The table's text, for those who came to the end.</summary>
    public static string Write(IEnumerable<IReadOnlyList<string>> players) =>
        $$"""
        // What players had when they came to each map of the story, a list for each player. Written by "workshop fight career --keep".
        {
          "class": "PlayersSquads",
          "players": [
        {{string.Join(",\n", players.Where(maps => maps.Count == StoryCatalogue.MapCount).Select(maps => $"    [\n{string.Join(",\n", maps.Select(squad => $"      \"{squad}\""))}\n    ]"))}}
          ]
        }

        """;

    public override IEnumerable<string> Problems() => players.Where(maps => maps.Count != StoryCatalogue.MapCount).Select(maps => $"a player has squads for {maps.Count} maps");
}

/// <summary>A ship with its drones and gear, as a line: "Hushfeather:116:9:22111 Mint:50:5 Rook:50:5 104:1:2 207:0:3".</summary>
/// <param name="Skills">Levels of the special skill and the others, a digit each; what is missing has level 1.</param>
/// <param name="Gear">How good a piece is; what it has besides is drawn anew.</param>
public sealed record PlayersSquad(
    IMountInfo.MountType Ship, int Level, int Stars, string Skills, List<(IPetInfo.PetType Kind, int Level, int Stars)> Drones, List<(ItemInfo.ItemID Kind, int Level, Rarity Rarity)> Gear)
{
    /// <summary>What the player flies now.</summary>
    public static PlayersSquad Now
    {
        get
        {
            var ship = DataManager.Instance.mountData.currentMountDetail;
            var drones = DataManager.Instance.petData;
            return new(
                ship.mountType, ship.level, ship.levelEvolution, string.Concat(ship.levelSkills).TrimEnd('1'),
                [.. new[] { drones.currentPetOnLeftDetail, drones.currentPetOnRightDetail }.OfType<PetDetail>().Select(drone => (drone.petType, drone.level, drone.levelEvolution))],
                [.. ship.WornEquipment.Select(piece => (piece.infoId, piece.level, piece.rarity))]);
        }
    }

    public static PlayersSquad Read(string line)
    {
        string[][] words = [.. line.Split(' ').Select(word => word.Split(':'))];
        var roster = Roster.Instance;
        var (drones, gear) = (words.Skip(1).Where(word => char.IsLetter(word[0][0])), words.Skip(1).Where(word => char.IsDigit(word[0][0])));
        return new(
            (IMountInfo.MountType)Array.Find(roster.Ships, ship => ship.Name == words[0][0])!.Type, Number(words[0][1]), Number(words[0][2]), words[0].ElementAtOrDefault(3) ?? "",
            [.. drones.Select(word => ((IPetInfo.PetType)Array.Find(roster.Drones, drone => drone.Name == word[0])!.Type, Number(word[1]), Number(word[2])))],
            [.. gear.Select(word => ((ItemInfo.ItemID)Number(word[0]), Number(word[1]), (Rarity)Number(word[2])))]);

        static int Number(string word) => int.Parse(word, CultureInfo.InvariantCulture);
    }

    /// <summary>The player flies it from now on.</summary>
    public void Board()
    {
        var save = DataManager.Instance;
        var ship = save.mountData.currentMountDetail;
        if (ship.mountType != Ship)
        {
            save.mountData.listMountDetail.RemoveAll(other => other.mountType == Ship);
            save.mountData.listMountDetail.Add(ship = new() { mountType = Ship });
        }
        (ship.hasSummoned, ship.level, ship.levelEvolution) = (true, Level, Stars);
        save.mountData.currentMountDetail = ship;
        for (int i = 0; i < Skills.Length; i++)
            ship.levelSkills[i] = Skills[i] - '0';
        foreach (var skill in ship.activeSkills)
            skill.level = ship.levelSkills[skill.myIndex];
        foreach (var skill in ship.passiveSkills)
            skill.level = ship.levelSkills[skill.myIndex];
        Equip(ship);
    }

    /// <summary>Its drones and gear go with another ship.</summary>
    public void Equip(MountDetail ship)
    {
        var save = DataManager.Instance;
        var drones = Drones.ConvertAll(drone => save.petData.AddNewPetCheckNull(drone.Kind, drone.Stars, drone.Level));
        (save.petData.currentPetOnLeftDetail, save.petData.currentPetOnRightDetail) = (drones.ElementAtOrDefault(0), drones.ElementAtOrDefault(1));
        foreach (var (kind, level, rarity) in Gear)
        {
            var piece = UtilitiesForWebserviceOffline.CreateNewEquipmentDetail(kind, rarity, null)!;
            while (piece.level < level)
                piece.GainLevel();
            save.inventoryData.AddEquipment(piece, null);
            ship.EquipEquipmentWithOutCheckDps(piece, isLeft: ship.GetEquipmentAt(ItemInfo.ItemTypeForId(kind), isLeft: true) is "" or "-1");
        }
        ship.ValidateData();
    }

    public override string ToString() => string.Join(' ', [
        $"{Roster.Instance.ShipOf(Ship)!.Name}:{Level}:{Stars}{(Skills == "" ? "" : ":" + Skills)}",
        .. Drones.Select(drone => $"{Array.Find(Roster.Instance.Drones, entry => entry.Type == (int)drone.Kind)!.Name}:{drone.Level}:{drone.Stars}"),
        .. Gear.Select(piece => $"{(int)piece.Kind}:{piece.Level}:{(int)piece.Rarity}")]);
}
