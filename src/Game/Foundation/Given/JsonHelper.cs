using CoachHop.Engine;

namespace CoachHop.Game.Foundation;

/// <summary>Lists as records: the text is an object whose only member "Items" holds the list.</summary>
public static class JsonHelper
{
    /// <summary>The list; an empty one when the text holds none.</summary>
    public static T[] FromJson<T>(string json) => JSON.FromJson<Wrapper<T>>(json).Items;

    public static string ToJson<T>(T[] array, bool prettyPrint = false) => RecordJson.Write(new Wrapper<T> { Items = array }, prettyPrint);

    public sealed class Wrapper<T>
    {
        public T[] Items = [];
    }
}
