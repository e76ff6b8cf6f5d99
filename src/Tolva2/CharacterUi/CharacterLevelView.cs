using Tolva2.Sdk;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.CharacterUi;

/// <summary>Medal with the level of a hero.</summary>
public sealed class CharacterLevelView : Element
{
    const float MedalSize = 148;

    /// <summary>Width of the medal where the caption is.</summary>
    const float CaptionWidth = 112;
    const float RingSeconds = 0.6f;

    /// <summary>Ring that grows out of the medal when the level changes.</summary>
    readonly Image _ring;
    readonly Image _medal;
    readonly Label _caption;
    readonly Label _number;

    public CharacterLevelView(UiKit kit)
        : base("Level")
    {
        SetSize(new(MedalSize));
        Add(
            _ring = kit.Icon(ControlPictures.Circle(Colour.White, 2 * MedalSize, 28), 2 * MedalSize)
        );
        _ring.Alpha = 0;
        Add(_medal = kit.Icon(ControlPictures.Badge, MedalSize));
        Add(
            _number = kit.PlainText("", TextStyles.On(Palette.PlayerBlue, 78), MedalSize)
                .On(Middle, y: -8)
        );
        Add(
            _caption = kit.Text("", TextStyles.OutlinedOn(Palette.PlayerBlue, 30), CaptionWidth)
                .On(Middle, y: 42)
        );
    }

    /// <summary>Shows a level without an animation.</summary>
    /// <param name="colour">Colour of the hero's rarity.</param>
    public void Show(int level, Colour colour, bool isLegendary)
    {
        Tweens.Kill(_number);
        Object.LocalScale = Vector3.One;
        _medal.Picture = GetMedalPicture(colour);
        var caption = LocalizationManager.GetTranslation("CharacterPowers/cp_ui_level");
        _caption.Text = isLegendary
            ? LegendaryTextFormatter.FormatLegendaryLabel(caption)
            : caption;
        _caption.Style = TextStyles.OutlinedOn(colour, 30);
        _number.Style = TextStyles.OutlinedOn(colour, 78);
        _number.Text = $"{level}";
    }

    /// <summary>Makes the medal grow, changes the number, and lets the medal shrink to its normal size.</summary>
    /// <param name="growSeconds">How long the medal grows. It then shrinks in the same time.</param>
    public void AnimateLevelTo(int level, float growSeconds)
    {
        Tweens.Kill(_number);
        Tweens
            .Sequence()
            .Append(this.GrowTo(1.25f, growSeconds, Ease.InCubic))
            .AppendCallback(() =>
            {
                _number.Text = $"{level}";
                this.ThrowConfetti();
                _ring.Alpha = 1;
                _ring.Object.LocalScale = Vector3.Zero;
                _ring.GrowTo(1, RingSeconds, Ease.OutCubic);
                _ring.FadeTo(0, RingSeconds).Ease(Ease.InSine);
            })
            .Append(this.GrowTo(1, growSeconds, Ease.OutCubic))
            .On(TimeSource.Unscaled)
            .WithTarget(_number);
    }

    static Picture GetMedalPicture(Colour colour) =>
        Picture.GetOrMake(
            $"Medal {colour.ToHex()}",
            MedalSize,
            MedalSize,
            drawing =>
            {
                var half = MedalSize / 2;
                var body = Shape.Circle(half, half - 5, half - 8);
                drawing.DrawShadow(body, Palette.Ink.WithAlpha(0.3f), 10, 14);
                drawing.Fill(body.Transformed(0, 10), colour.Darker(0.4f));
                drawing.Fill(body, Colour.White);
                drawing.Fill(
                    Shape.Circle(half, half - 5, half - 18),
                    colour.Lighter(0.15f),
                    colour.Darker(0.1f)
                );
            },
            overhang: 26
        );
}
