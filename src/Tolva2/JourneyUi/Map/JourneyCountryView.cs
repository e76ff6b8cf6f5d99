using Tolva2.Audio;
using Tolva2.Journey;
using Tolva2.Ui;
using Tolva2.WorldUi;

namespace Tolva2.JourneyUi;

/// <summary>A country on the globe. What the player owns bears a flag, what an enemy owns the enemy's face.</summary>
public sealed class JourneyCountryView : MapCountry
{
    JourneyOwnerModel _owner = JourneyOwnerModel.Nobody;
    Colour _ground = MapLook.Neutral;
    WorldUpgradeIndicatorView? _flag;
    WorldOpponentProfileView? _face;
    JourneyCountryNameView? _name;
    CountryProps _props = null!;
    bool _isCurrent;
    bool _isExpecting;

    /// <summary>Through which it is seen.</summary>
    public required Camera Camera { get; init; }

    public override Picture? OwnersFace => _owner.Profile?.ProfilePicture;

    /// <param name="progress">How far the player has filled it, from 0 to 1, if it is the current one.</param>
    public void Show(JourneyOwnerModel owner, float? progress = null)
    {
        var ground = ColourOf(owner);
        var isSame =
            (owner, ground) == (_owner, _ground)
            && progress is null
            && !_isCurrent
            && !_isExpecting;
        (_owner, _ground, _isCurrent, _isExpecting) = (owner, ground, progress is not null, false);
        if (isSame)
            return;
        Land.Show(ground);
        SetNameEnabled(false);
        _props.Enabled = owner.Type == JourneyOwnerTypes.Player && !_isCurrent;
        Mark(ref _flag, owner.Type == JourneyOwnerTypes.Player && !_isCurrent);
        Mark(ref _face, owner.Type == JourneyOwnerTypes.Opponent && !_isCurrent);
        if (progress is not { } filled)
            return;
        Land.ShowFilled(MapLook.Own, filled);
        Land.StandOut(true);
    }

    /// <summary>Its markers make room for the character that comes.</summary>
    public void Expect()
    {
        _isExpecting = true;
        Land.StandOut(true);
        SetMarkersVisible(false);
    }

    /// <summary>From afar the markers would hide the globe.</summary>
    public void SetMarkersVisible(bool isVisible)
    {
        isVisible &= !_isExpecting;
        _flag?.SetVisible(isVisible);
        _face?.SetVisible(isVisible);
    }

    /// <summary>Somebody's country says its name when it is tapped, and no longer when another one is.</summary>
    public void OnCountrySelected(string code)
    {
        var isSelected =
            code == CountryModel.Code && _owner.Type != JourneyOwnerTypes.Neutral && !_isCurrent;
        if (isSelected == _name is not null)
            return;
        SetNameEnabled(isSelected);
        Land.StandOut(isSelected);
        if (isSelected)
            Feedback.Play(HapticGroups.UiSmallImpact);
    }

    /// <summary>What happens next does not happen there.</summary>
    public void StepBack() => Land.StandOut(false);

    /// <summary>People come to live there.</summary>
    public void Settle() => _props.ShootUp();

    /// <summary>The flag of a new conquest is rammed into the ground.</summary>
    public Task PlantFlag()
    {
        Mark(ref _flag, isWanted: true);
        _flag!.SetHighlighted(true);
        return _flag.Land();
    }

    public void SetNameEnabled(bool isEnabled)
    {
        _name?.Leave();
        _name = isEnabled ? Mark<JourneyCountryNameView>() : null;
    }

    protected override void OnCreated() => _props = Object.Add(new CountryProps(this, Camera));

    /// <summary>Each enemy keeps one colour, whoever else is in the league.</summary>
    static Colour ColourOf(JourneyOwnerModel owner) =>
        owner switch
        {
            { Type: JourneyOwnerTypes.Player } => MapLook.Own,
            { Profile: { } enemy } => MapLook.ColourOfOpponent(enemy.Name.Sum(letter => letter)),
            _ => MapLook.Neutral,
        };

    void Mark<T>(ref T? marker, bool isWanted)
        where T : WorldAbstractIndicatorView, new()
    {
        marker?.Object.Destroy();
        marker = isWanted ? Mark<T>() : null;
    }
}
