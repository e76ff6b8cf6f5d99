using Tolva2.Audio;
using Tolva2.Ui;
using Tolva2.World;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.JourneyUi;

/// <summary>Flag of a newly conquered country. It waves on a pole, or is a small badge above the prizes.</summary>
public sealed class JourneyFlagView : Element
{
    const float ClothHeight = 420;
    const float RaiseSeconds = 0.9f;
    const float PoleFadeSeconds = 0.2f;
    const float ShrinkSeconds = 0.4f;
    const float RewardScale = 0.45f;
    const float LeaveSeconds = 0.5f;

    /// <summary>How far the flag moves up to leave the screen from any position, in canvas units.</summary>
    const float LeaveHeight = 1700;

    readonly WavingCloth _cloth;
    readonly Image _pole;

    public JourneyFlagView(UiKit kit)
        : base("Country Flag")
    {
        var size = new Vector2(ClothHeight * Flags.Width / Flags.Height, ClothHeight);
        SetSize(size);
        var pole = PolePicture;
        _pole = kit.Icon(pole, pole.Size.Y);
        _pole.SetSize(pole.Size);
        _pole.On(new(0, 1), x: -pole.Size.X / 8, y: 50 - pole.Size.Y / 2);
        Add(_pole);
        Add(_cloth = new WavingCloth(_pole));
        _cloth.FillParent();
        Object.IsActive = false;
    }

    /// <summary>Shows the flag. It grows and begins to wave while it flies to its place.</summary>
    /// <param name="startOffset">Where the flight starts, relative to the flag's place, in canvas units.</param>
    public async Task Play(WorldV3CountryModel country, Vector2 startOffset, float scale)
    {
        Tweens.Kill(this);
        _cloth.Picture = country.Flag;
        Object.IsActive = true;
        var place = AnchoredPosition;
        AnchoredPosition = place + startOffset;
        Object.LocalScale = new(0.2f);
        _pole.Alpha = 0;
        _ = _pole.FadeTo(1, PoleFadeSeconds);
        _ = this.GrowTo(scale, RaiseSeconds, Ease.OutBack);
        await this.GlideTo(place, RaiseSeconds).Ease(Ease.OutCubic);
    }

    /// <summary>Turns the waving flag into a small badge above the prizes.</summary>
    public void MoveToReward(Vector2 position)
    {
        // If the player skips, the flag is still growing and flying to its first place.
        Tweens.Kill(this);
        _ = _pole.FadeTo(0, PoleFadeSeconds);
        _ = this.GrowTo(RewardScale, ShrinkSeconds, Ease.InOutCubic);
        this.GlideTo(position, ShrinkSeconds).Ease(Ease.InBack);
    }

    /// <summary>Moves the flag up until it is off-screen. Does nothing if the flag is hidden.</summary>
    public async Task TryPlayOut()
    {
        if (!Object.IsActiveInHierarchy)
            return;
        Tweens.Kill(this);
        Feedback.Play("FlagSwoosh");
        await this.GlideTo(AnchoredPosition + new Vector2(0, LeaveHeight), LeaveSeconds)
            .Ease(Ease.InBack);
        Object.IsActive = false;
    }

    /// <summary>Pole with a golden ball on top.</summary>
    static Picture PolePicture => Picture.GetOrMake("Long flag pole", 52, 760, drawing =>
        {
            drawing.Fill(Shape.Box(13, 20, 26, 740, 13), Palette.Ink.Lighter(0.3f));
            drawing.Fill(Shape.Circle(26, 26, 26), Palette.Gold);
        });
}
