using Tolva2.Boot;

namespace Tolva2.Presentation;

/// <summary>Land has a wall around it.</summary>
public sealed class RoundPaintedZoneConfig() : SwitchConfig(isEnabled: false);

/// <summary>Land that changes its owner glows.</summary>
public sealed class ZoneTransitionVfxConfig : SwitchConfig;

/// <summary>Characters throw shadows.</summary>
public sealed class GameplayShadowsConfig : SwitchConfig;
