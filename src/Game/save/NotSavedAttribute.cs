namespace Cindertide.Game;

/// <summary>The save neither writes nor restores this field; a loaded object starts with what its construction gives.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class NotSavedAttribute : Attribute;
