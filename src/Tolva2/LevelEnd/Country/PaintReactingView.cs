using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>Base class for things on a country that grow or shrink when the paint reaches them.</summary>
abstract class PaintReactingView(string name) : Element(name)
{
    /// <summary>Where the paint ends, in canvas units from the left end of the country.</summary>
    public float PaintEnd
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Redraw();
        }
    }

    protected override bool UsesDrawCache => true;
}
