using Newtonsoft.Json.Linq;

namespace CoachHop.Game.Social;

/// <summary>
/// What the game and the chat's server send each other, such as a request. Each frame is sent as one JSON text. If a request is sent again
/// with the same id, it takes effect only once. The server's answer contains this id.
/// </summary>
sealed record ChatFrame(string id, string type, string channel, JObject? payload);

/// <summary>The server's answer to a successful request, with the data that the game asked for.</summary>
sealed record ChatAck(string? payload_type, JObject? payload, string? source_event_id);

sealed record ChatDenial(string? reason, string? source_event_id);

sealed record DeletedMessage(string? id);

sealed record ChatHistory(List<ChatMessage>? messages, bool has_more);
