/*
 * Holds the fixed tokens from which TamberEventUtils picks. A number in a name is its trigger
 * there: an exact count for levels and ads, a minimum for play time in minutes and for revenue.
 */
namespace CoachHop.Game.PublisherSdk;

/// <summary>The names under which the attribution service knows the player's milestones, such as starting level 20.</summary>
public static class AttributionTokens
{
    public const string FullScreenWatched_10 = "f8k2wa", FullScreenWatched_25 = "f3m7tq", FullScreenWatched_50 = "f9c4xe";
    public const string RewardedWatched_10 = "r5n1ob", RewardedWatched_25 = "r2v8jd", RewardedWatched_50 = "r7h3yu";

    public const string Level_20 = "l4b9sk", Level_50 = "l1g6pw", Level_100 = "l8z2fa", Level_200 = "l5q7mc", Level_300 = "l2x3ih",
        Level_500 = "l9d8vo", Level_1000 = "l6j4re";

    public const string Timespend_30 = "t3y5nk", Timespend_60 = "t7a1cg", Timespend_120 = "t4u9ls", Timespend_210 = "t1e6bx";
    /// <summary>
    /// Only the highest minimum reached is used: 7 dollars give Revenue_5, not Revenue_2 as well.
    /// </summary>
    public const string Revenue_1 = "v8o2dm", Revenue_2 = "v5i7hq", Revenue_5 = "v2w4zt", Revenue_10 = "v9p1kj";
    public const string Ds_payment = "d6s3gy";
}
