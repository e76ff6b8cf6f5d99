using Tolva2.Presentation;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>A country on the map: its colour says whose it is, and markers stand over it.</summary>
public sealed class WorldCountryView : Component
{
    const float SecondsBetweenPicks = 0.09f;

    const float FillSeconds = 0.7f;
    const float RiseSeconds = 0.9f;
    const float DyeSeconds = 0.27f;

    /// <summary>In shares of the usual height over the water.</summary>
    const float RaisedHeight = 1.5f;

    /// <summary>Their edge is so many times wider than the others, in addition to that.</summary>
    const float RaisedEdge = 1.1f;

    /// <summary>Up out of the water, a little too far, and back.</summary>
    static readonly Curve Rising = new((0, 0), (0.45f, 1.35f), (0.7f, 0.9f), (1, 1));

    readonly MapSurface _top;
    readonly MapSurface _side;
    readonly CountryShape _shape;
    readonly WorldMapInputController _hand;
    WorldCountryIndicatorView? _pick;
    WorldOpponentProfileView? _profile;
    WorldUpgradeIndicatorView? _upgrade;
    float _height = 1;
    bool _isLocked;

    WorldCountryView(WorldV3CountryModel country, WorldMapInputController hand)
    {
        (CountryModel, _hand) = (country, hand);
        _shape = CountryShape.Of(country);
        (_top, _side) = (MapSurface.Top(_shape), MapSurface.Side(_shape));
    }

    public WorldV3CountryModel CountryModel { get; }

    public WorldV3PlayerModel? Owner { get; private set; }

    /// <summary>From 0, just under water, over the usual 1 to those that stand out.</summary>
    float Height
    {
        get => _height;
        set
        {
            _height = value;
            _top.Reach(value, value - 1);
            _side.Reach(value, 0);
        }
    }

    /// <summary>Puts a country on the map. The markers over it stand in the hand.</summary>
    public static WorldCountryView Make(
        WorldV3CountryModel country,
        SceneObject map,
        WorldMapInputController hand
    )
    {
        var view = new SceneObject(country.Name, map).Add(new WorldCountryView(country, hand));
        view.Object.Add(view._side);
        view.Object.Add(view._top);
        return view;
    }

    /// <summary>Where markers and characters stand.</summary>
    public Vector2 GetCenterPosition() => CountryModel.Position;

    public bool Contains(Vector2 place) => _shape.Contains(place);

    public void SetOwner(WorldV3PlayerModel? player)
    {
        Owner = player;
        UpdateView();
    }

    /// <summary>A country of a locked continent lies under water; once unlocked it comes up.</summary>
    public async Task SetLockedAsContinent(bool isLocked, bool instantly = true)
    {
        _isLocked = isLocked;
        if (instantly)
        {
            UpdateView();
            return;
        }
        _side.Enabled = true;
        Tweens.Kill(this);
        _ = Tweens
            .To(() => _top.Tint, tint => _top.Tint = tint, MapLook.ColourOf(Owner), DyeSeconds)
            .WithTarget(this);
        await Tweens
            .Number(0, 1, RiseSeconds, share => Height = Rising.Evaluate(share))
            .Ease(Ease.Linear)
            .WithTarget(this);
    }

    /// <summary>The colour of its owner runs over it, from the left to the right.</summary>
    public async Task PlayFillAnimation()
    {
        var look = _top.Overrides;
        var wave = Math.Min(1.6f, _shape.Bounds.Size.X * 0.05f);
        look.Set("fillColour", Palette.You);
        look.Set(
            "fillWay",
            new Vector4(_shape.Bounds.Min.X - 4 * wave, _shape.Bounds.Max.X + 4 * wave, wave, 0)
        );
        Feedback.Tremble(FillSeconds);
        await Tweens
            .Number(0, 1, FillSeconds, share => look.Set("fillAmount", share))
            .WithTarget(this);
        await Wait.Seconds(0.05f);
        Flash();
    }

    /// <summary>Before a conquest is shown the country looks as if it were nobody's.</summary>
    public void PrepareFillAnimation() => _top.Tint = MapLook.Neutral;

    /// <summary>Marks the country as one to choose; those with a higher index appear later.</summary>
    public void ShowPickIndicator(int index)
    {
        _pick?.Object.Destroy();
        _pick = Owner is null
            ? Mark<WorldUncapturedCountryIndicatorView>()
            : Mark<WorldOpponentCountryIndicatorView>();
        _pick.SetVisible(false, instantly: true);
        SetProfilePictureEnabled(false);
        StandOut(true);
        Call.After(index * SecondsBetweenPicks, Appear, owner: _pick);

        void Appear()
        {
            _pick?.SetVisible(true);
            _pick?.StartIdleAnimation();
        }
    }

    public void HidePickIndicator()
    {
        _pick?.SetVisible(false);
        StandOut(false);
    }

    /// <summary>Shows who the opponent is that owns the country. The newest one of the leader wears the crown.</summary>
    public void SetProfilePictureEnabled(bool isEnabled)
    {
        if (Owner is { IsLocalPlayer: true })
            return;
        _profile?.Object.Destroy();
        _profile = null;
        if (Owner is null || _pick is not null || !isEnabled)
            return;
        _profile = Mark<WorldOpponentProfileView>();
        _profile.SetCrownEnabled(Owner.IsInLead && Owner.Countries[^1] == CountryModel);
    }

    public void ShowUpgradeIndicator(
        WorldV3CountryUpgradeModel upgradeModel,
        bool onlyShowFlag = false
    )
    {
        _upgrade?.Object.Destroy();
        _upgrade = Mark<WorldUpgradeIndicatorView>();
        _upgrade.SetUpgradeState(upgradeModel, onlyShowFlag);
    }

    public void SetUpgradeIndicatorVisible(bool isVisible, bool instantly) =>
        _upgrade?.SetVisible(isVisible, instantly);

    public void SetHighlighted(bool isHighlighted) => _upgrade?.SetHighlighted(isHighlighted);

    /// <summary>Nobody's, with nothing over it.</summary>
    public void Clear()
    {
        foreach (var marker in (ReadOnlySpan<WorldPin?>)[_pick, _profile, _upgrade])
            marker?.Object.Destroy();
        (_pick, _profile, _upgrade) = (null, null, null);
        SetOwner(null);
    }

    void UpdateView()
    {
        Tweens.Kill(this);
        _top.Overrides.Clear();
        _top.Tint = _isLocked ? MapLook.Locked : MapLook.ColourOf(Owner);
        _side.Enabled = !_isLocked;
        Height = _isLocked ? 0 : 1;
        SetQueues(isRaised: false);
    }

    T Mark<T>()
        where T : WorldAbstractIndicatorView, new()
    {
        var marker = Element.New<T>($"{CountryModel.Name}");
        marker.Spot = GetCenterPosition().WithZ(0);
        marker.Click += () => _hand.ClickOn(this);
        _hand.Add(marker);
        marker.ShowCountry(this);
        return marker;
    }

    /// <summary>Countries to choose from rise above their neighbours and have a golden edge.</summary>
    void StandOut(bool isRaised)
    {
        SetQueues(isRaised);
        _top.Overrides.Set("edgeColour", isRaised ? Palette.Gold : Colour.White);
        _top.Overrides.Set("edgeGrowth", isRaised ? RaisedEdge : 0);
        Tweens
            .To(() => Height, height => Height = height, isRaised ? RaisedHeight : 1, 0.35f)
            .Ease(Ease.OutBack)
            .WithTarget(this);
    }

    void SetQueues(bool isRaised) =>
        (_side.Queue, _top.Queue) = isRaised
            ? (MapQueues.RaisedSides, MapQueues.RaisedTops)
            : (MapQueues.Sides, MapQueues.Tops);

    void Flash() =>
        Tweens
            .Sequence()
            .Append(Tweens.Number(0, 1, 0.2f, SetFlash))
            .AppendInterval(0.05f)
            .Append(Tweens.Number(1, 0, 0.3f, SetFlash))
            .WithTarget(this);

    void SetFlash(float share) => _top.Overrides.Set("flash", share);
}
