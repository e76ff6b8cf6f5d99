using Tolva2.Boot;

namespace Tolva2.Ui;

/// <summary>Nothing follows this switch.</summary>
public sealed class SafeDateConfig : SwitchConfig;
