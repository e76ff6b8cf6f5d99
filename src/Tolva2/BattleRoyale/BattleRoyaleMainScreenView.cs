using Tolva2.Audio;
using Tolva2.EconomyUi;
using Tolva2.Presentation;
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

    /// <summary>Middle of the island on which all characters stand.</summary>
    static readonly Vector2 IslandPlace = new(0, -240);

    static readonly Vector2 PlayerPlace = IslandPlace + new Vector2(0, 90);

    /// <summary>Rocks behind the player's character, on which the opponents land: their feet on the island, and their heights.</summary>
    static readonly (Vector2 Foot, float Height)[] Rocks =
    [
        (new(-125, 185), 250),
        (new(125, 185), 260),
        (new(-325, 120), 225),
        (new(325, 120), 205),
        (new(-410, 15), 60),
        (new(410, 15), 75),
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
        var island = new IslandView(
            Island.MakeLavaRing([
                .. Rocks.Select(rock => (FestivePictures.LavaRock(rock.Height), rock.Foot, 1f)),
            ])
        );
        var characters = kit.Layers(
            LavaSea.MakeRays(kit).On(Middle),
            island.On(Middle, IslandPlace.X, IslandPlace.Y)
        );
        characters.SetSize(CharactersSize);
        foreach (var (foot, height) in Rocks)
            _fallingBots.Add(
                characters.Add(
                    new BattleRoyaleFallingBotView(kit, IslandPlace + foot + new Vector2(0, height))
                )
            );
        foreach (var bot in _fallingBots)
            characters.Add(bot.Tag);
        characters.Add(_player = new CharacterFigure(FigureSize).On(Middle));
        characters.Add(_name = new NameTag(kit, 76).On(Middle, y: PlayerPlace.Y - 225));
        _leaderboard = new BattleRoyaleAllTimeLeaderboardView("All Times");
        _leaderboard.FillParent();
        SetContent(
            kit.Layers(
                new LavaSea(),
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
        _player.AnchoredPosition = PlayerPlace + new Vector2(0, Above);
        _player.GlideTo(PlayerPlace, DropSeconds).Ease(Ease.OutBack);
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

    /// <summary>Height of the body's middle above its feet.</summary>
    const float FeetDepth = 62;

    /// <summary>How far the name is below the feet, where it covers no face.</summary>
    const float NameDrop = 42;
    const float FallHeight = 1000;
    const float FallSeconds = 1;

    readonly CachedService<ProfileController> _profiles = new();

    readonly Image _body;
    readonly Vector2 _place;

    /// <summary>Makes an opponent who lands on this point of the ground.</summary>
    public BattleRoyaleFallingBotView(UiKit kit, Vector2 ground)
        : base("Falling Bot")
    {
        _place = ground + new Vector2(0, FeetDepth);
        SetSize(new(BodySize));
        Add(_body = kit.Icon(Icons.Cube(Palette.PlayerBlue), BodySize));
        Tag = new NameTag(kit, NameHeight).On(Middle);
    }

    /// <summary>Name below the feet. The parent adds it in front of all opponents, whose hats and ears would cover it.</summary>
    public NameTag Tag { get; }

    public void Play(SkinModel? skin, float delay)
    {
        if (skin is not null)
            _body.Picture = skin.Pictures.FullBody;
        Tag.Show(
            _profiles.Get().GetRandomName(),
            _profiles.Get().GetProfilePictureById(_profiles.Get().GetRandomProfilePictureId())
        );
        Drop(this, _place, delay);
        Drop(Tag, _place - new Vector2(0, FeetDepth + NameDrop), delay);
    }

    static void Drop(Element element, Vector2 place, float delay)
    {
        element.Alpha = 0;
        element.AnchoredPosition = place + new Vector2(0, FallHeight);
        element.FadeTo(1, 0.1f).Delay(delay);
        element.GlideTo(place, FallSeconds).Ease(Ease.OutBack).Delay(delay);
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
