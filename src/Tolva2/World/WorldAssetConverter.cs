using Newtonsoft.Json;

namespace Tolva2.World;

/// <summary>Stores countries, continents, pictures and quest tasks in JSON by their ids. Unknown ids are read as null.</summary>
sealed class WorldAssetConverter : JsonConverter
{
    readonly CachedService<WorldAssetReferenceController> _references = new();

    public override bool CanConvert(Type type) => type.IsClass;

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) =>
        writer.WriteValue(_references.Get().GetIdFromAsset(value));

    public override object? ReadJson(
        JsonReader reader,
        Type type,
        object? existingValue,
        JsonSerializer serializer
    ) =>
        _references.Get().GetAssetFromId<object>(reader.Value as string) is { } asset
        && type.IsInstanceOfType(asset)
            ? asset
            : null;
}
