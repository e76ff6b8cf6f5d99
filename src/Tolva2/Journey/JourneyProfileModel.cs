using Newtonsoft.Json;
using Tolva2.Profiles;

namespace Tolva2.Journey;

/// <summary>Somebody in the league: an enemy, or the player as the others see him.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class JourneyProfileModel(string name, int profilePictureId, List<string> countries)
{
    /// <summary>Shows the picture that the player has chosen.</summary>
    public const int PlayerPictureId = -1;

    public JourneyProfileModel(string name, int profilePictureId)
        : this(name, profilePictureId, []) { }

    [JsonConstructor]
    JourneyProfileModel()
        : this("", 0) { }

    [JsonProperty("_n")]
    public string Name { get; private set; } = name;

    [JsonProperty("_pPI")]
    int _profilePictureId = profilePictureId;

    /// <summary>Their codes.</summary>
    [JsonProperty("_c")]
    public List<string> Countries { get; private set; } = countries;

    public Picture ProfilePicture
    {
        get
        {
            var profiles = ServiceController.Get<ProfileController>();
            return _profilePictureId < 0
                ? profiles.GetUserProfilePicture()
                : profiles.GetProfilePictureById(_profilePictureId);
        }
    }
}
