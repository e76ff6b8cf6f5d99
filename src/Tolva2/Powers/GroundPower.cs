using Tolva2.Match;
using Tolva2.Presentation;

namespace Tolva2.Powers;

/// <summary>Acts on all others who stand on a certain ground, as long as it lasts.</summary>
public abstract class GroundPower<TSettings> : PowerBase<TSettings>
    where TSettings : PowerSettingsBase
{
    readonly CachedService<ZoneManager> _characters = new();
    readonly List<Player> _others = [];
    readonly Dictionary<Player, PlayerVfxInstanceView> _marks = [];

    public override PowerEffectType EffectType => PowerEffectType.Timer;

    /// <summary>Surrounds everybody on this ground, in the colour of the owner.</summary>
    protected abstract Template Mark { get; }

    /// <summary>The land on which it acts, unless it says itself whom it reaches.</summary>
    private protected PoweredLand? Land { get; set; }

    protected virtual bool Reaches(Player other) => Land?.Holds(other) is true;

    /// <summary>In each frame that somebody spends there.</summary>
    protected abstract void ActOn(Player other, float deltaTime);

    /// <summary>It left, or the power ended.</summary>
    protected abstract void Release(Player other);

    protected override void OnPowerActivated(bool isActive)
    {
        if (isActive)
        {
            Land?.Show();
            LookAround();
            return;
        }
        Land?.Hide();
        for (var i = _others.Count - 1; i >= 0; i--)
            LetGo(i);
    }

    protected override void OnPowerUpdated(float deltaTime)
    {
        Land?.Show();
        LookAround();
        for (var i = 0; i < _others.Count; i++)
            ActOn(_others[i], deltaTime);
    }

    protected internal override void OnPowerDestroyed()
    {
        foreach (var mark in _marks.Values)
            mark.OrNull()?.Object.Destroy();
        _marks.Clear();
        Land?.Destroy();
    }

    void LookAround()
    {
        for (var i = _others.Count - 1; i >= 0; i--)
            if (!IsReached(_others[i]))
                LetGo(i);
        foreach (var other in _characters.Get().Players)
            if (other != Owner && !_others.Contains(other) && IsReached(other))
                Catch(other);
    }

    bool IsReached(Player other) =>
        other.IsAlive() && other is { IsDead: false, IsPumping: false } && Reaches(other);

    void Catch(Player other)
    {
        _others.Add(other);
        if (!_marks.TryGetValue(other, out var mark))
        {
            _marks[other] = mark = Mark.Instantiate<PlayerVfxInstanceView>(other.Object);
            mark.SetColor(Character.MainColor);
        }
        mark.SetEmissionEnabled(true);
    }

    void LetGo(int index)
    {
        var other = _others[index];
        _others.RemoveAt(index);
        if (!other.IsAlive())
        {
            _marks.Remove(other);
            return;
        }
        _marks[other].SetEmissionEnabled(false);
        Release(other);
    }
}
