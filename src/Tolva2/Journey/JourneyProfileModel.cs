using Newtonsoft.Json;
using Tolva2.Profiles;

namespace Tolva2.Journey;

/// <summary>Name, picture and countries of a participant in the world league: an opponent or the player.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class JourneyProfileModel(string name, int profilePictureId, List<string> countries)
{
    /// <summary>Stands for the profile picture that the player has chosen.</summary>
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

    /// <summary>Codes of the countries that this participant owns.</summary>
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
