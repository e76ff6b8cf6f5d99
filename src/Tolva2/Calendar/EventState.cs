namespace Tolva2.Calendar;

/// <summary>What is stored of an event.</summary>
public readonly record struct EventState(EventId Id)
{
    /// <summary>It runs now.</summary>
    public bool IsActive
    {
        get => TolvaStorage.GetInt(Key("IsActive")) == 1;
        set => TolvaStorage.SetInt(Key("IsActive"), value ? 1 : 0);
    }

    /// <summary>0 before the first one.</summary>
    public int LastEventInstanceId => TolvaStorage.GetInt(Key("LastInstanceId"));

    /// <summary>When the last instance began for this player, where that decides when it ends.</summary>
    DateTime LastStartDate => TolvaStorage.GetDate(Key("LastStartDate"));

    public void StartEventInstance(EventTimeWindow window, DateTime now)
    {
        TolvaStorage.SetInt(Key("LastInstanceId"), window.EventInstanceId);
        if (window.BleedingHours > 0)
            TolvaStorage.SetDate(Key("LastStartDate"), now);
        IsActive = true;
    }

    /// <summary>When the instance that began in this window is over.</summary>
    public DateTime GetEventInstanceEndDate(EventTimeWindow window) =>
        window.BleedingHours > 0 ? LastStartDate.AddHours(window.BleedingHours) : window.End;

    public void Clear()
    {
        foreach (var name in (ReadOnlySpan<string>)["IsActive", "LastInstanceId", "LastStartDate"])
            TolvaStorage.DeleteKey(Key(name));
    }

    string Key(string name) => $"Zandor.Opti.{Id}.{name}";
}
