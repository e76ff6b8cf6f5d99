using Tolva2.Boot;

namespace Tolva2.Economy;

/// <summary>The newer tickets fly to the header.</summary>
public sealed class UIVFXConfig : SwitchConfig;
