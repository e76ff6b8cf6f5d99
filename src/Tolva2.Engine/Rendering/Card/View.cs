using System.Numerics;

namespace Tolva2.Engine;

/// <summary>From where something is drawn, and where to.</summary>
readonly record struct View(Matrix4x4 ViewProjection)
{
    public Globe Globe { get; init; }

    /// <summary>Null for the window.</summary>
    public RenderTarget? Target { get; init; }

    public Colour? Background { get; init; }

    /// <summary>Also what the window shows beside the canvas; the projection leads to the window's edges then.</summary>
    public bool FillsWindow { get; init; }

    /// <summary>What has no clip of its own ends at the edges of the canvas.</summary>
    public bool ClipsToCanvas { get; init; }

    /// <summary>Bodies hide each other only while no flat thing is drawn between them, since that lies over the first.</summary>
    public bool ClearsDepthBetweenLayers { get; init; }
}
