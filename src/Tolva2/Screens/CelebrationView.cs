using Tolva2.LevelEnd;
using Tolva2.Presentation;
using Tolva2.Skins;
using Tolva2.Ui;
using Tolva2.World;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Screens;

/// <summary>
/// Base class for full-screen celebrations. The player's character drops onto the land that the player has won, and a message slams
/// in below.
/// </summary>
public abstract class CelebrationView : UIPopupView
{
    const float StageY = 200;
    const float RaysSize = 2000;
    const float SecondsPerTurnOfRays = 40;

    /// <summary>Seconds from the character's impact to the headline.</summary>
    const float SecondsToHeadline = 0.15f;

    /// <summary>Seconds from the headline to the message. They pass even if there is no headline.</summary>
    const float SecondsToMessage = 0.1f;
    const float MessageSeconds = 0.35f;

    static readonly TextStyle MessageStyle = TextStyles.GoldHeadline with
    {
        Size = 96,
        Wraps = true,
    };

    readonly Show _show;
    readonly VictoryStage _stage;
    readonly FeastSeaBackground _sea;
    readonly Label _message;
    Action? _onDone;

    protected CelebrationView()
        : this(FeastColours.Night) { }

    protected CelebrationView(FeastColours colours)
    {
        var kit = new UiKit();
        _show = new(this, onFailure: () => _onDone?.Invoke());
        _message = kit.PlainText("", MessageStyle, 1000);
        _message.Height = 230;
        var rays = kit.TurningLightRays(RaysSize, SecondsPerTurnOfRays);
        rays.Tint = colours.Light;
        Scene = kit.ScalingLayers(
            1.6f,
            LightRaysBackground.Origin,
            rays.On(Middle, y: StageY),
            (_stage = new VictoryStage(kit)).On(Middle, y: StageY),
            _message.On(Middle, y: MessageY)
        );
        var anywhere = new Button("Anywhere");
        anywhere.Click += GoBack;
        _sea = new FeastSeaBackground(_stage, colours);
        _sea.Add(anywhere);
        anywhere.FillParent();
        var screen = new UnclippedCanvasElement("Stage");
        screen.Add(_sea);
        screen.Add(Scene);
        SetContent(screen);
    }

    /// <summary>Contains the stage and the message. In a wide window, both are enlarged.</summary>
    protected Element Scene { get; }

    protected virtual float MessageY => -375;

    /// <summary>Text that slams in above the message, shortly before it, or null if there is none.</summary>
    protected virtual Label? Headline => null;

    /// <summary>Island to show if the player has won no land.</summary>
    protected virtual Island FestiveIsland => Island.MakeStage(Palette.Gold);

    /// <summary>Skips to the end of the entrance animation. If that is over, closes the celebration.</summary>
    public override void GoBack()
    {
        if (!_show.TrySkip())
            _onDone?.Invoke();
    }

    /// <summary>Fills the popup with the message and the land, and starts the entrance animation.</summary>
    /// <param name="wonLand">
    /// Land that the player has won. If null, the character lands on the only country or, if there is none, on the
    /// <see cref="FestiveIsland"/>.
    /// </param>
    /// <param name="countries">Countries whose flags rise behind the character. Only the largest of many are shown.</param>
    internal void Show(
        string message,
        Action onDone,
        VictoryGround? wonLand = null,
        IReadOnlyList<WorldV3CountryModel>? countries = null
    )
    {
        _onDone = onDone;
        _message.Text = message;
        var skin = ServiceController.Get<SkinController>().GetCurrentSkin();
        _sea.ShowAtOnce();
        if (wonLand is null && countries is [var country])
            _stage.ShowOnCountry(skin, country);
        else
            _stage.Show(
                skin,
                wonLand ?? VictoryGround.MakeFestive(FestiveIsland),
                GetLargestFlags(countries ?? [])
            );
        _show.Play(PlayEntranceAnimation);
    }

    static Picture[] GetLargestFlags(IReadOnlyList<WorldV3CountryModel> countries) =>
        [
            .. countries
                .OrderByDescending(country => country.BoundsSizeMagnitude)
                .Take(VictoryStage.FlagCount)
                .Select(country => country.Flag)
                .OfType<Picture>(),
        ];

    async Task PlayEntranceAnimation()
    {
        _message.Object.IsActive = false;
        Headline?.Object.IsActive = false;
        await _stage.PlayEntrance(_show);
        await _show.Pause(SecondsToHeadline);
        _ = Headline?.SlamIn();
        await _show.Pause(SecondsToMessage);
        _ = _message.SlamIn();
        await _show.Pause(MessageSeconds);
        await _stage.PlayCoronation(_show);
    }
}

/// <summary>Celebrates that the player owns the whole arena at the end of a match.</summary>
public sealed class CountryInstantWinView : CelebrationView
{
    static readonly TextStyle PercentStyle = TextStyles.Headline with { Size = 160 };

    public CountryInstantWinView() =>
        Scene.Add(Headline = new UiKit().PlainText("100%", PercentStyle).On(Middle, y: -305));

    /// <summary>Lower than in other celebrations, because "100%" stands above the message.</summary>
    protected override float MessageY => -450;

    protected override Label Headline { get; }
}

/// <summary>Celebrates that the player has unlocked another continent.</summary>
public sealed class ContinentUnlockedView : CelebrationView;

/// <summary>Celebrates that the player owns all countries of the world.</summary>
public sealed class WorldCompletedView : CelebrationView;
