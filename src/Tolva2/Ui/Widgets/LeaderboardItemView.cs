using System.Globalization;

namespace Tolva2.Ui;

/// <summary>Base class for a row of a leaderboard. It shows the rank, picture, name and score of a player.</summary>
public abstract class LeaderboardItemView : Element
{
    public const float RowHeight = 116;

    const float PictureSize = 76;

    /// <summary>Distance of the name from the left edge of the row.</summary>
    const float NameX = 215;

    static readonly Colour OtherRowColour = "#EDF1FA";

    protected static readonly TextStyle RowTextStyle = TextStyles.Strong with { Wraps = false };

    Image _body = null!;
    Image _medal = null!;
    Label _place = null!;
    Image _picture = null!;
    Label _name = null!;
    Label _value = null!;

    /// <summary>Creates an empty row, which <see cref="Show"/> fills.</summary>
    /// <param name="scoreIcon">Icon next to the score, which shows what is counted.</param>
    protected static T Make<T>(UiKit kit, float width, Picture scoreIcon)
        where T : LeaderboardItemView, new()
    {
        var row = New<T>("Rank");
        row.SetSize(new(width, RowHeight));
        row.Add(row._body = kit.Icon(ControlPictures.Panel(OtherRowColour, 30), RowHeight));
        row._body.FillParent();
        row.Add(
            row._medal = kit.Icon(PodiumPictures.GetMedalPicture(0), PodiumPictures.MedalSize)
                .On(new(0, 0.5f), 62, -4)
        );
        row.Add(row._place = kit.PlainText("", RowTextStyle, 90).On(new(0, 0.5f), 62, 4));
        row.Add(row._picture = kit.Icon(Icons.Crown, PictureSize).On(new(0, 0.5f), 156, 4));
        row.Add(
            row._name = kit.PlainText("", RowTextStyle, row.NameWidth)
                .On(new(0, 0.5f), NameX + row.NameWidth / 2, 4)
        );
        row.Add(row._value = kit.PlainText("", RowTextStyle, 160).On(new(1, 0.5f), -160, 4));
        row.Add(kit.Icon(scoreIcon, 52).On(new(1, 0.5f), -48, 4));
        row.AddExtraElements(kit);
        return row.FollowTextDirection();
    }

    /// <summary>Width of the name. Override this if the row has other elements next to the name.</summary>
    protected virtual float NameWidth => 400;

    /// <summary>Called when the row is created. Override this to add elements that other leaderboards do not have.</summary>
    protected virtual void AddExtraElements(UiKit kit) { }

    protected void Show(int oneBasedRank, Picture picture, string name, int value, bool isPlayer)
    {
        _body.Picture = ControlPictures.Panel(isPlayer ? Palette.Gold : OtherRowColour, 30);
        _medal.Object.IsActive = oneBasedRank <= PodiumView.PlaceCount;
        if (oneBasedRank <= PodiumView.PlaceCount)
            _medal.Picture = PodiumPictures.GetMedalPicture(oneBasedRank - 1);
        _place.Text = oneBasedRank.ToString(CultureInfo.InvariantCulture);
        _picture.Picture = picture;
        _name.Text = name;
        _value.Text = value.ToString("N0", Localization.NumberFormat);
    }
}
