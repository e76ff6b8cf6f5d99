using Tolva2.Ui;
using Tolva2.WorldUi;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.JourneyUi;

/// <summary>Speech bubble with the name of a country.</summary>
public sealed class JourneyCountryNameView : WorldAbstractIndicatorView
{
    const float BubbleHeight = 84;
    const float TailHeight = 22;
    const float ExtraWidth = 70;

    /// <summary>How far the bubble is above the country, to leave space for a flag or an opponent's face.</summary>
    const float DistanceAboveCountry = 100;

    public JourneyCountryNameView(MapCountry country)
        : base(country)
    {
        var kit = new UiKit();
        var name = kit.Text(
            country.CountryModel.NameTranslationKey,
            TextStyles.Strong with
            {
                Wraps = false,
            }
        );
        var width = name.TextSize.X + ExtraWidth;
        SetSize(new(width, BubbleHeight + TailHeight + DistanceAboveCountry));
        var tail = kit.Icon(BubbleTailPicture, TailHeight * 2);
        Add(tail.On(Bottom, y: DistanceAboveCountry + TailHeight));
        Visibility = PinVisibility.Always;
        ScreenMargin = JourneyScreenView.MarkerMargin;
        Tail = tail;
        var bubble = new Image("Bubble");
        bubble.Picture = ControlPictures.Panel(Colour.White, BubbleHeight / 2);
        bubble.SetSize(new(width, BubbleHeight));
        Add(bubble.At(Top));
        bubble.Add(name.On(Middle, y: ControlPictures.PanelDepth / 2));
        SetVisible(false, instantly: true);
        SetVisible(true);
    }

    public void HideAndDestroy()
    {
        SetVisible(false);
        DelayedCall.After(1, Object.Destroy, owner: this);
    }

    protected override float GetScale(float height) => Math.Max(0.8f, base.GetScale(height));

    static Picture BubbleTailPicture =>
        Picture.GetOrMake("Bubble tail", 40, 40, drawing =>
            drawing.Fill(Shape.Polygon(new(2, 0), new(38, 0), new(20, 38)), "#C9D3EA")
        );
}
