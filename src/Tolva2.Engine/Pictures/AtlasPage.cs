using SkiaSharp;

namespace Tolva2.Engine;

/// <summary>
/// A page of the atlas that is filled from the top. The lower edge of all drawings on it looks like a skyline made of steps. Each
/// new drawing goes to the highest place where it fits below that edge.
/// </summary>
sealed class AtlasPage(int size)
{
    /// <summary>The lower edge of all drawings on the page, from left to right without gaps.</summary>
    readonly List<Step> _steps = [new(0, size, 0)];

    readonly record struct Step(int Left, int Right, int Bottom);

    public BitmapTexture Texture { get; } = new(size, size);

    public bool IsEmpty => _steps is [{ Bottom: 0 }];

    public bool TryAllocate(int width, int height, out int x, out int y)
    {
        var best = -1;
        (x, y) = (0, size - height + 1);
        for (var i = 0; i < _steps.Count && _steps[i].Left + width <= size; i++)
            if (GetFirstFreeY(i, width) is var top && top < y)
            {
                best = i;
                x = _steps[i].Left;
                y = top;
            }
        if (best < 0)
            return false;
        AddSkylineStep(best, new(x, x + width, y + height));
        return true;
    }

    /// <summary>Returns the smallest y at which a drawing of this width fits, if it begins at the first step.</summary>
    int GetFirstFreeY(int firstStep, int width)
    {
        var (right, lowest) = (_steps[firstStep].Left + width, 0);
        for (var i = firstStep; i < _steps.Count && _steps[i].Left < right; i++)
            lowest = Math.Max(lowest, _steps[i].Bottom);
        return lowest;
    }

    void AddSkylineStep(int firstCoveredStep, Step step)
    {
        var end = firstCoveredStep;
        while (end < _steps.Count && _steps[end].Right <= step.Right)
            end++;
        _steps.RemoveRange(firstCoveredStep, end - firstCoveredStep);
        if (firstCoveredStep < _steps.Count)
            _steps[firstCoveredStep] = _steps[firstCoveredStep] with { Left = step.Right };
        _steps.Insert(firstCoveredStep, step);
    }

    public void Draw(int x, int y, int width, int height, Action<SKCanvas> draw)
    {
        using var surface = SkiaUtils.MakeSurface(Texture);
        var canvas = surface.Canvas;
        canvas.ClipRect(SKRect.Create(x, y, width, height));
        canvas.Translate(x, y);
        draw(canvas);
        // Uploads the empty gap below the drawing too, because texture filtering mixes it into the lower edge.
        Texture.MarkChanged(y, Math.Min(y + height + Atlas.GapPixels, size));
    }

    public void Clear()
    {
        _steps.Clear();
        _steps.Add(new(0, size, 0));
        Texture.Clear();
    }
}
