using CoachHop.Game.Economy;

namespace CoachHop.Game.PublisherSdk;

/// <summary>The services' answer at the start of the game. Fields that they leave out have defaults.</summary>
public sealed class OpenResponse
{
    public string user_id = "", campaign_name = "", segment_name = "", player_id = "";
    public PlayerData player_data = new();
    public bool consent_required, consent_status;
    public long remote_config_version;

    /// <summary>Remote settings that replace the shipped ones; see <see cref="RemoteConfig.Init"/>.</summary>
    public string remote_config_json = """{"tag":"NO_TAG","data":{"keys":[],"values":[]}}""";

    /// <summary>The code of the player's country, which decides which rules of consent apply.</summary>
    public string user_country = "";

    public string country = "";
    public InternalConfig internal_config = new();
    public Compliance compliance = new();
    public MirrorData[] mirror_data = [];

    /// <summary>How the publisher wants ads to be requested; null if the remote settings decide that.</summary>
    public AdConfig? ad_config;

    /// <summary>Groups of players that get ads of their own; null if the remote settings name them.</summary>
    public SegmentConfig? segment_config;

    /// <summary>
    /// Identifies this answer. The game sends it back at the next start, so that the services needn't repeat an answer that hasn't changed.
    /// </summary>
    public string hash = "";

    public long server_time;
}

public sealed class PlayerData
{
    public string app_id = "", player_id = "", identity_json = "";
}

/// <summary>How the game has to behave towards the services.</summary>
public sealed class InternalConfig
{
    public bool monitoring_enabled = true, crash_log_enabled, low_memory_logging_enabled, memory_usage_enabled;

    /// <summary>The text of the page with the terms, if the terms have none of their own.</summary>
    public string consent_text_body =
        "To play \"{{name}}\" you must agree to the {{terms}} and {{privacy}} from the developer of this app.";

    /// <summary>The text of the button that accepts the terms, if they have none of their own.</summary>
    public string consent_text_action_button = "Agree to Terms";

    /// <summary>The oldest version of the game that may still be played; empty if all may.</summary>
    public string min_app_version = "";

    /// <summary>Seconds of absence after which the player's return begins a "real" session.</summary>
    public float focus_interval = 300;

    /// <summary>Whether failed reports are sent again in small batches, instead of all together.</summary>
    public bool request_logic_enabled = true;

    /// <summary>Whether the player needs a network connection to go on.</summary>
    public bool reachability_check_enabled;

    public bool storage_remote_enabled = true, help_desk_enabled, ads_disabled;
    public bool check_internet_connection = true, dynamic_events_enabled = true;
}
