using Tolva2.Match;

namespace Tolva2.Presentation;

/// <summary>Keeps the picture of a character, its land and its trail as the character is.</summary>
public sealed class PlayerView : Component
{
    static readonly int Patterns = Enum.GetValues<LandPattern>().Length;

    Player _player = null!;

    public required TrailView Trail { get; init; }

    public required CharacterView Body { get; init; }

    protected override void OnCreated() => _player = Get<Player>()!;

    protected override void OnLateUpdate()
    {
        var colour = _player.SkinModel?.ZoneColor ?? Colour.White;
        Body.Tint = colour;
        Body.Heading = _player.Object.Up.XY();
        Body.HasCrown = _player.IsKing;
        Body.Enabled = _player is { IsDead: false, IsPumping: false };
        Trail.Tint = _player.TrailColour ?? colour;
        Trail.SetLine(_player.Trail.Line, _player.Position.XY());
        if (_player.PlayerZone.OrNull() is not { } zone)
            return;
        zone.Land.Pattern = (LandPattern)(_player.OwnerID % Patterns);
        if (zone.Color != colour)
            zone.Color = colour;
    }
}
