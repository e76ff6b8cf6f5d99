using Tolva2.EconomyUi;
using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>A window in which possible prizes roll past, without their amounts, until the real one stops in it.</summary>
sealed class PrizeReel : Element
{
    const float IconSize = 122;
    const float IconSpacing = 154;
    const float CornerRadius = 34;

    static readonly Vector2 FrameSize = new(176, 176);
    static readonly Vector2 WindowSize = new(152, 152);
    static readonly Colour Ground = "#EAF1FF";

    readonly Element _strip = new Element("Strip");

    /// <param name="stepCount">How many icons pass before the real prize.</param>
    public PrizeReel(
        IReadOnlyList<CurrencyAmount> possiblePrizes,
        CurrencyAmount prize,
        int stepCount
    )
        : base("Reel")
    {
        var kit = new UiKit();
        SetSize(FrameSize);
        Add(new Image("Frame") { Picture = ControlPictures.Panel(Palette.Gold, CornerRadius) })
            .FillParent();
        var ground = ControlPictures.RoundedBox(Ground, CornerRadius - 8);
        var window = new Image("Window") { Picture = ground, MasksChildren = true };
        window.SetSize(WindowSize);
        Add(window);
        window.Add(new Image("Ground") { Picture = ground }).FillParent();
        window.Add(_strip);
        for (var i = 0; i <= stepCount; i++)
            _strip.Add(
                kit.Icon(
                        UiKit.GetCurrencyIcon(
                            i == stepCount ? prize : possiblePrizes[i % possiblePrizes.Count]
                        ),
                        IconSize
                    )
                    .On(ElementLayout.Middle, y: i * IconSpacing)
            );
    }

    /// <summary>Rolls down to an icon, counted from 0. The fraction is the way to the next one.</summary>
    public void RollTo(float icon) => _strip.AnchoredPosition = new(0, -icon * IconSpacing);
}
