namespace Tolva2.Calendar;

/// <summary>Stored state of an event in the calendar. Each time that the event takes place is an instance with an id.</summary>
public readonly record struct EventState(EventId Id)
{
    public bool IsActive
    {
        get => TolvaStorage.GetInt(Key("IsActive")) == 1;
        set => TolvaStorage.SetInt(Key("IsActive"), value ? 1 : 0);
    }

    /// <summary>Id of the current or last instance of the event, or 0 if there was none.</summary>
    public int LastEventInstanceId => TolvaStorage.GetInt(Key("LastInstanceId"));

    /// <summary>When the player started the last instance. Stored only if the end of the event depends on it.</summary>
    DateTime LastStartDate => TolvaStorage.GetDate(Key("LastStartDate"));

    public void StartEventInstance(EventTimeWindow window, DateTime now)
    {
        TolvaStorage.SetInt(Key("LastInstanceId"), window.EventInstanceId);
        if (window.BleedingHours > 0)
            TolvaStorage.SetDate(Key("LastStartDate"), now);
        IsActive = true;
    }

    /// <summary>Returns when the event ends if it started in the given time window.</summary>
    public DateTime GetEventInstanceEndDate(EventTimeWindow window) =>
        window.BleedingHours > 0 ? LastStartDate.AddHours(window.BleedingHours) : window.End;

    public void Clear()
    {
        foreach (var name in (ReadOnlySpan<string>)["IsActive", "LastInstanceId", "LastStartDate"])
            TolvaStorage.DeleteKey(Key(name));
    }

    string Key(string name) => $"Zandor.Opti.{Id}.{name}";
}
