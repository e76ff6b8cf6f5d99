using Tolva2.Match;
using Tolva2.Profiles;
using Tolva2.Scenery;
using Tolva2.Skins;

namespace Tolva2.Presentation;

/// <summary>Updates everything that draws a character in each frame: body, shadow, shield, name, trail and land.</summary>
public sealed class PlayerView : Component
{
    const float FallHeight = 14;

    const float SecondsUntilTrailIsGone = 1;

    readonly CachedService<PlayerHudViewsPool> _nameTagPool = new();
    readonly SoftBody? _softBody = FeatureManager.Configuration.Softbody.IsEnabled ? new() : null;

    PlayerHudView? _nameTag;
    bool _isShielded;

    public required PlayerBase Player { get; init; }

    public required CrownController Crown { get; init; }

    public required TrailView Trail { get; init; }

    public required CharacterView CharacterView { get; init; }

    public required GameplayShadowView Shadow { get; init; }

    public required ShieldView Shield { get; init; }

    protected override void OnStart()
    {
        CharacterView.FallFrom(FallHeight, PlayerBase.SpawnDelay);
        if (Player.OwnZone.AliveOrNull() is { } zone)
        {
            zone.LandView.HasRaisedRim = FeatureManager.Configuration.RoundPaintedZone.IsEnabled;
            zone.WonLandView.Show(zone.ZonePoints);
        }
        AttachNameTag();
    }

    void AttachNameTag()
    {
        _nameTag = _nameTagPool.Get().Get();
        Player.UIContainer = _nameTag;
        if (_nameTag is null)
            return;
        _nameTag.SetColor(Colour.White);
        _nameTag.FollowTarget.Target = Player.Object;
        _nameTag.Get<NameLabel>()!.RenderQueue = ArenaRenderQueues.ForCharacter(
            ArenaRenderQueues.Name,
            Player.IsLocalPlayer
        );
    }

    protected override void OnEnabled() => SetNameTagVisible(true);

    protected override void OnDisabled()
    {
        SetNameTagVisible(false);
        if (Player is { IsAI: true, IsDead: true })
            KeepTrailWhileItVanishes();
        Trail.ShrinkAndClear(
            isCut: Player
                is { IsLocalPlayer: true, IsDead: true, DeathReason: DeathReason.hit_trail }
        );
    }

    /// <summary>Moves the trail away from the other objects of a dead bot, because they are destroyed in this frame.</summary>
    void KeepTrailWhileItVanishes()
    {
        // It is harmless now, so trees on land and the paint of the dead bot cover it.
        Trail.RenderQueue = ArenaRenderQueues.Land;
        if (Trail.Object.Parent?.Parent is { } parent)
            Trail.Object.SetParent(parent);
        DelayedCall.After(SecondsUntilTrailIsGone, Trail.Object.Destroy, owner: Trail);
    }

    protected override void OnDestroyed()
    {
        Player.UIContainer = null;
        if (_nameTag.AliveOrNull() is not { } tag || _nameTagPool.TryGet() is not { } tags)
            return;
        tag.Dispose();
        tag.FollowTarget.Target = null;
        tags.Return(tag);
    }

    protected override void OnLateUpdate()
    {
        var colour = Player.LandColour;
        CharacterView.Tint = Player.SkinModel?.SkinColor ?? colour;
        CharacterView.Skin = Player.SkinModel?.Pictures;
        CharacterView.Heading = Player.Object.Up.XY();
        CharacterView.HeadSwayOffset = _softBody?.Follow(CharacterView.Heading) ?? default;
        CharacterView.Object.LocalScale = new(Player.CurrentScale);
        CharacterView.Enabled = Player is { IsDead: false, IsPumping: false };
        Shadow.Show(CharacterView.Enabled, animate: true);
        ShowShield(Player is { IsShieldVisible: true, IsPumping: false });
        SetNameTagVisible(!Player.IsNameHidden && Player.IsStarted);
        UpdateNameTag();
        _nameTag?.UpdatePosition(CharacterView, Crown.IsCrowned);
        Trail.Tint = Player.TrailColour;
        Trail.LandColour = colour;
        Trail.IsShielded = Player.IsInDefence;
        Trail.SetLine(Player.Trail.DrawnLine, Player.Position.XY());
        if (Player.OwnZone.AliveOrNull() is not { } zone)
            return;
        zone.LandView.Pattern = Player.LandPattern;
        if (zone.Color != colour)
            zone.Color = colour;
    }

    void UpdateNameTag()
    {
        _nameTag?.SetName(Player.PlayerName);
        if (Player.ProfilePicture is { } face)
            _nameTag?.SetProfilePicture(face);
        _nameTag?.SetProfilePictureEnabled(
            Player.IsAI || ProfileController.HasUserProfilePicture()
        );
    }

    void ShowShield(bool isShielded)
    {
        if (_isShielded == isShielded)
            return;
        _isShielded = isShielded;
        Shield.SetActivated(isShielded, animate: !Player.IsPumping);
    }

    void SetNameTagVisible(bool isVisible)
    {
        if (_nameTag.AliveOrNull() is { } tag)
            tag.Object.IsActive = isVisible;
    }
}
