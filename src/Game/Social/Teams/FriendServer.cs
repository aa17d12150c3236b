using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Social;

/// <summary>
/// The server on which friends meet. Only teams and their chat live there; the player comes with an invitation and can leave at any time.
/// </summary>
public sealed class FriendServer : LazySingleton<FriendServer>
{
    /// <summary>What the player reads when nobody is there. The head of the chat says it in its own words.</summary>
    public const string NoAnswer = "Your friends' server isn't responding.";

    const string Key = "Friends_Invitation", LeftKey = "Friends_Left", TeamHost = "teams.coach-hop.invalid", ChatHost = "chat.coach-hop.invalid";

    /// <summary>The status for somebody whose key isn't known.</summary>
    const int Unknown = 401;

    HttpMessageHandler? home;

    /// <summary>That of the server which the player has joined.</summary>
    ServerInvitation? invitation;

    /// <summary>The server has the player's present name and face, or is about to.</summary>
    bool isTold;

    /// <summary>The way leads to a server that the player hasn't joined yet. Nothing that is signed for another may get there.</summary>
    bool isTrying;

    bool isLost;

    /// <summary>Makes the way to a server. Tests have a shorter one.</summary>
    public static Func<ServerInvitation, HttpMessageHandler> Reach
    {
        get => World.Current.Shared<Reaching>().Way;
        set => World.Current.Shared<Reaching>().Way = value;
    }

    /// <summary>The player has joined a server, whether it is there at the moment or not.</summary>
    public static bool IsJoined => Instance.invitation != null;

    /// <summary>Nobody answered when the player's invitation was last tried. The server may have moved, and then has a new one.</summary>
    public static bool IsLost => IsJoined && Instance.isLost;

    /// <summary>Where teams and chat lead now. Nowhere while an invitation is being tried, for that may be a stranger's.</summary>
    internal static ServerInvitation? Present => Instance.isTrying ? null : Instance.invitation;

    /// <summary>
    /// By which this server alone knows the player: it is made of the game's own secret, so that nobody who runs a server can act for its
    /// players on another.
    /// </summary>
    internal static string Secret => SecretFor(Instance.invitation!);

    /// <summary>Takes an invitation, which holds as soon as the server has the player's key.</summary>
    /// <returns>Why not, in words for the player; nothing when it holds.</returns>
    public static async Task<string?> Join(string text)
    {
        if (ServerInvitation.Read(text) is not { } invitation)
            return "That isn't an invitation.";
        var it = Instance;
        it.isTrying = true;
        it.Lead(invitation);
        var answer = await HandOver(invitation);
        // Whoever has left while nobody was there to hear of it begins without a team, too.
        if (answer.IsYes && Stored.GetString(LeftKey) == invitation.Fingerprint)
        {
            answer = await Send<object>("/team/leave", new(), SecretFor(invitation)) is { Status: 0 } silence ? silence : answer;
            if (answer.IsYes)
                Stored.Delete(LeftKey);
        }
        it.isTrying = false;
        if (!answer.IsYes)
        {
            it.Lead(it.invitation);
            return answer.IsNo ? answer.Message : NoAnswer;
        }
        // The team has moved along with its server, but isn't on another one, which mustn't hear what was written for it.
        if (it.invitation?.Fingerprint != invitation.Fingerprint)
            Teams.PutOut();
        it.invitation = invitation;
        Stored.SetString(Key, text);
        await TellOfPlayer();
        return null;
    }

    /// <summary>
    /// Leaves the team and the server. That holds at once, whether anybody is there to hear of it or not.
    /// </summary>
    public static void Leave()
    {
        var it = Instance;
        var (parting, way) = (Teams.Mine == null ? null : Teams.Leave(), World.Current.Web.Way);
        if (parting != null)
            Stored.SetString(LeftKey, it.invitation!.Fingerprint);
        Stored.Delete(Key);
        it.invitation = null;
        Teams.Forget();
        World.Current.Run(Part());

        async Task Part()
        {
            if (parting != null && (await parting).Status != 0)
                Stored.Delete(LeftKey);
            // The player may be on the way to another server already.
            if (World.Current.Web.Way == way)
                it.Lead(null);
        }
    }

    /// <summary>Asks the friends' server. Without one nobody answers.</summary>
    internal static async Task<Answer<T>> Ask<T>(string operation, SocialRequest? question = null)
    {
        if (Present is not { } invitation)
            return new(0, Message: NoAnswer);
        var secret = SecretFor(invitation);
        var answer = await Send<T>(operation, question ??= new(), secret);
        // The server has lost what it knew. The invitation still holds, so it gets to know the player anew.
        if (answer.Status == Unknown && Present == invitation && (await HandOver(invitation)).IsYes)
        {
            answer = await Send<T>(operation, question, secret);
            Instance.isTold &= !answer.IsYes;
        }
        if (Present == invitation)
            Instance.isLost = answer.Status is 0 or Unknown;
        if (answer.Status != 0 && !Instance.isTold)
            World.Current.Run(TellOfPlayer());
        return answer;
    }

    /// <summary>Lets the friends see the player's name and face. If nobody is there, that follows with the next answer.</summary>
    internal static async Task TellOfPlayer()
    {
        Instance.isTold = true;
        if ((await Ask<SocialPlayer>("/player/save", new PlayerUpdateRequest())).Status == 0)
            Instance.isTold = false;
    }

    protected override void OnCreate()
    {
        Lead(invitation = ServerInvitation.Read(World.Preferences.GetString(Key)));
        this.Listen<ProfileChanged>(() =>
        {
            if (IsJoined)
                World.Run(TellOfPlayer());
        });
    }

    protected override void OnDestroy() => Lead(null);

    static Preferences Stored => World.Current.Preferences;

    static Task<Answer<object>> HandOver(ServerInvitation invitation) =>
        Send<object>("/invitation", new JoinRequest(invitation.Code, SecretFor(invitation)), SecretFor(invitation));

    static async Task<Answer<T>> Send<T>(string operation, SocialRequest question, string secret)
    {
        var answer = await SocialClient.Send<T>(SocialAddresses.Current.OfTeams(operation), question, secret, "team_base_timeout", 30);
        return answer.Status == 0 ? answer with { Message = NoAnswer } : answer;
    }

    static string SecretFor(ServerInvitation invitation) => Utils.SignString(invitation.Fingerprint, HadrixCore.Instance!.gameSecret);

    /// <summary>Leads teams and chat to a server, or to nobody.</summary>
    void Lead(ServerInvitation? invitation)
    {
        home ??= World.Web.Way;
        if (home == null)
            return;
        var before = World.Web.Way;
        World.Web.Way = invitation == null ? home : new FriendWay(home, Reach(invitation), TeamHost, ChatHost);
        if (before != home)
            before?.Dispose();
        SocialAddresses.Current.TeamApi = invitation == null ? null : "https://" + TeamHost;
        SocialAddresses.Current.Chat = "wss://" + ChatHost;
    }

    sealed class Reaching
    {
        public Func<ServerInvitation, HttpMessageHandler> Way = invitation => new InvitedHandler(invitation);
    }

    /// <summary>Hands over the key by which the server will know this game. It is signed with it already.</summary>
    sealed class JoinRequest(string code, string secret) : SocialRequest
    {
        public string code = code, secret = secret;
    }
}
