using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;
using Newtonsoft.Json;

namespace CoachHop.Game.Social;

/// <summary>
/// Connects the game with the friends' server, which has only teams and their chat. The player joins it with an invitation, and can leave
/// it at any time.
/// </summary>
public sealed class FriendServerClient : LazySingleton<FriendServerClient>
{
    /// <summary>
    /// The error message that players read if the friends' server doesn't answer. The chat's header has its own words for this.
    /// </summary>
    public const string NoAnswerMessage = "Your friends' server isn't responding.";

    const string Key = "Friends_Invitation", TeamHost = "teams.coach-hop.invalid", ChatHost = "chat.coach-hop.invalid";

    /// <summary>
    /// The key for the invitation to a server that the player has left, until that server answers that the player has left the team, too.
    /// Earlier versions of the game stored only the server's fingerprint.
    /// </summary>
    const string LeftKey = "Friends_Left";

    /// <summary>The HTTP status with which the server answers if it doesn't know the player's key.</summary>
    const int Unknown = 401;

    HttpMessageHandler? home;

    /// <summary>The invitation to the server that the player has joined; null if there is none.</summary>
    ServerInvitation? invitation;

    /// <summary>Whether the server has the player's current name and portrait, or is just getting them.</summary>
    bool hasProfile;

    /// <summary>
    /// Whether the game is just trying an invitation. Until the player has joined the invitation's server, that server mustn't get requests
    /// that are meant for another one.
    /// </summary>
    bool isTrying;

    bool isLost;

    /// <summary>Creates the handler that carries requests to a server. Tests replace it with one that needs no network.</summary>
    public static Func<ServerInvitation, HttpMessageHandler> MakeHandler
    {
        get => World.Current.Shared<HandlerFactory>().Make;
        set => World.Current.Shared<HandlerFactory>().Make = value;
    }

    /// <summary>Whether the player has joined a server, even if the server doesn't answer at the moment.</summary>
    public static bool IsJoined => Instance.invitation != null;

    /// <summary>
    /// Whether the friends' server didn't answer the last request, or no longer knows the player. The server may have a new address. Then
    /// the player needs a new invitation.
    /// </summary>
    public static bool IsLost => IsJoined && Instance.isLost;

    /// <summary>
    /// The invitation to the friends' server that gets the requests about teams and chat. Null while the game is trying a new invitation:
    /// that one may lead to a stranger's server, which mustn't get these requests.
    /// </summary>
    internal static ServerInvitation? ActiveInvitation => Instance.isTrying ? null : Instance.invitation;

    /// <summary>
    /// The secret with which the game signs requests to this server. It is made from the game's own secret and differs for each server.
    /// Otherwise the owner of one server could pose as its players on another.
    /// </summary>
    internal static string Secret => SecretFor(Instance.invitation!);

    /// <summary>Joins the server to which an invitation leads, by giving it the player's key.</summary>
    /// <returns>Why the player couldn't join, in words for the player; null on success.</returns>
    public static async Task<string?> Join(string text)
    {
        if (ServerInvitation.Read(text) is not { } invitation)
            return ServerInvitation.IsIncomplete(text) ? "Copy the whole invitation, and nothing else." : "That isn't an invitation.";
        var it = Instance;
        it.isTrying = true;
        it.RouteTo(invitation);
        var answer = await SendKey(invitation);
        // If the player left this server at a time when it didn't answer, it may still count the player as a member of a team. So the
        // player leaves that team now.
        if (answer.IsSuccess && HasLeft(invitation))
        {
            var parting = await Send<object>("/team/leave", new(), SecretFor(invitation));
            if (IsOutOfTeam(parting))
                Stored.Delete(LeftKey);
            else
                answer = parting;
        }
        it.isTrying = false;
        if (!answer.IsSuccess)
        {
            it.RouteTo(it.invitation);
            return answer.IsRefused ? answer.Message : NoAnswerMessage;
        }
        // If the invitation contains a new address of the same server, the player is still in the team. A different server doesn't have
        // this team, and mustn't get messages that were written for it.
        if (it.invitation?.Fingerprint != invitation.Fingerprint)
            Teams.LoseTeam();
        it.invitation = invitation;
        Stored.SetString(Key, text);
        await SendProfile();
        return null;
    }

    /// <summary>Leaves the team and the server. This takes effect immediately, even if the server doesn't answer.</summary>
    public static void Leave()
    {
        var it = Instance;
        var parting = Teams.Mine == null ? null : Teams.Leave();
        var leftBefore = Stored.GetString(LeftKey);
        if (parting != null)
            Stored.SetString(LeftKey, Stored.GetString(Key));
        Stored.Delete(Key);
        it.invitation = null;
        Teams.Forget();
        World.Current.FireAndForget(it.FinishLeaving(parting, leftBefore));
    }

    /// <summary>Sends a request to the friends' server. If the player hasn't joined one, the request fails as if nobody answered.</summary>
    internal static async Task<Answer<T>> Ask<T>(string operation, FriendRequest? question = null)
    {
        if (ActiveInvitation is not { } invitation)
            return new(0, Message: NoAnswerMessage);
        var secret = SecretFor(invitation);
        question ??= new();
        var answer = await Send<T>(operation, question, secret);
        // The server has lost the player's key, so it gets the key again. This works as long as the invitation is valid.
        if (answer.Status == Unknown && ActiveInvitation == invitation && (await SendKey(invitation)).IsSuccess)
        {
            answer = await Send<T>(operation, question, secret);
            if (answer.IsSuccess)
                Instance.hasProfile = false;
        }
        if (ActiveInvitation == invitation)
            Instance.isLost = answer.Status is 0 or Unknown;
        if (answer.Status != 0 && !Instance.hasProfile)
            World.Current.FireAndForget(SendProfile());
        return answer;
    }

    /// <summary>
    /// Sends the player's name and portrait to the server, for the friends to see. If there is no answer, they are sent again as soon as
    /// the server answers another request.
    /// </summary>
    internal static async Task SendProfile()
    {
        Instance.hasProfile = true;
        var answer = await Ask<SocialPlayer>("/player/save", new SaveProfileRequest());
        if (answer.Status == 0)
            Instance.hasProfile = false;
    }

    protected override void OnCreate()
    {
        invitation = ServerInvitation.Read(Stored.GetString(Key));
        RouteTo(invitation);
        // Without a core, the game can't sign requests.
        var canAsk = invitation == null && HadrixCore.Instance != null;
        if (canAsk && ServerInvitation.Read(Stored.GetString(LeftKey)) is { } left)
        {
            // Otherwise a leader who left while the server was off would lead the team for good.
            RouteTo(left);
            World.FireAndForget(FinishLeaving(Send<Team>("/team/leave", new(), SecretFor(left))));
        }
        this.Listen<ProfileChanged>(() =>
        {
            if (IsJoined)
                World.FireAndForget(SendProfile());
        });
    }

    protected override void OnDestroy() => RouteTo(null);

    static Preferences Stored => World.Current.Preferences;

    static Task<Answer<object>> SendKey(ServerInvitation invitation) =>
        Send<object>("/invitation", new JoinServerRequest(invitation.Code, SecretFor(invitation)), SecretFor(invitation));

    static async Task<Answer<T>> Send<T>(string operation, FriendRequest question, string secret)
    {
        var address = SocialAddresses.Current.TeamAddressOf(operation);
        var body = JsonConvert.SerializeObject(question);
        var answer = await SocialClient.Send<T>(address, body, secret, "team_base_timeout", 30);
        return answer.Status == 0 ? answer with { Message = NoAnswerMessage } : answer;
    }

    /// <summary>Whether the player has left this server, and the server may not know that yet.</summary>
    static bool HasLeft(ServerInvitation server)
    {
        var left = Stored.GetString(LeftKey);
        return left == server.Fingerprint || ServerInvitation.Read(left)?.Fingerprint == server.Fingerprint;
    }

    /// <summary>
    /// Whether the answer to a request to leave the team shows that the player is in none now. The server refuses the request if the player
    /// was in none before.
    /// </summary>
    static bool IsOutOfTeam<T>(Answer<T> parting) => parting.IsSuccess || parting.IsRefused;

    /// <summary>Waits for the answer to the player's last request to a server, and then stops using that server.</summary>
    /// <param name="parting">The request to leave the team there; null if the player was in none.</param>
    /// <param name="leftBefore">What was stored about another server that still has to hear that the player has left it.</param>
    async Task FinishLeaving(Task<Answer<Team>>? parting, string leftBefore = "")
    {
        var handler = World.Web.Handler;
        if (parting != null && IsOutOfTeam(await parting))
        {
            Stored.Delete(LeftKey);
            // If the player has joined a server meanwhile, it may be that other one.
            if (leftBefore != "" && invitation == null)
                Stored.SetString(LeftKey, leftBefore);
        }
        // If the player is already joining another server, requests must still go there.
        if (World.Web.Handler == handler)
            RouteTo(null);
    }

    static string SecretFor(ServerInvitation invitation) => Utils.SignString(invitation.Fingerprint, HadrixCore.Instance!.gameSecret);

    /// <summary>
    /// Makes requests about teams and chat go to the server of an invitation. With null, the game no longer uses a friends' server.
    /// </summary>
    void RouteTo(ServerInvitation? invitation)
    {
        home ??= World.Web.Handler;
        if (home == null)
            return;
        var before = World.Web.Handler;
        World.Web.Handler = invitation == null ? home : new FriendRoutingHandler(home, MakeHandler(invitation), TeamHost, ChatHost);
        if (before != home)
            before?.Dispose();
        SocialAddresses.Current.TeamApi = invitation == null ? null : "https://" + TeamHost;
        SocialAddresses.Current.Chat = "wss://" + ChatHost;
    }

    sealed class HandlerFactory
    {
        public Func<ServerInvitation, HttpMessageHandler> Make = invitation => new FriendServerHandler(invitation);
    }
}
