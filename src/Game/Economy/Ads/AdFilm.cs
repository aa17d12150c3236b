using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Flow;

namespace CoachHop.Game.Economy;

/// <summary>
/// A full-screen ad: a short film in which a vehicle drives up, its passengers hop in, and it leaves. The game waits meanwhile. The close
/// button and the escape key end the film early.
/// </summary>
public sealed class AdFilm : Component
{
    const double FadeSeconds = 0.3;

    /// <summary>The vertical position of the street on the canvas.</summary>
    const float StreetY = -190;

    /// <summary>The vertical position of the vehicle, relative to the street.</summary>
    const float VehicleY = -125;

    readonly List<(SceneObject It, double At)> popping = [];
    double time = -1, length, fadeTimeLeft;
    bool isOver, isFloating;
    Action<bool>? ended;
    Action? begun;

    public int VehicleNumber { get; private set; }

    /// <summary>Seconds since the film began. 0 before that.</summary>
    public double Time => Math.Max(0, time);

    public double Length => length;

    /// <summary>Whether the film has begun and isn't over.</summary>
    public bool IsPlaying => time >= 0 && !isOver;

    /// <summary>Makes the film, which stays invisible until <see cref="Play"/>, so that its pictures can be prepared in advance.</summary>
    /// <param name="level">The first level with this vehicle, which the film announces. If null, the film names no level.</param>
    public static AdFilm Build(Vehicle vehicle, int? level)
    {
        var canvas = Ui.Canvas("Film", Layer.Film);
        canvas.Persist();
        canvas.Add<Group>(group => (group.Alpha, group.BlocksTouches) = (0, false));
        var film = canvas.Add<AdFilm>();
        var season = SeasonWeather.CurrentSeason;
        var soil = Ui.Element(canvas, "Soil", 0, 0);
        soil.Box!.Fill(-3000);
        soil.Add<TouchBlocker>();
        soil.Add<FilmSoil>(it => it.Tint = Town.PavementColor(season));
        film.VehicleNumber = vehicle.Number;

        var hour = vehicle.Number % 4 == 3 ? Hour.Evening : Hour.Noon;
        // The sky is enlarged, so that it reaches from the roofs to the top of the window.
        var sky = Ui.Element(canvas, "Sky", 0, 0).At(0, StreetY).Add<StreetSky>(it => it.Hour = hour);
        sky.Owner.LocalScale = new(1.3f);
        var street = Ui.Element(canvas, "Street", 0, 0).At(0, StreetY);
        AddStrip(Town.Skyline, 130);
        AddStrip(Town.Shops, 30);
        AddStrip(Town.Ground(season), 30);
        foreach (var (i, x) in new[] { -940, -470, 500, 960 }.Index())
        {
            var tree = Town.Tree(i, season);
            Ui.Picture(street, tree).At(x + tree.SolidArea.MidX, 8 - tree.SolidArea.MidY);
        }
        var coach = Coaches.Of(vehicle);
        if (coach.Track != null)
            AddStrip(coach.Track, VehicleY + 220);
        film.isFloating = coach.IsFloating;
        Ui.Element(street, "Coach", 0, 0).At(0, VehicleY).Add<FilmCoach>(it => (it.Coach, it.Film) = (coach, film));
        Ui.Element(street, "People", 0, 0).At(0, VehicleY)
            .Add<FilmPeople>(it =>
            {
                it.Seed = vehicle.Number;
                it.Outfit = Bodies.OutfitOf(vehicle);
                it.Door = Coaches.DoorOf(vehicle);
                it.Film = film;
            });

        var title = Ui.Column(canvas, 20).At(0, 470);
        film.Pop(Ui.Label(title, "The " + vehicle.Kind, style: TextStyles.On(Tone.Red, 124)).In(980, 170).Owner, 0.5);
        var news = level is { } to ? $"arrives at level {to}" : "is on its way!";
        film.Pop(Ui.Label(title, news, style: TextStyles.On(Tone.Navy, 64)).In(980, 90).Owner, 0.8);
        return film;

        void AddStrip(Picture picture, float y) =>
            Ui.Element(street, picture.Name, 0, 0).At(0, y).Add<StreetStrip>(strip => strip.Picture = picture);
    }

    /// <summary>Shows the film in front of everything else.</summary>
    /// <param name="prize">The reward, which is shown with the seconds until the player gets it. If null, the film shows no reward.</param>
    /// <param name="begun">Called when the film can be seen.</param>
    /// <param name="ended">Called when the film ends: with true if the player has watched all of it, and otherwise with false.</param>
    public void Play(double seconds, AdPrize? prize, Action begun, Action<bool> ended)
    {
        length = seconds;
        this.begun = begun;
        this.ended = ended;
        var corner = Ui.Edges(Owner, "Corner", isWide: true);
        Ui.Button(corner, Icon.Close, Tone.Red, () => End(false), 116).At(-90, -90, 1, 1);
        if (prize != null)
            ShowPrize(prize);
        Owner.Add<FilmSounds>(sounds => (sounds.Film, sounds.IsFloating) = (this, isFloating));
        Owner.IsActive = true;
        Get<Group>()!.BlocksTouches = true;
        World.Foreground = Owner;
    }

    /// <summary>Ends the film early.</summary>
    public void Withdraw() => End(false);

    protected override void OnFrame()
    {
        if (isOver)
        {
            FadeOut();
            return;
        }
        // Until the film is played, only its pictures are prepared.
        if (ended == null)
            return;
        if (time < 0)
        {
            // The film's pictures were prepared in advance, but may have been freed since then.
            if (!World.Screen.TryPrepare(Owner))
                return;
            time = 0;
            begun?.Invoke();
        }
        else
            time += Math.Min(World.Clock.RealDelta, 0.1);
        Get<Group>()!.Alpha = (float)Math.Min(1, time / 0.15);
        foreach (var (it, at) in popping)
        {
            var part = (float)Math.Clamp((time - at) / 0.4, 0, 1);
            it.LocalScale = new(Ease.OutBack(part));
        }
        if (time >= length)
            End(true);
        else if (World.Input.KeyWentDown(Key.Escape))
            End(false);
    }

    void FadeOut()
    {
        fadeTimeLeft -= World.Clock.RealDelta;
        Get<Group>()!.Alpha = (float)Math.Max(0, fadeTimeLeft / FadeSeconds);
        if (fadeTimeLeft <= 0)
            Owner.Destroy();
    }

    // If the scene changes while the film fades out, the film is removed immediately. Otherwise, it would cover the transition to the new
    // scene. The player sees no jump, because that transition begins with a picture of the film.
    protected override void OnCreate() => World.Scenes.Loaded += OnSceneLoaded;

    protected override void OnDestroy() => World.Scenes.Loaded -= OnSceneLoaded;

    void OnSceneLoaded(Scene scene)
    {
        if (isOver)
            Owner.Destroy();
    }

    void End(bool isWatched)
    {
        if (isOver)
            return;
        isOver = true;
        fadeTimeLeft = FadeSeconds;
        Get<Group>()!.BlocksTouches = false;
        World.Foreground = null;
        ended?.Invoke(isWatched);
    }

    void ShowPrize(AdPrize prize)
    {
        var card = Ui.Element(Ui.Edges(Owner, "Foot"), "Prize", 760, 190).At(0, 190, 0.5f, 0);
        card.Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.Tile(w, h, Tone.Cream));
        if (prize.PlateTone == null)
            Ui.Icon(card, prize.Icon, 140).At(110, 6, 0);
        else
            Ui.Token(card, prize.Icon, prize.PlateTone, 130).At(110, 6, 0);
        Ui.Label(card, prize.Text, style: TextStyles.Prize(64)).In(520, 80).At(80, 44);
        Ui.Label(card, " ", 46).In(520, 60).At(80, -36)
            .BindText(() => time >= length ? "It's yours!" : $"yours in {Math.Ceiling(length - Time):0} s");
        Pop(card, 0.1);
    }

    void Pop(SceneObject it, double at)
    {
        it.LocalScale = default;
        popping.Add((it, at));
    }
}

/// <summary>The coloured ground behind the whole film. It hides the game completely.</summary>
sealed class FilmSoil : Drawable, IWindowOccluder
{
    public bool HidesAllBehind => true;

    public override void Draw(Painter painter) => painter.Fill(Owner.Box!.Area);
}
