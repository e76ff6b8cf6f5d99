using Tolva2.Match;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.Presentation;

/// <summary>Draws a headline with stars around it. The headline pops up, shakes and shrinks away.</summary>
public sealed class GamePlayTextEffectView : Element
{
    const float PopUpSeconds = 0.25f;

    /// <summary>Scale at which the headline appears, large enough to be read at once.</summary>
    const float StartScale = 0.6f;
    const float ShrinkSeconds = 0.12f;
    const float ShrinkDelay = 0.1f;
    const float ShakeUnits = 20;
    const float ShakesPerStrength = 30;

    const float FaceSize = 70;
    const float DiscSize = 124;
    const float DiscOutlineWidth = 9;
    const float GapBesideText = 22;

    /// <summary>Width into which the text is fitted, in canvas units.</summary>
    const float TextWidth = 800;
    const float TextWidthInWideWindow = 1250;
    const float TextHeight = 180;

    /// <summary>Usual position of the headline, in canvas units from the middle of the screen.</summary>
    static readonly Vector2 AbovePlayer = new(0, 465);

    /// <summary>
    /// Position if the HUD covers the usual one: the leaderboard has an extra row for a player who is not among the first three,
    /// and other notifications can push the quest panel down.
    /// </summary>
    static readonly Vector2 BelowHud = AbovePlayer - new Vector2(0, 70);

    /// <summary>Position in a wide window in the normal mode, where there is room below the prizes on the progress bar.</summary>
    static readonly Vector2 BelowProgressBar = AbovePlayer + new Vector2(0, 76);

    /// <summary>Distance from the middle of a headline to that of a small text above it.</summary>
    const float DistanceOfSmallText = 118;

    readonly CachedService<ZoneManager> _players = new();

    readonly Element _container;
    readonly WavingText _text;

    /// <summary>Picture of a character on a disc in the colour of the character's land.</summary>
    readonly Image _portrait;
    readonly Image _disc;
    readonly Image _face;
    readonly ParticleEmitter _confetti;
    readonly HeadlineFlamesView _flames;
    Sequence? _textEffectSequence;

    public GamePlayTextEffectView()
        : base("Headline")
    {
        // Outside of the canvas, only elements in this frame are visible.
        var frame = Add(new FullWidthElement("Frame"));
        frame.Add(_container = new Element("Container"));
        _confetti = new SceneObject("Confetti", _container.Object).Add(
            HudParticleEffects.MakeHeadlineStars()
        );
        _flames = new SceneObject("Flames", _container.Object).Add(new HeadlineFlamesView());
        _container.Add(_text = new WavingText());
        var kit = new UiKit();
        _text.Add(_portrait = MakeDisc(DiscSize));
        _portrait.Tint = Palette.Ink;
        _portrait.Add(_disc = MakeDisc(DiscSize - 2 * DiscOutlineWidth));
        _portrait.Add(_face = kit.Icon(Icons.Coin, FaceSize).On(ElementLayout.Middle));
        _container.Object.IsActive = false;

        Image MakeDisc(float size) =>
            kit.Icon(ControlPictures.Pill(Colour.White, size), size).On(ElementLayout.Middle);
    }

    public bool IsShowing => _container.Object.IsActive;

    public string Text => _text.Text;

    /// <summary>The character whose picture is beside the text, or null.</summary>
    public PlayerBase? Character { get; private set; }

    /// <summary>Canvas position of a small text between the top of the HUD and a headline, even if no headline is visible.</summary>
    public Vector2 PositionAboveHeadline =>
        Camera.CanvasSize / 2 + HeadlinePosition + new Vector2(0, DistanceOfSmallText);

    /// <summary>Whether the window is so wide that the HUD leaves the place below the progress bar free.</summary>
    static bool HasRoomBelowProgressBar =>
        FullWidthElement.IsWindowLandscape && IGameModeController.Current is GameplayController;

    Vector2 HeadlinePosition
    {
        get
        {
            if (ServiceController.Get<WorldQuestController>().IsQuestBeingPlayedNow)
                return BelowHud;
            if (HasRoomBelowProgressBar)
                return BelowProgressBar;
            var rank = _players.TryGet()?.GetPlayerRankById(Player.LocalPlayerID);
            return rank >= GameplayLeaderboardView.RowCount ? BelowHud : AbovePlayer;
        }
    }

    public void Show(GamePlayTextEffectModel model)
    {
        StopAndHide();
        _text.SetSize(
            new(FullWidthElement.IsWindowLandscape ? TextWidthInWideWindow : TextWidth, TextHeight)
        );
        (_text.Text, _text.Colour, _text.IsBurning) = (model.Text, model.Color, model.IsBurning);
        _text.HopHeightFactor = 4 * model.Strength + 0.25f;
        _text.Frequency = MathF.Max(2 - 4 * model.Strength, 0.1f);
        _container.AnchoredPosition = HeadlinePosition;
        ShowCharacter(model.Character);
        _flames.Width = model.IsBurning ? _text.MeasureTextWidth() : 0;
        _container.Object.IsActive = true;
        _container.Object.LocalScale = new(StartScale);
        _confetti.RandomStartColours = new(model.Color, Colour.White);
        _confetti.Play();
        _textEffectSequence = Tweens
            .Sequence()
            .Append(_container.ScaleTo(1, PopUpSeconds, Ease.OutBack))
            .Append(
                _text.Shake(
                    new Vector3(ShakeUnits * model.Strength, ShakeUnits * model.Strength, 0),
                    model.Duration,
                    Maths.Round(ShakesPerStrength * model.Strength)
                )
            )
            .AppendInterval(ShrinkDelay)
            .Append(_container.ScaleTo(0, ShrinkSeconds, Ease.InBack))
            .WithTarget(this)
            .OnComplete(StopAndHide);
    }

    public void StopAndHide()
    {
        _textEffectSequence?.Kill();
        _text.LocalPosition = Vector3.Zero;
        _container.Object.IsActive = false;
    }

    /// <summary>Shows a character's picture on the left of the text, and centres both together.</summary>
    void ShowCharacter(PlayerBase? character)
    {
        Character = character;
        _portrait.Object.IsActive = character is not null;
        if (character is null)
            return;
        _disc.Tint = character.LandColour;
        _face.Picture = character.ProfilePicture ?? Icons.Cube(character.LandColour);
        var textWidth = _text.MeasureTextWidth();
        _portrait.On(ElementLayout.Middle, -(textWidth + DiscSize) / 2 - GapBesideText);
        _container.AnchoredPosition += new Vector2((DiscSize + GapBesideText) / 2, 0);
    }
}
