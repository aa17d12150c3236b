using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Flow;
using SkiaSharp;

namespace CoachHop.Game.Social;

/// <summary>
/// The page about teams for players who haven't joined a friends' server, or whose server doesn't answer. It has a text field for an
/// invitation, and a picture of the player's coach with room for friends.
/// </summary>
sealed class InvitationView : Component
{
    /// <summary>
    /// `Ground` and `WideGround`: Height of the coach's wheels, in a tall and in a wide window. `Near`: How far above the wheels the road
    /// is drawn. `Far`: How far above the wheels the skyline is drawn.
    /// </summary>
    const float Ground = -45, WideGround = -460, Near = 180, Far = 280;

    /// <summary>
    /// Tells the player what a friends' server learns. The privacy page says the same, and so does `content/services/PrivacyNotice.json`.
    /// </summary>
    public const string DataNotice = "Your friends' server sees your name, portrait, level and wins, when you're online, "
        + "and what you write, give and ask for.";

    SceneObject street = null!, sky = null!, coach = null!, plate = null!;
    TextInput input = null!;
    Button button = null!;
    Label word = null!;

    protected override void OnCreate()
    {
        AddStreet();
        coach = TeamCoach.Build(Owner, Tone.Orange, "Your team", [null, UserProfileManager.Portrait, null, null]).Owner;
        plate = Ui.Element(Owner, "Invitation", 1000, 560);
        plate.Add<Plate>(it => it.Make = (w, h) => WidgetPictures.Panel(w, h));
        Ui.Label(plate, "Play in a team with friends:\nchat, and give each other lives.", 50, maxWidth: 900).At(0, 176);
        input = Ui.Input(plate, "A friend's invitation", "", _ => { }, maxLength: 0, width: 620).At(-150, 28);
        button = Ui.Button(plate, "Paste", Tone.Green, Join, 270, 120).At(325, 28);
        input.Changed = text => button.Get<ButtonLook>()!.Text!.Text = text == "" ? "Paste" : "Join";
        input.Submitted = button.TapFromKey;
        word = Ui.Label(plate, DataNotice, style: TextStyles.Plain(36, TextStyles.Pale)).In(916, 170, wrap: true).At(0, -140);
        if (FriendServerClient.IsLost)
            ShowMessage($"{FriendServerClient.NoAnswerMessage} If it has moved, paste its new invitation.", TextStyles.Brown);
        Arrange();
    }

    protected override void OnLateFrame() => Arrange();

    /// <summary>
    /// Places the picture of the coach above the invitation. In a wide window, the picture is beside it, as on the leaderboards.
    /// </summary>
    void Arrange()
    {
        var isWide = BoardView.IsWide;
        var ground = isWide ? WideGround : Ground;
        street.At(0, ground);
        sky.LocalScale = new(isWide ? 1.5f : 1.02f);
        coach.At(BoardView.SceneX, ground);
        coach.LocalScale = new(isWide ? 1.3f : 0.84f);
        plate.At(isWide ? BoardView.SceneX + World.View.Size.X / 2 : 0, isWide ? 0 : -440);
    }

    void Join()
    {
        var text = input.Text != "" ? input.Text : World.Input.ReadClipboard();
        if (text.Trim() == "")
            ShowRefusal("Copy the invitation your friend sent you, then tap \"Paste\".");
        else
            World.FireAndForget(Ask(text));
    }

    async Task Ask(string text)
    {
        button.IsInteractable = false;
        ShowMessage("Looking for your friends' server...", TextStyles.Brown);
        var refusal = await FriendServerClient.Join(text);
        if (refusal == null)
            TeamTab.OpenAfterJoining();
        else if (IsAlive)
        {
            button.IsInteractable = true;
            ShowRefusal(refusal);
            if (input.Text == "" || Ui.IsAnyPageOpen)
                return;
            // The refused text is selected, so that the next one replaces it.
            input.SelectAll();
            input.Focus();
        }
    }

    void ShowMessage(string words, SKColor color)
    {
        word.Text = words;
        word.Style = word.Style with { Size = 44, Color = color };
    }

    void ShowRefusal(string why)
    {
        ShowMessage(why, Tone.Red.Main);
        word.Owner.PunchScale(0.08f, 0.3, 1).RealTime();
    }

    void AddStreet()
    {
        street = Ui.Element(Owner, "Street", 0, 0);
        sky = Ui.Element(street, "Sky", 0, 0).At(0, Near - 40);
        sky.Add<StreetSky>(it => it.Hour = Hour.Evening);
        TeamScenes.AddStrip(street, Town.Skyline, Far);
        TeamScenes.AddStrip(street, Town.Ground(SeasonWeather.CurrentSeason), Near);
        foreach (var strip in street.GetAllBelow<StreetStrip>())
            strip.Tint = GroundSkinManager.LightOf(LevelDifficulty.Hard);
    }
}
