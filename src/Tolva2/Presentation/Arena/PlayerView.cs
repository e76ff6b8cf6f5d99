using Tolva2.Match;
using Tolva2.Profiles;
using Tolva2.Skins;

namespace Tolva2.Presentation;

/// <summary>Keeps the picture of a character, its land, its trail and its name as the character is.</summary>
public sealed class PlayerView : Component
{
    const float FallHeight = 14;

    readonly CachedService<PlayerHudViewsPool> _tags = new();
    readonly SoftBody? _softBody = FeatureManager.Configuration.Softbody.IsEnabled ? new() : null;

    PlayerHudView? _tag;
    bool _isShielded;

    public required PlayerBase Player { get; init; }

    public required CrownBearer Crown { get; init; }

    public required TrailView Trail { get; init; }

    public required CharacterView Body { get; init; }

    public required GameplayShadowView Shadow { get; init; }

    public required ShieldView Shield { get; init; }

    protected override void OnStart()
    {
        Body.FallFrom(FallHeight, PlayerBase.SpawnDelay);
        Shadow.DiscColour = Player.DiscColour;
        if (Player.Land.OrNull() is { } zone)
        {
            zone.Land.HasRim = FeatureManager.Configuration.RoundPaintedZone.IsEnabled;
            zone.WonLand.Show(zone.ZonePoints);
        }
        HangTag();
    }

    void HangTag()
    {
        _tag = _tags.TryGet()?.Get();
        Player.UIContainer = _tag;
        if (_tag is null)
            return;
        _tag.SetColor(Player.NameColour);
        _tag.FollowTarget.Target = Player.Object;
    }

    protected override void OnEnabled() => ShowTag(true);

    protected override void OnDisabled()
    {
        ShowTag(false);
        Trail.Leave();
    }

    protected override void OnDestroyed()
    {
        Player.UIContainer = null;
        if (_tag.OrNull() is not { } tag || _tags.TryGet() is not { } tags)
            return;
        tag.Dispose();
        tag.FollowTarget.Target = null;
        tags.Return(tag);
    }

    protected override void OnLateUpdate()
    {
        var colour = Player.LandColour;
        Body.Tint = Player.SkinModel?.SkinColor ?? colour;
        Body.Skin = Player.SkinModel?.Pictures;
        Body.Heading = Player.Object.Up.XY();
        Body.HeadLag = _softBody?.Follow(Body.Heading) ?? default;
        Body.Object.LocalScale = new(Player.CurrentScale);
        Body.Enabled = Player is { IsDead: false, IsPumping: false };
        Shadow.Show(Body.Enabled, animate: true);
        ShowShield(Player is { HasShield: true, IsPumping: false });
        ShowTag(!Player.IsNameHidden && Player.IsStarted);
        ShowWhoItIs();
        _tag?.Raise(Body, Crown.IsCrowned);
        Trail.Tint = Player.TrailColour;
        Trail.SetLine(Player.Trail.Line, Player.Position.XY());
        if (Player.Land.OrNull() is not { } zone)
            return;
        zone.Land.Pattern = Player.LandPattern;
        if (zone.Color != colour)
            zone.Color = colour;
    }

    void ShowWhoItIs()
    {
        _tag?.SetName(Player.PlayerName);
        if (Player.ProfilePicture is { } face)
            _tag?.SetProfilePicture(face, Player.LandColour);
        _tag?.SetProfilePictureEnabled(Player.IsAI || ProfileController.HasUserProfilePicture());
    }

    void ShowShield(bool isShielded)
    {
        if (_isShielded == isShielded)
            return;
        _isShielded = isShielded;
        Shield.SetActivated(isShielded, animate: !Player.IsPumping);
    }

    void ShowTag(bool isShown)
    {
        if (_tag.OrNull() is { } tag)
            tag.Object.IsActive = isShown;
    }
}
