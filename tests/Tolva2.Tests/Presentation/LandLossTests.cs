using Tolva2.Geometry;
using Tolva2.Presentation;
using Tolva2.Ui;

namespace Tolva2.Tests.Presentation;

/// <summary>Whoever is far from home hears, reads and sees that others took land there.</summary>
public sealed class LandLossTests : RunningMatchTest
{
    readonly List<string> _heard = [];
    readonly List<FlyingTextData> _read = [];

    public LandLossTests()
    {
        Local.SetInvincible(true);
        ServiceController.Get<FlyingTextController>().FlyingTextTriggered += _read.Add;
        Own(percent: 20);
        RunFrames(Second);
        _read.Clear();
        Sounds.Started += _heard.Add;
    }

    [Fact]
    public void A_loss_is_told_in_red_and_flashes_where_it_was()
    {
        Own(percent: 17);
        RunFrames(Second / 4);

        var text = Assert.Single(_read);
        Assert.Equal((-3f, Palette.Danger), (text.Value, text.Color));
        Assert.Contains("LandLost", _heard);
        var losses = Local.Get<LocalPlayerLossesView>()!;
        Assert.NotEmpty(losses.LostLand);
        Assert.True(losses.FlashBrightness > 0);
    }

    [Fact]
    public void A_blow_is_told_by_a_headline()
    {
        Own(percent: 5);
        RunFrames(2);

        Assert.Contains("LandLost_Big", _heard);
        Assert.Equal("-15%", Assert.Single(Scenes.FindComponents<GamePlayTextEffectView>()).Text);
    }

    [Fact]
    public void Crumbs_along_a_border_are_no_news()
    {
        Own(percent: 19.9f);
        RunFrames(Second / 4);

        Assert.Empty(_read);
        Assert.Empty(Local.Get<LocalPlayerLossesView>()!.LostLand);
    }

    void Own(float percent)
    {
        var arena = ServiceController.Get<Tolva2.Match.PlaygroundView>();
        var radius = MathF.Sqrt(percent / 100 * arena.Area / MathF.PI);
        Local.PlayerZone!.GenerateZoneMesh(
            Circles.MakeOutline(Local.PlayerZone.Offset, radius),
            checkOverflow: false
        );
    }
}
