using Newtonsoft.Json;

namespace CoachHop.Game.PublisherSdk;

/// <summary>The terms that this player has to accept, and the questions that the law requires the game to ask.</summary>
public sealed class Compliance
{
    /// <summary>
    /// `tos`: The terms of service. `vppa`: A notice about the player's privacy when watching videos. The services say which of them
    /// players must accept.
    /// </summary>
    public ComplianceTosResponse tos = new(), vppa = new();

    /// <summary>The questions about ads that the law requires: `ccpa` in California, `gdpr_ad_consent` in the European Union.</summary>
    public ComplianceBaseResponse ccpa = new(), gdpr_ad_consent = new();

    public ComplianceBlockedResponse blocked = new();
}

public class ComplianceBaseResponse
{
    public bool required;
    public string title = "", content = "";
    public string privacy_policy_text = "Privacy Policy", privacy_policy_url = "";
    public string terms_of_service_text = "Terms and Conditions", terms_of_service_url = "";

    /// <summary>The text that the player reads: the content, with links instead of placeholders.</summary>
    [JsonIgnore]
    public virtual string Text => HyperlinkUtils.ProcessHyperlinks(content,
    [
        new(HyperlinkUtils.PRIVACY_MASK, privacy_policy_text, privacy_policy_url),
        new(HyperlinkUtils.TERMS_MASK, terms_of_service_text, terms_of_service_url)
    ]);
}

public sealed class ComplianceTosResponse : ComplianceBaseResponse
{
    public string consent_text_action_button = "";
}

public sealed class ComplianceBlockedResponse
{
    public bool is_blocked;
    public string title = "", content = "", warning_text = "", button_text = "";
}

/// <summary>The texts of the page that asks the player to update the game.</summary>
public sealed class ForceUpdateConfig
{
    public string content = "For a better gameplay experience, please update to the latest version.";
    public string buttonText = "Update", helpDeskText = "Contact Support";
}

/// <summary>The player's answer to a question about ads.</summary>
sealed class CcpaGdprStatusRequestData : BaseData
{
    public bool accepted;
}
