using Tolva2.Boot;

namespace Tolva2.Sdk;

/// <summary>A slow or failed break says so.</summary>
public sealed class RvUxImprovementsConfig() : SwitchConfig(isEnabled: false);

/// <summary>A banner below the menus.</summary>
public sealed class UIBannerConfig() : SwitchConfig(isEnabled: false);

/// <summary>A banner below the match.</summary>
public sealed class InGameBannerConfig : SwitchConfig;
