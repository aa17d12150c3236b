using Newtonsoft.Json;

namespace CoachHop.Engine;

/// <summary>
/// Objects as JSON by their public properties and fields. Filling calls the setter of every member that the text names and of no
/// other, so that an object may keep its values elsewhere. A null in the text leaves its member alone.
/// </summary>
public static class ObjectJson
{
    // Without "replace", a list would be filled behind its setter's back.
    static readonly JsonSerializerSettings Reading = new()
    {
        ContractResolver = new WholeListResolver(),
        ObjectCreationHandling = ObjectCreationHandling.Replace,
        NullValueHandling = NullValueHandling.Ignore,
        CheckAdditionalContent = true
    };

    public static string Write(object? value, bool indented = false) =>
        JsonConvert.SerializeObject(value, indented ? Formatting.Indented : Formatting.None);

    /// <summary>A new object, or none for an empty text.</summary>
    /// <exception cref="JsonException">The text is broken or doesn't fit.</exception>
    public static T? Read<T>(string json) => JsonConvert.DeserializeObject<T>(json, Reading);

    /// <exception cref="JsonException">The text is broken or doesn't fit; members before the fault are already set.</exception>
    public static void Fill(string json, object target) => JsonConvert.PopulateObject(json, target, Reading);
}
