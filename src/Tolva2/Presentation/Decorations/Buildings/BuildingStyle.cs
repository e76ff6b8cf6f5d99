namespace Tolva2.Presentation;

/// <summary>The buildings of one part of the world.</summary>
/// <param name="Church">Church, temple or other large building in the middle of a town.</param>
/// <param name="Mill">Building beside fields.</param>
sealed record BuildingStyle(
    PlantPicture House,
    PlantPicture Cottage,
    PlantPicture Tower,
    PlantPicture Church,
    PlantPicture Castle,
    PlantPicture Mill
);
