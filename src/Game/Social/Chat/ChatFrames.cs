using Newtonsoft.Json.Linq;

namespace CoachHop.Game.Social;

/// <summary>
/// What game and server send each other over the chat's connection, one frame to a text. A request that is sent again with the same id
/// takes effect only once. The server's answer names this id.
/// </summary>
sealed record ChatFrame(string id, string type, string channel, JObject? payload);

/// <summary>The server's answer to a request that has succeeded, with the data that were asked for.</summary>
sealed record ChatAck(string? payload_type, JObject? payload, string? source_event_id);

sealed record ChatDenial(string? reason, string? source_event_id);

sealed record DeletedMessage(string? id);

sealed record ChatHistory(List<ChatMessage>? messages, bool has_more);
