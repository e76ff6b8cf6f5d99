using Raylib_cs;

namespace Tolva2.Engine;

/// <summary>The compiled GLSL code of a material, with the locations of its uniforms on the graphics card.</summary>
sealed unsafe class ShaderProgram
{
    const string VertexHeader = """
        #version 330
        layout(location = 0) in vec3 vertexPosition;
        layout(location = 1) in vec2 vertexUv;
        layout(location = 2) in vec3 vertexNormal;
        layout(location = 3) in vec4 vertexColour;
        uniform mat4 camera;
        uniform mat4 toWorld;
        uniform vec4 objectTint;
        uniform float time;
        out vec2 uv;
        out vec3 worldPosition;
        out vec3 normal;
        out vec4 vertexTint;
        """;

    const string FlatWorldCode = "vec3 bendAroundGlobe(vec3 position) { return position; }";

    /// <summary>
    /// Part of the vertex shader that bends the world around a globe, like <see cref="Globe.PlaneToGlobe"/>. Triangles that lie
    /// completely beyond the horizon are cut off.
    /// </summary>
    const string GlobeWorldCode = """
        uniform vec4 globe;
        uniform vec3 directionToEye;
        vec3 bendAroundGlobe(vec3 position)
        {
            gl_ClipDistance[0] = 1.0;
            vec2 offset = position.xy - globe.xy;
            float groundDistance = length(offset);
            float angle = min(groundDistance / globe.z, 3.14159);
            vec3 up = vec3(groundDistance > 0.0 ? offset / groundDistance * sin(angle) : vec2(0.0), -cos(angle));
            float radius = globe.z - position.z;
            float towardsEye = dot(up, directionToEye);
            if (towardsEye < radius / globe.w)
            {
                gl_ClipDistance[0] = -0.0001;
                radius = max(radius, globe.z);
                float edge = min(radius / globe.w, 1.0);
                up = edge * directionToEye + sqrt(1.0 - edge * edge) * normalize(up - towardsEye * directionToEye);
            }
            return vec3(globe.xy, globe.z) + up * radius;
        }
        """;

    const string VertexMain = """
        void main()
        {
            uv = vertexUv;
            normal = mat3(toWorld) * vertexNormal;
            vec4 colour = vertexColour.abgr * objectTint;
            vertexTint = vec4(colour.rgb * colour.a, colour.a);
            worldPosition = moveVertex((toWorld * vec4(vertexPosition, 1.0)).xyz, uv);
            gl_Position = camera * vec4(bendAroundGlobe(worldPosition), 1.0);
        }
        """;

    const string FragmentHeader = """
        #version 330
        in vec2 uv;
        in vec3 worldPosition;
        in vec3 normal;
        in vec4 vertexTint;
        uniform mat4 toWorld;
        uniform sampler2D texture0;
        uniform vec3 light;
        uniform float time;
        uniform float opacity;
        uniform vec4 softEdges;
        uniform vec4 softness;
        out vec4 finalColour;
        """;

    /// <summary>
    /// End of the fragment shader. The opacity is 0 for additive materials: since colours are premultiplied by alpha, the colour
    /// is then added to what is behind it.
    /// </summary>
    const string FragmentMain = """
        void main()
        {
            finalColour = colour(texture(texture0, uv), vertexTint);
            finalColour.a *= opacity;
            vec4 distanceFromEdges = vec4(gl_FragCoord.xy - softEdges.xy, softEdges.zw - gl_FragCoord.xy);
            vec4 edgeOpacity = clamp(distanceFromEdges * softness, 0.0, 1.0);
            finalColour *= edgeOpacity.x * edgeOpacity.y * edgeOpacity.z * edgeOpacity.w;
        }
        """;

    static readonly Dictionary<(string, string, bool), ShaderProgram> CachedPrograms = [];

    readonly string _fragmentCode;
    readonly string _vertexCode;
    readonly bool _isForGlobe;
    readonly Dictionary<string, int> _uniformLocations = [];
    readonly List<(string Name, bool IsVector)> _values = [];
    uint _id;

    ShaderProgram(string fragmentCode, string vertexCode, bool isForGlobe) =>
        (_fragmentCode, _vertexCode, _isForGlobe) = (fragmentCode, vertexCode, isForGlobe);

    /// <summary>Returns the program for a material. Materials with the same code share one.</summary>
    /// <param name="isForGlobe">Whether the camera shows a globe. Flat views use a faster shader without the code for it.</param>
    public static ShaderProgram GetOrMake(Material material, bool isForGlobe)
    {
        if ((isForGlobe ? material.GlobeProgram : material.Program) is { } own)
            return own;
        var key = (material.FragmentCode, material.VertexCode, isForGlobe);
        if (!CachedPrograms.TryGetValue(key, out var program))
            CachedPrograms[key] = program = new(
                material.FragmentCode,
                material.VertexCode,
                isForGlobe
            );
        return isForGlobe ? material.GlobeProgram = program : material.Program = program;
    }

    /// <summary>Called when the window closes. Programs are compiled again if another window is opened.</summary>
    public static void OnContextLost()
    {
        foreach (var program in CachedPrograms.Values)
        {
            program._id = 0;
            program._uniformLocations.Clear();
        }
    }

    public void BindForView(in View view)
    {
        if (_id == 0)
            Compile();
        Rlgl.EnableShader(_id);
        Rlgl.SetUniformMatrix(
            GetUniformLocation("camera"),
            Matrix4x4.Transpose(view.ViewProjection)
        );
        Set("globe", view.Globe.ShaderValues, ShaderUniformDataType.Vec4);
        Set("directionToEye", view.Globe.DirectionToEye, ShaderUniformDataType.Vec3);
        Set("light", Light.SumOfEnabledLights, ShaderUniformDataType.Vec3);
        Set("time", Clock.Time, ShaderUniformDataType.Float);
    }

    public void SetMatrixAndTint(in Matrix4x4 toWorldMatrix, Colour tint)
    {
        Rlgl.SetUniformMatrix(GetUniformLocation("toWorld"), Matrix4x4.Transpose(toWorldMatrix));
        Set("objectTint", new Vector4(tint.R, tint.G, tint.B, tint.A), ShaderUniformDataType.Vec4);
    }

    /// <summary>Lets the triangles that are drawn next fade out at the edges of an area.</summary>
    /// <param name="edges">Left, bottom, right and top edge of the area, in pixels of the window.</param>
    /// <param name="softness">For each edge, how much the opacity grows with each pixel inwards, until it reaches 1.</param>
    public void SetEdgeFade(Vector4 edges, Vector4 softness)
    {
        Set("softEdges", edges, ShaderUniformDataType.Vec4);
        Set("softness", softness, ShaderUniformDataType.Vec4);
    }

    /// <summary>
    /// Sets the uniforms to the values of the material and its overrides. Uniforms that only another material with the same
    /// program has set are reset, because the graphics card would keep their values.
    /// </summary>
    public void ApplyMaterial(Material material, Properties? overrides)
    {
        Set("opacity", material.IsAdditive ? 0f : 1f, ShaderUniformDataType.Float);
        CollectPropertyNames(material);
        CollectPropertyNames(overrides);
        foreach (var (name, isVector) in _values)
        {
            if (overrides is null || !overrides.Values.TryGetValue(name, out var value))
                material.Values.TryGetValue(name, out value);
            if (isVector)
                Set(name, value.Numbers, ShaderUniformDataType.Vec4);
            else
                Set(name, value.Numbers.X, ShaderUniformDataType.Float);
        }
    }

    void CollectPropertyNames(Properties? properties)
    {
        if (properties is null)
            return;
        foreach (var (name, value) in properties.Values)
            if (!_values.Contains((name, value.IsVector)))
                _values.Add((name, value.IsVector));
    }

    void Set<T>(string name, T value, ShaderUniformDataType type)
        where T : unmanaged
    {
        var place = GetUniformLocation(name);
        if (place >= 0)
            Rlgl.SetUniform(place, &value, (int)type, 1);
    }

    int GetUniformLocation(string name)
    {
        if (_uniformLocations.TryGetValue(name, out var place))
            return place;
        using var text = name.ToAnsiBuffer();
        return _uniformLocations[name] = Rlgl.GetLocationUniform(_id, text.AsPointer());
    }

    void Compile()
    {
        using var corners =
            $"{VertexHeader}\n{_vertexCode}\n{(_isForGlobe ? GlobeWorldCode : FlatWorldCode)}\n{VertexMain}".ToAnsiBuffer();
        using var pixels = $"{FragmentHeader}\n{_fragmentCode}\n{FragmentMain}".ToAnsiBuffer();
        _id = Rlgl.LoadShaderCode(corners.AsPointer(), pixels.AsPointer());
        if (_id == Rlgl.GetShaderIdDefault())
            Log.Error($"The shader of this material does not compile:\n{_fragmentCode}");
    }
}
