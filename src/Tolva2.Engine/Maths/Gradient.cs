namespace Tolva2.Engine;

/// <summary>A colour gradient. Its keys have times from 0 to 1 and are sorted by them.</summary>
public sealed class Gradient(params (float Time, Colour Colour)[] keys)
{
    public Gradient(Colour from, Colour to)
        : this((0, from), (1, to)) { }

    public Colour Evaluate(float time)
    {
        if (time <= keys[0].Time)
            return keys[0].Colour;
        for (var i = 1; i < keys.Length; i++)
            if (time < keys[i].Time)
                return keys[i - 1]
                    .Colour.Mix(
                        keys[i].Colour,
                        Maths.InverseLerp(keys[i - 1].Time, keys[i].Time, time)
                    );
        return keys[^1].Colour;
    }
}
