using Tolva2.Skins;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.TeamBattle;

/// <summary>
/// The captain of a team or the player, with two teammates in the team's colour and the team's badge behind. They look at the other
/// team.
/// </summary>
sealed class TeamCrewView : Element
{
    const float CaptainSize = 225;
    const float MateSize = 185;
    const float BadgeSize = 230;
    const float BadgeY = 195;
    const float TurnDegrees = 22;
    const float SecondsBetweenArrivals = 0.12f;
    const float SecondsBetweenJumps = 0.15f;

    /// <summary>Size of the whole crew, with hats of teammates.</summary>
    static readonly Vector2 CrewSize = new(400, 490);

    static readonly Vector2 CaptainPlace = new(0, -5);

    /// <summary>Places of the teammates of the team at the right. The other team mirrors them.</summary>
    static readonly Vector2[] MatePlaces = [new(-160, 106), new(162, 124)];

    readonly CachedService<SkinController> _skins = new();
    readonly TeamBadgeView _badge;
    readonly CharacterFigure[] _mates;
    readonly CharacterFigure _captain;

    /// <param name="side">Side of the island on which the team stands: -1 is the left, 1 the right.</param>
    public TeamCrewView(int side)
        : base("Crew")
    {
        SetSize(CrewSize);
        Add(_badge = new TeamBadgeView(new UiKit(), BadgeSize).On(Middle, y: BadgeY));
        _mates = Array.ConvertAll(MatePlaces, place =>
            AddCharacter(MateSize, place * new Vector2(side, 1))
        );
        _captain = AddCharacter(CaptainSize, CaptainPlace);

        CharacterFigure AddCharacter(float size, Vector2 place) =>
            Add(
                    new CharacterFigure(size)
                    {
                        FacingDegrees = side * TurnDegrees,
                        LooksAtPointer = false,
                        OutlineColour = Colour.White,
                    }
                )
                .On(Middle, place.X, place.Y);
    }

    /// <summary>Lets the team's captain and two teammates appear.</summary>
    public void Show(TeamColor team) =>
        Show(_skins.Get().GetSkinById(team.GetCaptainSkinId()), team);

    /// <summary>Lets the player appear as the captain of two teammates.</summary>
    public void ShowPlayer(TeamColor team) => Show(_skins.Get().GetCurrentSkin(), team);

    void Show(SkinModel captainSkin, TeamColor team)
    {
        Object.IsActive = true;
        _badge.Initialize(team);
        _ = _badge.PopIn();
        _badge.Spin(turns: 1, seconds: 0.6f);
        _captain.Skin = captainSkin;
        _ = _captain.PopIn();
        foreach (var (i, mate) in _mates.Index())
        {
            mate.Skin = team.GetTeammateSkins()[i];
            _ = mate.PopIn().Delay((i + 1) * SecondsBetweenArrivals);
        }
    }

    public void Cheer()
    {
        _badge.Spin(turns: 2, seconds: 1);
        _captain.Cheer();
        foreach (var (i, mate) in _mates.Index())
            DelayedCall.After(
                (i + 1) * SecondsBetweenJumps,
                () => mate.Cheer(),
                TimeSource.Unscaled,
                owner: this
            );
    }
}
