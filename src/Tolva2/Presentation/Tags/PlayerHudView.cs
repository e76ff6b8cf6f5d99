using Tolva2.Match;
using Tolva2.Scenery;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Presentation;

public sealed class PlayerHudViewsPool : ComponentPool<PlayerHudView>;

/// <summary>Name tag above a character. Other elements, such as a health bar, can be attached to it.</summary>
public sealed class PlayerHudView(FollowTarget followTarget, NameLabel label)
    : PlayerPooledContainer
{
    const float Height = 1.5f;

    /// <summary>
    /// Distance from the name to the bottom of a health bar below it, in world units. In a wide window, the tag is larger and
    /// moves up, so that the bar does not hide the character's face.
    /// </summary>
    const float HealthBarDepth = 0.9f;

    /// <summary>How far the gauge of powers beside the name reaches below the name, in world units.</summary>
    const float PowerGaugeDepth = 0.25f;

    public static readonly Template Template = new(() =>
    {
        var tag = new SceneObject("Name Tag");
        var followTarget = tag.Add(new FollowTarget());
        var label = tag.Add(new NameLabel { RenderQueue = ArenaRenderQueues.Name });
        tag.Add(new PlayerHudView(followTarget, label));
        return tag;
    });

    readonly CachedService<MainCameraController> _camera = new();

    public FollowTarget FollowTarget { get; } = followTarget;

    /// <summary>
    /// Moves the tag above the character's head, including its hat and crown. Keeps the size of the tag on the screen when the camera
    /// zooms. Call this in each frame.
    /// </summary>
    public void UpdatePosition(CharacterView character, bool isCrowned)
    {
        Object.LocalScale = new(GetScale());
        var crown = isCrowned ? character.CrownHeight : 0;
        var gauge = label.FreeWidth > 0 ? PowerGaugeDepth : 0;
        var headwear = Math.Max(crown, character.HeadgearHeight);
        var head = Height * character.Object.LocalScale.X + character.HeightAboveGround;
        var growth = HealthBarDepth * (Object.LocalScale.X - 1);
        FollowTarget.Offset = new(0, head + headwear + gauge + growth, 0);
        // Without this call, a new tag would be in the wrong place for one frame.
        FollowTarget.SetInstantly();
    }

    public void SetName(string text) => label.Text = text;

    public string GetName() => label.Text;

    public void SetColor(Colour color) => label.Tint = color;

    public void SetProfilePicture(Picture picture)
    {
        label.ProfilePicture = picture;
        SetProfilePictureEnabled(true);
    }

    public void SetProfilePictureEnabled(bool isEnabled) => label.ShowsProfilePicture = isEnabled;

    float GetScale()
    {
        var scale = FullWidthElement.GetWideWindowScale(WideWindowScaler.MaxScaleInMatch);
        return _camera.TryGet()?.Camera.CanvasUnitsPerWorldUnit() is { } zoom
            ? scale * ArenaScale.CanvasUnitsPerWorldUnit / zoom
            : scale;
    }
}
