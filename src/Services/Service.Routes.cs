/*
 * Maps the path of a request to the method that answers it. `FriendRoutes` is served by both kinds
 * of server, `HomeRoutes` only where `IsForFriends` is false, and `Routes` keeps the resulting
 * table after its first use. `Find` looks a path up as it stands, then with one segment after
 * another replaced by "*", and passes the replaced text on as the subject. A path that fits
 * nothing gives null, which the caller has to handle.
 */
namespace CoachHop.Services;

public sealed partial class Service
{
    const string Social = "/proxy/api/v1", InvitationPath = Social + "/invitation";

    /// <summary>
    /// Whether this is the server that friends join. It handles teams and chat; everything else is answered inside each player's game.
    /// </summary>
    public bool IsForFriends { get; init; }

    /// <summary>
    /// Built once, so `IsForFriends` has to be set before the first lookup. A path that is in both
    /// tables makes this constructor throw an `ArgumentException`, so each must stay in one of
    /// them.
    /// </summary>
    Dictionary<string, Func<Call, Answer>> Routes => field ??= IsForFriends ? FriendRoutes : new(FriendRoutes.Concat(HomeRoutes));

    /// <summary>
    /// Within one table, a repeated path would silently replace the earlier entry instead of
    /// throwing.
    /// </summary>
    Dictionary<string, Func<Call, Answer>> FriendRoutes => new()
    {
        [Social + "/player"] = Player,
        [Social + "/player/save"] = SavePlayer,
        [Social + "/team/suggest"] = SuggestTeams,
        [Social + "/team/search"] = SearchTeams,
        [Social + "/team/detail"] = TeamDetail,
        [Social + "/team/create"] = CreateTeam,
        [Social + "/team/update"] = UpdateTeam,
        [Social + "/team/join"] = JoinTeam,
        [Social + "/team/leave"] = LeaveTeam,
        [Social + "/team/promote_member"] = PromoteMember,
        [Social + "/team/demote_member"] = DemoteMember,
        [Social + "/team/kick_member"] = KickMember,
        [Social + "/team/join_requests"] = JoinRequests,
        [Social + "/team/player_join_requests"] = OwnJoinRequests,
        [Social + "/team/accept"] = AcceptJoin,
        [Social + "/team/reject"] = RejectJoin,
        [Social + "/team/stat/increment"] = IncrementStat,
    };

    /// <summary>
    /// A "*" stands for exactly one whole segment, and `Find` puts in only one at a time, so a
    /// pattern should have no more than one. Where a lambda gives `Report` a type, that type is
    /// stored; plain `Report` takes it from the request.
    /// </summary>
    Dictionary<string, Func<Call, Answer>> HomeRoutes => new()
    {
        ["/health_check"] = _ => AnswerWithFile("Health"),
        ["/v3/open"] = Open,
        ["/v4/user"] = User,
        ["/v3/tos/accept"] = call => Report(call, "tos_accept"),
        ["/v3/vppa/accept"] = call => Report(call, "vppa_accept"),
        ["/v3/ccpa/status"] = call => Report(call, "ccpa_status"),
        ["/v3/gdpr/status"] = call => Report(call, "gdpr_status"),
        ["/api/v1/register"] = call => Report(call, "device_token"),
        ["/v3/gdpr/pin"] = _ => AnswerWithFile("PrivacyNotice"),
        ["/v3/settings"] = _ => AnswerWithFile("Settings"),
        ["/v3/event/retrieve"] = _ => AnswerWithFile("Milestones"),
        ["/v3/event"] = Report,
        ["/v3/ad_event"] = Report,
        ["/v3/session"] = Report,
        ["/v3/monitoring"] = Report,
        ["/v3/transaction"] = Report,
        ["/v3/direct_store/list_products"] = _ => AnswerWithFile("WebStore"),
        ["/v3/direct_store/start_checkout"] = StartCheckout,
        ["/v3/direct_store/list_ds_payments"] = Payments,
        ["/v3/direct_store/mark_ds_payment_processed"] = MarkDelivered,
        ["/checkout-v3"] = Checkout,
        ["/checkout-v3/pay"] = Pay,
        ["/v3/storage/download"] = Download,
        ["/v3/storage/sync"] = Sync,
        ["/api/v2/offers/assets"] = OfferAssets,
        ["/api/v2/offers"] = Offer,
        ["/api/v2/collectibles"] = Collectibles,
        ["/api/v2/collectibles/*/claim"] = ClaimGift,
        [Social + "/player/*/detail"] = OtherPlayer,
        [Social + "/leaderboard/get_user"] = OwnRow,
        [Social + "/leaderboard/*/score"] = ChangeScore,
        [Social + "/leaderboard/get_board_ext"] = Board,
        [Social + "/tournament/all"] = AllContests,
        [Social + "/tournament/mine"] = JoinedContests,
        [Social + "/tournament/result"] = ContestResults,
        [Social + "/tournament/join"] = JoinContest,
        [Social + "/tournament/get_board"] = ContestBoard,
        [Social + "/tournament/score"] = AddPoints,
        [Social + "/tournament/scores"] = AddOfflinePoints,
        [Social + "/tournament/result/claim"] = ClaimContest,
        [Social + "/tournament/add_match"] = AddMatch,
        [Social + "/tournament/list_matches"] = Matches,
        [Social + "/inbox/get"] = Inbox,
        [Social + "/inbox/mark_as_read"] = MarkAsRead,
        [Social + "/honorwall"] = Honours,
        [Social + "/honorwall/grant"] = GrantHonour,
    };

    /// <summary>
    /// Finds the function that answers requests to a path. In "/api/v2/collectibles/7/claim", for example, "7" is only the id of a gift,
    /// which is returned as the subject.
    /// </summary>
    (Func<Call, Answer> Route, string Subject)? Find(string path)
    {
        // Exact paths win over patterns, and their subject is empty rather than null.
        if (Routes.TryGetValue(path, out var route))
            return (route, "");
        var parts = path.Split('/');
        // Goes from the last segment to the first, so if two patterns fit, the one with the later
        // "*" wins. Index 0 is left out because it is the empty text before the leading slash.
        for (var i = parts.Length - 1; i > 0; i--)
        {
            var pattern = string.Join('/', [.. parts[..i], "*", .. parts[(i + 1)..]]);
            // Unescaped only after the split, so an id with "%2F" stays one segment and becomes
            // "/" here. An empty segment matches too, and gives an empty subject.
            if (Routes.TryGetValue(pattern, out route))
                return (route, Uri.UnescapeDataString(parts[i]));
        }
        return null;
    }
}
