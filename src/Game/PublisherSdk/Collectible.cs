using Newtonsoft.Json.Linq;

namespace CoachHop.Game.PublisherSdk;

/// <summary>Something the publisher gives to the player: a message and changes to the progress.</summary>
public sealed class Collectible
{
    public int id;
    public string message = "";
    public KV[] payload = [];
    public string button_name = "";
}

/// <summary>One change to the progress.</summary>
public sealed class KV
{
    /// <summary>The member to change, as a path: "Stats/Money".</summary>
    public string key = "";

    public JToken value = "";

    /// <summary>How the value changes the member: "add", "set", or empty, which adds to numbers and sets everything else.</summary>
    public string operation = "";
}
