namespace Tolva2.Configuration;

public sealed class UnifyingNoThanksConfig : SwitchConfig
{
    /// <summary>Seconds until an offer can be declined.</summary>
    public float NoThanksDelay = 0.5f;
}
