using System.Globalization;
using Tolva2.Presentation;
using Tolva2.Profiles;
using Tolva2.Skins;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.BattleRoyale;

/// <summary>Screen with the ranks of all characters after a match. More appear while bots are still playing.</summary>
public sealed class BattleRoyaleResultScreenView : UIScreenView
{
    const float ListWidth = 960;
    const float RefreshSeconds = 0.5f;
    const float SlideSeconds = 0.25f;

    /// <summary>Height of the player's rank above the middle of a tall window. In a wide one, it is beside the list.</summary>
    const float RankY = 695;

    static readonly Vector2 RankSize = new(1000, 390);

    // In a wide window, the player's hero stands on an island below the rank.
    const float HeroSize = 390;
    const float HeroY = -163;
    const float IslandY = -300;
    const float IslandScale = 0.78f;
    const float RankYAboveHero = 310;

    static readonly TextStyle PlaceStyle = TextStyles.Headline with { Size = 150 };

    readonly RecyclingList _list;
    readonly RowKind _rows;
    readonly Label _title;
    readonly Label _place;
    readonly PillLabel _killer;
    readonly CharacterFigure _hero;

    /// <summary>Light behind the hero after a victory.</summary>
    readonly Image _rays;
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
        _list.Spacing = 12;
        _killer = kit.PillLabel("", Palette.Ink.WithAlpha(0.6f), 70);
        var texts = kit.Layers(
            _title = kit.Headline("", 1000).On(Middle, y: 135),
            _place = kit.PlainText("", PlaceStyle, 900).On(Middle, y: -5),
            _killer.On(Middle, y: -135)
        );
        texts.SetSize(RankSize);
        _hero = new CharacterFigure(HeroSize);
        var island = new IslandView(Island.MakeLavaRing()).On(Middle, y: IslandY);
        island.Object.LocalScale = new(IslandScale);
        var scene = kit.Layers(
            _rays = LavaSea.MakeRays(kit).On(Middle, y: HeroY),
            island,
            _hero.On(Middle, y: HeroY)
        );
        var rank = kit.Layers(scene, texts.On(Middle));
        rank.SetSize(RankSize);
        var places = kit.Layers(
            _list,
            _goOn = kit.Button("LetsGo", Palette.Amber, GoBack, 560, 170).At(Bottom)
        );
        places.SetSize(new(ListWidth, 1235));
        _list.FillParent(new(0, 0, 0, 230));
        var splitView = kit.SplitView(
            new ScaleToFitElement(rank),
            RankY,
            places.At(Bottom, y: 175)
        );
        splitView.List = places;
        splitView.LimitDetailsHeight(places.Height);
        splitView.LayoutChanged += () => ShowHero(splitView.IsSideBySide);
        ShowHero(splitView.IsSideBySide);
        SetContent(kit.Layers(new LavaSea(), splitView));

        void ShowHero(bool isVisible)
        {
            scene.Object.IsActive = isVisible;
            texts.AnchoredPosition = new(0, isVisible ? RankYAboveHero : 0);
        }
    }

    protected internal override bool TakesInputFromMatch => true;

    protected override Element DefaultFocus => _goOn;

    public void Show(BattleRoyaleController match, bool hasWon, Action leave)
    {
        (_match, _leave) = (match, leave);
        var own = match.Results.FirstOrDefault(result => result.IsLocalPlayer);
        _title.TranslationKey = hasWon ? "BRVictory" : "BRYourPlace";
        _place.Text = string.Create(CultureInfo.InvariantCulture, $"#{own?.Position}");
        _killer.Object.IsActive = own?.Killer is not null;
        _killer.Label.Text = $"× {own?.Killer}";
        _hero.Skin = ServiceController.Get<SkinController>().GetCurrentSkin();
        _hero.HasCrown = hasWon;
        _rays.Object.IsActive = hasWon;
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
                _list.SetRows(_shown.Length, BattleRoyaleResultScreenItemView.RowHeight, _rows);
                if (isLater)
                    _list.SlideInRow(0, SlideSeconds);
            }
            yield return Wait.Seconds(RefreshSeconds);
        }
    }
}

/// <summary>Row with the rank and the name of a character, and who killed it.</summary>
public sealed class BattleRoyaleResultScreenItemView : LeaderboardItemView
{
    static readonly TextStyle KillerStyle = RowTextStyle with { Size = 34, Colour = "#8792B4" };
    static readonly TextStyle ClearStyle = KillerStyle with { Colour = Palette.Ink };

    readonly Label _killer;
    readonly Image _crown;

    public BattleRoyaleResultScreenItemView(UiKit kit, float width)
        : base(kit, width, Icons.Kill)
    {
        Add(_killer = kit.Text("", KillerStyle, 210, 50).On(new(1, 0.5f), -305, 4));
        Add(_crown = kit.Icon(Icons.Crown, 52).On(new(0, 0.5f), 156, 34));
    }

    public void SetData(BattleRoyaleResultPlayerData data)
    {
        Show(
            data.Position,
            data.IsLocalPlayer
                ? ServiceController.Get<SkinController>().PlayerProfilePicture
                : data.Picture ?? ProfilePictures.Placeholder,
            data.PlayerName,
            data.KillCount,
            data.IsLocalPlayer
        );
        var hasWon = data.Position == 1;
        _crown.Object.IsActive = hasWon;
        _killer.Style = hasWon || data.IsLocalPlayer ? ClearStyle : KillerStyle;
        _killer.Text =
            hasWon ? Localization.Get("BRWinner")
            : data.Killer is null ? ""
            : $"× {data.Killer}";
    }
}
