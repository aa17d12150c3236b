using CoachHop.Game.Economy;

namespace CoachHop.Game.PublisherSdk;

/// <summary>What the services say when the game starts. Whatever they leave out has its default.</summary>
public sealed class OpenResponse
{
    public string user_id = "", campaign_name = "", segment_name = "", player_id = "";
    public PlayerData player_data = new();
    public bool consent_required, consent_status;
    public long remote_config_version;

    /// <summary>Settings that replace those shipped with the game; see <see cref="RemoteConfig.Init"/>.</summary>
    public string remote_config_json = """{"tag":"NO_TAG","data":{"keys":[],"values":[]}}""";

    /// <summary>Where the player is; decides whose rules of consent hold.</summary>
    public string user_country = "";

    public string country = "";
    public InternalConfig internal_config = new();
    public Compliance compliance = new();
    public MirrorData[] mirror_data = [];

    /// <summary>How ads are to be fetched and for whom, where that differs from what ships with the game.</summary>
    public AdConfig? ad_config;

    /// <inheritdoc cref="ad_config"/>
    public SegmentConfig? segment_config;

    /// <summary>Names this answer, so that the services need not send it twice.</summary>
    public string hash = "";

    public long server_time;
}

public sealed class PlayerData
{
    public string app_id = "", player_id = "", identity_json = "";
}

/// <summary>How the game is to behave towards the services.</summary>
public sealed class InternalConfig
{
    public bool monitoring_enabled = true, crash_log_enabled, low_memory_logging_enabled, memory_usage_enabled;

    /// <summary>What the terms say and how they are accepted, when they bring no words of their own.</summary>
    public string consent_text_body =
        "To play \"{{name}}\" you must agree to the {{terms}} and {{privacy}} from the developer of this app.";

    /// <inheritdoc cref="consent_text_body"/>
    public string consent_text_action_button = "Agree to Terms";

    /// <summary>An older version must not be played any more.</summary>
    public string min_app_version = "";

    /// <summary>Seconds away after which the player's return counts as a new session.</summary>
    public float focus_interval = 300;

    /// <summary>Failed reports are sent again in batches, not one by one.</summary>
    public bool request_logic_enabled = true;

    /// <summary>Nothing is sent, and the launch waits, while there is no network.</summary>
    public bool reachability_check_enabled;

    public bool storage_remote_enabled = true, help_desk_enabled, ads_disabled;
    public bool check_internet_connection = true, dynamic_events_enabled = true;
}
