using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>
/// A battle that begins with its boss. Buttons order each of his attacks and hurt him, and "Others" brings any other boss or
/// guardian; nothing hurts the ship.
/// </summary>
public sealed class BossShow : Component
{
    public string wave = "battle/waves/boss/boss01";

    /// <summary>Of the story, from 0.</summary>
    public int map = 4;

    /// <summary>The others: fighters, or waves that are there already.</summary>
    public string folder = "battle/bosses";

    /// <summary>The page that begins again with another one.</summary>
    public string scene = "";

    private Template button;
    private SceneObject others;
    private SceneObject buttons;
    private IBossController boss;

    public void Hurt()
    {
        IEnemyController? hurt = boss?.Bodies.Count > 0 ? boss.Bodies[0] : boss;
        hurt?.SetUpHit(new() { isInstalled = true, valueDetail = { damageBasic = boss!.maxHp / 10 } }, hurt.Object.Position);
    }

    public void Heal()
    {
        boss?.TakeDamage(null, -boss.maxHp / 10);
        boss?.PlayAnimIncreaseHP();
    }

    public void Fell() => boss?.SetUpDie();

    public void ShowOthers()
    {
        others.Active = !others.Active;
        if (others.Children.Count > 0)
            return;
        foreach (var template in Assets.LoadFolder<Template>(folder).Where(template => template.Get<IBossController>() != null || template.Get<WaveController>() != null))
        {
            var made = button.Instantiate<Button>(others);
            made.Caption = made.Object.Name = template.Name;
            made.Click = () =>
            {
                World.Get<Choice>().Wave = template.Get<WaveController>() != null ? template.Path : "battle/waves/boss/" + template.Name;
                OpenScene.Go(scene);
            };
        }
    }

    protected override void OnCreated()
    {
        wave = World.Get<Choice>().Wave ?? wave;
        BattleSetup.Story(map, level: Assets.Load<StorySheet>("story")!.FittingLevel(map), drones: [IPetInfo.PetType.Pet_01, IPetInfo.PetType.Pet_02]);
        var stages = DataManager.Instance.storyModeData.mapInfoSelected!.mapDetail.listStagesInfo;
        (stages[0].numWaveToFightBoss, stages[0].pathWaveBoss) = (1, wave);
    }

    protected override void OnFrame()
    {
        var battle = GamePlayManager.instance;
        if (battle?.Mount is not { canTouch: true } ship)
            return;
        ship.Protect(IMountController.Protection.Scripted);
        // Whoever is chosen, they would be the words of the map's own boss.
        if (Dialogue_Manager.isShow)
            Dialogue_Manager.HideDialogueList();
        if (battle.currentState == GamePlayManager.State.buyConsumableItem)
            ship.myCallbackManager.RaiseFirstTouch();
        if (boss != null || battle.enemyContainer.listEnemies.Find(enemy => enemy.isBoss) is not IBossController found)
            return;
        boss = found;
        foreach (var skill in boss.Skills.Where(static skill => skill.title != ""))
        {
            var made = button.Instantiate<Button>(buttons);
            made.Caption = made.Object.Name = skill.title;
            made.Click = () => boss.Order(skill);
        }
    }

    private sealed class Choice
    {
        public string Wave;
    }
}
