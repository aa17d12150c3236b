using CoachHop.Engine;
using CoachHop.Game.Foundation;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace CoachHop.Game.PublisherSdk;

/// <summary>
/// Keeps a copy of the player's progress as one text, here and at the services. Every change gives it a higher version; a copy from there
/// with a higher one takes the place of what is here.
/// </summary>
public sealed partial class HadrixStorageManager : LazySingleton<HadrixStorageManager>
{
    const string Tag = "HADRIX-StorageManager", Version = "STORAGE_VERSION", Copy = "HADRIX_STORAGE_LOCAL";
    const float UsualInterval = 30;

    /// <summary>
    /// Which version the stored preferences already contain. They are written at once and the copy only now and then, so a copy that is
    /// not newer would take the latest progress away.
    /// </summary>
    const string ContainedVersion = "STORAGE_VERSION_CONTAINED";

    IHadrixStorage? model;

    static Preferences Stored => World.Current.Preferences;

    public static HadrixStorageManager GetInstance() => Instance;

    /// <summary>
    /// Deletes all that is stored of the player, here and at the services, which will meet a new one. Only the version goes on: it tells
    /// them that their copy is older than this emptiness, or the old progress would come back.
    /// </summary>
    public static void ForgetAll()
    {
        var version = Stored.GetInt(Version);
        Stored.DeleteAll();
        if (version > 0)
            Stored.SetInt(Version, version + 1);
        LaunchFiles.BeginAnew();
    }

    /// <summary>Fills the model from the copy when that is newer, and keeps the copy up to date for the rest of the run.</summary>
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
        Start(SaveNowAndThen());
    }

    public void SaveStorage()
    {
        if (model == null)
        {
            HadrixLog.LogError(Tag, "Storage not loaded yet!");
            return;
        }
        var text = WithMarks(ObjectJson.Write(model));
        if (text == Stored.GetString(Copy))
            HadrixLog.Log(Tag, "No changes to save!");
        else
        {
            var version = Stored.GetInt(Version) + 1;
            Stored.SetInt(Version, version);
            Stored.SetInt(ContainedVersion, version);
            Stored.SetString(Copy, text);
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
        var version = Stored.GetInt(Version);
        var text = Stored.GetString(Copy);
        if (version < 1 || text == "")
        {
            HadrixLog.Log(Tag, "No valid storage data available to initialize the model.");
            return;
        }

        // Read to its end first: a text that was cut off must not change half of the progress.
        var copy = JObject.Parse(text);
        TakeMarks(copy);
        var contained = Stored.GetInt(ContainedVersion);
        if (Stored.IsRescued && (contained == 0 || version <= contained))
            FillGaps(copy, model);
        else
            ObjectJson.Fill(version > contained ? copy.ToString() : PendingGift(copy), model);
        Stored.SetInt(ContainedVersion, version);
    }

    /// <summary>What was saved from a damaged file is younger than the copy, which only knows what is missing there.</summary>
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

    /// <summary>What only the copy knows: given minutes of unlimited lives that were not granted yet.</summary>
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
