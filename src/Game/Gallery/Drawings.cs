/*
 * Keeps a table of named test pages and writes each one as an image. Write goes through Pages,
 * gives each drawing an empty surface of 1080 by 1920 pixels and saves the result under the page's
 * name. A page is just an action on a canvas: some are methods used directly, others come from
 * factories such as PageOfElements, which return the action. Put and DrawText are the helpers for
 * placing pictures and text, and Lettering and Icons are two of the pages.
 */
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.PublisherSdk;
using SkiaSharp;

namespace CoachHop.Game.Gallery;

/// <summary>Draws test pages with the game's drawings, so that a developer can look at them after a change.</summary>
public static partial class Drawings
{
    static readonly SKColor navy = new(0xFF8FA3DC), cream = new(0xFFFFF5E1);

    /// <summary>
    /// The key becomes the file name in Write, so it must be valid in a path. If a key is listed
    /// twice, the later entry silently replaces the earlier one. PageOfElements runs while this
    /// table is built, but it only returns an action: the test world isn't made until the page is
    /// drawn.
    /// </summary>
    public static IReadOnlyDictionary<string, Action<SKCanvas>> Pages { get; } = new Dictionary<string, Action<SKCanvas>>
    {
        ["lettering"] = Lettering,
        ["icons"] = Icons,
        ["controls"] = PageOfElements(Controls),
        ["prizes"] = PageOfElements(Prizes),
        ["ranks"] = PageOfElements(Ranks),
        ["crests"] = PageOfElements(AddCrests),
        ["page"] = PageOfElements(_ => OpenPage()),
        ["dialog-terms"] = PageOfElements(_ => Dialogs.ShowTerms("", Terms, "Agree to Terms", () => { })),
        ["dialog-long-terms"] = PageOfElements(_ => Dialogs.ShowTerms("", LongTerms, "Agree to Terms", () => { })),
        ["dialog-videos"] = PageOfElements(_ =>
            Dialogs.ShowVideoNotice("", "Some videos tell their makers what was watched here.", "", () => { })),
        ["dialog-ads"] = PageOfElements(_ =>
            Dialogs.AskAboutPersonalAds("", $"May ads follow what you like?\n{Privacy}", _ => { }, canClose: true)),
        ["dialog-blocked"] = PageOfElements(_ =>
            Dialogs.ShowAccountLocked("", "This account was locked.", "A new one begins at level 1.", "", () => { })),
        ["dialog-update"] = PageOfElements(_ => Dialogs.ShowUpdateNeeded(
            "For a better gameplay experience, please update to the latest version.",
            "Update", () => { }, "Contact Support", () => { }, "4711")),
        ["dialog-offline"] = PageOfElements(_ => Dialogs.ShowNetworkOffline(
            "No internet connection.\nPlease check your internet settings.", "Try Again", () => { })),
        ["dialog-data"] = PageOfElements(_ => Dialogs.ShowPrivacyNotice($"You can ask for a copy of your data.\n{Privacy}", "Go Back")),
        ["dialog-consent"] = PageOfElements(_ => ConsentPlatform.ShowChoice(() => { })),
        ["dialog-privacy"] = PageOfElements(_ => Hadrix.ShowSettingsView()),
        ["dialog-messages"] = PageOfElements(_ => PushMessages.AskPushPermission()),
        ["dialog-loading"] = PageOfElements(_ => Dialogs.ShowLoading()),
        ["dialog-error"] = PageOfElements(_ => Dialogs.ShowError()),
        ["dialog-follow"] = PageOfElements(_ => FollowPage.Open()),
        ["dialog-gift"] = PageOfElements(_ => GiftPage.Show(Gift, () => { })),
        ["event-ship"] = PageOfElements(_ => OpenScene(Tone.Navy, Ship)),
        ["event-jars"] = PageOfElements(_ => OpenScene(Tone.Pink, Jars)),
        ["event-steps"] = PageOfElements(_ => OpenScene(Tone.Purple, Steps)),
        ["event-tickets"] = PageOfElements(_ => OpenScene(Tone.Blue, page => TicketBus.Build(page, "Tickets", Tone.Orange, [Tone.Blue]))),
        ["event-tower"] = PageOfElements(_ => OpenScene(Tone.Purple, Tower)),
        ["event-stairs"] = PageOfElements(_ => OpenScene(Tone.Teal, Stairs)),
        ["event-wider"] = PageOfElements(_ => OpenScene(Tone.Blue, SuperFilm.BuildExpander)),
        ["event-rocket"] = PageOfElements(_ => OpenScene(Tone.Red, SuperFilm.BuildRocket)),
        ["event-time"] = PageOfElements(_ => OpenScene(Tone.Purple, SuperFilm.BuildTime)),
        ["seats"] = Seats,
        ["special-seats"] = SpecialSeats,
        ["vehicles-seats"] = Trims,
        ["benches-and-plans"] = BenchesAndPlans,
        ["people-1"] = PageOfPeople(0),
        ["people-2"] = PageOfPeople(12),
        ["vehicles-people"] = Outfits,
        ["portraits"] = PageOfElements(Portraits),
        ["honours"] = PageOfElements(Honours),
        ["moods"] = Moods,
        ["pieces"] = Pieces,
        ["bodies-1"] = PageOfBodies(0, 1, 2, 3),
        ["bodies-2"] = PageOfBodies(4, 6, 8, 11),
        ["bodies-3"] = PageOfBodies(5, 7, 16, 19),
        ["bodies-4"] = PageOfBodies(10, 12, 13, 15),
        ["bodies-5"] = PageOfBodies(9, 14, 17, 18),
        ["road"] = canvas => Level(canvas, 11, 1080, 1920, 0),
        ["road-2"] = canvas => Level(canvas, 11, 1080, 1920, 0, true, Tone.Red),
        ["railway"] = canvas => Level(canvas, 10, 1080, 1920, 0),
        ["airfield"] = canvas => Level(canvas, 9, 1080, 1920, 0),
        ["harbour"] = canvas => Level(canvas, 14, 1080, 1920, 0),
        ["mountain"] = canvas => Level(canvas, 15, 1080, 1920, 0),
        ["wide-1"] = canvas => Wide(canvas, 2, 10, 14),
        ["wide-2"] = canvas => Wide(canvas, 9, 15, 18),
        ["wide-3"] = canvas => Wide(canvas, 13, 12, 17),
        ["sky"] = canvas => Level(canvas, 18, 1080, 1920, 0),
        ["pipes"] = Pipes,
        ["lock"] = Lock,
        ["town"] = Town,
        ["cities"] = Cities,
        ["places"] = Places,
        ["carts"] = Carts,
        ["coaches-1"] = PageOfCoaches(0),
        ["coaches-2"] = PageOfCoaches(10),
    };

    /// <summary>Writes each page as a PNG file into the folder.</summary>
    public static void Write(string folder)
    {
        // Does nothing if the folder already exists.
        Directory.CreateDirectory(folder);
        // An exception in one page ends the loop, so the pages after it aren't written.
        foreach (var (name, draw) in Pages)
        {
            // Each page needs its own surface, because a page may leave the canvas changed. Lock,
            // for example, moves the origin and doesn't move it back.
            using var surface = SKSurface.Create(new SKImageInfo(1080, 1920));
            draw(surface.Canvas);
            // An existing image of the same name is overwritten. Images of pages that are no
            // longer in the table stay in the folder.
            using var file = File.Create(Path.Combine(folder, name + ".png"));
            // PNG is lossless, so small differences between two runs aren't hidden by compression.
            surface.Snapshot().Encode(SKEncodedImageFormat.Png, 100).SaveTo(file);
        }
    }

    /// <summary>Draws only what is inside a picture's bounds, as a bitmap does. This shows whether the bounds cut off a shadow.</summary>
    static void Put(SKCanvas canvas, Picture picture, float x, float y) => canvas.At(x, y, () =>
    {
        // The bounds are in the picture's own coordinates, so the clip has to be set inside At,
        // after the move to x and y.
        canvas.ClipRect(picture.Bounds);
        picture.Draw(canvas);
    });

    /// <summary>
    /// Places text by its box: align is the share of the width that lies left of x, so 0 starts at
    /// x, 0.5 centres on it and 1 ends there. A box 200 wide at x 540 starts at 440 by default. In
    /// height, the text is always centred on y.
    /// </summary>
    static void DrawText(SKCanvas canvas, string text, float x, float y, float size, SKColor color,
        SKColor? outline = null, float align = 0.5f)
    {
        using var layout = new TextLayout(text, new(size, color) { Outline = outline });
        canvas.At(x - layout.BoxSize.Width * align, y - layout.BoxSize.Height / 2, () => layout.Draw(canvas));
    }

    static void Lettering(SKCanvas canvas)
    {
        canvas.Clear(cream);
        // A blue ground for the lower part of the page, from 1130 to the bottom edge, on which the
        // white outlined samples stand. It has to be painted before them.
        canvas.Fill(Shape.Box(0, 1130, 1080, 790, 0), Tone.Blue.Light, Tone.Blue.Main);
        // Shared with the local function Row, which moves it down after each line. The rows
        // therefore appear in the order of the calls.
        var y = 24f;
        var dark = new SKColor(0xFF2B2440);
        void Row(string text, float size, bool plain = true)
        {
            // Plain rows are dark without an outline, for the light ground. The others are white
            // with a dark outline, for the blue one.
            var style = new TextStyle(size, plain ? dark : SKColors.White) { Outline = plain ? null : Tone.Navy.Deep };
            using var layout = new TextLayout(text, style);
            canvas.At(40, y, () => layout.Draw(canvas));
            // The next row starts below the measured height of this one, so rows of different
            // sizes don't need fixed positions.
            y += layout.Size.Height;
        }
        void SampleRow(float size, bool plain = true)
        {
            const string sample = "Level complete!  1:48  +45  Continue  LEVEL 24  You have 3 lives left.  Tap a seat and drag it.";
            // Larger text gets fewer characters to fit the page: 1700 / 52 gives 32 and 1700 / 120
            // gives 14. The sample has 95 characters, and at size 16 the sum would give 106, past
            // its end, so sizes below 20 take the whole text. A shorter sample would need a higher
            // limit.
            var fitting = size < 20 ? sample : sample[..(int)(1700 / size)];
            Row(fitting, size, plain);
        }

        foreach (var row in (string[])["ABCDEFGHIJKLM", "NOPQRSTUVWXYZ", "abcdefghijklmno", "pqrstuvwxyzß &", "0123456789 +45"])
            Row(row, 112);
        Row(". , : ; ! ? ' \" - + × / % ( ) # @ … = * – “ ” ‘ ’ ¡ ¿ € £ $ ₺ ∞", 44);
        Row("ÇĞİÖŞÜ çğıöşü ÀÁÂÃÄÅÆ ÈÉÊË ÌÍÎÏ ÑÕØŒ ÝŸ", 44);
        Row("àáâãäåæ èéêë ìíîï ñòóôõøœ ùúûýÿ Größe, Où ça?", 44);
        foreach (var size in (ReadOnlySpan<float>)[16, 22, 32, 52])
            SampleRow(size);
        // Leaves the flow of the rows and goes on 20 below the top of the blue ground.
        y = 1150;
        foreach (var size in (ReadOnlySpan<float>)[16, 22, 32, 52, 80, 120])
            SampleRow(size, plain: false);
        var golden = new TextStyle(150, Tone.Yellow.Light) { ColorBelow = Tone.Orange.Main, Outline = Tone.Navy.Deep };
        // Laid out for the full page width of 1080, which is why it is drawn from x 0.
        using var gold = new TextLayout("Level 24", golden, 1080);
        canvas.At(0, 1640, () => gold.Draw(canvas));
    }

    static void Icons(SKCanvas canvas)
    {
        canvas.Clear(navy);
        foreach (var (i, icon) in Enum.GetValues<Icon>().Index())
        {
            // Eight icons make a row. Icon 9, for example, is in the second column of the second
            // row, at x 210 and y 214.
            var (x, y) = (78 + i % 8 * 132, 78 + i / 8 * 136);
            var isWhite = Art.Icons.IsWhite(icon);
            // White icons are shown on a coloured button, whose tone changes from icon to icon,
            // and at size 74 instead of 112 so that they fit inside its 118.
            if (isWhite)
                Put(canvas, WidgetPictures.Button(118, 118, Tone.All[i % 7]), x, y);
            Put(canvas, Art.Icons.Of(icon, isWhite ? 74 : 112), x, y - 4);
        }
        // Shows twelve icons again at a small size, to judge how they read there. They are taken
        // by enum value from Coin on, so a change in the enum's order changes this row. The last
        // one is at x 984.
        for (var i = 0; i < 12; i++)
            Put(canvas, Art.Icons.Of(Icon.Coin + i, 56), 60 + i * 84, 1780);
    }
}
