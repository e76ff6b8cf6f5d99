using Tolva2.Presentation;
using Tolva2.Skins;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.TeamBattle;

/// <summary>
/// The player's character with a crown, and a teammate in the team's colour, with room for a prize between them. In a wide
/// window, more teammates cheer on islets at both sides. They jump for joy one after another.
/// </summary>
sealed class CheeringTeamView : Element
{
    const float IsletScale = 0.46f;
    const float IsletX = 800;
    const float IsletY = -40;

    /// <summary>Width of the narrowest window in which both islets fit, as a multiple of its height.</summary>
    const float MinAspectWithIslets = 1.55f;

    const float SecondsBetweenArrivals = 0.08f;
    const float CrownDelay = 0.9f;
    const float CrownFallHeight = 3;
    const float CrownFallSeconds = 0.35f;
    const float SecondsBetweenJumps = 0.55f;

    const float PlayerSize = 310;
    static readonly Vector2 PlayerPlace = new(-338, 85);

    const float TeammateSize = 290;
    static readonly Vector2 TeammatePlace = new(338, 80);

    const float IsletTeammateSize = 230;

    /// <summary>Where teammates stand on an islet, relative to its middle.</summary>
    static readonly Vector2[] IsletPlaces = [new(-92, 85), new(92, 70)];

    readonly CachedService<SkinController> _skins = new();
    readonly CharacterFigure _player = new(PlayerSize) { OutlineColour = Colour.White };
    readonly List<CharacterFigure> _teammates = [];
    readonly List<IslandView> _islets = [];
    readonly Element _isletLayer = new("Islets");

    public CheeringTeamView()
        : base("Team")
    {
        Add(_isletLayer);
        foreach (var side in (int[])[-1, 1])
        {
            var middle = new Vector2(side * IsletX, IsletY);
            var islet = _isletLayer.Add(new IslandView().On(Middle, middle.X, middle.Y));
            islet.Object.LocalScale = new(IsletScale);
            _islets.Add(islet);
            foreach (var place in IsletPlaces)
                AddTeammate(_isletLayer, middle + place, IsletTeammateSize);
        }
        AddTeammate(this, TeammatePlace, TeammateSize);
        Add(_player.On(Middle, PlayerPlace.X, PlayerPlace.Y));
    }

    /// <summary>Lets the team appear on land in its colour, and crowns the player.</summary>
    public void Cheer(TeamColor team)
    {
        foreach (var islet in _islets)
            islet.Show(Island.MakeArena(team.GetColour(), team.GetColour()));
        _player.Skin = _skins.Get().GetCurrentSkin();
        _player.HasCrown = false;
        _ = _player.PopIn();
        foreach (var (i, teammate) in _teammates.Index())
        {
            teammate.Skin = team.GetTeammateSkins()[i];
            _ = teammate.PopIn().Delay((i + 1) * SecondsBetweenArrivals);
        }
        StartRoutine(JumpForJoy());
    }

    protected override void OnUpdate() =>
        _isletLayer.Object.IsActive =
            FullWidthElement.WindowWidth > FullWidthElement.WindowHeight * MinAspectWithIslets;

    void AddTeammate(Element parent, Vector2 place, float size)
    {
        var teammate = new CharacterFigure(size) { OutlineColour = Colour.White };
        _teammates.Add(parent.Add(teammate.On(Middle, place.X, place.Y)));
    }

    IEnumerator<Wait> JumpForJoy()
    {
        yield return Wait.Seconds(CrownDelay);
        _player.DropCrown(CrownFallHeight, CrownFallSeconds);
        yield return Wait.Seconds(CrownFallSeconds);
        _player.Cheer();
        while (true)
            foreach (var teammate in _teammates)
            {
                yield return Wait.Seconds(SecondsBetweenJumps);
                teammate.Cheer();
            }
    }
}
