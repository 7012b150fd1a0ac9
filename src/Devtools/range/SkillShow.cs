/*
 * Runs one entry of All in a battle and starts over for every change. OnCreated looks up the name
 * kept in Choice and has ShootingRange.Prepare write the plan's squad into the save; OnStarted
 * then adds the range to the battle, so this order must stay. A button from ShowList or a number
 * key goes through Choose, which alters Choice and opens the current scene again. Choice is held
 * by World, and so carries the selection over to the next round.
 */
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>The range with one drone, skill, weapon or super shot at work. The buttons list them all by name, the keys 1 to 5 set the level of a skill.</summary>
public sealed class SkillShow : Component
{
    private Template button;
    private SceneObject list;
    private Text title;
    private Text about;
    private ShootingRange range;
    private string shown;

    private sealed class Choice
    {
        public string Name = "Fireball";
        public int Level = 3;
    }

    /// <summary>One of "Special", "Ship", "Bonus" and "Weapon", or the element of drones.</summary>
    public void ShowList(string kind)
    {
        // Read before the next line overwrites both: the same kind again closes the list, another
        // kind keeps it open with new buttons.
        bool isOpen = list.Active && shown == kind;
        (list.Active, shown) = (!isOpen, kind);
        foreach (var old in list.Children.ToArray())
            old.Destroy();
        foreach (var (_, name, _, _) in All().Where(entry => entry.Kind == kind))
        {
            var made = button.Instantiate<Button>(list);
            made.Caption = made.Object.Name = name;
            made.Click = () => Choose(choice => choice.Name = name);
        }
    }

    protected override void OnCreated()
    {
        Pools.DespawnAll();
        // First throws if no entry has the name, and takes the earliest in the order of All if
        // several share it.
        var (_, name, text, plan) = All().First(entry => entry.Name == World.Get<Choice>().Name);
        bool isSkill = plan.Special != "" || plan.Skill != IPassiveSkillInfo.Type.Unknown;
        int level = World.Get<Choice>().Level;
        range = ShootingRange.Prepare(plan with { SkillLevel = level });
        (title.Content, about.Content) = (isSkill ? $"{name} {level}" : name, text);
    }

    protected override void OnStarted() => GamePlayManager.Current.Object.Add(range);

    protected override void OnFrame()
    {
        var input = World.Get<Input>();
        for (int i = 0; i < Assets.Load<SkillSheet>("skills")!.levels; i++)
        {
            // Choose runs the change at once, so i still belongs to this key: key 3 is i = 2 and
            // sets level 3.
            if (input.IsPressed(Key.D1 + i))
                Choose(choice => choice.Level = i + 1);
        }
    }

    private void Choose(Action<Choice> change)
    {
        change(World.Get<Choice>());
        OpenScene.Go(Scenes.Current);
    }

    private static IEnumerable<(string Kind, string Name, string Text, RangePlan Plan)> All()
    {
        var sheet = Assets.Load<SkillSheet>("skills");
        foreach (var line in sheet!.active)
            yield return ("Special", line.name, line.FullAbout, RangePlan.ForSpecial(line.Key));
        foreach (var line in sheet.ship.Concat(sheet.shared))
            yield return (sheet.ship.Contains(line) ? "Ship" : "Bonus", line.name, line.FullAbout, RangePlan.For(line.type));
        foreach (var stat in Assets.Load<EquipmentSheet>("equipment")!.stats.Where(stat => Assets.Exists<Template>("battle/weapons/" + stat.id)))
        {
            float value = stat.max;
            // The id loses its first five characters, the length of "Shoot", whatever they are.
            yield return ("Weapon", stat.id.ToString()["Shoot".Length..], string.Format(stat.text, value), new() { Stat = new() { id = stat.id, value = value }, HoldsFire = true });
        }
        foreach (var drone in Assets.Load<Roster>("roster")!.Drones)
            yield return (drone.Element.ToString(), drone.Name, DroneCatalogue.AttackOf(drone).about, RangePlan.For((IPetInfo.PetType)drone.Type));
        yield return ("Weapon", "Mini ultimate", "A burst of seeking fireballs", RangePlan.MiniUltimate);
        // Goes by the numeric order of the enum; SuperShot itself is left out, as it gets an entry
        // for each ship below.
        for (var weapon = TypePowerUp.ThunderBall; weapon < TypePowerUp.SuperShot; weapon++)
            yield return ("Weapon", "Pickup " + weapon, "A weapon for a while", RangePlan.For(weapon));
        foreach (var ship in Assets.Load<Roster>("roster")!.Ships)
            yield return ("Weapon", "Super " + ship.Name, "The ship's super shot", RangePlan.For(TypePowerUp.SuperShot, (IMountInfo.MountType)ship.Type));
    }
}
