using System.Globalization;
using Tolva2.Match;
using Tolva2.Profiles;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>One row of the leaderboard in a match: rank, picture, name, and share of the arena or number of kills.</summary>
public sealed class GameplayLeaderboardRowView : Element
{
    /// <summary>Width in canvas units. Most names fit, and a narrow window has room for a notification beside the row.</summary>
    public const float RowWidth = 340;

    public const float RowHeight = 56;

    /// <summary>Width of the white rim, which separates a row from land of the same colour.</summary>
    const float RimWidth = 3;

    const float FaceSize = 42;
    const float ValueWidth = 86;

    /// <summary>Style of all texts in a row. The outline keeps white text legible on yellow.</summary>
    static readonly TextStyle Figures = TextStyles.Numbers with
    {
        Size = 29,
        OutlineColour = Palette.Ink,
        OutlineWidth = 8,
    };

    readonly Image _background;
    readonly Image _playerPic;
    readonly Image _crown;
    readonly Label _rank;
    readonly Label _name;
    readonly Label _value;
    PlayerBase? _player;
    float _lastValue = -1;
    NumberFormatInfo? _lastNumberFormat;

    public GameplayLeaderboardRowView(UiKit kit)
        : base("Row")
    {
        SetSize(new(RowWidth, RowHeight));
        this.AddBackground(
            ControlPictures.Pill(Colour.White, RowHeight + 2 * RimWidth, depth: 5),
            -RimWidth
        );
        _background = AddToRow(new Image("Background"), x: 0);
        _background.SetSize(Size);
        _background.Picture = ControlPictures.Pill(Colour.White, RowHeight, depth: 5);
        AddToRow(
            kit.Icon(ControlPictures.Pill(Colour.White.WithAlpha(0.25f), RowHeight), RowHeight),
            x: 0
        );
        _rank = AddToRow(kit.PlainText("", Figures, RowHeight), x: 0);
        _crown = AddToRow(kit.Icon(Icons.Crown, 40), x: 8);
        _crown.AnchoredPosition += new Vector2(0, RowHeight * 0.5f);
        AddToRow(kit.Icon(ProfilePictures.Background, FaceSize), x: RowHeight + 4);
        _playerPic = AddToRow(kit.Icon(Icons.Coin, FaceSize), x: RowHeight + 4);
        var nameAt = RowHeight + FaceSize + 12;
        var nameStyle = Figures with { Size = 27, Align = TextAlign.Left };
        _name = AddToRow(
            kit.PlainText("", nameStyle, RowWidth - ValueWidth - nameAt - 24),
            x: nameAt
        );
        _value = AddToRow(
            kit.PlainText("", Figures with { Align = TextAlign.Right }, ValueWidth),
            x: RowWidth - ValueWidth - 18
        );
        _value.ParsesMarkup = true;
    }

    public void Fill(PlayerBase player, bool useKills)
    {
        Object.IsActive = true;
        _player = player;
        UpdateName();
        var colour = player.LandColour;
        _background.Tint = colour;
        _playerPic.Picture = GetProfilePicture(player, colour);
        var value = useKills ? player.KillCount : player.ZonePercent;
        if (value == _lastValue && Localization.NumberFormat == _lastNumberFormat)
            return;
        (_lastValue, _lastNumberFormat) = (value, Localization.NumberFormat);
        _value.Text = useKills ? $"{player.KillCount}<sprite index=2>" : Percent(value);
    }

    public void SetRank(int rank)
    {
        _rank.Text = rank.ToString(CultureInfo.InvariantCulture);
        _crown.Object.IsActive = rank == 1;
    }

    public void Disable() => Object.IsActive = false;

    /// <summary>Updates the name in each frame, because the player can change it while the match is paused.</summary>
    protected override void OnUpdate() => UpdateName();

    void UpdateName() => _name.Text = _player?.PlayerName ?? "";

    /// <summary>Returns a percentage with two small decimals, or "100%" if the value is enough to win the match.</summary>
    internal static string Percent(float value)
    {
        if (value > FeatureManager.Configuration.Victory.Config.VictoryPercentage)
            return "100%";
        var hundredths = Maths.Round(value * 100);
        return $"{hundredths / 100}{Localization.NumberFormat.NumberDecimalSeparator}<size=70%>{hundredths % 100:00}%";
    }

    /// <summary>Returns the profile picture or, if the player has not chosen one, a picture of the player's character.</summary>
    static Picture? GetProfilePicture(PlayerBase player, Colour colour) =>
        player.IsLocalPlayer && !ProfileController.HasUserProfilePicture()
            ? player.SkinModel?.Pictures.Portrait ?? Icons.Cube(colour)
            : player.ProfilePicture;

    /// <summary>Adds an element to the row, vertically centred. x is the distance from the left end of the row.</summary>
    T AddToRow<T>(T element, float x)
        where T : Element
    {
        Add(element);
        element.AnchorToParent(new(0, 0.5f), new(x, 0));
        return element;
    }
}
