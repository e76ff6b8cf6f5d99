namespace Tolva2.Ui;

/// <summary>An element whose plate can become transparent while its icons and texts stay opaque.</summary>
public interface IHasPlate
{
    /// <summary>Opacity of everything behind the icons and texts, from 0 to 1.</summary>
    float PlateAlpha { get; set; }
}
