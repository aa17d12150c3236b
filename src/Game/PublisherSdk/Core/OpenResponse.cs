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

    /// <summary>The code of the player's country. It decides whether European rules about consent apply.</summary>
    public string user_country = "";

    public string country = "";
    public InternalConfig internal_config = new();
    public Compliance compliance = new();
    public MirrorData[] mirror_data = [];

    /// <summary>How the publisher wants ads to be requested; null if the remote settings decide that.</summary>
    public AdConfig? ad_config;

    /// <summary>Groups of players that the ad service is told about; null if the remote settings define them.</summary>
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

/// <summary>Settings for how the game works with the services.</summary>
public sealed class InternalConfig
{
    public bool monitoring_enabled = true, crash_log_enabled, low_memory_logging_enabled, memory_usage_enabled;

    /// <summary>The text that asks the player to accept the terms, used if the services send the terms without a text.</summary>
    public string consent_text_body =
        "To play \"{{name}}\" you must agree to the {{terms}} and {{privacy}} from the developer of this app.";

    /// <summary>The label of the button that accepts the terms, used if the services send the terms without a label.</summary>
    public string consent_text_action_button = "Agree to Terms";

    /// <summary>The oldest version of the game that may still be played; empty if all versions may be played.</summary>
    public string min_app_version = "";

    /// <summary>If the player is away for more than this many seconds, the next session counts as a new visit.</summary>
    public float focus_interval = 300;

    /// <summary>Whether failed reports are sent again in small batches, instead of all together.</summary>
    public bool request_logic_enabled = true;

    /// <summary>Whether the player needs a network connection to go on.</summary>
    public bool reachability_check_enabled;

    public bool storage_remote_enabled = true, help_desk_enabled, ads_disabled;
    public bool check_internet_connection = true, dynamic_events_enabled = true;
}
