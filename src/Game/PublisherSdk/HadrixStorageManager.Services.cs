using CoachHop.Engine;
using Newtonsoft.Json;

namespace CoachHop.Game.PublisherSdk;

// Requests gifts and the copy of the progress from the services, and uploads newer copies.
public sealed partial class HadrixStorageManager
{
    const string RequestTag = "HADRIX-StorageOps";

    /// <summary>The version of the services' copy of the progress; -1 while that is unknown.</summary>
    int remoteVersion = -1;

    bool isUploading;

    /// <summary>Whether the request for the services' copy of the progress is over, with or without an answer.</summary>
    public bool IsStorageRequestDone { get; private set; }

    /// <summary>Whether the request for gifts is over, with or without an answer.</summary>
    public bool IsCollectiblesRequestDone { get; private set; }

    static HadrixThirdPartyIds Addresses => HadrixThirdPartyIds.Current;

    /// <summary>
    /// Requests gifts and the services' copy of the progress. This must be called before the game reads the progress, because the copy may
    /// be newer.
    /// </summary>
    public void RequestStorage()
    {
        if (!HadrixCore.Instance!.openResponse.internal_config.storage_remote_enabled)
            return;
        float timeout = RemoteConfig.GetInstance().GetInt("storage_timeout", 10);
        RequestCopy(timeout);
        RequestGifts(timeout);
    }

    void RequestCopy(float timeout)
    {
        // Progress that was rescued from a damaged file may have gaps. The game then claims to have version 0, so that the services send
        // their copy.
        var own = Stored.IsRescued ? 0 : Stored.GetInt(VersionKey);
        var request = new StorageDownloadRequest { client_id = HadrixCore.Instance!.userId, version = own };
        StartRoutine(new GenericNetworkManager<StorageDownloadResponse>().PostWithResponse(
            Addresses.ApiAddress + "/v3/storage/download", Filled(request).Wrap(), Receive, Fail, timeout));

        void Receive(GenericResponse<StorageDownloadResponse> response)
        {
            IsStorageRequestDone = true;
            Reconcile(own, response.data ?? new());
        }

        void Fail(string error)
        {
            HadrixLog.Log(RequestTag, $"Failed to download storage due to: {error}");
            IsStorageRequestDone = true;
        }
    }

    void RequestGifts(float timeout)
    {
        StartRoutine(new GenericNetworkManager<Collectible[]>().PostWithResponse(
            Addresses.LiveOpsAddress + "/api/v2/collectibles", Filled(new BaseData()).Wrap(), Receive, Fail, timeout));

        void Receive(GenericResponse<Collectible[]> response)
        {
            IsCollectiblesRequestDone = true;
            foreach (var gift in response.data ?? [])
                AddCollectible(gift);
        }

        void Fail(string error)
        {
            HadrixLog.Log(Tag, $"Failed to get collectibles due to: {error}");
            IsCollectiblesRequestDone = true;
        }
    }

    static T Filled<T>(T record) where T : BaseData
    {
        record.FillBaseData(HadrixCore.Instance!.GetCurrentSession().start_time);
        return record;
    }

    void Reconcile(int own, StorageDownloadResponse theirs)
    {
        remoteVersion = theirs.version;
        if (theirs.version <= own)
        {
            HadrixLog.Log(RequestTag, theirs.version == own ? "Storage in sync." : "Storage is out of sync.");
            Upload();
            return;
        }
        Hadrix.Event("storage_restored", -1, Params.New().CustomString(JsonConvert.SerializeObject(theirs)));
        Stored.SetInt(VersionKey, theirs.version);
        Stored.SetString(CopyKey, theirs.storage_data);
        // A copy that isn't newer was requested only to fill gaps in progress from a damaged file. If the game is killed before the gaps
        // are filled, the next run must restore the whole copy. It does so if this key is missing.
        if (theirs.version <= Stored.GetInt(ContainedVersionKey))
            Stored.Delete(ContainedVersionKey);
        Stored.Save();
    }

    /// <summary>
    /// Uploads the copy of the progress if the services have an older one. If the upload fails, the next save tries again.
    /// </summary>
    void Upload()
    {
        var version = Stored.GetInt(VersionKey);
        // If this run can't save its progress, it may have started without the player's real progress. So its copy must not replace the one
        // that the services have.
        if (isUploading || !Stored.CanSave || version <= Math.Max(0, remoteVersion) || !World.Web.IsReachable
            || HadrixCore.Instance is not { openResponse.internal_config.storage_remote_enabled: true })
            return;
        isUploading = true;
        var request = new StorageUploadRequest { version = version, storage_data = Stored.GetString(CopyKey) };
        StartRoutine(new GenericNetworkManager<StorageSyncResponse>().PostWithResponse(
            Addresses.ApiAddress + "/v3/storage/sync", Filled(request).Wrap(), Receive, Fail, timeout: 10, isPut: true));

        void Receive(GenericResponse<StorageSyncResponse> response)
        {
            isUploading = false;
            remoteVersion = version;
            HadrixLog.Log(RequestTag, $"The services have version {response.data?.version}");
        }

        void Fail(string error)
        {
            isUploading = false;
            HadrixLog.LogError(RequestTag, $"Failed to upload storage due to: {error}");
        }
    }

    sealed class StorageDownloadRequest : BaseData
    {
        public string client_id = "";

        /// <summary>The version of the copy that the game has already.</summary>
        public int version;
    }

    sealed class StorageUploadRequest : BaseData
    {
        public int version;
        public string storage_data = "";
    }

    sealed class StorageDownloadResponse
    {
        public int version { get; set; }
        public string storage_data { get; set; } = "";
    }

    sealed record StorageSyncResponse(string version);
}
