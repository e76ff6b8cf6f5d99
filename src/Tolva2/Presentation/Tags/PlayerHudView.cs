using Tolva2.Match;
using Tolva2.Scenery;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>The name tags that are not worn now.</summary>
public sealed class PlayerHudViewsPool : ComponentPool<PlayerHudView>;

/// <summary>What floats above a character: its name, its face, and whatever else is hung there.</summary>
public sealed class PlayerHudView : PlayerPooledContainer
{
    const float Height = 1.4f;

    /// <summary>From the name to the lower edge of a health bar, which covers no more of the face where all is larger.</summary>
    const float HealthBarDepth = 0.9f;

    /// <summary>How fast the name makes room for what is on the head.</summary>
    const float LiftSpeed = 4;

    public static readonly Template Template = new(() =>
    {
        var tag = new SceneObject("Name Tag");
        tag.Add(new FollowTarget());
        tag.Add(new NameLabel { RenderQueue = ArenaRenderQueues.Name });
        tag.Add(new PlayerHudView());
        tag.Add(new WideWindowScaler { MaxScale = WideWindowScaler.MaxScaleInMatch });
        return tag;
    });

    NameLabel _label = null!;
    float _headwearHeight;

    public FollowTarget FollowTarget { get; private set; } = null!;

    /// <summary>Keeps the tag above a head, wherever that jumps, and above its hat and crown.</summary>
    public void UpdateHeightAboveHead(CharacterView character, bool isCrowned)
    {
        var crown = isCrowned ? character.CrownHeight : 0;
        var room = Math.Max(crown, character.HeadgearHeight);
        _headwearHeight = _headwearHeight.MoveTowards(room, LiftSpeed * Clock.Delta);
        var head = Height * character.Object.LocalScale.X + character.HeightAboveGround;
        var growth = HealthBarDepth * (Object.LocalScale.X - 1);
        FollowTarget.Offset = new(0, head + _headwearHeight + growth, 0);
        // A tag that appears now follows only from the next frame on.
        FollowTarget.SetInstantly();
    }

    public void SetName(string text) => _label.Text = text;

    public string GetName() => _label.Text;

    public void SetColor(Colour color) => _label.Tint = color;

    public void SetProfilePicture(Picture picture, Colour frame)
    {
        (_label.ProfilePicture, _label.ProfilePictureFrameColour) = (picture, frame);
        SetProfilePictureEnabled(true);
    }

    public void SetProfilePictureEnabled(bool isEnabled) => _label.ShowsProfilePicture = isEnabled;

    protected override void OnCreated()
    {
        _label = Get<NameLabel>()!;
        FollowTarget = Get<FollowTarget>()!;
    }
}
