using Tolva2.Cloud;

namespace Tolva2.Boot;

/// <summary>Chooses the clock of the game: the server's, or the one that testers move.</summary>
public sealed class TimeProvider : AbstractServiceProvider
{
    const string SwitchKey = "UseDebugDate";

    /// <summary>Another clock took over; whoever keeps the old one asks again.</summary>
    public event Action? Changed;

    public ITimeController? Instance { get; private set; }

    /// <summary>Addresses of time servers; none by default.</summary>
    public List<string> Providers { get; init; } = [];

    public static bool UseDebugDate
    {
        get => TolvaStorage.GetInt(SwitchKey) == 1;
        set
        {
            TolvaStorage.SetInt(SwitchKey, value ? 1 : 0);
            ServiceController.AskAnew();
        }
    }

    public override Type BindingType => typeof(ITimeController);

    public override IService Get()
    {
        if (Instance is not null && Instance is DebugTimeController == UseDebugDate)
            return Instance;
        Instance = UseDebugDate
            ? new DebugTimeController()
            : new NakamaTimeController { Providers = Providers };
        Safely.Raise(Changed, nameof(Changed));
        return Instance;
    }
}
