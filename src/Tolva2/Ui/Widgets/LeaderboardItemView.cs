using System.Globalization;

namespace Tolva2.Ui;

/// <summary>Base class for a row of a leaderboard. It shows the rank, picture, name and score of a player.</summary>
public abstract class LeaderboardItemView : Element
{
    public const float RowHeight = 116;

    const float PictureSize = 86;

    /// <summary>Distance of the name from the left edge of the row.</summary>
    const float NameX = 215;

    static readonly Colour OtherRowColour = "#EDF1FA";

    protected static readonly TextStyle RowTextStyle = TextStyles.Strong with { Wraps = false };

    readonly Image _body;
    readonly Image _medal;
    readonly Label _place;
    readonly Image _picture;
    readonly Label _name;
    readonly Label _value;

    /// <summary>Creates an empty row, which <see cref="Show"/> fills.</summary>
    /// <param name="scoreIcon">Icon next to the score, which shows what is counted.</param>
    protected LeaderboardItemView(UiKit kit, float width, Picture scoreIcon)
        : base("Rank")
    {
        SetSize(new(width, RowHeight));
        Add(_body = kit.Icon(ControlPictures.Panel(OtherRowColour, 30), RowHeight));
        _body.FillParent();
        Add(_medal = kit.Icon(Icons.Crown, 88).On(new(0, 0.5f), 62, -4));
        Add(_place = kit.PlainText("", RowTextStyle, 90).On(new(0, 0.5f), 62, 4));
        Add(_picture = kit.Icon(Icons.Crown, PictureSize).On(new(0, 0.5f), 156, 4));
        Add(
            _name = kit.PlainText("", RowTextStyle with { Align = TextAlign.Start }, NameWidth)
                .On(new(0, 0.5f), NameX + NameWidth / 2, 4)
        );
        Add(_value = kit.PlainText("", RowTextStyle, 160).On(new(1, 0.5f), -160, 4));
        Add(kit.Icon(scoreIcon, 52).On(new(1, 0.5f), -48, 4));
        this.FollowTextDirection();
    }

    /// <summary>Width of the name. Override this if the row has other elements next to the name.</summary>
    protected virtual float NameWidth => 400;

    protected void Show(int oneBasedRank, Picture picture, string name, int value, bool isPlayer)
    {
        _body.Picture = ControlPictures.Panel(isPlayer ? Palette.Gold : OtherRowColour, 30);
        _medal.Object.IsActive = oneBasedRank <= PodiumView.PlaceCount;
        if (oneBasedRank <= PodiumView.PlaceCount)
            _medal.Picture = ControlPictures.RimmedDisc(
                PodiumPictures.GetMedalColour(oneBasedRank - 1)
            );
        _place.Text = oneBasedRank.ToString(CultureInfo.InvariantCulture);
        _picture.Picture = picture;
        _name.Text = name;
        _value.Text = value.ToString("N0", Localization.NumberFormat);
    }
}
