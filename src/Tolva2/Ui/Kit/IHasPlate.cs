namespace Tolva2.Ui;

/// <summary>A progress bar whose plate can become translucent while its text stays opaque.</summary>
public interface IHasPlate
{
    /// <summary>Opacity of everything behind the icons and texts, from 0 to 1.</summary>
    float PlateAlpha { get; set; }
}
