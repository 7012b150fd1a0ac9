/*
 * Sets the drop of EquipFlight: 50 far, in a time of 0.5.
 */
namespace Cindertide.Devtools;

public sealed class EquipmentAnimHelper : EquipFlight
{
    protected override float DropTime => 0.5f;

    protected override float DropDistance => 50;
}
