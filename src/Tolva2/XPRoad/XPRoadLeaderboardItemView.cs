using System.Globalization;
using Tolva2.Ui;
using static Tolva2.Ui.Placing;

namespace Tolva2.XPRoad;

/// <summary>A row of the board.</summary>
public sealed class XPRoadLeaderboardItemView : Element
{
    const float RowHeight = 116;
    const float PictureSize = 76;
    const float PlaceWidth = 90;

    static readonly Colour Others = "#EDF1FA";

    Image _body = null!;
    Label _place = null!;
    Image _picture = null!;
    Label _name = null!;
    Label _xp = null!;

    public static XPRoadLeaderboardItemView Make(Kit kit, float width)
    {
        var row = New<XPRoadLeaderboardItemView>("Rank");
        row.SetSize(new(width, RowHeight));
        row.Add(row._body = kit.Icon(Surface.Panel(Others, 30), RowHeight));
        row._body.Stretch();
        var strong = Lettering.Strong with { Wraps = false };
        row.Add(row._place = kit.Plain("", strong, PlaceWidth).On(new(0, 0.5f), 62, 4));
        row.Add(row._picture = kit.Icon(Icons.Crown, PictureSize).On(new(0, 0.5f), 156, 4));
        row.Add(row._name = kit.Plain("", strong, 400).On(new(0, 0.5f), 415, 4));
        row.Add(row._xp = kit.Plain("", strong, 160).On(new(1, 0.5f), -160, 4));
        row.Add(kit.Icon(Icons.Experience, 52).On(new(1, 0.5f), -48, 4));
        return row;
    }

    /// <param name="place">From 1 on.</param>
    /// <param name="isMoving">It has not been seen here before.</param>
    public void SetData(
        int place,
        XPRoadLeaderboardEntry entry,
        Picture picture,
        bool isPlayer,
        bool isMoving
    )
    {
        _body.Picture = Surface.Panel(isPlayer ? Palette.Gold : Others, 30);
        _place.Text = place.ToString(CultureInfo.InvariantCulture);
        _picture.Picture = picture;
        _name.Text = entry.PlayerName;
        _xp.Text = entry.XpValue.ToString("N0", Texts.Numbers);
        Tweens.Kill(this, complete: true);
        if (isMoving)
            this.Punch(0.08f, seconds: 0.5f).On(Pace.Unscaled);
    }
}

/// <summary>One of the first three, above the board.</summary>
public sealed class XPRoadPodiumView : Element
{
    const float PictureSize = 120;

    Image _picture = null!;
    Label _name = null!;

    /// <param name="place">From 0 on.</param>
    public static XPRoadPodiumView Make(Kit kit, int place)
    {
        var view = New<XPRoadPodiumView>($"Podium {place + 1}");
        var block = kit.PodiumBlock(place).At(Bottom);
        var height = block.Height;
        view.SetSize(new(Podium.BlockWidth, height + PictureSize + 70));
        view.Add(block);
        view.Add(
            view._name = kit.Plain(
                "",
                Lettering.Strong with
                {
                    Size = 34,
                    Wraps = false,
                },
                Podium.BlockWidth
            )
        );
        view._name.At(Bottom, y: height + 6);
        view.Add(view._picture = kit.Icon(Icons.Crown, PictureSize).At(Bottom, y: height + 54));
        return view;
    }

    public void SetData(XPRoadLeaderboardEntry entry, Picture picture, bool isPlayer)
    {
        (_picture.Picture, _name.Text) = (picture, entry.PlayerName);
        _name.Style = _name.Style with { Colour = isPlayer ? Palette.You : Palette.Ink };
    }
}
