using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Social;

/// <summary>Shows the leaderboard of all players, the one of the player's country, and the hall of fame.</summary>
sealed class PlayersBoard : Component
{
    const int CountryTab = 1, HallTab = 2;

    BoardView board = null!;
    Tabs? tabs;
    LeaderboardContainer? known;
    bool isHall;

    protected override void OnCreate()
    {
        if (Leaderboard.IsUnlocked)
            Open(0);
        else
            BoardView.Build(Owner, new(Tone.Blue) { AddBackdrop = BoardScenes.AddCelebration })
                .ShowMessage($"Leaderboard will be unlocked at level {Leaderboard.UnlockLevel}");
    }

    /// <summary>
    /// Opens a tab. The leaderboard is rebuilt for the hall of fame, which has a scene of its own. For the other two tabs, only the players
    /// change.
    /// </summary>
    void Open(int tab)
    {
        var opensHall = tab == HallTab;
        var isNew = tabs == null || isHall != opensHall;
        if (isNew)
        {
            isHall = opensHall;
            board = BoardView.Build(Owner, isHall ? HallOfFame.Look : new(Tone.Blue) { AddBackdrop = BoardScenes.AddCelebration });
            tabs ??= MakeTabs();
        }
        if (isHall)
            HallOfFame.Fill(board);
        else if (known is { IsOver: false })
            Show();
        else
            Ask();
        if (isNew)
            WhenDrawn.Replace(board.Owner, () =>
            {
                tabs!.Owner.SetParent(board.Header, keepPlace: false);
                board.Arrive();
            });
    }

    Tabs MakeTabs()
    {
        var country = CountryCodeConverter.ConvertCodeToCountry(SocialPlayer.Me.country);
        (string, Icon?)[] names = [("World", null), (country, null), ("Hall of fame", null)];
        return Ui.DeepTabs(board.Header, Open, 900, 88, Tone.Blue, Leaderboard.Settings.hof_active ? names : names[..HallTab]).At(0, 0);
    }

    void Ask()
    {
        board.ShowLoading();
        World.FireAndForget(Load());
    }

    async Task Load()
    {
        var answer = await Leaderboard.Ask();
        if (!IsAlive)
            return;
        known = answer.Data;
        if (known != null)
            tabs!.Rename(CountryTab, CountryCodeConverter.ConvertCodeToCountry(known.country));
        if (isHall)
            return;
        if (known != null)
            Show();
        else
            board.ShowMessage(answer.Message, Ask);
    }

    void Show()
    {
        var part = tabs!.Chosen == CountryTab ? known!.local : known!.global;
        board.Show(part.records);
        // A monthly leaderboard shows how much of the month is left.
        if (part.next > 0 && board.Header.Child("Time") == null)
            Ui.Countdown(board.Header, () => known?.TimeLeft ?? default).At(0, 6, 0.5f, 1);
    }
}
