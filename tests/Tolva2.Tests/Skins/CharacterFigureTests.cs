using Tolva2.Skins;
using Tolva2.Tests.Core;

namespace Tolva2.Tests.Skins;

public sealed class CharacterFigureTests : GameTest
{
    readonly CharacterFigure _figure;

    public CharacterFigureTests()
    {
        _figure = new CharacterFigure(500, isRotatableByPlayer: true);
        UserInterface.AddCanvas("Interface").Add(_figure);
    }

    [Fact]
    public void A_character_that_cheers_again_during_a_jump_faces_forward_afterwards()
    {
        _figure.LooksAtPointer = false;
        _figure.Cheer();
        RunFrames(Second / 5);
        _figure.Flash(1, strength: 1);
        _figure.Cheer();
        RunFrames(3 * Second);

        Assert.Equal(0, Vector3.TransformNormal(Vector3.UnitZ, _figure.Pose).X, 1f);
    }

    [Fact]
    public void A_character_that_jumps_while_it_is_stretched_gets_its_normal_shape_back()
    {
        var character = new SceneObject("Character").Add(new CharacterView());
        var normal = character.CrownPose;
        character.StretchTo(new(0.8f, 1.2f), seconds: 0.1f, Ease.Linear);
        RunFrames(10);
        character.StretchTo(Vector2.One, seconds: 0.1f, Ease.Linear);
        RunFrames(2);

        character.Jump(height: 1, seconds: 0.2f);
        RunFrames(2 * Second);

        Assert.Equal(normal, character.CrownPose);
    }

    [Fact]
    public void The_3D_model_of_every_skin_stays_close_to_the_cube_that_is_its_body()
    {
        foreach (var skin in new SkinController().AllSkinsIncludingNonPurchasable)
        foreach (
            var mesh in (Mesh[])
                [skin.Pictures.Meshes.MeshBehindPupils, skin.Pictures.Meshes.MeshInFrontOfPupils]
        )
            Assert.All(mesh.Vertices.Concat(mesh.Normals!), point =>
                Assert.True(point.Length() < 1.8f, $"{skin.Id} reaches {point}")
            );
    }

    [Theory]
    [InlineData("CUBBY", 13)]
    [InlineData("SANDY", 13)]
    [InlineData("SQUIDDO", 14)]
    [InlineData("CAT", 0)]
    public void A_3D_character_stands_higher_if_it_has_legs(string id, float legHeight)
    {
        var meshes = new SkinController().GetSkinById(id).Pictures.Meshes;

        Assert.Equal(legHeight / SkinPictures.CubeWidth, meshes.DepthBelowCube, 0.02f);
    }

    [Fact]
    public void A_crown_keeps_its_size_when_the_character_that_wears_it_grows()
    {
        var body = new SceneObject("Body").Add(new CharacterView());
        var width = GetCrownWidth();

        body.Object.LocalScale = new(2);

        Assert.Equal(width, GetCrownWidth(), 0.001f);

        float GetCrownWidth() => Vector3.TransformNormal(Vector3.UnitX, body.CrownPose).Length();
    }

    [Fact]
    public void A_3D_character_turned_by_a_drag_keeps_turning_after_the_release_and_then_stops()
    {
        var press = _figure.CanvasCentre;
        for (var i = 0; i < 10; i++)
        {
            Input.FeedPointer(press + new Vector2(i * 20, 0), isDown: true);
            RunFrames(1);
        }
        var atRelease = _figure.FacingDegrees;
        Input.FeedPointer(press + new Vector2(200, 0), isDown: false);
        RunFrames(Second);
        var later = _figure.FacingDegrees;

        Assert.True(atRelease < -90, $"{atRelease}");
        Assert.True(later < atRelease - 30, $"{later}");
        RunFrames(Second * 5);
        var rest = _figure.FacingDegrees;
        RunFrames(Second);
        Assert.Equal(rest, _figure.FacingDegrees, 0.5f);
    }

    [Fact]
    public void Showing_an_unchanged_3D_character_on_a_screen_allocates_no_memory()
    {
        _figure.Skin = new SkinController().GetSkinById("CAT");
        RunFrames(Second);

        var before = GC.GetAllocatedBytesForCurrentThread();
        RunFrames(Second);

        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
