using Tolva2.Ui;

namespace Tolva2.Debugging;

public enum StoplightState
{
    GreenLight = 0,
    YellowLight = 1,
    RedLight = 2,
}

/// <summary>Field of the debug menu with a green, yellow or red light and a text that explains the colour.</summary>
public sealed class StoplightField(
    string name,
    Func<StoplightState> state,
    Func<(string Green, string Yellow, string Red)> labels
) : TolvaField(name)
{
    const float LightSize = 44;

    Label? _label;
    Image? _light;

    public override bool TrySimulateInput(string? value = null) => false;

    protected internal override Element RuntimeDraw(UiKit kit)
    {
        _light = kit.Icon(GetLightPicture(Palette.Green), LightSize);
        _label = kit.PlainText("", TextStyles.Strong);
        Refresh();
        return kit.Row(_light, _label);
    }

    protected internal override void Refresh()
    {
        if (_light is null || _label is null)
            return;
        var (green, yellow, red) = labels();
        var (text, colour) = state() switch
        {
            StoplightState.RedLight => (red, Palette.Danger),
            StoplightState.YellowLight => (yellow, Palette.Amber),
            _ => (green, Palette.Green),
        };
        _label.Text = text;
        _label.Style = TextStyles.Strong with { Colour = colour.Darker() };
        _light.Picture = GetLightPicture(colour);
    }

    static Picture GetLightPicture(Colour colour) =>
        Picture.GetOrMake($"Stoplight {colour.ToHex()}", LightSize, LightSize, drawing =>
        {
            drawing.Fill(
                Shape.Circle(LightSize / 2, LightSize / 2, LightSize / 2),
                colour.Darker()
            );
            drawing.Fill(Shape.Circle(LightSize / 2, LightSize / 2 - 2, LightSize / 2 - 5), colour);
        });
}
