namespace Tolva2.Cloud;

/// <summary>Keeps a copy of the saved state elsewhere.</summary>
[StandIn("the cloud save")]
public sealed class DataSavingController : IService
{
    public bool IsReady => false;

    public bool IsUnavailable => true;

    public void Initialize() { }
}
