using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.TeamBattle;

/// <summary>Round badge of a team, which sways a little.</summary>
public sealed class TeamBadgeView : Element
{
    const float SwayDegrees = 4;
    const float SwaySeconds = 2;

    readonly Image _shield;
    readonly Image _mascot;

    public TeamBadgeView(UiKit kit, float size)
        : base("Team Badge")
    {
        SetSize(new(size));
        Add(_shield = kit.Icon(Shield(TeamColor.Blue), size));
        _shield.Add(
            _mascot = kit.Icon(Icons.Cube(Palette.PlayerBlue), size * 0.56f)
                .On(Middle, y: size * 0.03f)
        );
    }

    public void Initialize(TeamColor team)
    {
        _shield.Picture = Shield(team);
        _mascot.Picture = Icons.Cube(team.GetColour());
    }

    /// <summary>Turns the badge around its vertical axis, like a coin.</summary>
    public Tween Spin(int turns, float seconds)
    {
        var angle = 0f;
        return Tweens
            .To(() => angle, value => SetSpinAngle(angle = value), turns * MathF.Tau, seconds)
            .Ease(Ease.OutCubic)
            .WithTarget(this)
            .On(TimeSource.Unscaled);
    }

    protected override void OnUpdate() =>
        _shield.Object.DegreesAboutZ =
            SwayDegrees * MathF.Sin(Clock.UnscaledTime / SwaySeconds * MathF.PI);

    void SetSpinAngle(float radians) => _shield.Object.LocalScale = new(MathF.Cos(radians), 1, 1);

    static Picture Shield(TeamColor team) =>
        Picture.GetOrMake($"Shield of {team}", 200, 200, drawing =>
        {
            var colour = team.GetColour();
            var body = Shape.Circle(100, 100, 88);
            drawing.Fill(Shape.Circle(100, 106, 90), Palette.Ink.WithAlpha(0.3f));
            drawing.Fill(body, colour.Darker(0.35f));
            drawing.Fill(Shape.Circle(100, 95, 84), Colour.White);
            drawing.Fill(Shape.Circle(100, 95, 72), colour.Lighter(0.7f));
        });
}
