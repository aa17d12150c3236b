using System.Globalization;
using CoachHop.Engine;
using CoachHop.Game.Flow;
using Newtonsoft.Json;

namespace CoachHop.Game.PublisherSdk;

/// <summary>Data that requests to the services have in common: about the game, the computer, the player and the session.</summary>
public class BaseData
{
    public string platform = "android";
    public string? idfa, idfv, bundle, lang, app_version, build_number, device_cpu_arch, os_version, sdk_version, quarvel_version;
    public string? device_model, user_tag;
    public long create_date, session_id, real_session_id;
    public float real_time_since_start_up;
    public long first_install_time, install_time;
    public string timezone_offset = "";
    public string? user_id, hadrix_id;
    public string consent_status = "";
    public int order;
    public MirrorData[] mirror_data = [];
    public string adid = "", network_name = "", campaign_name = "", adgroup_name = "", creative_name = "";
    public double ua_cost;
    public string? locale;

    /// <summary>
    /// Fills in the data that requests have in common. If that fails, the failure is logged and some fields stay empty, because a report
    /// must never stop the game.
    /// </summary>
    /// <param name="sessionID">The id of the session to which the record belongs.</param>
    public void FillBaseData(long sessionID)
    {
        try
        {
            if (HadrixCore.Instance is { } core)
                Fill(core, sessionID);
        }
        catch (Exception e)
        {
            Log.Error($"The data of a request is incomplete: {e.Message}");
        }
    }

    /// <summary>Updates the fields that may have changed since the record was filled.</summary>
    public void RefreshBaseData()
    {
        if (HadrixCore.Instance is not { } core)
            return;
        idfa = core.idfa;
        idfv = core.idfv;
        lang = Utils.GetISOCODE(World.Current.Culture);
        user_tag = RemoteConfig.GetInstance().UserTag;
        real_time_since_start_up = (float)World.Current.Clock.RealTime;
        consent_status = core.consentStatus;
    }

    /// <summary>Returns the text to send: the record as JSON, in a wrapper that names the current session.</summary>
    public string Wrap() => HadrixData.Wrap(JsonConvert.SerializeObject(this));

    void Fill(HadrixCore core, long sessionID)
    {
        RefreshBaseData();
        bundle = HadrixThirdPartyIds.Current.BundleName;
        app_version = SupportMail.Version;
        build_number = core.buildNumber;
        device_cpu_arch = Utils.GetDeviceCpuArch();
        os_version = ComputerFacts.OSVersion;
        device_model = ComputerFacts.Model;
        sdk_version = quarvel_version = VersionCheckUtils.QuarvelVersion;
        create_date = Utils.Timestamp();
        session_id = sessionID;
        real_session_id = core.realSessionId;
        first_install_time = core.firstInstallTime;
        install_time = core.installTime;
        var clock = World.Current.Clock;
        var offset = clock.Zone.GetUtcOffset(clock.UtcNow);
        timezone_offset = offset.ToString(offset < TimeSpan.Zero ? @"\-hh\:mm\:ss" : @"hh\:mm\:ss", CultureInfo.InvariantCulture);
        user_id = hadrix_id = core.userId;
        order = core.eventOrder++;
        mirror_data = core.mirrorData;
        adid = core.attributionId;
        network_name = core.networkName;
        campaign_name = core.campaignName;
        adgroup_name = core.adgroupName;
        creative_name = core.creativeName;
        ua_cost = core.uaCost;
        locale = core.locale;
    }
}

/// <summary>A key and a value that the services want to get back with every record.</summary>
public sealed class MirrorData
{
    public string key = "", value = "";
}

/// <summary>The wrapper in which a record is sent.</summary>
/// <param name="data">The record's JSON, as a text.</param>
public sealed record HadrixData(string data, long current_session_id, bool is_offline, bool is_fail)
{
    public static string Wrap(string data) =>
        JsonConvert.SerializeObject(new HadrixData(data, HadrixCore.Instance?.GetCurrentSession().start_time ?? 0, false, false));
}
