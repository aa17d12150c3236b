using System.Collections;
using System.Reflection;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Newtonsoft.Json.Serialization;

namespace CoachHop.Engine;

/// <summary>
/// Converts plain records to JSON and back. The JSON text contains their public fields in the order of declaration. Levels, tables and
/// settings are stored like this.
/// </summary>
public static class RecordJson
{
    static readonly JsonSerializerSettings Form = With(new FieldResolver()), ChangedForm = With(new ChangedFieldResolver());

    public static string Write(object record, bool indented = false) =>
        JsonConvert.SerializeObject(record, indented ? Formatting.Indented : Formatting.None, Form);

    /// <summary>Converts a record to a short JSON text, which contains only the fields that differ from their defaults.</summary>
    public static string WriteChanged(object record) => JsonConvert.SerializeObject(record, ChangedForm);

    /// <summary>Returns a new record, or null for an empty text. Fields that the text doesn't name keep their defaults.</summary>
    /// <exception cref="JsonException">The text is broken or doesn't fit the record.</exception>
    public static T? Read<T>(string json) => JsonConvert.DeserializeObject<T>(json, Form);

    /// <summary>
    /// Changes an existing record, and the records inside it. Fields that the text doesn't name stay as they are. Lists are replaced as a
    /// whole.
    /// </summary>
    /// <exception cref="JsonException">The text is broken or doesn't fit. The record hasn't changed.</exception>
    public static void Overwrite(string json, object record)
    {
        if (JsonConvert.DeserializeObject(json, record.GetType(), Form) is null)
            throw new JsonSerializationException("The text holds no record.");
        JsonConvert.PopulateObject(json, record, Form);
    }

    static JsonSerializerSettings With(IContractResolver fields) => new()
    {
        ContractResolver = fields,
        Converters = { new MapConverter() },
        NullValueHandling = NullValueHandling.Ignore,
        CheckAdditionalContent = true
    };

    class FieldResolver : WholeListResolver
    {
        protected override List<MemberInfo> GetSerializableMembers(Type type)
        {
            var fields = type.GetFields(BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly)
                .Where(field => !field.IsInitOnly)
                .OrderBy(field => field.MetadataToken);
            return type.BaseType is { } parent ? [.. GetSerializableMembers(parent), .. fields] : [.. fields];
        }

        protected override JsonProperty CreateProperty(MemberInfo member, MemberSerialization serialization)
        {
            var property = base.CreateProperty(member, serialization);
            property.PropertyName = member.Name;
            if (typeof(IEnumerable).IsAssignableFrom(property.PropertyType))
                property.ObjectCreationHandling = ObjectCreationHandling.Replace;
            return property;
        }
    }

    sealed class ChangedFieldResolver : FieldResolver
    {
        protected override JsonProperty CreateProperty(MemberInfo member, MemberSerialization serialization)
        {
            var property = base.CreateProperty(member, serialization);
            var field = (FieldInfo)member;
            var usual = field.GetValue(Activator.CreateInstance(member.ReflectedType!));
            property.ShouldSerialize = record => !IsSame(field.GetValue(record), usual);
            return property;
        }

        static bool IsSame(object? value, object? usual) =>
            Equals(value, usual) || (value is ICollection { Count: 0 } && usual is ICollection { Count: 0 });
    }

    /// <summary>Stores dictionaries as lists of pairs, which keeps their order and allows keys of any type.</summary>
    sealed class MapConverter : JsonConverter
    {
        public override bool CanConvert(Type type) => type.IsGenericType && typeof(IDictionary).IsAssignableFrom(type);

        public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer)
        {
            writer.WriteStartObject();
            writer.WritePropertyName("_serializedList");
            writer.WriteStartArray();
            foreach (DictionaryEntry pair in (IDictionary)value!)
            {
                writer.WriteStartObject();
                writer.WritePropertyName("Key");
                serializer.Serialize(writer, pair.Key);
                writer.WritePropertyName("Value");
                serializer.Serialize(writer, pair.Value);
                writer.WriteEndObject();
            }
            writer.WriteEndArray();
            writer.WriteEndObject();
        }

        public override object? ReadJson(JsonReader reader, Type type, object? existing, JsonSerializer serializer)
        {
            var stored = JToken.Load(reader) as JObject;
            if (stored?["_serializedList"] is not JArray pairs)
                throw new JsonSerializationException($"A map needs a \"_serializedList\" at {reader.Path}.");

            var map = (IDictionary)Activator.CreateInstance(type)!;
            foreach (var pair in pairs)
                map[Part(pair, "Key", type.GenericTypeArguments[0])] = Part(pair, "Value", type.GenericTypeArguments[1]);
            return map;

            object Part(JToken pair, string name, Type part) => (pair as JObject)?[name]?.ToObject(part, serializer)
                ?? throw new JsonSerializationException($"A pair of a map has no \"{name}\" at {reader.Path}.");
        }
    }
}
