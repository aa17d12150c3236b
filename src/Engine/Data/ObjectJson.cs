using Newtonsoft.Json;

namespace CoachHop.Engine;

/// <summary>
/// Converts the public properties and fields of objects to JSON and back. `Fill` calls only the setters of members that the text contains,
/// because a setter may store its value elsewhere, such as in the preferences. Members that are null in the text stay as they are.
/// </summary>
public static class ObjectJson
{
    // Without `Replace`, new entries would be added to an existing list, and the setter of the list wouldn't be called.
    static readonly JsonSerializerSettings Reading = new()
    {
        ContractResolver = new WholeListResolver(),
        ObjectCreationHandling = ObjectCreationHandling.Replace,
        NullValueHandling = NullValueHandling.Ignore,
        CheckAdditionalContent = true
    };

    public static string Write(object? value, bool indented = false) =>
        JsonConvert.SerializeObject(value, indented ? Formatting.Indented : Formatting.None);

    /// <summary>Returns a new object, or null for an empty text.</summary>
    /// <exception cref="JsonException">The text is broken or doesn't fit the type.</exception>
    public static T? Read<T>(string json) => JsonConvert.DeserializeObject<T>(json, Reading);

    /// <exception cref="JsonException">
    /// The text is broken or doesn't fit the object. Members before the fault have already been set.
    /// </exception>
    public static void Fill(string json, object target) => JsonConvert.PopulateObject(json, target, Reading);
}
