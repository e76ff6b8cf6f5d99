namespace Tolva2.Engine;

/// <summary>How a <see cref="DrawList"/> is drawn: from which point of view, and into the window or a texture.</summary>
readonly record struct View(Matrix4x4 ViewProjection)
{
    public Globe Globe { get; init; }

    /// <summary>The texture to draw into, or null for the window.</summary>
    public RenderTarget? Target { get; init; }

    public Colour? Background { get; init; }

    /// <summary>Whether the picture fills the whole window, not just the canvas. ViewProjection must match this.</summary>
    public bool FillsWindow { get; init; }

    /// <summary>Whether triangles without a clip of their own are cut off at the edges of the canvas.</summary>
    public bool ClipsToCanvas { get; init; }

    /// <summary>
    /// Whether a 3D mesh covers all meshes that were drawn before the last flat triangles, even nearer ones. The interface needs
    /// this, because only its drawing order decides what is in front.
    /// </summary>
    public bool ClearsDepthBetweenLayers { get; init; }
}
