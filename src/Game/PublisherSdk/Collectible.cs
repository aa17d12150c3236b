using Newtonsoft.Json.Linq;

namespace CoachHop.Game.PublisherSdk;

/// <summary>A gift of the publisher: a message to the player, and changes to the player's progress.</summary>
public sealed class Collectible
{
    public int id;
    public string message = "";
    public KV[] payload = [];
    public string button_name = "";
}

/// <summary>One change that a gift makes to the player's progress.</summary>
public sealed class KV
{
    /// <summary>The path of the value to change, such as "Stats/Money".</summary>
    public string key = "";

    public JToken value = "";

    /// <summary>
    /// "add" adds to the old value, and "set" replaces it. If the operation is empty, numbers are added and other values replaced.
    /// </summary>
    public string operation = "";
}
