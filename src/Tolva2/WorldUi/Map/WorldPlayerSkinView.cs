namespace Tolva2.WorldUi;

/// <summary>The player's character on the map.</summary>
public sealed class WorldPlayerSkinView : Component
{
    public void SetEnabled(bool isEnabled) => Object.IsActive = isEnabled;

    public void SetCrownEnabled(bool isEnabled) { }

    public void SetCountry(WorldCountryView country) =>
        Position = country.GetCenterPosition().WithZ(0);

    public Task AnimateHopSkinTo(WorldCountryView nextCountry)
    {
        SetCountry(nextCountry);
        return Task.CompletedTask;
    }
}
