using Tolva2.Audio;
using Tolva2.Ui;
using Tolva2.World;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.JourneyUi;

/// <summary>The flag of a country that was conquered: a badge at first, then a cloth that waves on its pole.</summary>
public sealed class JourneyFlagView : Element
{
    const float ClothHeight = 420;
    const float PoleLength = 760;
    const float PoleWidth = 26;
    const float RaiseSeconds = 0.9f;
    const float TurnSeconds = 0.2f;
    const float ShrinkSeconds = 0.4f;
    const float RewardScale = 0.45f;
    const float LeaveSeconds = 0.5f;

    /// <summary>Out of the window, from wherever it stands.</summary>
    const float LeaveHeight = 1700;

    WavingCloth _cloth = null!;
    Image _pole = null!;

    public static JourneyFlagView Make(UiKit kit)
    {
        var view = New<JourneyFlagView>("Country Flag");
        var size = new Vector2(ClothHeight * Flags.Width / Flags.Height, ClothHeight);
        view.SetSize(size);
        view._pole = kit.Icon(FlagPole, PoleLength);
        view._pole.SetSize(FlagPole.Size);
        view._pole.On(new(0, 1), x: -PoleWidth / 4, y: 50 - PoleLength / 2);
        view.Add(view._pole);
        view.Add(view._cloth = New<WavingCloth>("Cloth"));
        view._cloth.FillParent();
        view.Object.IsActive = false;
        return view;
    }

    /// <summary>Flies from where the country was small to its place, and begins to wave on the way.</summary>
    /// <param name="startOffset">In units of the canvas, from its place.</param>
    public async Task Play(WorldV3CountryModel country, Vector2 startOffset, float scale)
    {
        Tweens.Kill(this);
        _cloth.Picture = country.Flag;
        Object.IsActive = true;
        var place = AnchoredPosition;
        AnchoredPosition = place + startOffset;
        Object.LocalScale = new(0.2f);
        SetWaving(false, transitionSeconds: 0);
        SetWaving(true, TurnSeconds);
        _ = this.GrowTo(scale, RaiseSeconds, Ease.OutBack);
        await this.GlideTo(place, RaiseSeconds).Ease(Ease.OutCubic);
    }

    /// <summary>Makes room for what was won, as a badge above it.</summary>
    public void MoveToReward(Vector2 position)
    {
        SetWaving(false, TurnSeconds);
        _ = this.GrowTo(RewardScale, ShrinkSeconds, Ease.InOutCubic);
        this.GlideTo(position, ShrinkSeconds).Ease(Ease.InBack);
    }

    /// <summary>Leaves ahead of the player. Where it is not seen, it takes no time.</summary>
    public async Task TryPlayOut()
    {
        if (!Object.IsActiveInHierarchy)
            return;
        Feedback.Play("FlagSwoosh");
        await this.GlideTo(AnchoredPosition + new Vector2(0, LeaveHeight), LeaveSeconds)
            .Ease(Ease.InBack);
        Object.IsActive = false;
    }

    void SetWaving(bool isWaving, float transitionSeconds)
    {
        Tweens.Kill(_cloth);
        Tweens
            .To(
                () => _cloth.WaveStrength,
                sway => _cloth.WaveStrength = _pole.Alpha = sway,
                isWaving ? 1 : 0,
                transitionSeconds
            )
            .WithTarget(_cloth)
            .On(TimeSource.Unscaled);
    }

    static Picture FlagPole =>
        Picture.GetOrMake("Long flag pole", PoleWidth * 2, PoleLength, drawing =>
        {
            var pole = Shape.Box(PoleWidth / 2, 20, PoleWidth, PoleLength - 20, PoleWidth / 2);
            drawing.Fill(pole, Palette.Ink.Lighter(0.45f), Palette.Ink.Lighter(0.2f));
            drawing.Fill(Shape.Circle(PoleWidth, PoleWidth, PoleWidth), Palette.Gold);
        });
}
