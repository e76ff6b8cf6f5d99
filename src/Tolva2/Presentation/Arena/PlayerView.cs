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

    public required HaloView Halo { get; init; }

    public required ShieldView Shield { get; init; }

    protected override void OnStart()
    {
        CharacterView.FallFrom(FallHeight, PlayerBase.SpawnDelay);
        if (Player.OwnZone.AliveOrNull() is { } zone)
        {
            zone.LandView.HasRaisedRim = FeatureManager.Configuration.RoundPaintedZone.IsEnabled;
            zone.WonLandView.HasShiningEdge = Player.IsLocalPlayer;
            zone.WonLandView.Show(zone.ZonePoints, Player.Position.XY());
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
    }

    protected override void OnEnabled() => SetNameTagVisible(true);

    protected override void OnDisabled()
    {
        SetNameTagVisible(false);
        if (Player is { IsAI: true, IsDead: true })
            KeepTrailWhileItVanishes();
        if (Player is { IsLocalPlayer: true, IsDead: true, DeathReason: DeathReason.hit_trail })
            Trail.FlashAndClear();
        else if (Player is { IsDead: true, Killer.IsLocalPlayer: true })
            Trail.BurstAndClear();
        else
            Trail.ShrinkAndClear();
        if (Player is { IsLocalPlayer: true, IsDead: true } && FindDeadlyPlace() is { } place)
            FlashLandOfKiller(place);
    }

    /// <summary>Returns where new land of the killer killed the player, or null if something else did.</summary>
    Vector2? FindDeadlyPlace() =>
        Player.DeathReason switch
        {
            DeathReason.hit_trail => Player.Trail.CoveredPosition,
            DeathReason.zone_cut => Player.Position.XY(),
            _ => null,
        };

    /// <summary>Moves the trail away from the other objects of a dead bot, because they are destroyed in this frame.</summary>
    void KeepTrailWhileItVanishes()
    {
        // It is harmless now, so trees on land and the paint of the dead bot cover it.
        Trail.RenderQueue = ArenaRenderQueues.Land;
        if (Trail.Object.Parent?.Parent is { } parent)
            Trail.Object.SetParent(parent);
        DelayedCall.After(SecondsUntilTrailIsGone, Trail.Object.Destroy, owner: Trail);
    }

    /// <summary>Marks the land that covers this position and has killed the player there.</summary>
    void FlashLandOfKiller(Vector2 position)
    {
        if (Player.Killer?.OwnZone.AliveOrNull() is { } zone)
            zone.WonLandView.ShowAsDeadly(position, zone.ZonePoints);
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
        Shadow.LandColour = colour;
        Shadow.Show(CharacterView.Enabled, animate: true);
        Halo.Enabled = CharacterView.Enabled && (Player.IsLocalPlayer || Player.IsInDefence);
        ShowShield(Player is { IsShieldVisible: true, IsPumping: false });
        SetNameTagVisible(!Player.IsNameHidden && Player.IsStarted);
        UpdateNameTag();
        _nameTag?.UpdatePosition(CharacterView, Crown.IsCrowned, Player.IsInFever);
        Trail.Tint = Player.TrailColour;
        Trail.IsShielded = Player.IsInDefence;
        Trail.Land = Player.OwnZone.AliveOrNull()?.LandView;
        Trail.SetLine(Player.Trail.DrawnLine, Player.Position.XY());
        if (Player.OwnZone.AliveOrNull() is not { } zone)
            return;
        zone.LandView.Pattern = Player.LandPattern;
        zone.LandView.BelongsToRival =
            Player.IsAI && colour != IGameModeController.Current?.MainPlayer?.LandColour;
        if (zone.Color != colour)
            zone.Color = colour;
    }

    void UpdateNameTag()
    {
        _nameTag?.SetName(Player.PlayerName);
        _nameTag?.SetPlateColour(Player.IsLocalPlayer ? default(Colour?) : Player.LandColour);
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
