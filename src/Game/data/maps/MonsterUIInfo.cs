using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>How the screens show the enemies of a map.</summary>
public class MonsterUIInfo : DataAsset
{
    public List<MonsterInfoItem> monsterInfos = [];

    public MonsterInfoItem? FindByMonsterID(IEnemyController.TypeEnemy monsterType) => monsterInfos.Find(monster => monster.monsterType == monsterType);

    public override IEnumerable<string> Problems()
    {
        var flaws = new Flaws();
        foreach (var monster in monsterInfos)
            flaws.Expect(Assets.Exists<Picture>(monster.avatarPath), $"{monster.monsterType} has no picture \"{monster.avatarPath}\"");
        return flaws;
    }
}

public class MonsterInfoItem
{
    public bool isBoss;
    public IEnemyController.TypeEnemy monsterType;
    public ICharacterController.Element element;
    public string nameTerm = "";

    [PathOf<Picture>]
    public string avatarPath = "";

    [PathOf<Picture>]
    public string bigAvatarPath = "";

    public string Name => Terms.Get(nameTerm);

    public Picture? avatar => Assets.Load<Picture>(avatarPath);

    /// <summary>In the colours of an element; faces that are the same in all of them, and others without one, stay as they are.</summary>
    public Picture? AvatarOf(ICharacterController.Element other) =>
        other == default || !avatarPath.Contains('@') ? avatar : Assets.Load<Picture>($"{avatarPath[..avatarPath.IndexOf('@')]}@{other}");

    public Picture? bigAvatar => Assets.Load<Picture>(bigAvatarPath == "" ? avatarPath : bigAvatarPath);
}

public partial class GameInformation
{
    public MonsterUIInfo monsterInfos => Assets.Load<MonsterUIInfo>("DataObject/Monster/Portraits")!;
}
