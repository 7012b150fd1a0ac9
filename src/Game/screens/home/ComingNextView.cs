using System.Numerics;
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

    // At full width, and beside a nest.
    private Vector2 place;
    private float width, widthOfWay;

    /// <summary>The closed one that is nearest. False when all of them are open.</summary>
    /// <param name="isNarrow">A nest stands at its left.</param>
    public bool Show(IEnumerable<HomeEntry> entries, bool isNarrow)
    {
        const float nest = 122;
        var (frame, bar) = (Object.Frame!, way.Object.Frame!);
        if (width == 0)
            (place, width, widthOfWay) = (frame.AnchoredPosition, frame.Size.X, bar.Size.X);
        float less = isNarrow ? nest : 0;
        frame.Size = frame.Size with { X = width - less };
        frame.AnchoredPosition = place with { X = place.X + less / 2 };
        bar.Size = bar.Size with { X = widthOfWay - less / 2 };
        bar.AnchoredPosition = bar.AnchoredPosition with { X = -35 - bar.Size.X / 2 };
        FitBefore(txtName);
        FitBefore(txtCondition);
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
        txtCount.Content = Markup.Share(reached, needed);
        return true;

        void FitBefore(Text text)
        {
            const float gap = 12;
            var line = text.Object.Frame!;
            float left = line.AnchoredPosition.X - line.Size.X / 2, room = frame.Size.X + bar.AnchoredPosition.X - bar.Size.X / 2 - gap - left;
            line.Size = line.Size with { X = room };
            line.AnchoredPosition = line.AnchoredPosition with { X = left + room / 2 };
        }
    }
}
