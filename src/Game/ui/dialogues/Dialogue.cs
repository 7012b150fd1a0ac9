using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One line that somebody says, and where the box stands.</summary>
public sealed class Dialogue
{
    public enum AvatarPosition
    {
        Left,
        Right,
    }

    public enum DialogPosition
    {
        Top,
        Bottom,
    }

    public Picture spriteAvatar;

    /// <summary>Terms of the speaker's name and of the line.</summary>
    public string name = "", message = "";

    public AvatarPosition avatarPosition;
    public DialogPosition dialogPosition = DialogPosition.Bottom;

    /// <summary>The boxes of the other row close; otherwise the one who spoke last stays, dimmed.</summary>
    public bool isDestroyLastDialogue;

    public string GetName => Terms.Get(name);

    public string GetMessage => Terms.Get(message);
}

/// <summary>What is said, line after line, and what is given afterwards.</summary>
public sealed class DataDialogueList : DataAsset
{
    public List<Dialogue> listDialogue = [];

    [MayBeEmpty]
    public List<MissionRewardInfo> rewards = [];
}
