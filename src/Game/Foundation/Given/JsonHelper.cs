using CoachHop.Engine;

namespace CoachHop.Game.Foundation;

/// <summary>Converts lists to JSON and back. The text is an object whose only member, "Items", is the list.</summary>
public static class JsonHelper
{
    /// <summary>Returns the list in a text, or an empty one if there is none.</summary>
    public static T[] FromJson<T>(string json) => JSON.FromJson<Wrapper<T>>(json).Items;

    public static string ToJson<T>(T[] array, bool prettyPrint = false) => RecordJson.Write(new Wrapper<T> { Items = array }, prettyPrint);

    public sealed class Wrapper<T>
    {
        public T[] Items = [];
    }
}
