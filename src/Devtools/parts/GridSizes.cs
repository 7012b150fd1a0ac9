using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>A grid of two columns whose rows share the height there is.</summary>
public sealed class CustomSizeGrid : Component
{
    private const float BODER_DISTANCE = 5;

    private float maxHeight = 200;
    private float minHeight = 200;
    private float height;

    public void CalculateSize()
    {
        var grid = Get<Grid>();
        int rows = Math.Max(1, (FBUtils.ChildCountActive(Object) + 1) / 2);
        float height = Math.Max(Math.Min(Object.Frame!.Height / rows, maxHeight), minHeight) - BODER_DISTANCE;
        grid!.CellSize = grid.CellSize with { Y = height };
    }

    protected override void OnStarted() => CalculateSize();

    /// <summary>A strip with an advert takes room, and gives it back.</summary>
    protected override void OnFrame()
    {
        if (Object.Frame!.Height == height)
            return;
        height = Object.Frame.Height;
        CalculateSize();
    }
}

/// <summary>Square cells that fill the width.</summary>
public sealed class AutoSquareGrid : Component
{
    private int columns = 3;
    private Vector2 spacing = new(10);
    private Vector2 padding = new(10);

    public void UpdateCellSize()
    {
        if (Get<Grid>() is not { } grid || Object.Frame is not { } frame || columns <= 0)
            return;
        grid.CellSize = new((frame.Width - spacing.X * (columns - 1) - 2 * padding.X) / columns);
        grid.Spacing = spacing;
        var free = new Vector2(MathF.Round(padding.X), MathF.Round(padding.Y));
        grid.Padding = new(free, free.X, free.Y);
    }

    protected override void OnCreated() => UpdateCellSize();
}

/// <summary>A single row that is not full stands in the middle.</summary>
public sealed class CustomGridAlignment : Component
{
    protected override void OnEnabled()
    {
        var grid = Get<Grid>()!;
        grid.Align = Object.Children.Count < grid.Columns ? Align.Center : Align.TopLeft;
    }
}

/// <summary>Cells as wide as the columns allow, in the proportions that they were made in.</summary>
public sealed class CustomGridLayout : Component
{
    private const int MostTallOffers = 4;

    private RectFrame? _rectContainer;
    private Grid? _gridContainer;
    private int _column = 3;

    /// <summary>Few offers grow to the container's height; many make the container as high as they are.</summary>
    private bool _isButtonOffer;

    /// <summary>The cells keep their height.</summary>
    private bool IgnoreY;

    /// <summary>Height to width.</summary>
    private float _scale;

    public void ResetSize() => StartRoutine(Resize());

    protected override void OnCreated()
    {
        _gridContainer ??= Get<Grid>();
        _rectContainer ??= Object.Frame;
        _scale = _gridContainer!.CellSize.Y / _gridContainer.CellSize.X;
    }

    protected override void OnEnabled() => ResetSize();

    /// <summary>A frame later, when the container has its own size.</summary>
    private IEnumerator Resize()
    {
        yield return null;
        float width = (_rectContainer!.Width - _gridContainer!.Spacing.X * (_column + 1)) / _column;
        var cell = new Vector2(width, width * _scale);
        if (_isButtonOffer)
        {
            if (FBUtils.ChildCountActive(_rectContainer.Object) > MostTallOffers)
                _rectContainer.Height = cell.Y;
            else if (cell.Y < _rectContainer.Height)
                cell = new(_rectContainer.Height / _scale, _rectContainer.Height);
        }
        _gridContainer.CellSize = IgnoreY ? _gridContainer.CellSize with { X = cell.X } : cell;
    }
}
