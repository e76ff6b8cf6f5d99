using Tolva2.Audio;
using Tolva2.EconomyUi;
using Tolva2.Profiles;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.BattleRoyale;

/// <summary>Screen from which a battle royale starts. Some opponents fall into view, while a number counts to 50.</summary>
public sealed class BattleRoyaleMainScreenView : UIScreenView
{
    const float FigureSize = 390;
    const float Above = 1400;
    const float DropSeconds = 1.2f;
    const float CountDelay = 0.4f;
    const float CountSeconds = 3;
    const float FirstBotSeconds = 1;
    const float SecondsBetweenBots = 0.15f;

    /// <summary>Height of the characters above the middle of a tall window. A wide one has them at the left.</summary>
    const float CharactersY = 190;
    const float MaxDetailsHeight = 980;

    static readonly Vector2 CharactersSize = new(1080, 1000);

    /// <summary>Where the opponents land: on a circle around the player's character, but not below it.</summary>
    static readonly Vector2[] BotPlaces =
    [
        .. Enumerable.Range(0, 6).Select(i => Maths.Direction(i * 36) * new Vector2(400, 330)),
    ];

    readonly CachedService<BattleRoyaleMainMenuController> _event = new();
    readonly CachedService<ProfileController> _profiles = new();
    readonly List<BattleRoyaleFallingBotView> _fallingBots = [];

    readonly CharacterFigure _player;
    readonly NameTag _name;
    readonly Label _count;
    readonly PillLabel _time;
    readonly RaisedButton _start;
    readonly BattleRoyaleAllTimeLeaderboardView _leaderboard;

    public BattleRoyaleMainScreenView()
    {
        var kit = new UiKit();
        var characters = kit.Layers();
        characters.SetSize(CharactersSize);
        foreach (var place in BotPlaces)
            _fallingBots.Add(characters.Add(new BattleRoyaleFallingBotView(kit, place)));
        characters.Add(_player = new CharacterFigure(FigureSize).On(Middle));
        characters.Add(_name = new NameTag(kit, 76).On(Middle, y: -FigureSize / 2));
        _leaderboard = new BattleRoyaleAllTimeLeaderboardView("All Times");
        _leaderboard.FillParent();
        SetContent(
            kit.Layers(
                new ThemedBackground { Theme = ScreenTheme.Sunset },
                kit.SplitView(
                        new ScaleToFitElement(characters),
                        CharactersY,
                        kit.Text("BRTitle", TextStyles.EventTitle, 1000).On(Top, y: -140),
                        _time = kit.TimePill().On(Top, y: -250),
                        _count = kit.Text("", TextStyles.Numbers with { Size = 60 }, 900, 90)
                            .On(Bottom, y: 610),
                        _start = kit.Button("Play", Palette.Amber, StartMatch, 560, 180)
                            .On(Bottom, y: 440),
                        kit.Button("BRAllTimes", Palette.Quiet, () => ShowLeaderboard(), 560, 116)
                            .With(kit.Icon(Icons.Crown, 70))
                            .On(Bottom, y: 260)
                    )
                    .LimitDetailsHeight(MaxDetailsHeight),
                kit.BackButton(GoBack, bottomOffset: new(0, 60)),
                _leaderboard
            )
        );
    }

    static int TotalPlayerCount => FeatureManager.Configuration.BattleRoyale.Config.BotCount + 1;

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Open(useTransition, transitionParams);
        ServiceController.Get<HeaderView>().Hide();
        _time.StartCountdown(_event.Get().EndDate, showsEndedText: true);
        _leaderboard.Object.IsActive = false;
        ShowPlayersJoining();
    }

    public override void Close(bool useTransition, UITransitionParams? transitionParams = null)
    {
        Tweens.Kill(_count);
        base.Close(useTransition, transitionParams);
    }

    public override void GoBack()
    {
        if (_leaderboard.Object.IsActive)
            _leaderboard.Hide(instant: false);
        else
            base.GoBack();
    }

    void ShowPlayersJoining()
    {
        _start.IsInteractive = false;
        _name.Show(ProfileController.GetPlayerName(), _profiles.Get().GetUserProfilePicture());
        _player.Skin = ServiceController.Get<SkinController>().GetCurrentSkin();
        _player.AnchoredPosition = new(0, Above);
        _player.GlideTo(Vector2.Zero, DropSeconds).Ease(Ease.OutBack);
        ShowPlayerCount(1);
        var count = 1f;
        Tweens
            .To(
                () => count,
                value => ShowPlayerCount((int)(count = value)),
                TotalPlayerCount,
                CountSeconds
            )
            .Delay(CountDelay)
            .WithTarget(_count)
            .On(TimeSource.Unscaled)
            .OnComplete(() => _start.IsInteractive = true);
        List<SkinModel> worn = [];
        foreach (var (i, bot) in _fallingBots.Index())
        {
            var skin = ServiceController.Get<SkinController>().GetRandomSkin(worn);
            if (skin is not null)
                worn.Add(skin);
            bot.Play(skin, FirstBotSeconds + i * SecondsBetweenBots);
        }
    }

    void ShowPlayerCount(int count)
    {
        LocalizationParametersController.SetParameter(
            "BR_PLAYERS_PARAMETER",
            $"{count}/{TotalPlayerCount}"
        );
        _count.Text = LocalizationManager.GetTranslation("BRPlayerCount");
    }

    void StartMatch()
    {
        _start.IsInteractive = false;
        Feedback.Play("CloudsIn");
        BattleRoyaleMainMenuController.StartBattleRoyale();
    }

    /// <summary>Opens the all-time leaderboard. After a victory, it shows how the player climbs to a new rank.</summary>
    public void ShowLeaderboard(bool hasNewCrown = false)
    {
        TrackingHelper.TrackBattleRoyaleLeaderboardOpened();
        _leaderboard.Show(BattleRoyaleDataModel.Instance.PlayerCrownCount, hasNewCrown);
    }
}

/// <summary>An opponent with a random name, who falls into view.</summary>
public sealed class BattleRoyaleFallingBotView : Element
{
    const float BodySize = 190;
    const float NameHeight = 56;
    const float FallHeight = 1000;
    const float FallSeconds = 1;

    readonly CachedService<ProfileController> _profiles = new();

    readonly Image _body;
    readonly NameTag _name;
    readonly Vector2 _place;

    /// <summary>Makes an opponent who lands at this place.</summary>
    public BattleRoyaleFallingBotView(UiKit kit, Vector2 place)
        : base("Falling Bot")
    {
        _place = place;
        SetSize(new(BodySize));
        Add(_body = kit.Icon(Icons.Cube(Palette.PlayerBlue), BodySize));
        Add(_name = new NameTag(kit, NameHeight).On(Bottom));
    }

    public void Play(SkinModel? skin, float delay)
    {
        if (skin is not null)
            _body.Picture = skin.Pictures.FullBody;
        _name.Show(
            _profiles.Get().GetRandomName(),
            _profiles.Get().GetProfilePictureById(_profiles.Get().GetRandomProfilePictureId())
        );
        Alpha = 0;
        AnchoredPosition = _place + new Vector2(0, FallHeight);
        this.FadeTo(1, 0.1f).Delay(delay);
        this.GlideTo(_place, FallSeconds).Ease(Ease.OutBack).Delay(delay);
    }
}

/// <summary>Profile picture and name, side by side.</summary>
public sealed class NameTag : StackPanel
{
    static readonly TextStyle NameStyle = TextStyles.Numbers with
    {
        OutlineColour = Palette.Ink,
        OutlineWidth = 9,
    };

    readonly Image _picture;
    readonly Label _name;

    public NameTag(UiKit kit, float height)
        : base("Name")
    {
        (IsHorizontal, Spacing) = (true, height * 0.2f);
        Add(_picture = kit.Icon(ProfilePictures.Placeholder, height));
        Add(_name = kit.PlainText("", NameStyle with { Size = height * 0.6f }));
        this.FollowTextDirection();
    }

    public void Show(string name, Picture picture) =>
        (_name.Text, _picture.Picture) = (name, picture);
}
