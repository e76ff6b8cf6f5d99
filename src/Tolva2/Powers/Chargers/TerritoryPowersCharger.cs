using Tolva2.Match;

namespace Tolva2.Powers;

/// <summary>Charges the powers when the character gains land: 1 point for each square world unit.</summary>
public sealed class TerritoryPowersCharger : IPowersCharger
{
    readonly CachedService<PlaygroundView> _playground = new();
    readonly CharacterController _character;

    public TerritoryPowersCharger(CharacterController character)
    {
        _character = character;
        character.Player.PercentUpdated += OnPercentUpdated;
    }

    public float Multiplier { get; set; } = 1;

    public void Update() { }

    public void Reset() => _character.PowerController.SetPowersCharge(0);

    public void Dispose() => _character.Player.PercentUpdated -= OnPercentUpdated;

    void OnPercentUpdated(
        IPlayer player,
        float landPercentChange,
        float roundedChange,
        bool isFirstUpdate
    )
    {
        if (landPercentChange > 0 && !isFirstUpdate && !_character.PowerController.IsActive)
            _character.PowerController.ChargePowers(_playground.Get().GetArea(landPercentChange));
    }
}
