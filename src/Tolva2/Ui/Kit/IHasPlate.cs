namespace Tolva2.Ui;

/// <summary>An element whose plate can become more translucent than its text.</summary>
public interface IHasPlate
{
    /// <summary>Opacity of everything behind the icons and texts, from 0 to 1.</summary>
    float PlateAlpha { get; set; }
}
