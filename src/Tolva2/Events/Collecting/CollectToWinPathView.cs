using System.Globalization;
using Tolva2.Presentation;
using Tolva2.Skins;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Events;

/// <summary>
/// A large island with a path from goal to goal. The player's character stands on the path, and moves on with each object that it
/// has collected.
/// </summary>
public sealed class CollectToWinPathView : FullWidthElement
{
    const int PointsPerGoal = 24;

    /// <summary>Width of a window, relative to its height, from which on the path leads from left to right.</summary>
    const float MinWideAspect = 1.5f;
    const float FigureSize = 160;
    const float FigureY = -5;
    const float CountY = -98;

    /// <summary>How far the path swings out where it turns back. The higher it is, the rounder are the turns.</summary>
    const float TurnLength = 430;

    /// <summary>How much larger the last goal is than the others.</summary>
    const float LastGoalScale = 1.25f;

    static readonly Layout WideLayout = new(
        IsWide: true,
        new(2000, 1105),
        IslandY: -120,
        new(40, 40, 40, 45),
        [new(-810, -40), new(-430, -150), new(-10, 30), new(400, -150), new(745, 0)],
        [1, 1, 1, 1, 1]
    );

    static readonly Layout TallLayout = new(
        IsWide: false,
        new(1080, 1540),
        IslandY: -140,
        new(0, 150, 0, 215),
        [new(-290, -350), new(130, -365), new(-150, -125), new(150, 110), new(-110, 340)],
        [1, 1, -1, 1, -1]
    );

    readonly List<CollectToWinPrizeBubbleView> _bubbles = [];

    readonly Element _content;
    readonly IslandView _island;
    readonly Element _stops;
    readonly CollectToWinPathVisual _path;
    readonly Element _player;
    readonly CharacterFigure _figure;
    readonly PillLabel _countPill;
    readonly Image _countIcon;
    readonly Label _countLabel;
    readonly Image _hintIcon;
    CollectToWinThemeModel? _theme;
    Layout _layout = TallLayout;
    float _count;

    /// <param name="heading">Element with the name of the event. It stands above the island.</param>
    public CollectToWinPathView(UiKit kit, IslandView island, Element heading, int goalCount)
        : base("Path")
    {
        var path = new Element("Way");
        _path = path.Object.Add(new CollectToWinPathVisual());
        _stops = kit.Layers(path.On(Middle));
        for (var i = 0; i < goalCount; i++)
        {
            _bubbles.Add(new CollectToWinPrizeBubbleView(kit));
            _stops.Add(_bubbles[i]);
        }
        _countPill = kit.PillLabel("", Palette.Ink, 68);
        _countPill.Add(_countIcon = kit.Icon(Icons.Gift, 56));
        _countPill.Add(_countLabel = kit.PlainText("", TextStyles.Numbers with { Size = 50 }));
        _player = kit.Layers(
            _figure = new CharacterFigure(FigureSize) { OutlineColour = Colour.White }.On(
                Middle,
                y: FigureY
            ),
            _countPill.On(Middle, y: CountY)
        );
        _stops.Add(_player);
        var hint = kit.HorizontalPanel(
            660,
            _hintIcon = kit.Icon(Icons.Gift, 84),
            kit.Text("Collecting/Hint", TextStyles.Strong with { Size = 44 }, 488, 94)
        );
        _content = kit.Layers(heading.At(Top), _island = island, _stops, hint.At(Bottom));
        Add(_content);
        FitToWindow();
    }

    public IReadOnlyList<CollectToWinPrizeBubbleView> Bubbles => _bubbles;

    public void Show(CollectToWinThemeModel theme)
    {
        _theme = theme;
        _hintIcon.Picture = _countIcon.Picture = theme.CollectibleIcon;
        _path.TrailColour = theme.Colour;
        _path.PathColour = theme.Path;
        _figure.Skin = ServiceController.Get<SkinController>().GetCurrentSkin();
        Arrange();
    }

    /// <summary>Puts the player's character on the path.</summary>
    /// <param name="progress">Part of the path that the player has covered, from 0 to 1.</param>
    /// <param name="count">Number of collected objects. Fractions occur during an animation, and are rounded up.</param>
    public void SetProgress(float progress, float count)
    {
        _count = count;
        _path.Progress = progress;
        _player.On(Middle, _path.PlayerPosition.X, _path.PlayerPosition.Y);
        _countLabel.Text = ((int)MathF.Ceiling(count)).ToString(CultureInfo.InvariantCulture);
    }

    public Tween AnimateProgress(float progress, int count, float seconds)
    {
        var (from, fromCount) = (_path.Progress, _count);
        return Tweens
            .FromTo(0, 1, seconds, share =>
                SetProgress(
                    float.Lerp(from, progress, share),
                    float.Lerp(fromCount, count, Math.Min(1, share))
                )
            )
            .Ease(Ease.InOutSine)
            .WithTarget(this)
            .On(TimeSource.Unscaled);
    }

    protected override void OnResized()
    {
        var layout = Width >= MinWideAspect * Camera.CanvasSize.Y ? WideLayout : TallLayout;
        var (size, margin) = (layout.Size, layout.Margin);
        var scale = Math.Min(
            (Width - margin.Left - margin.Right) / size.X,
            (Height - margin.Top - margin.Bottom) / size.Y
        );
        _content.SetSize(size);
        _content.On(Middle, y: (margin.Bottom - margin.Top) / 2);
        _content.Object.LocalScale = new(scale);
        if (_layout == layout)
            return;
        _layout = layout;
        Arrange();
    }

    /// <summary>Places everything on the island. In Arabic, for example, the path is mirrored.</summary>
    void Arrange()
    {
        if (_theme is null)
            return;
        _island.Show(
            Island.MakeSeasonal(_theme.Id, _theme.Ground, _theme.GroundSide, _layout.IsWide)
        );
        _island.On(Middle, y: _layout.IslandY);
        _stops.On(Middle, y: _layout.IslandY);
        var path = _layout.MakePath(_bubbles.Count);
        if (Fonts.IsRightToLeft)
            path = Array.ConvertAll(path, point => point with { X = -point.X });
        _path.SetPath(path);
        for (var i = 0; i < _bubbles.Count; i++)
        {
            var scale = i == _bubbles.Count - 1 ? LastGoalScale : 1;
            _bubbles[i].StandOn(path[(i + 1) * PointsPerGoal], scale);
        }
        SetProgress(_path.Progress, _count);
    }

    /// <summary>Where everything is in a tall or in a wide window.</summary>
    /// <param name="Size">Size of the whole content. It is scaled to fit into the window, without the margin.</param>
    /// <param name="IslandY">Height of the island's middle above the middle of the content.</param>
    /// <param name="Stops">The start and the goals, relative to the middle of the island.</param>
    /// <param name="Directions">For each stop, whether the path passes it to the right (1) or to the left (-1).</param>
    sealed record Layout(
        bool IsWide,
        Vector2 Size,
        float IslandY,
        Insets Margin,
        Vector2[] Stops,
        int[] Directions
    )
    {
        public Vector2[] MakePath(int goalCount)
        {
            var path = new Vector2[goalCount * PointsPerGoal + 1];
            for (var i = 0; i < path.Length; i++)
            {
                var goal = Math.Min(i / PointsPerGoal, goalCount - 1);
                path[i] = GetPoint(goal, i / (float)PointsPerGoal - goal);
            }
            return path;
        }

        /// <summary>Returns a point of the Bézier curve between two stops.</summary>
        Vector2 GetPoint(int from, float t)
        {
            var (start, end) = (Stops[from], Stops[from + 1]);
            var (leaving, arriving) = (Directions[from], Directions[from + 1]);
            var length = leaving == arriving ? MathF.Abs(end.X - start.X) / 2 : TurnLength;
            var startHandle = start + new Vector2(length * leaving, 0);
            var endHandle = end - new Vector2(length * arriving, 0);
            var u = 1 - t;
            return start * (u * u * u)
                + startHandle * (3 * u * u * t)
                + endHandle * (3 * u * t * t)
                + end * (t * t * t);
        }
    }
}
