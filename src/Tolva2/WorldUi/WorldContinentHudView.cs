using Tolva2.Audio;
using Tolva2.Sdk;
using Tolva2.Ui;
using Tolva2.World;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.WorldUi;

/// <summary>
/// Card on the map that counts conquered countries. The goal is to unlock the next continent or, after the last one, to own the
/// whole world.
/// </summary>
public sealed class WorldContinentHudView : Element
{
    const float SlideSeconds = 0.3f;
    const float FillSeconds = 0.2f;
    const float CountDelay = 0.1f;
    const float CheckSeconds = 1;
    const float CheckSize = 110;

    /// <summary>Smallest length of the filled part, so that even one of many countries is visible.</summary>
    const float MinFillFraction = 0.1f;

    /// <summary>Size of the card. Two cards fit side by side into a tall window.</summary>
    public static readonly Vector2 CardSize = new(504, 150);
    static readonly Vector2 Margin = new(28, 22);

    /// <summary>Position of the card while it is hidden to the left of the window.</summary>
    static readonly float OffScreenX = -1.5f * CardSize.X;

    readonly Label _text;
    readonly Label _count;
    readonly ProgressBar _bar;
    readonly Image _checkmark;
    WorldV3ContinentModel? _continent;
    int _totalCount;
    bool _isShowing = true;
    DelayedCall? _counting;

    public WorldContinentHudView(UiKit kit)
        : base("Continent")
    {
        SetSize(CardSize);
        IsPointerTarget = true;
        this.AddBackground(ControlPictures.Panel(Colour.White, 32));
        var textStyle = TextStyles.Strong with
        {
            Size = 30,
            MinFontSize = 18,
            Align = TextAlign.Start,
        };
        _text = kit.Text("", textStyle, 320, 74);
        _count = kit.PlainText("", textStyle with { Align = TextAlign.End }, 124);
        _bar = kit.ProgressBar(
                "Continent progress",
                Palette.PlayerBlue,
                CardSize.X - Margin.X * 2,
                36
            )
            .FollowTextDirection();
        Add(_text.At(TopLeft, Margin.X, -12));
        Add(_count.At(TopRight, -Margin.X, -38));
        Add(_bar.At(Bottom, y: Margin.Y));
        // On the corner, where it covers no text.
        Add(_checkmark = kit.Icon(Icons.CheckBadge, CheckSize).On(TopRight));
        _checkmark.Object.IsActive = false;
        this.FollowTextDirection();
    }

    /// <summary>Shows how many countries the player has on the way to the next goal.</summary>
    /// <param name="continent">The next continent to unlock, or null if only the whole world is left as a goal.</param>
    public void Show(WorldV3ContinentModel? continent, int current, int total, bool isAnimated)
    {
        _continent = continent;
        _totalCount = total;
        SetProgress(current, isAnimated);
    }

    /// <summary>Slides the card into the window or out of it.</summary>
    public async Task ToggleShow(bool show, bool isAnimated)
    {
        if (show == _isShowing)
            return;
        _isShowing = show;
        Tweens.Kill(this);
        await this.GlideTo(
                AnchoredPosition with
                {
                    X = show ? 0 : OffScreenX,
                },
                isAnimated ? SlideSeconds : 0
            )
            .Ease(show ? Ease.OutBack : Ease.OutQuad);
    }

    /// <summary>Lets the flag of a new country fly from the map to the number on the card, which then grows by 1.</summary>
    public async Task AnimateProgressTo(
        int newCount,
        WorldV3CountryModel country,
        Vector2 startOnCanvas,
        bool playShine
    )
    {
        await FlyingFlagAnimation.FlyToTarget(
            country,
            UserInterface.CanvasToWorld(startOnCanvas),
            _count,
            ParentElement!
        );
        Feedback.Play(HapticGroups.Impact);
        await _bar.PunchScale(0.15f, 0.25f).On(TimeSource.Unscaled);
        if (playShine)
            _bar.Shine();
        await Wait.Seconds(0.25f, TimeSource.Unscaled);
        SetProgress(newCount, isAnimated: true);
    }

    /// <summary>Stamps a check mark on the card, because the next continent is unlocked.</summary>
    public async Task PlayCompletedAnimation()
    {
        Tweens.Kill(_checkmark);
        _checkmark.Object.IsActive = true;
        _checkmark.Object.LocalScale = new(10);
        _checkmark.Alpha = 0;
        Feedback.Play(HapticGroups.UiSmallImpact);
        _ = _checkmark.FadeTo(1, CheckSeconds);
        await _checkmark.GrowTo(1, CheckSeconds, Ease.OutBounce);
    }

    public void ResetCompletedState() => _checkmark.Object.IsActive = false;

    void SetProgress(int current, bool isAnimated)
    {
        _text.Text = GetGoalText();
        _counting?.Cancel();
        if (isAnimated)
            _counting = DelayedCall.After(
                CountDelay,
                CountAndBump,
                TimeSource.Unscaled,
                owner: this
            );
        else
            Count();
        var share = _totalCount > 0 ? (float)current / _totalCount : 0;
        if (current >= 1)
            share = Math.Max(share, MinFillFraction);
        _bar.FillTo(share, isAnimated ? FillSeconds : 0).Ease(Ease.OutBack);

        void Count() => _count.Text = $"{current}/{_totalCount}";

        void CountAndBump()
        {
            Count();
            _ = _count.PunchScale(0.35f, 0.4f).On(TimeSource.Unscaled);
        }
    }

    string GetGoalText()
    {
        var (call, name) = _continent is null
            ? ("Complete", LocalizationManager.GetTranslation("TheWorld"))
            : ("Unlock", _continent.Title);
        return $"<size=85%>{LocalizationManager.GetTranslation(call)}</size>"
            + $"<br><size=112%>{Localization.ToUpper(name)}</size>";
    }
}
