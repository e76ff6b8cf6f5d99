using Tolva2.Audio;
using Tolva2.EconomyUi;
using Tolva2.Journey;
using Tolva2.Profiles;
using Tolva2.Sdk;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.JourneyUi;

/// <summary>
/// Popup at the start of the world league, in which opponents try to take countries from the player. It introduces the opponents.
/// </summary>
public sealed class WorldLeagueIntroScreenView : UIPopupView
{
    const float EnemySize = 300;
    const float PlayerSize = 320;
    const float SecondsBetweenEnemies = 0.22f;
    const float FirstEnemySeconds = 0.5f;

    /// <summary>Height of the opponents above the middle of a tall window. A wide one has them at the left.</summary>
    const float EnemiesY = 325;
    const float MaxDetailsHeight = 1200;

    static readonly Vector2 EnemiesSize = new(670, 650);

    static readonly Vector2[] EnemyPositions =
    [
        new(-185, 175),
        new(185, 175),
        new(-185, -175),
        new(185, -175),
    ];

    readonly Image[] _enemies = new Image[EnemyPositions.Length];
    readonly Image _player;
    readonly Label _name;
    readonly Label _count;
    readonly RaisedButton _start;
    TaskCompletionSource _started = new();

    public WorldLeagueIntroScreenView()
    {
        var kit = new UiKit();
        var enemies = kit.Layers();
        enemies.SetSize(EnemiesSize);
        for (var i = 0; i < _enemies.Length; i++)
            enemies.Add(
                _enemies[i] = kit.Icon(Icons.Cube(Palette.Danger), EnemySize)
                    .On(Middle, EnemyPositions[i].X, EnemyPositions[i].Y)
            );
        SetContent(
            kit.FullWidthLayers(
                new ThemedBackground(),
                kit.SplitView(
                        new ScaleToFitElement(enemies),
                        EnemiesY,
                        kit.Headline("LeagueIntro", 1000).On(Top, y: -200),
                        _player = kit.Icon(Icons.Cube(Palette.PlayerBlue), PlayerSize)
                            .On(Bottom, y: 725),
                        _name = kit.PlainText("", TextStyles.Headline with { Size = 60 }, 900)
                            .On(Bottom, y: 515),
                        _count = kit.PlainText("", TextStyles.Numbers with { Size = 44 }, 900)
                            .On(Bottom, y: 435),
                        _start = kit.Button("LetsGo", Palette.Amber, AcceptChallenge, 560, 180)
                            .On(Bottom, y: 260)
                    )
                    .LimitDetailsHeight(MaxDetailsHeight)
            )
        );
    }

    protected override Element DefaultFocus => _start;

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        _started = new();
        base.Open(useTransition, transitionParams);
        ServiceController.Get<HeaderView>().Hide();
        ZandorHalvex.TrackCustomEvent("journey_world_league_intro_shown");
    }

    /// <summary>Shows the player and the opponents. The task ends when the player accepts the challenge.</summary>
    /// <param name="enemies">All opponents of the league. The popup has space for four of them.</param>
    public Task Play(IReadOnlyList<JourneyProfileModel> enemies)
    {
        LocalizationParametersController.SetParameter(
            "BR_PLAYERS_PARAMETER",
            $"{enemies.Count + 1}"
        );
        _count.Text = LocalizationManager.GetTranslation("BRPlayerCount");
        _name.Text = ProfileController.GetPlayerName();
        _player.Picture = ServiceController.Get<ProfileController>().GetUserProfilePicture();
        Feedback.Play("WorldLeagueIntro");
        _player.PopIn(0.45f);
        var chosen = PickEnemiesToShow(enemies);
        for (var i = 0; i < _enemies.Length; i++)
            ShowEnemyAfterDelay(_enemies[i], chosen.ElementAtOrDefault(i), i);
        return _started.Task;
    }

    /// <summary>Accepts the challenge on Escape too, because the player cannot avoid the league.</summary>
    public override void GoBack() => AcceptChallenge();

    /// <summary>Returns a random opponent for each place in the popup. If there are too few, some appear repeatedly.</summary>
    static JourneyProfileModel[] PickEnemiesToShow(IReadOnlyList<JourneyProfileModel> enemies)
    {
        var order = enemies.ToArray();
        if (order.Length > EnemyPositions.Length)
            Dice.Effects.Shuffle(order);
        return order.Length == 0
            ? []
            : [.. EnemyPositions.Select((_, i) => order[i % order.Length])];
    }

    static void ShowEnemyAfterDelay(Image image, JourneyProfileModel? enemy, int displayOrder)
    {
        image.Object.IsActive = false;
        if (enemy is null)
            return;
        image.Picture = enemy.ProfilePicture;
        DelayedCall.After(
            FirstEnemySeconds + displayOrder * SecondsBetweenEnemies,
            () =>
            {
                Feedback.Play(displayOrder == 0 ? "WorldLeaguePlayers" : "FlagHit");
                Feedback.Play(HapticGroups.Heartbeat);
                image.PopIn(0.35f);
            },
            owner: image.ParentElement!
        );
    }

    void AcceptChallenge() => _started.TrySetResult();
}
