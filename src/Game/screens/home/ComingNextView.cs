using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What opens next, and how far it is.</summary>
public sealed class ComingNextView : Component
{
    private Image icon;
    private Text txtName;
    private Text txtCondition;
    private Slider way;
    private Text txtCount;

    /// <summary>Says in a sentence what opens it.</summary>
    private Button button;

    /// <summary>The closed one that is nearest. False when all of them are open.</summary>
    public bool Show(IEnumerable<HomeEntry> entries)
    {
        var next = entries.Where(entry => entry.Exists && !entry.IsOpen).MinBy(entry => entry.Way.Needed - entry.Way.Reached);
        Object.Active = next != null;
        if (next == null)
            return false;
        var (reached, needed) = next.Way;
        icon.Picture = next.Icon;
        txtName.Content = next.Name;
        txtCondition.Content = next.WhatOpens;
        button.Click = next.Open;
        way.SetSilently((float)reached / needed);
        txtCount.Content = $"{reached}/{needed}";
        return true;
    }
}
