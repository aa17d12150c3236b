using CoachHop.Engine;
using CoachHop.Game.Foundation;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace CoachHop.Game.PublisherSdk;

/// <summary>
/// Keeps a copy of the player's progress as one text, on this computer and at the services. Each changed copy gets a higher version. If the
/// services have a higher version than this computer, their copy replaces the progress here.
/// </summary>
public sealed partial class HadrixStorageManager : LazySingleton<HadrixStorageManager>
{
    const string Tag = "HADRIX-StorageManager", VersionKey = "STORAGE_VERSION", CopyKey = "HADRIX_STORAGE_LOCAL";
    const float UsualInterval = 30;

    /// <summary>
    /// The key for the version of the last copy that was made from the preferences or restored into them. The copy is updated less often
    /// than the preferences. So restoring this version again would undo the latest progress.
    /// </summary>
    const string ContainedVersionKey = "STORAGE_VERSION_CONTAINED";

    IHadrixStorage? model;

    static Preferences Stored => World.Current.Preferences;

    public static HadrixStorageManager GetInstance() => Instance;

    /// <summary>
    /// Deletes the player's progress, and gives the player a new id, so that the services treat them as a new player. The version number of
    /// the copy is raised instead of deleted. Otherwise, if the services still found the old copy, it would count as newer and be restored.
    /// </summary>
    public static void DeleteProgress()
    {
        var version = Stored.GetInt(VersionKey);
        Stored.DeleteAll();
        if (version > 0)
            Stored.SetInt(VersionKey, version + 1);
        LaunchFiles.ResetUser();
    }

    /// <summary>Restores the progress if the copy is newer, and updates the copy regularly for the rest of the run.</summary>
    public void LoadStorage(IHadrixStorage model)
    {
        if (this.model != null)
        {
            HadrixLog.LogError(Tag, "Storage is already loaded!");
            return;
        }
        this.model = model;
        try
        {
            Restore(model);
        }
        catch (JsonException e)
        {
            HadrixLog.LogError(Tag, $"Storage json can't be parsed! {e.Message}");
        }
        StartRoutine(SaveNowAndThen());
    }

    public void SaveStorage()
    {
        if (model == null)
        {
            HadrixLog.LogError(Tag, "Storage not loaded yet!");
            return;
        }
        var text = WithReceipts(ObjectJson.Write(model));
        if (text == Stored.GetString(CopyKey))
            HadrixLog.Log(Tag, "No changes to save!");
        else
        {
            var version = Stored.GetInt(VersionKey) + 1;
            Stored.SetInt(VersionKey, version);
            Stored.SetInt(ContainedVersionKey, version);
            Stored.SetString(CopyKey, text);
            Stored.Save();
        }
        Upload();
    }

    protected override void OnFocus(bool hasFocus)
    {
        if (!hasFocus && model != null)
            SaveStorage();
    }

    static void Restore(IHadrixStorage model)
    {
        var version = Stored.GetInt(VersionKey);
        var text = Stored.GetString(CopyKey);
        if (version < 1 || text == "")
        {
            HadrixLog.Log(Tag, "No valid storage data available to initialize the model.");
            return;
        }

        // The whole text is parsed before anything changes. Otherwise a text that was cut off would restore only half of the progress.
        var copy = JObject.Parse(text);
        RestoreReceipts(copy);
        var contained = Stored.GetInt(ContainedVersionKey);
        if (Stored.IsRescued && (contained == 0 || version <= contained))
            FillGaps(copy, model);
        else
            ObjectJson.Fill(version > contained ? copy.ToString() : PendingGift(copy), model);
        Stored.SetInt(ContainedVersionKey, version);
    }

    /// <summary>
    /// Fills the gaps in progress that was rescued from a damaged file. The rescued values are newer than the copy, so they stay.
    /// </summary>
    static void FillGaps(JObject copy, IHadrixStorage model)
    {
        var rescued = Stored.All.ToList();
        ObjectJson.Fill(copy.ToString(), model);
        foreach (var (key, value) in rescued)
            if (value is int number)
                Stored.SetInt(key, number);
            else if (value is float real)
                Stored.SetFloat(key, real);
            else
                Stored.SetString(key, (string)value);
    }

    /// <summary>
    /// Returns the part of a copy that isn't in the preferences: minutes of unlimited lives from a gift that haven't been granted yet.
    /// </summary>
    static string PendingGift(JObject copy)
    {
        var minutes = copy.SelectToken("Heart.BonusHeartTime") ?? 0;
        return new JObject { ["Heart"] = new JObject { ["BonusHeartTime"] = minutes } }.ToString();
    }

    IEnumerator<Wait> SaveNowAndThen()
    {
        var interval = RemoteConfig.GetInstance().GetFloat("storage_save_interval_seconds", UsualInterval);
        var pause = Wait.RealSeconds(interval >= 1 ? interval : UsualInterval);
        while (true)
        {
            yield return pause;
            SaveStorage();
        }
    }
}
