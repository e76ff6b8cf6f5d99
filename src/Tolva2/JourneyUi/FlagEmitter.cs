using Tolva2.World;

namespace Tolva2.JourneyUi;

/// <summary>Throws flags of random countries into the air, one after another, until it is stopped.</summary>
public sealed class FlagEmitter() : Element("Flags")
{
    const int MaxFlags = 80;
    const float FlagsPerSecond = 16;
    const float PopSeconds = 0.25f;
    const float FlagHeight = 110;

    static readonly RandomRange Seconds = (1.6f, 2.4f);
    static readonly RandomRange JumpHeight = (800, 1400);
    static readonly RandomRange EndOffsetY = (-900, -300);
    static readonly RandomRange Scale = (0.8f, 1.3f);
    static readonly RandomRange RollDegrees = (-60, 60);

    /// <summary>Ranges for how far a flag flies to the side. Flags take turns with them, so that they fly everywhere.</summary>
    static readonly RandomRange[] EndOffsetXRanges = [(-700, -250), (250, 700), (-250, 250)];

    readonly Stack<Image> _idleFlags = [];
    Coroutine? _emission;

    public void Play(IReadOnlyList<WorldV3CountryModel> countries)
    {
        Stop();
        while (_idleFlags.Count < MaxFlags)
            _idleFlags.Push(MakeFlag());
        _emission = StartRoutine(EmitFlags(countries));
    }

    /// <summary>Stops throwing flags. Those that are still in the air finish their flight.</summary>
    public void Stop() => _emission?.Stop();

    IEnumerator<Wait> EmitFlags(IReadOnlyList<WorldV3CountryModel> countries)
    {
        for (var i = 0; ; i++)
        {
            if (_idleFlags.TryPop(out var flag))
                ThrowFlag(
                    flag,
                    Dice.Effects.Pick(countries),
                    EndOffsetXRanges[i % EndOffsetXRanges.Length]
                );
            yield return Wait.Seconds(1 / FlagsPerSecond, TimeSource.Unscaled);
        }
    }

    void ThrowFlag(Image flag, WorldV3CountryModel country, RandomRange side)
    {
        var seconds = Seconds.Pick(Dice.Effects);
        var (x, y, height) = (
            side.Pick(Dice.Effects),
            EndOffsetY.Pick(Dice.Effects),
            JumpHeight.Pick(Dice.Effects)
        );
        var (roll, scale) = (RollDegrees.Pick(Dice.Effects), Scale.Pick(Dice.Effects));
        flag.Picture = country.Flag;
        flag.Object.IsActive = true;
        Tweens
            .FromTo(0, 1, seconds, share =>
            {
                flag.AnchoredPosition = new(
                    x * share,
                    y * share + height * 4 * share * (1 - share)
                );
                flag.Object.LocalDegreesAboutZ = roll * share;
                var left = Math.Min(share, 1 - share) * seconds / PopSeconds;
                flag.Object.LocalScale = new(scale * Math.Min(1, left));
            })
            .Ease(Ease.Linear)
            .WithTarget(flag)
            .On(TimeSource.Unscaled)
            .OnComplete(() => ReturnToPool(flag));
    }

    void ReturnToPool(Image flag)
    {
        flag.Object.IsActive = false;
        _idleFlags.Push(flag);
    }

    Image MakeFlag()
    {
        var flag = new Image("Flag");
        flag.SetSize(new(FlagHeight * Flags.Width / Flags.Height, FlagHeight));
        flag.Object.IsActive = false;
        Add(flag);
        return flag;
    }
}
