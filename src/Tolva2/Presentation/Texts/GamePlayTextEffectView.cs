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

    readonly CachedService<ZoneManager> _players = new();

    readonly Element _container;
    readonly WavingText _text;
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
        _container.Object.IsActive = false;
    }

    public bool IsShowing => _container.Object.IsActive;

    public string Text => _text.Text;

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
}
