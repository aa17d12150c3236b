using Newtonsoft.Json.Linq;

namespace CoachHop.Game.Social;

/// <summary>What goes over the line, one to a text. The server takes each id once and names it in its answer.</summary>
sealed record ChatFrame(string id, string type, string channel, JObject? payload);

/// <summary>The answer to a frame, with whatever was asked for.</summary>
sealed record ChatAck(string? payload_type, JObject? payload, string? source_event_id);

sealed record ChatDenial(string? reason, string? source_event_id);

sealed record DeletedMessage(string? id);

sealed record ChatHistory(List<ChatMessage>? messages, bool has_more);
