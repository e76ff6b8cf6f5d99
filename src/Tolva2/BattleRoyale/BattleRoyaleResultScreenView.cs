using System.Globalization;
using Tolva2.EconomyUi;
using Tolva2.Events;
using Tolva2.Profiles;
using Tolva2.Skins;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.BattleRoyale;

/// <summary>
/// Screen after a match. Beside the player's character, a list shows the ranks of all characters. More appear while bots are still
/// playing.
/// </summary>
public sealed class BattleRoyaleResultScreenView : UIScreenView
{
    const float ListWidth = 900;
    const float RefreshSeconds = 0.5f;
    const float SlideSeconds = 0.25f;
    const float FigureSize = 480;
    const float PrizeSize = 240;

    /// <summary>Height of the character above the middle of a tall window. In a wide one, it is beside the list.</summary>
    const float PictureY = 470;
    const float MaxListHeight = 1180;

    static readonly Vector2 PictureSize = new(1000, 900);

    readonly RecyclingList _list;
    readonly RowKind _rows;
    readonly Label _title;
    readonly CharacterFigure _player = new(FigureSize);
    readonly RewardView _prize;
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
        var picture = kit.Layers(
            _title = kit.Text("", TextStyles.EventTitle, PictureSize.X).At(Top),
            _player.On(Middle),
            _prize = new RewardView(kit, PrizeSize).At(Bottom)
        );
        picture.SetSize(PictureSize);
        var places = kit.Layers(
            _list,
            _goOn = kit.Button("LetsGo", Palette.Amber, GoBack, 560, 170).At(Bottom)
        );
        places.SetSize(new(ListWidth, 800));
        _list.FillParent(new(0, 0, 0, 215));
        var splitView = kit.SplitView(
            new ScaleToFitElement(picture),
            PictureY,
            places.At(Bottom, y: 70)
        );
        splitView.List = places;
        splitView.DetailsWidth = ListWidth;
        splitView.LimitDetailsHeight(MaxListHeight);
        SetContent(kit.Layers(new ThemedBackground { Theme = ScreenTheme.Sunset }, splitView));
    }

    protected internal override bool TakesInputFromMatch => true;

    protected override Element DefaultFocus => _goOn;

    /// <summary>Shows the ranks. Those of the bots that are still playing follow later.</summary>
    /// <param name="prize">Prize that the player has received for a victory, or null.</param>
    public void Show(BattleRoyaleController match, bool hasWon, GrantedPrizes? prize, Action leave)
    {
        (_match, _leave) = (match, leave);
        var own = match.Results.First(result => result.IsLocalPlayer);
        _title.Text = hasWon
            ? Localization.Get("BRVictory")
            : string.Create(
                CultureInfo.InvariantCulture,
                $"{Localization.Get("BRYourPlace")} #{own.Position}"
            );
        _player.Skin = ServiceController.Get<SkinController>().GetCurrentSkin();
        _player.HasCrown = hasWon;
        _prize.Object.IsActive = prize is { All.Count: > 0 };
        if (prize is { All: [var amount, ..] })
        {
            _prize.Show(new(amount, prize.Skin));
            _prize.SetState(RewardState.Closed, closedColour: Palette.Gold);
        }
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
                _list.SetRows(_shown.Length, LeaderboardItemView.RowHeight, _rows);
                if (isLater)
                    _list.SlideInRow(0, SlideSeconds);
            }
            yield return Wait.Seconds(RefreshSeconds);
        }
    }
}

/// <summary>Row with the rank, the name and the kills of a character, and who killed it.</summary>
public sealed class BattleRoyaleResultScreenItemView : LeaderboardItemView
{
    const float KillerX = 560;
    const float KillerWidth = 220;

    readonly Label _killer;

    public BattleRoyaleResultScreenItemView(UiKit kit, float width)
        : base(kit, width, Icons.Kill)
    {
        var style = TextStyles.BodyText with { Size = 30, Wraps = true };
        Add(_killer = kit.PlainText("", style, KillerWidth).On(new(0, 0.5f), KillerX, 4));
    }

    protected override float NameWidth => 225;

    public void SetData(BattleRoyaleResultPlayerData data)
    {
        var picture = data.IsLocalPlayer
            ? ServiceController.Get<SkinController>().PlayerProfilePicture
            : data.Picture ?? ProfilePictures.Placeholder;
        Show(data.Position, picture, data.PlayerName, data.KillCount, data.IsLocalPlayer);
        _killer.Text = data.Killer is null ? "" : Localization.Get("BRCaughtBy", data.Killer);
    }
}
