/*
 * Turns contacts into calls. EventCollisionTrigger passes the other collider to its listeners in
 * the order of their list. ContactLamp has two methods that fit such lists, and colours its sprite
 * by a count.
 */
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Hands the contacts of its object on to whatever its template names.</summary>
public sealed class EventCollisionTrigger : Component
{
    private List<Action<Collider>> myTriggerEnterEvent = [], myTriggerExitEvent = [];

    protected override void OnContactEnter(Collider other) => myTriggerEnterEvent.ForEach(tell => tell(other));

    protected override void OnContactExit(Collider other) => myTriggerExitEvent.ForEach(tell => tell(other));
}

/// <summary>Lit while somebody is there.</summary>
public sealed class ContactLamp : Component
{
    private static readonly Color dark = Color.Parse("#3A3670");

    /// <summary>
    /// Two enter and one leaves: 2, then 1, still white; at 0 it goes dark.
    /// </summary>
    private int guests;

    public void Enter(Collider other) => Show(1);

    public void Leave(Collider other) => Show(-1);

    protected override void OnStarted() => Show(0);

    private void Show(int change) => Get<Sprite>()!.Color = (guests += change) > 0 ? Color.White : dark;
}
