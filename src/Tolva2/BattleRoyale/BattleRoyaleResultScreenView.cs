using System.Globalization;
using Tolva2.Events;
using Tolva2.Presentation;
using Tolva2.Profiles;
using Tolva2.Skins;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.BattleRoyale;

/// <summary>
/// Screen after a match. A list shows the ranks of all characters. More appear while bots are still playing. The best three stand
/// on a podium.
/// </summary>
public sealed class BattleRoyaleResultScreenView : UIScreenView
{
    const float ListWidth = 900;
    const float RefreshSeconds = 0.5f;
    const float SlideSeconds = 0.25f;

    /// <summary>Height of the podium above the middle of a tall window. In a wide one, it is beside the list.</summary>
    const float PodiumY = 402;
    const float MaxListHeight = 1180;

    static readonly Vector2 PodiumSize = new(1000, 1070);

    static readonly TextStyle PlaceStyle = TextStyles.Headline with { Size = 96 };

    readonly RecyclingList _list;
    readonly RowKind _rows;
    readonly Label _victory;
    readonly Label _place;
    readonly PillLabel _killer;
    readonly BattleRoyalePodiumView _podium;
    BattleRoyaleController? _match;
    BattleRoyaleResultPlayerData[] _shown = [];
    Action _leave = null!;
    readonly RaisedButton _goOn;

    public BattleRoyaleResultScreenView()
    {
        var kit = new UiKit();
        _rows = RowKind.Create(
            () => new BattleRoyaleResultScreenItemView(kit, ListWidth),
            (row, i) => row.SetData(_shown[i])
        );
        _list = new RecyclingList("Places");
        _list.Spacing = 10;
        var podium = kit.Layers(
            (_podium = new BattleRoyalePodiumView(kit)).On(Middle),
            _victory = kit.Text("BRVictory", TextStyles.EventTitle, PodiumSize.X)
                .On(Middle, y: 478),
            _place = kit.PlainText("", PlaceStyle, PodiumSize.X).On(Middle, y: 478),
            _killer = kit.PillLabel("", Palette.Ink.WithAlpha(0.7f), 84).On(Middle, y: -455)
        );
        podium.SetSize(PodiumSize);
        var places = kit.Layers(
            _list,
            _goOn = kit.Button("LetsGo", Palette.Amber, GoBack, 560, 170).At(Bottom)
        );
        places.SetSize(new(ListWidth, 800));
        _list.FillParent(new(0, 0, 0, 215));
        var splitView = kit.SplitView(
            new ScaleToFitElement(podium),
            PodiumY,
            places.At(Bottom, y: 70)
        );
        splitView.List = places;
        splitView.DetailsWidth = ListWidth;
        SetContent(kit.Layers(new LavaSea(), splitView.LimitDetailsHeight(MaxListHeight)));
    }

    protected internal override bool TakesInputFromMatch => true;

    protected override Element DefaultFocus => _goOn;

    /// <summary>Shows the ranks. Those of the bots that are still playing follow later.</summary>
    /// <param name="prize">Prize that the player has received for a victory, or null.</param>
    public void Show(BattleRoyaleController match, bool hasWon, GrantedPrizes? prize, Action leave)
    {
        (_match, _leave) = (match, leave);
        var own = match.Results.First(result => result.IsLocalPlayer);
        (_victory.Object.IsActive, _place.Object.IsActive) = (hasWon, !hasWon);
        _place.Text = string.Create(
            CultureInfo.InvariantCulture,
            $"{Localization.Get("BRYourPlace")} #{own.Position}"
        );
        _killer.Object.IsActive = own.Killer is not null;
        _killer.Label.Text = Localization.Get("BRCaughtBy", own.Killer);
        _podium.Reset(own.Position, prize);
        if (hasWon)
            _ = _victory.SlamIn();
        _shown = [];
        StartRoutine(Follow());
    }

    public override void GoBack()
    {
        if (_match is null)
            return;
        _match = null;
        _leave();
    }

    IEnumerator<Wait> Follow()
    {
        while (_match.IsAlive())
        {
            if (_match.Results.Count() != _shown.Length)
            {
                var isLater = _shown.Length > 0;
                _shown = [.. _match.Results];
                _podium.Show(_shown);
                _list.SetRows(_shown.Length, BattleRoyaleResultScreenItemView.RowHeight, _rows);
                if (isLater)
                    _list.SlideInRow(0, SlideSeconds);
            }
            yield return Wait.Seconds(RefreshSeconds);
        }
    }
}

/// <summary>Row with the rank and the name of a character, and who killed it. The rank is on the colour of the character's land.</summary>
public sealed class BattleRoyaleResultScreenItemView : Element
{
    public const float RowHeight = 92;

    const float RankWidth = 116;

    const float Corner = 30;
    const float PictureSize = 74;
    const float NameX = 222;
    const float NameWidth = 225;
    const float KillerX = 462;
    const float KillerWidth = 270;
    const float FontSize = 40;
    const float NoKillsAlpha = 0.45f;

    static readonly Colour BodyColour = "#3A1538B8";

    readonly Image _body;
    readonly Image _rank;
    readonly Label _place;
    readonly Image _picture;
    readonly Label _name;
    readonly Label _killer;
    readonly Label _killCount;
    readonly Element _kills;

    public BattleRoyaleResultScreenItemView(UiKit kit, float width)
        : base("Rank")
    {
        var style = TextStyles.Numbers with { Size = FontSize };
        var nameStyle = style with { Align = TextAlign.Start };
        SetSize(new(width, RowHeight));
        Add(_body = new Image("Body")).FillParent();
        Add(_rank = new Image("Rank")).SetSize(new(RankWidth, RowHeight));
        _rank.On(new(0, 0.5f), RankWidth / 2);
        _rank.Add(_place = kit.PlainText("", style, 90).On(Middle, y: 4));
        Add(_picture = kit.Icon(ProfilePictures.Placeholder, PictureSize));
        _picture.On(new(0, 0.5f), 168);
        Add(_name = kit.PlainText("", nameStyle, NameWidth));
        _name.On(new(0, 0.5f), NameX + NameWidth / 2);
        Add(_killer = kit.PlainText("", nameStyle with { Size = 30, Wraps = true }, KillerWidth));
        _killer.On(new(0, 0.5f), KillerX + KillerWidth / 2);
        _kills = kit.Layers(
            _killCount = kit.PlainText("", style, 70).On(Middle, x: -35),
            kit.Icon(Icons.Kill, 46).On(Middle, x: 28)
        );
        Add(_kills.On(new(1, 0.5f), -74));
        this.FollowTextDirection();
    }

    public void SetData(BattleRoyaleResultPlayerData data)
    {
        _body.Picture = ControlPictures.RoundedBox(
            data.IsLocalPlayer ? Palette.Gold : BodyColour,
            Corner
        );
        _rank.Picture = ControlPictures.Panel(data.Colour, Corner);
        _place.Style = TextStyles.PlainOn(data.Colour, FontSize);
        foreach (var label in (ReadOnlySpan<Label>)[_name, _killer, _killCount])
            label.Style = label.Style with
            {
                Colour = data.IsLocalPlayer ? Palette.Ink : Colour.White,
            };
        _place.Text = data.Position.ToString(CultureInfo.InvariantCulture);
        _picture.Picture = data.IsLocalPlayer
            ? ServiceController.Get<SkinController>().PlayerProfilePicture
            : data.Picture ?? ProfilePictures.Placeholder;
        _name.Text = data.PlayerName;
        _killer.Text = data.Killer is null ? "" : Localization.Get("BRCaughtBy", data.Killer);
        _killCount.Text = data.KillCount.ToString(CultureInfo.InvariantCulture);
        _kills.Alpha = data.KillCount == 0 ? NoKillsAlpha : 1;
    }
}
