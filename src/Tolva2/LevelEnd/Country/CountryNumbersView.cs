using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>The numbers on a country that fills: how far it is, and what the match adds to it.</summary>
public sealed class CountryNumbersView : Element
{
    /// <summary>What was filled before has no number of its own as long as it is smaller.</summary>
    const float SmallestNumbered = 0.15f;

    const float MergeSeconds = 0.5f;
    const float GainSize = 72;
    const int LongestShare = 16;

    static readonly Vector2 NumberSize = new(110, 60);

    static readonly TextStyle Style = new()
    {
        Size = 82,
        Outline = Palette.Ink,
        OutlineWidth = 20,
        Drop = 6,
    };

    CountryView _country = null!;
    Label _share = null!;
    Label _gain = null!;
    float _from;
    float _to;
    float _growth = 1;

    public static CountryNumbersView Make(Kit kit, CountryView country)
    {
        var view = New<CountryNumbersView>("Numbers");
        view._country = country;
        view.Add(view._share = kit.Plain("", Style, 300));
        view.Add(view._gain = kit.Plain("", Style with { Size = GainSize }, 300));
        view._gain.Object.IsActive = false;
        country.Add(view);
        return view;
    }

    /// <param name="from">How far the country was filled before.</param>
    public void ShowGain(float from, float amount)
    {
        (_from, _to) = (from, Math.Min(1, from + amount));
        _gain.Text = $"+{Maths.Round(amount * 100)}";
        _ = _gain.PopIn();
        Place();
    }

    /// <summary>The country is one again, and has one number.</summary>
    public void HideGain()
    {
        _ = _gain.PopOut();
        _ = _share
            .GlideTo(_country.RoomNear(0.5f, _share.TextSize), MergeSeconds)
            .Ease(Ease.InOutCubic);
    }

    /// <summary>Only what was filled before, until something comes to it.</summary>
    public void Reset(float from)
    {
        _from = _to = from;
        _gain.Object.IsActive = false;
        Place();
    }

    protected override void OnUpdate()
    {
        if (_growth != _country.Growth)
            Place();
        ShowShare();
    }

    /// <summary>Each number stands on its own part of the country, the gain where it will have flowed.</summary>
    void Place()
    {
        Grow();
        ShowShare();
        _share.Object.IsActive = _from >= SmallestNumbered;
        var left = _country.RoomNear(_from / 2, NumberSize * _growth);
        var right = _country.RoomNear((_from + _to) / 2, NumberSize * _growth);
        // Where they would touch, they stand below each other.
        var room = (_share.TextSize.X + _gain.TextSize.X) / 2 + Style.OutlineWidth;
        var isNarrow = _share.Object.IsActive && _to > _from && right.X - left.X < room;
        var apart = new Vector2(0, isNarrow ? NumberSize.Y * _growth * 0.7f : 0);
        _share.AnchoredPosition = left + apart;
        _gain.AnchoredPosition = right - apart;
    }

    void Grow()
    {
        _growth = _country.Growth;
        _share.Style = Style with { Size = Style.Size * _growth };
        _gain.Style = Style with { Size = GainSize * _growth };
    }

    void ShowShare()
    {
        Span<char> line = stackalloc char[LongestShare];
        line.TryWrite($"{Maths.Round(_country.Progress * 100)}%", out var length);
        _share.Write(line[..length]);
    }
}
