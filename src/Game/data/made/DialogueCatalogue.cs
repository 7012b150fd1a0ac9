/*
 * Turns the sheet of dialogues into dialogue lists and into the texts that they show. Make builds
 * the list that a path names, and Paths tells which lists there are. A line's message holds only a
 * term, and Texts supplies the words for it, so both take their keys from KeyOf and count the
 * lines alike.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The author's lines of assets/data/dialogues.json.</summary>
public sealed class DialogueSheet : DataAsset
{
    public Dictionary<string, Speaker> speakers = [];

    /// <summary>By name: { "pell": "There you are!" }, each line under its speaker.</summary>
    public Dictionary<string, List<Dictionary<string, string>>> lists = [];

    public sealed class Speaker
    {
        /// <summary>A term.</summary>
        public string name = "";

        public Picture picture;

        /// <summary>Friends stand at the lower left, all others at the upper right.</summary>
        public bool isFriend;
    }
}

/// <summary>Makes the dialogue lists and their texts from the sheet.</summary>
public sealed class DialogueCatalogue : IAssetSource
{
    private const string Folder = "DataObject/Dialogues/", TermFolder = "Dialogue";

    private static DialogueSheet Sheet => Assets.Load<DialogueSheet>("dialogues")!;

    public object? Make(Type type, string path)
    {
        // Paths offers the lists as plain DataAsset, so that type is accepted beside the exact
        // one. A path outside the folder gives null whatever the type.
        if (type != typeof(DataDialogueList) && type != typeof(DataAsset) || !path.StartsWith(Folder, StringComparison.Ordinal))
            return null;
        string name = path[Folder.Length..];
        // An unknown name gives null. A list "intro" of two lines gets the messages
        // "Dialogue/intro_1" and "Dialogue/intro_2".
        return Sheet.lists.TryGetValue(name, out var lines) ? new DataDialogueList { listDialogue = [.. lines.Select((line, i) => Make(name, i, line))] } : null;
    }

    public IEnumerable<string> Paths(Type type) => type == typeof(DataAsset) ? Sheet.lists.Keys.Select(static name => Folder + name) : [];

    public IEnumerable<KeyValuePair<string, string>> Texts(string folder) =>
        folder == TermFolder ? Sheet.lists.SelectMany(static list => list.Value.Select((line, i) => new KeyValuePair<string, string>(KeyOf(list.Key, i), line.Values.Single()))) : [];

    /// <summary>
    /// Counts from 1, so index 0 of "intro" becomes "intro_1". Inserting a line in the sheet shifts
    /// the keys of those after it.
    /// </summary>
    private static string KeyOf(string list, int line) => $"{list}_{line + 1}";

    private static Dialogue Make(string list, int index, Dictionary<string, string> line)
    {
        // The only key of a line is its speaker. Single throws unless there is exactly one, and
        // the lookup throws for a speaker that the sheet does not list.
        var speaker = Sheet.speakers[line.Keys.Single()];
        return new()
        {
            spriteAvatar = speaker.picture,
            name = speaker.name,
            message = $"{TermFolder}/{KeyOf(list, index)}",
            avatarPosition = speaker.isFriend ? Dialogue.AvatarPosition.Left : Dialogue.AvatarPosition.Right,
            dialogPosition = speaker.isFriend ? Dialogue.DialogPosition.Bottom : Dialogue.DialogPosition.Top,
        };
    }
}
